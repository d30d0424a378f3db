/*
 * Works out the state, settings, dates and prize of the streak tournament from what others store,
 * and stores nothing itself. The model's Data describes the tournament being played, its Activity
 * the series of a day with its restarts. Settings recorded for the stored tournament come before
 * the current config. The end comes from the running event, or from start plus duration when there
 * is none, and the remaining time is measured against it. Popup data is built here but only handed
 * back to the caller.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Streak;

/// <summary>Answers what there is to ask about the streak tournament. Dates are UTC.</summary>
public sealed class StreakTournamentProvider(
    StreakTournamentDataModel model, StreakTournamentRemoteConfig config, EventsModuleDataProvider events, IEventSettingFixation fixation,
    EventPanelShowProcessor panels, IEventFirstStreamModule firstStream, GameTime time)
{
    /// <summary>
    /// Stays true past 10, so an extra win does not undo it.
    /// </summary>
    public bool IsPlayerWins => Stored.WinStreakCount >= StreakTournamentRemoteConfig.StreakCountToComplete;
    public bool IsPlayerLost => Stored.IsLevelFailed || Stored.IsEventFailed;
    /// <summary>
    /// The duration is zero when no tournament is active, which makes this false as well.
    /// </summary>
    public bool CanShowStreakProgress => !model.IsTournamentFinished && GetRemoteData().IsStreakTournamentEnabled && GetDurationToEnd() > TimeSpan.Zero;

    /// <summary>The player knows of it, and so can lose it.</summary>
    public bool IsAnnounced => Running is { IsFirstStart: false };

    /// <summary>The running one as the events know it.</summary>
    public EventStorageData? Running => model.IsStreakTournamentActive ? events.GetEventById(Stored.TournamentId) : null;

    StreakTournamentData Stored => model.Data;
    StreakTournamentActivityData Activity => model.Activity;
    IEventSettingsFixationController? Fixation => fixation.GetEventSettingsFixationController(EEventCategory.StreakTournament);

    /// <summary>
    /// Without a stored tournament id this gives the current config.
    /// </summary>
    public StreakTournamentRemoteData GetRemoteData() => GetRemoteData(Stored.TournamentId);

    /// <summary>The settings with which a tournament began, else those that hold now.</summary>
    public StreakTournamentRemoteData GetRemoteData(string eventId) =>
        (string.IsNullOrEmpty(eventId) ? null : Fixation?.GetRecordedSettings<StreakTournamentEventSettingsFixationStorageData>(eventId)?.RemoteData)
        ?? config.RemoteData;

    public string GetEventVersion(string eventId) => Fixation?.GetEventVersion(eventId) ?? "";
    /// <summary>
    /// The one added at the end is the player: the default settings give 9 + 90 + 1 = 100.
    /// </summary>
    public int GetAllParticipantsCount() => GetRemoteData().MajorBotsCount + GetRemoteData().RegularBotsCount + 1;
    public int GetAliveParticipantsCount() => Stored.BotsCount + 1;
    public int GetPreviousAliveParticipantsCount() => Stored.PreviousBotsCount + 1;
    /// <summary>
    /// Only bots are compared, so the player does not enter into it: 60 before and 45 now make 15.
    /// </summary>
    public int GetEliminatedBotsCount() => Stored.PreviousBotsCount - Stored.BotsCount;

    /// <summary>
    /// The first reward is for a player's first event ever; where it is not set, the regular one
    /// steps in. With neither, an empty reward is returned and not null.
    /// </summary>
    public StreakTournamentRewardData GetRewardData() =>
        (Stored.IsFirstEventEver ? GetRemoteData().FirstRewardData : null) ?? GetRemoteData().RegularRewardData ?? new();

    /// <summary>What each of those who are still in would get, rounded up.</summary>
    public RewardData GetShare()
    {
        // Adding winners - 1 before the division rounds up: 1000 among 7 gives 1006 / 7 = 143. The
        // player counts as one of the winners, so with no bots left the divisor is 1 and the whole
        // pot is theirs.
        var (pot, winners) = (GetRewardData().RewardData, GetAliveParticipantsCount());
        return new() { RewardType = pot.RewardType, RewardId = pot.RewardId, Value = (pot.Value + winners - 1) / winners };
    }

    /// <summary>
    /// The first tournament of a series began at the activity's start; from the second on, the
    /// restart date is the start.
    /// </summary>
    public DateTime GetCurrentStreakTournamentStartDate() =>
        TimeExtensions.GetDateTimeFromTimestamp(Activity.ActivityCount < 2 ? Activity.ActivityStartDate : Activity.RestartDate);

    /// <summary>
    /// Without a running event the end is computed: a start at 09:00 and 24 hours give 09:00 the
    /// next day.
    /// </summary>
    public DateTime GetCurrentEndDate() => Running?.EndDateTime ?? GetCurrentStreakTournamentStartDate().AddHours(GetRemoteData().DurationHours);
    public DateTime GetEndDateTime() => GetEndDateTime(GetCurrentStreakTournamentStartDate(), GetCurrentEndDate());
    public DateTime GetEndDateTime(DateTime start, DateTime end) => firstStream.EndWithDay(start, end);
    /// <summary>
    /// Zero both after the end and when none is active, so zero alone does not tell the two apart.
    /// </summary>
    public TimeSpan GetDurationToEnd() => model.IsStreakTournamentActive ? TimeUntil(GetEndDateTime()) : TimeSpan.Zero;
    public TimeSpan GetDurationToEnd(DateTime start, DateTime end) => TimeUntil(GetEndDateTime(start, end));
    public DateTime GetRestartDateTime() => TimeExtensions.GetDateTimeFromTimestamp(Activity.RestartDate);

    /// <summary>Negative once it is past.</summary>
    public TimeSpan GetDurationToRestart() => GetRestartDateTime() - time.UtcNow;

    public int GetRwRestartDurationDecrease() => GetRemoteData().RwRestartDelayDecrease;

    /// <summary>Another one may follow today, now or after a wait. The events of a player's first days come once.</summary>
    public bool CanRestartStreakTournament()
    {
        if (Activity is not { CanRestart: true, IsEventFinished: true } || firstStream.IsActiveAndEnabled()) return false;
        var (settings, today) = (GetRemoteData(), time.UtcNow.Date);
        // With a RestartCount of 3, activity counts 1 to 3 pass, so a day can hold four
        // tournaments. The first must have begun on this UTC date. The time limit is strict: with
        // 4 hours, a restart at 19:00 leaves 5 and passes, one at 20:00 leaves exactly 4 and
        // fails.
        return settings.IsStreakTournamentEnabled && Activity.ActivityCount <= settings.RestartCount
            && TimeExtensions.GetDateTimeFromTimestamp(Activity.ActivityStartDate).Date == today
            && (today.AddDays(1) - GetRestartDateTime()).TotalHours > settings.RestartTimeLimitHours;
    }

    public PopupStackData GetTournamentPopupStackData(bool forceShow) =>
        Popup(EEventResourcesType.EventPanel, new BaseEventPanelData(Stored.TournamentName, Stored.TournamentId), 80, forceShow);

    /// <summary>
    /// Name and id come from the start kept in the activity, not from the stored tournament as in
    /// the method above.
    /// </summary>
    public PopupStackData GetUnlockStreakTournamentPopupStackData() =>
        Popup(EEventResourcesType.UnlockPopup, new(Activity.StartName, Activity.StartId), 95, forceShow: true);

    /// <summary>
    /// Cut off at zero, so callers can test for an end with a plain comparison to zero.
    /// </summary>
    TimeSpan TimeUntil(DateTime end) => end > time.UtcNow ? end - time.UtcNow : TimeSpan.Zero;

    PopupStackData Popup(EEventResourcesType type, AbstractEventPanelData data, int priority, bool forceShow)
    {
        var popup = panels.GetStackData(type, data, priority);
        // The three flags are written in either case: with forceShow false, whatever the panel
        // processor had set in them is cleared.
        popup.IgnoreCooldown = popup.IgnoreSizeLimit = popup.IgnorePriority = forceShow;
        return popup;
    }
}
