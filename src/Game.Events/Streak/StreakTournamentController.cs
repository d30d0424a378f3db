using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Streak;

/// <summary>Follows a streak tournament from its start to its end: counts wins in a row, notes the loss, and begins another on the same day.</summary>
public sealed class StreakTournamentController(
    StreakTournamentDataModel model, StreakTournamentProvider provider, StreakTournamentBotsController bots, StreakTournamentAnalytics analytics,
    IEventModule eventModule, EventScheduleRemoteConfig schedule, EventStartProcessor startProcessor, IPopupStackObservable popupStack,
    PopupStackManager popups, IPopupAllowance allowance, UIManager uiManager, SignalBus signals, GameTime time)
    : IInitializable, IDisposable, IPreLoadInit, IPopupStackObserver, IEverySecondTickable, ITutorial, IRestartableEvent, IAfterWinStep, IDefeatMemory
{
    readonly CompositeDisposable m_lifeTimeDisposables = [], m_levelSubscriptions = [];
    bool m_hasSeenMenu, m_isAutoRestartActive = true;

    /// <summary>A tournament runs, and levels count for it.</summary>
    public ReactiveProperty<bool> IsEventActiveReactiveProperty { get; } = new();

    /// <summary>The last won level has brought the player a stone further.</summary>
    public bool HasMovedOn { get; private set; }

    /// <summary>
    /// The result tells of each stone. Only two have a screen of their own: the very first of a player who has looked at the crossing, which shows what a
    /// win does, and the last, which leads to the prize.
    /// </summary>
    public bool HasProgressToShow => HasMovedOn && provider.CanShowStreakProgress
        && (provider.IsPlayerWins || Stored is { IsFirstEventEver: true, IsInfoPanelShowed: true, WinStreakCount: 1 } && allowance.HasRoom);

    public string EventName => EventsConstants.EventsNames.StreakTournament;
    public int Order => 0;
    public int StackPriority => 99;

    StreakTournamentData Stored => model.Data;
    StreakTournamentActivityData Activity => model.Activity;

    /// <summary>Won, or over: it stays so, whatever is played before the player takes the prize or is told.</summary>
    bool IsSettled => provider.IsPlayerWins || provider.GetDurationToEnd() <= TimeSpan.Zero;

    public void Initialize()
    {
        popupStack.AddObserver(this);
        signals.Listen<EventStartedSignal>(m_lifeTimeDisposables, OnEventStarted);
        signals.Listen<EventFinishedSignal>(m_lifeTimeDisposables, OnEventFinished);
    }

    public void Dispose()
    {
        popupStack.RemoveObserver(this);
        m_lifeTimeDisposables.Dispose();
        m_levelSubscriptions.Dispose();
    }

    /// <summary>Takes up what the last start of the game has left: a level may be won before the menu comes to its popups.</summary>
    public void PostLoadInit() => TryInitializeEvent();

    public Task UpdatePopupStack()
    {
        if (m_hasSeenMenu) return Task.CompletedTask;
        m_hasSeenMenu = true;
        ForceRestartEvent();
        return Task.CompletedTask;
    }

    public void EverySecondTick()
    {
        if (m_hasSeenMenu && m_isAutoRestartActive) TryRestartStreakTournament(force: false);
    }

    public void SetAutoRestartEvent(bool isActive) => m_isAutoRestartActive = isActive;

    /// <summary>The next tournament, if it is due, doesn't wait for its turn among the popups.</summary>
    public void ForceRestartEvent() => TryRestartStreakTournament(force: true);

    public bool CanRestart() => Activity.CanRestart;

    public void CompleteTutorial()
    {
        Stored.IsInfoPanelShowed = Stored.IsMatchingPanelShowed = true;
        model.Save();
    }

    /// <summary>The player is told how it ended: the wait for the next one begins.</summary>
    public void MarkAsFinished(bool isWin)
    {
        var settings = provider.GetRemoteData();
        (Activity.IsPlayerWin, Activity.IsEventFinished, Activity.CanRestart) = (isWin, true, settings.RestartCount > 0);
        SetRestartDate(time.UtcNow.AddMinutes(settings.RestartDelay));
    }

    public void SetRestartDate(DateTime date)
    {
        Activity.RestartDate = TimeExtensions.GetTimestampFromDate(date);
        model.Save();
    }

    /// <summary>Tells those who ask when the next one begins, if one will.</summary>
    public void ShowTournamentUnlockPopup()
    {
        if (provider.CanRestartStreakTournament()) popups.ForceShowPopup(provider.GetUnlockStreakTournamentPopupStackData());
    }

    /// <summary>Shows how far the player has come, if there is something to show.</summary>
    async Task<bool> IAfterWinStep.Show()
    {
        if (!HasProgressToShow) return true;
        if (!provider.IsPlayerWins) allowance.Spend();
        if (await uiManager.ShowPanelType<StreakTournamentEventProgressPanel>() is not { } panel) return true;
        await Wait.Until(() => panel.IsClosed || panel.IsDestroyed);
        return !panel.IsExtraRewardUsed;
    }

    void IDefeatMemory.Forget()
    {
        Stored.IsLevelFailed = Stored.IsEventFailed;
        model.Save();
    }

    bool TryInitializeEvent()
    {
        if (IsEventActiveReactiveProperty.Value || provider.Running is null || !provider.GetRemoteData().IsStreakTournamentEnabled) return false;

        signals.Listen<LevelCompletedSignal>(m_levelSubscriptions, _ => OnLevelCompleted());
        signals.Listen<LevelFailedSignal>(m_levelSubscriptions, _ => Change(() => Stored.IsLevelFailed = true));
        signals.Listen<LevelReviveSignal>(m_levelSubscriptions, _ => ((IDefeatMemory)this).Forget());
        signals.Listen<LevelRestartedSignal>(m_levelSubscriptions, _ => LoseIf(true));
        signals.Listen<LevelEndSignal>(m_levelSubscriptions, signal => LoseIf(signal is { IsWin: false, NeedResetProgress: true }));
        signals.Listen<LevelExitSignal>(m_levelSubscriptions, signal => LoseIf(signal.IsLevelLose));
        signals.Listen<BoosterUsedSignal>(m_levelSubscriptions, signal =>
        {
            if (signal.BoosterName == HintsConstants.ClassicHintName) Change(() => Stored.BoosterUsedCount++);
        });

        if (Stored is { BotsCount: < 1, WinStreakCount: < 1 }) bots.CreateBots();
        return IsEventActiveReactiveProperty.Value = true;
    }

    void OnEventStarted(EventStartedSignal signal)
    {
        if (signal.EventName != EventName || eventModule.GetEventById(signal.EventId) is not { } started) return;
        StopFollowing();

        var now = TimeExtensions.GetNowTimestamp();
        if (TimeExtensions.GetDateTimeFromTimestamp(Activity.ActivityStartDate).Date == started.StartDateTime.Date)
        {
            Activity.RestartDate = now;
        }
        else
        {
            (Activity.ActivityCount, Activity.ActivityStartDate, Activity.StartId, Activity.StartName) = (0, now, signal.EventId, signal.EventName);
            eventModule.RemoveForceStartEvents(EventName);
        }
        Activity.ActivityCount++;
        Activity.IsPlayerWin = Activity.IsEventFinished = false;
        (Stored.TournamentId, Stored.TournamentName, Stored.WinStreakCount, Stored.BoosterUsedCount) = (signal.EventId, signal.EventName, 0, 0);
        model.Save();

        if (!TryInitializeEvent()) return;
        analytics.SendTournamentEvent(started, TournamentReports.Start);
        analytics.SendTournamentLeaderboardEvent(started, score: 0);
    }

    void OnEventFinished(EventFinishedSignal signal)
    {
        if (signal.EventName != EventName) return;
        Stored.IsFirstEventEver = false;
        StopFollowing();
    }

    void StopFollowing()
    {
        model.ResetData();
        m_levelSubscriptions.Clear();
        IsEventActiveReactiveProperty.Value = HasMovedOn = false;
    }

    void OnLevelCompleted()
    {
        HasMovedOn = !provider.IsPlayerLost && !IsSettled;
        if (!HasMovedOn) return;
        bots.AddWin();
        analytics.SendTournamentLeaderboardEvent(provider.Running, Stored.WinStreakCount);
    }

    void LoseIf(bool isLost)
    {
        if (!isLost) return;
        if (provider.IsAnnounced) Change(() => Stored.IsLevelFailed = Stored.IsEventFailed = true);
        else Change(SetOutAnew);
    }

    /// <summary>Nobody falls off stones that they have never heard of.</summary>
    void SetOutAnew()
    {
        (Stored.IsLevelFailed, Stored.WinStreakCount, Stored.BoosterUsedCount) = (false, 0, 0);
        bots.CreateBots();
    }

    void Change(Action change)
    {
        if (IsSettled) return;
        change();
        model.Save();
    }

    void TryRestartStreakTournament(bool force)
    {
        if (model.IsStreakTournamentActive || !provider.CanRestartStreakTournament() || time.UtcNow < provider.GetRestartDateTime()) return;
        Activity.IsPlayerWin = Activity.IsEventFinished = false;
        model.Save();
        // Nobody has to be told any more that they have to wait.
        popups.RemovePopupFromStack(provider.GetUnlockStreakTournamentPopupStackData().PanelGuid);

        var entry = EventScheduleData.Between(time.UtcNow, time.UtcNow.Date.AddDays(1), EventName, $"{Activity.StartId}-{Activity.ActivityCount}");
        (entry.EndOfSetTime, entry.StyleId) = (entry.EndTime, schedule.GetEventById(Activity.StartId)?.StyleId ?? "");
        if (force) startProcessor.ForceStartEvent(entry, isDebug: false);
        else eventModule.AddForceStartEvent(entry);
    }
}
