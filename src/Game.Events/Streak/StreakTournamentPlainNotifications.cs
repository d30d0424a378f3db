/*
 * Registers three reminders through the notifications creator, with fixed texts in place of a
 * style's file; this happens once at load, and only if tournaments are enabled by then.
 */
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Streak;

/// <summary>The same for tournaments without a style, in the game's own words.</summary>
sealed class StreakTournamentPlainNotifications(CustomNotificationManager manager, StreakTournamentProvider provider) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit()
    {
        if (!provider.GetRemoteData().IsStreakTournamentEnabled) return;
        // Handed over as start, middle and end, in that order. The later the reminder, the higher
        // its priority number: 35, 45, 70.
        StreakTournamentNotificationsCreator.Register(manager, Text("streak.description", 35), Text("streak.reminder_middle", 45), Text("streak.reminder_end", 70),
            styleId: "", new EventWithoutSkinCondition(EventsConstants.EventsNames.StreakTournament));

        static RegularEventNotificationJsonData Text(string subTitle, int priority) => new() { Title = "streak.title", SubTitle = subTitle, Priority = priority };
    }
}
