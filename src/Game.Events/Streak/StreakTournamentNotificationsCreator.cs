/*
 * Turns notification texts into three reminders of a streak tournament and decides whether each
 * may go out. CreateData reads the texts from a style's file and hands them to Register, which the
 * plain notifications call too, with texts of their own. Register pairs each text with a fire time
 * and conditions. The tournament's own fire times and conditions get the provider by injection and
 * read it when asked, so they follow whichever tournament runs at that moment.
 */
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Streak;

/// <summary>Reminds of a streak tournament in the words of its style: at its start, half way, and an hour before its end.</summary>
sealed class StreakTournamentNotificationsCreator(StreakTournamentProvider provider, CustomNotificationManager manager, EventsReskinFilesProvider files)
    : IEventReskinDataCreator
{
    public void CreateData(EventStyle style) => Log.Try(() =>
    {
        // A style without a notification file is no error and is passed over in silence, unlike a
        // file of the wrong shape.
        if (!provider.GetRemoteData().IsStreakTournamentEnabled || files.GetDataFile(style, names => names.NotificationFileName) is not { } path) return;
        // The file must hold exactly three entries, in the order start, middle, end. A null list
        // or any other count is logged and registers nothing.
        if (JsonConvert.DeserializeObject<List<RegularEventNotificationJsonData>>(File.ReadAllText(path)) is not [var start, var middle, var end])
        {
            Log.Error("Invalid streak notification data");
            return;
        }

        Register(manager, start, middle, end, style.StyleId, new EventWithSimilarSkinCondition(style.EventName, style.StyleId));
    });

    /// <param name="styleId">Empty for tournaments without a style.</param>
    /// <param name="isNext">The next one wears it.</param>
    public static void Register(CustomNotificationManager manager, RegularEventNotificationJsonData start, RegularEventNotificationJsonData middle,
        RegularEventNotificationJsonData end, string styleId, NotificationCondition isNext)
    {
        const string Name = EventsConstants.EventsNames.StreakTournament;
        // Before the start there is no running tournament to read, so the time goes by the event
        // name, and isNext picks the wording instead of the style of a running one.
        Add("start", start, new EventStartedFireTime(Name), new HasEventToStart(Name), isNext);
        // A tournament from 08:00 to 20:00 has its middle at 14:00.
        Add("middle", middle, new StreakTournamentFireTime((from, to) => from + (to - from) / 2), new StreakTournamentStartedCondition(styleId), new FireTimeAvailableCondition());
        // For an end at 20:00 this gives 19:00.
        Add("end", end, new StreakTournamentFireTime((_, to) => to.AddHours(-1)), new StreakTournamentStartedCondition(styleId), new FireTimeAvailableCondition());

        // Availability is put ahead of the conditions of each reminder, so none goes out while
        // tournaments are disabled or still locked. The name holds the moment but not the style,
        // so reminders of different styles share it.
        void Add(string moment, RegularEventNotificationJsonData texts, FireTimeData time, params NotificationCondition[] conditions) =>
            manager.AddNotificationConfig(
                new($"push_event_streak_tournament_{moment}", texts.Title, texts.SubTitle, time, [new StreakTournamentAvailableCondition(), .. conditions])
                {
                    Priority = texts.Priority,
                });
    }
}

/// <param name="choose">Picks a moment between the start and the end of the running tournament.</param>
public sealed class StreakTournamentFireTime(Func<DateTime, DateTime, DateTime> choose) : ShiftFireTimeData
{
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;

    /// <summary>
    /// Null while no tournament runs, which makes Target null as well. The provider's dates are UTC
    /// and are turned into local time here, for start and end alike.
    /// </summary>
    public override DateTime? End => Provider.Running is null ? null : ToLocal(Provider.GetEndDateTime());
    protected override DateTime? Target => End is { } end ? choose(ToLocal(Provider.GetCurrentStreakTournamentStartDate()), end) : null;
}

public sealed class StreakTournamentAvailableCondition : NotificationCondition
{
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] ICompletedLevelsCountProvider CompletedLevels { get; set; } = null!;

    /// <summary>
    /// Settings and completed levels are read at the time of asking, not at registration, so a
    /// change in between counts.
    /// </summary>
    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        Provider.GetRemoteData() is { IsStreakTournamentEnabled: true } settings && CompletedLevels.GetCompletedLevelsCount() >= settings.MinCompletedLevels;
}

/// <summary>One of this style runs, and still will when the reminder comes.</summary>
public sealed class StreakTournamentStartedCondition(string styleId) : NotificationCondition
{
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;

    /// <summary>
    /// At 17:00 with three hours left, the reminder must fire before 20:00; exactly 20:00 is too
    /// late. With none running the style is null and matches no styleId.
    /// </summary>
    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        Provider.Running?.StyleId == styleId && notification.FireTimeData.GetFireTime() < Time.LocalNow + Provider.GetDurationToEnd();
}
