/*
 * Keeps the counts of sessions, videos and interstitials in AnalyticsData and sends single-count
 * milestones from them. Initialize hooks the advertisement events and Dispose unhooks them, while
 * Init counts a session and reports the install in the first one. Finished levels and rewarded
 * videos go through Pass, which compares a count with configured thresholds and returns the new
 * mark to save, so that no threshold is handled twice. The signals fired here make CombinedEvents
 * check its own milestones.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Services;
using CompletedLevelsCountProvider = Zarnock.Game.App.CompletedLevelsCountProvider;

namespace Zarnock.Game.Analytics;

/// <summary>Counts starts and advertisements, and tells those who bring players how far one has come: each milestone once.</summary>
sealed class UAEventsController(IAds ads, IAnalytics analytics, AnalyticsModel analyticsModel, User user, UAEventsConfig config, SignalBus signalBus,
    InstallReffererBridge installRefferer, GameTime time) : IInitializable, IDisposable, ILevelCompleteListener
{
    const string Failure = "Exception:";

    AnalyticsData Data => analyticsModel.Data;
    /// <summary>
    /// Only right after Init has raised the count; before that a new player has 0.
    /// </summary>
    bool IsFirstSession => Data.SessionsCount == 1;

    public void Initialize()
    {
        ads.EventRewardedVideoAdRewarded += OnRewardedVideoAdRewarded;
        ads.EventInterstitialAdClosed += OnInterstitialAdClosed;
    }

    public void Dispose()
    {
        ads.EventRewardedVideoAdRewarded -= OnRewardedVideoAdRewarded;
        ads.EventInterstitialAdClosed -= OnInterstitialAdClosed;
    }

    /// <summary>
    /// Each call counts one session, so it belongs once in a start.
    /// </summary>
    public void Init()
    {
        Data.SessionsCount++;
        // Keeps the time of the day's first start. AnalyticsModelWaiter has to read the old value
        // before this replaces it, or PrevLoginDay misses that day.
        if (Data.LastLaunch.Date != time.LocalNow.Date) Data.LastLaunch = time.LocalNow;
        analyticsModel.Save();
        if (!IsFirstSession) return;
        analytics.CustomEvent("bi_install", new()
        {
            ["firebase_device_token"] = Preferences.GetString(FirebaseInfrastructureInitializer.DeviceTokenKey),
            ["firebase_app_instance_id"] = Preferences.GetString(FirebaseInfrastructureInitializer.InstanceIdKey),
        }, trackDefaultParams: false);
        // Not awaited, so a slow attribution doesn't hold up Init.
        BiInstallAsoEvent().Forget();
    }

    public void OnLevelComplete(int levelNumber)
    {
        var completed = new CompletedLevelsCountProvider(user).GetCompletedLevelsCount();
        Data.LoggedLevelFinished = Pass(config.EndLevelSetsFor_level_n_finished, Data.LoggedLevelFinished, completed,
            threshold => analytics.SendMilestone($"level_{threshold}_finished"));
        // The mark moves on after the first week too, but then nothing is sent: the week is
        // checked only inside the callback.
        Data.LoggedLevelCompletedD7 = Pass(config.EndLevelSetsFor_level_completed_n_d7, Data.LoggedLevelCompletedD7, completed, threshold =>
        {
            if (analyticsModel.IsFirstWeek) analytics.SendMilestone($"level_completed_{threshold}_d7");
        });
        analyticsModel.Save();
    }

    async Task BiInstallAsoEvent()
    {
        var details = await installRefferer.GetAttributionDetails();
        // A failure comes back as text with this marker in it, so the text has to be searched
        // before it is sent as attribution.
        if (details.Contains(Failure)) Log.Warning($"Error on get ios attribution, json string: {details.Replace(Failure, "")}");
        else analytics.CustomEvent("bi_install_aso", new() { ["store_ad_json"] = details }, trackDefaultParams: false);
    }

    void OnInterstitialAdClosed()
    {
        Data.IntersWatchCount++;
        analyticsModel.Save();
        // Fired after the count is raised, so that listeners read the new value.
        signalBus.Fire<InterWatchedUpdate>();
    }

    void OnRewardedVideoAdRewarded()
    {
        Data.RewardVideoWatches.Add(time.Clock.GetUtcNow().ToUnixTimeSeconds());
        var count = ++Data.RewardVideoWatchCount;
        // The count above is already raised, which CombinedEvents relies on when it reads it.
        signalBus.Fire<RewardVideoWatchedUpdate>();
        Data.LoggedRewardVideoWatchCount = Pass(config.AdImpressionRewardedValues, Data.LoggedRewardVideoWatchCount, count,
            _ => analytics.SendMilestone($"ad_impression_rewarded_{count}"));
        analyticsModel.Save();
    }

    /// <summary>Goes over the thresholds that a count has reached since the last time, and returns the last of them.</summary>
    static int Pass(int[] thresholds, int handled, int count, Action<int> reached)
    {
        // Needs ascending thresholds, because handled moves up with each hit. With 5, 10, 20,
        // handled 5 and count 12, only 10 is reached and returned; with 20 before 10 and count 25,
        // 10 would be skipped.
        foreach (var threshold in thresholds)
            if (handled < threshold && threshold <= count) reached(handled = threshold);
        return handled;
    }
}

static class MilestoneExtensions
{
    /// <summary>A milestone says everything by its name, and to all services.</summary>
    public static void SendMilestone(this IAnalytics analytics, string name) => analytics.CustomEvent(name, null, AnalyticsType.All, trackDefaultParams: false);
}
