using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Begins the player's first week, and invites them.</summary>
public sealed class StartWeeklyTournamentAction(
    WeeklyTournamentModule module, WeeklyTournamentModel model, WeeklyTournamentProvider provider, WeeklyTournamentAnalytics analytics,
    PopupStackManager popups, IAchievementsModule achievements, SignalBus signals)
    : IWeeklyTournamentAction
{
    public void Execute()
    {
        if (module.IsActive) return;

        // The invitation may have waited for its turn until the game was closed. What was won by then stays.
        var isNewWeek = provider.IsWeekOver;
        if (isNewWeek)
        {
            model.ResetData();
            model.CreateUserData();
        }
        model.UpdateActiveData();
        module.Initialize();
        if (isNewWeek) model.UpdateUserLastLeaderboardPlace();

        popups.AddPopupToStack(provider.CreateStartPopupData(ignoreLimits: true));
        analytics.SendTournamentEvent(TournamentReports.Start);
        achievements.UpdateAchievementsTrackers();
        signals.TryFire(new AchievementProgressNeedUpdateSignal(AchievementType.WeeklyTournamentLeagueUp, 1));
    }
}
