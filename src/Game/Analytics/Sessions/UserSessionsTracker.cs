/*
 * Sends "session_start" and "session_end" to RudderStack for each visit. The visit is stored, so
 * Initialize can carry on one from an earlier run, and every pause or quit stores the time of
 * leaving. On return, CheckPrevSession compares that time with the clock and either continues the
 * visit or ends it and starts another.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Analytics;

public sealed class UserSessionsData
{
    [JsonProperty("sessionStartTime")] public long SessionStartTime { get; set; }

    /// <summary>0 while the game is there.</summary>
    [JsonProperty("sessionPauseTime")] public long SessionPauseTime { get; set; }
    [JsonProperty("sessionActive")] public bool SessionActive { get; set; }
}

[StoredAs("UserSessionsModel_saveKey")]
public sealed class UserSessionsModel : DataModel<UserSessionsData>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>Reports visits. One ends with five minutes away from the game, which is noticed when the next begins.</summary>
sealed class UserSessionsTracker(IAnalytics analytics, UserSessionsModel model, IAppLifecycleEvents lifecycle) : IDisposable
{
    const int SessionTimeoutSeconds = 300;

    UserSessionsData Session => model.Data;

    public void Initialize()
    {
        lifecycle.ApplicationPause += OnPause;
        lifecycle.ApplicationQuit += PauseSession;
        if (Session.SessionActive) CheckPrevSession();
        else StartNewSession();
    }

    public void Dispose()
    {
        lifecycle.ApplicationPause -= OnPause;
        lifecycle.ApplicationQuit -= PauseSession;
    }

    void OnPause(bool isPaused)
    {
        if (isPaused) PauseSession();
        else CheckPrevSession();
    }

    void CheckPrevSession()
    {
        // A game that was killed has not noted when it was left.
        var lastSeen = Session.SessionPauseTime != 0 ? Session.SessionPauseTime : Session.SessionStartTime;
        // 300 seconds away still continue the visit and 301 end it. After a kill the visit's start
        // stands in for the time of leaving, so a visit that began ten minutes ago is ended even
        // if the player was away for a moment.
        if (TimeExtensions.GetNowTimestamp() - lastSeen <= SessionTimeoutSeconds)
        {
            // Back to "present"; otherwise a kill later in this visit would be measured from the
            // old pause.
            SetPauseTime(0);
            return;
        }
        Send("session_end");
        StartNewSession();
    }

    void StartNewSession()
    {
        (Session.SessionActive, Session.SessionStartTime) = (true, TimeExtensions.GetNowTimestamp());
        // Saves the whole model, and so also the new start and the active flag set just above,
        // before the event goes out.
        SetPauseTime(0);
        Send("session_start");
    }

    void PauseSession() => SetPauseTime(TimeExtensions.GetNowTimestamp());

    void SetPauseTime(long time)
    {
        Session.SessionPauseTime = time;
        model.Save();
    }

    void Send(string eventName) => analytics.CustomEvent(eventName, null, AnalyticsType.RudderStack, trackDefaultParams: false);
}

sealed class AnalyticsUserSessionsWaiter(UserSessionsTracker tracker) : ImmediateWaiter(-100, tracker.Initialize);

sealed class AnalyticsUserSessionsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindAll<UserSessionsTracker>();
        Container.Bind<IWaiter, AnalyticsUserSessionsWaiter>();
    }
}
