/*
 * Keeps the current session in a small model of its own and copies finished ones, with their
 * length, into the analytics model. Initialize first settles what the last run left behind, then
 * listens for levels and for the player leaving or returning. Tick adds up the time in focus,
 * while EverySecondTick saves the session's end now and then and counts the active day. The saved
 * end is what a later return, even in another run, is measured against.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using static Zarnock.Game.Analytics.SessionInfo;

namespace Zarnock.Game.Analytics;

/// <summary>
/// Measures how long the player plays. A session counts once a level is begun, and ends with an hour away from the game; a run begins no more
/// than one. A day counts with a level and half a minute.
/// </summary>
sealed class GameSessionObserver(AnalyticsModel analyticsModel, SessionInfoModel sessionModel, ISaveService saveService, SignalBus signalBus,
    IAppLifecycleEvents lifecycle, GameTime time) : ITickable, IEverySecondTickable, IDisposable
{
    const int SaveInterval = 3, ActiveDaySeconds = 30;

    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Analytics);
    bool m_initialized, m_focused = true, m_hasStartedSession, m_hasStartedLevel, m_isDayCounted;
    /// <summary>
    /// Counts seconds in focus; the end is saved at 3, 6, 9 and so on.
    /// </summary>
    int m_seconds;

    SessionInfo Session => sessionModel.Data;
    long Now => time.Clock.GetUtcNow().ToUnixTimeSeconds();

    public void Initialize()
    {
        // A second call would attach the handlers twice and count events double.
        if (m_initialized) return;
        TryStartNewSession();
        signalBus.Subscribe<LevelStartedSignal>(OnLevelStarted);
        lifecycle.ApplicationFocus += OnFocus;
        lifecycle.ApplicationPause += OnPause;
        lifecycle.ApplicationQuit += OnLeft;
        m_initialized = true;
    }

    public void Tick()
    {
        if (m_initialized && m_focused) Session.CachedDurationSeconds += time.Delta;
    }

    public void EverySecondTick()
    {
        // A window that lies behind others still runs, but its player is away.
        if (m_initialized && m_focused && ++m_seconds % SaveInterval == 0) SaveSessionEndTime(canWait: true);
        if (!m_hasStartedLevel) return;
        // Done once in a run, and not before a level has been started in it.
        if (!m_isDayCounted && time.Now >= ActiveDaySeconds)
        {
            m_isDayCounted = true;
            analyticsModel.Data.AddActiveDay(time.Clock.GetUtcNow());
            SaveAnalyticsModel();
        }
    }

    public void Dispose()
    {
        lifecycle.ApplicationFocus -= OnFocus;
        lifecycle.ApplicationPause -= OnPause;
        lifecycle.ApplicationQuit -= OnLeft;
    }

    void OnLevelStarted()
    {
        if (m_hasStartedLevel) return;
        m_hasStartedLevel = true;
        if (!Session.IsActive) m_logger.Log($"Session set to active; Start time: {Format(Session.StartTimestamp)}");
        Session.IsActive = true;
        // Saved at once, so that a session that has just become active has an end even if the game
        // is killed before the next periodic save.
        SaveSessionEndTime();
    }

    /// <summary>
    /// Leaving can be signalled both as lost focus and as a pause. Both end in OnFocus, where the
    /// second one changes nothing.
    /// </summary>
    void OnPause(bool isPaused) => OnFocus(!isPaused);

    void OnFocus(bool isFocused)
    {
        if (!isFocused) OnLeft();
        else if (!m_focused) TryStartNewSession();
        m_focused = isFocused;
    }

    void OnLeft()
    {
        // m_focused still has its former value here. Quitting while already away therefore does
        // not move the end forward to a time when the player was gone.
        if (m_focused && SaveSessionEndTime()) m_logger.Log($"Saved last session end at {Format(Now)}");
    }

    void TryStartNewSession()
    {
        // The old session must be registered first, since StartNewAt overwrites its start and its
        // duration.
        if (TryRegisterLastSession() && !m_hasStartedSession)
        {
            m_hasStartedSession = true;
            Session.StartNewAt(time.Clock.GetUtcNow());
            m_logger.Log($"Session start saved at {Format(Now)}. Begin level to start session");
            sessionModel.Save();
        }
        else if (Session.IsActive)
        {
            // Time away is what remains of the span since the start: 1000 seconds with 700 played
            // gives 300.
            m_logger.Log($"Continuing session since {Format(Session.StartTimestamp)}; Time since last unfocus: {TimeSpan.FromSeconds(Now - Session.EndTimestamp):g}; "
                + $"Total unfocus: {TimeSpan.FromSeconds(Now - Session.StartTimestamp - Session.CachedDurationSeconds):g}");
        }
    }

    /// <summary>False when the player is back within the hour, and the session goes on.</summary>
    bool TryRegisterLastSession()
    {
        // Without a level the session does not count, so it is given up unregistered.
        if (!Session.IsActive) return true;
        // 3599 seconds away continue the session and 3600 end it. A negative value, from a clock
        // set back, ends it as well.
        if (Now - Session.EndTimestamp is >= 0 and < TimeSpan.SecondsPerHour) return false;
        var duration = (int)Math.Round(Session.CachedDurationSeconds);
        // Less than a second after rounding is not worth an entry: 0.4 gives 0 and is left out.
        if (duration < 1) return true;
        m_logger.Log($"Game session registered. From {Format(Session.StartTimestamp)} to {Format(Session.EndTimestamp)}. Duration: {duration} sec");
        // The start is the key. A session that is registered again after more play in the same run
        // replaces its own entry, so 600 seconds may become 900 without being counted twice.
        analyticsModel.Data.GameSessions[Session.StartTimestamp] = duration;
        SaveAnalyticsModel();
        return true;
    }

    bool SaveSessionEndTime(bool canWait = false)
    {
        if (!Session.IsActive) return false;
        Session.EndTimestamp = Now;
        if (canWait) sessionModel.SaveLater();
        else sessionModel.Save();
        return true;
    }

    void SaveAnalyticsModel()
    {
        analyticsModel.Save();
        saveService.ApplyChanges();
    }
}

sealed class GameAnalyticsWaiter(GameSessionObserver observer) : ImmediateWaiter(-74, observer.Initialize);

sealed class AnalyticsGameInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<IWaiter, GameAnalyticsWaiter>();
        Container.BindAll<GameSessionObserver>();
        Container.BindInterfaces<LoadingScreenStateObserver>();
    }
}
