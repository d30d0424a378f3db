using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Regatta;

/// <summary>
/// Runs the race: each level that the player wins moves their boat, time moves the others, and the places are given out in the order in
/// which the boats finish. A winner gets another race after a while.
/// </summary>
public sealed class RegattaController(
    RegattaDataModel model, RegattaProvider provider, RegattaBotsController bots, RegattaAnalytics analytics, IEventModule eventModule,
    EventsModuleDataProvider events, EventStartProcessor startProcessor, PopupStackManager popups, IPopupStackObservable popupStack,
    SignalBus signals, GameTime time)
    : IInitializable, IDisposable, IPreLoadInit, IPopupStackObserver, IEverySecondTickable, ITutorial
{
    readonly CompositeDisposable m_subscriptions = [];
    readonly ReactiveProperty<bool> m_isEventActive = new();
    bool m_hasSeenMenu;

    public ReadOnlyReactiveProperty<bool> IsEventActiveReactiveProperty => m_isEventActive;

    /// <summary>A race is set up.</summary>
    public bool IsInitialized => m_isEventActive.Value;

    /// <summary>The result of a level has something to tell of the race.</summary>
    public bool IsRaceShownInResult => IsOpen && !model.Data.IsPlayerWinFinisherShowed;

    /// <summary>How the player stood when the last level was won.</summary>
    public (float Progress, int Place) BeforeLastLevel { get; private set; }

    /// <summary>Off while somebody else is about to start the next race.</summary>
    public bool IsAutoRestartActive { get; set; } = true;

    public int Order => 0;

    /// <summary>The boats have moved by the time that the events are asked whether they are over.</summary>
    public int StackPriority => 99;

    RegattaActivityData Activity => model.Activity;

    /// <summary>The time may be up long before the player is told.</summary>
    bool IsOpen => IsInitialized && provider.GetDurationToEnd() > TimeSpan.Zero;

    public void Initialize()
    {
        popupStack.AddObserver(this);
        signals.Listen<EventStartedSignal>(m_subscriptions, OnEventStarted);
        signals.Listen<EventFinishedSignal>(m_subscriptions, OnEventFinished);
        signals.Listen<LevelCompletedSignal>(m_subscriptions, _ => OnLevelCompleted());
    }

    public void Dispose()
    {
        popupStack.RemoveObserver(this);
        m_subscriptions.Dispose();
    }

    /// <summary>Takes up what the last start of the game has left: a level may be won before the menu comes to its popups.</summary>
    public void PostLoadInit() => TryInitializeEvent();

    public Task UpdatePopupStack()
    {
        if (m_hasSeenMenu) return Task.CompletedTask;

        m_hasSeenMenu = true;
        TryRestartRegatta(force: true);
        return Task.CompletedTask;
    }

    public void EverySecondTick()
    {
        TryUpdateBots();
        if (m_hasSeenMenu && IsAutoRestartActive) TryRestartRegatta(force: false);
    }

    public void CompleteTutorial()
    {
        model.Data.IsInfoPanelShowed = true;
        model.Save();
    }

    public void TryUpdateBots()
    {
        if (IsInitialized && bots.MoveBots()) UpdateRegattaRating();
    }

    public void AddUserProgress(float progress)
    {
        if (!IsInitialized || model.User is not { } user) return;

        user.SetProgress(Math.Min(user.Progress + progress, provider.GetRemoteData().ProgressCountToComplete), time.UtcNow);

        // A second earlier, so that one who draws level stays behind.
        foreach (var bot in model.Data.BotsProgressData)
            if (bot.Progress < user.Progress && provider.GetBotSettings(bot.BotDifficulty) is { BoostTriggerEnabled: true } settings)
                bot.SetProgress(Math.Max(Math.Min(bot.Progress + settings.BoostTriggerValue, settings.MaxProgress), bot.Progress), time.UtcNow.AddSeconds(-1));
        UpdateRegattaRating();
    }

    /// <summary>For developers: it may go further than its settings allow.</summary>
    public void AddBotProgress(RegattaBotData bot, float progress)
    {
        bot.SetProgress(Math.Min(bot.Progress + progress, provider.GetRemoteData().ProgressCountToComplete), time.UtcNow);
        UpdateRegattaRating();
    }

    /// <summary>Of two who are level, the one who moved last is ahead. Before anybody has moved, the player is in the middle.</summary>
    public void UpdateRegattaRating()
    {
        var rating = model.GetParticipants().OrderByDescending(boat => boat.Progress).ThenByDescending(boat => boat.SetPlaceDateTimestamp).ToList();
        if (model.User is { } user && rating.TrueForAll(boat => boat.Progress == 0) && rating.Remove(user)) rating.Insert(rating.Count / 2, user);

        var place = rating.Where(boat => boat.IsCompleted).Select(boat => boat.Position).DefaultIfEmpty().Max();
        foreach (var boat in rating.FindAll(boat => !boat.IsCompleted))
        {
            place++;
            if (boat == model.User && boat.Position != place) analytics.SendTournamentLeaderboardEvent(boat.Position, place, boat.Progress);
            (boat.Position, boat.IsCompleted) = (place, boat.Progress >= provider.GetRemoteData().ProgressCountToComplete);
        }

        model.Save();
    }

    /// <summary>The player has taken the prize.</summary>
    public void RecordWin()
    {
        var settings = provider.GetRemoteData();
        (Activity.IsPlayerWin, Activity.CanRestart) = (true, settings.RestartCount > 0);
        Activity.RestartDate = TimeExtensions.GetTimestampFromDate(time.UtcNow.AddMinutes(settings.RestartDelay));
        model.Save();
    }

    /// <summary>The player has watched a video for it.</summary>
    public void ShortenRestartDelay()
    {
        var earlier = provider.GetRestartDateTime().AddMinutes(-provider.GetRemoteData().RwRestartDelayDecrease);
        Activity.RestartDate = TimeExtensions.GetTimestampFromDate(earlier > time.UtcNow ? earlier : time.UtcNow);
        model.Save();
    }

    /// <param name="force">It is announced at once, and not in its turn among the menu's popups.</param>
    public void TryRestartRegatta(bool force)
    {
        if (model.IsRegattaActive || time.UtcNow < provider.GetRestartDateTime() || !provider.CanRestartRegatta()) return;

        Activity.IsPlayerWin = false;
        model.Save();
        popups.ResetStackCooldown();
        if (force) startProcessor.ForceStartEvent(provider.GetScheduleDataForRestart(), isDebug: false);
        else eventModule.AddForceStartEvent(provider.GetScheduleDataForRestart());
    }

    void TryInitializeEvent()
    {
        if (IsInitialized || !model.IsRegattaActive) return;
        if (!events.IsEventStartedById(model.Data.CurrentRegattaId))
        {
            model.ResetData();
            return;
        }

        if (!provider.GetRemoteData().IsRegattaEnabled) return;

        bots.Initialize();
        model.Data.UserProgressData ??= new() { RegattaID = model.Data.CurrentRegattaId, PlayerName = Terms.Translate(RegattaDataModel.UserName) };
        if (bots.MoveBots() || model.GetParticipants().Exists(boat => boat.Position == 0)) UpdateRegattaRating();
        m_isEventActive.Value = true;
    }

    void OnLevelCompleted()
    {
        BeforeLastLevel = (model.User?.Progress ?? 0, model.User?.Position ?? 0);
        if (IsOpen) AddUserProgress(provider.GetRemoteData().ProgressPerLevel);
    }

    void OnEventStarted(EventStartedSignal signal)
    {
        if (events.GetEventCategory(signal.EventName) != EEventCategory.Regatta) return;

        EndRace();
        var now = TimeExtensions.GetTimestampFromDate(time.UtcNow);
        if (TimeExtensions.GetDateTimeFromTimestamp(Activity.ActivityStartDate).Date == time.UtcNow.Date)
        {
            Activity.RestartDate = now;
        }
        else
        {
            (Activity.ActivityCount, Activity.ActivityStartDate, Activity.StartId, Activity.StartName) = (0, now, signal.EventId, signal.EventName);
            eventModule.RemoveForceStartEvents(RegattaConstants.RegattaName);
        }

        // A win that was not used for another race on its day is no win of this one.
        (Activity.IsPlayerWin, Activity.ActivityCount) = (false, Activity.ActivityCount + 1);
        (model.Data.CurrentRegattaId, model.Data.CurrentRegattaName) = (signal.EventId, signal.EventName);
        model.Data.SegmentGroup = provider.GetBotsSegmentationGroup();
        model.Save();

        TryInitializeEvent();
        if (IsInitialized) analytics.SendTournamentEvent(TournamentReports.Start);
    }

    void OnEventFinished(EventFinishedSignal signal)
    {
        if (events.GetEventCategory(signal.EventName) == EEventCategory.Regatta) EndRace();
    }

    void EndRace()
    {
        model.ResetData();
        m_isEventActive.Value = false;
    }
}
