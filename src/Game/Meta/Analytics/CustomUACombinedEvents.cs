/*
 * Counts rewarded videos watched for hints and for revives, and sends milestones when the counts
 * reach set thresholds. The counts are kept in a saved model, so they go on across runs.
 * PostLoadInit subscribes to the video signal and checks once; after that each signal updates the
 * counts, saves and checks again.
 */
using MemoryPack;
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

/// <summary>What the player watched videos for in his first week.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CustomAnalyticsStorage
{
    /// <summary>
    /// The order numbers identify the members in saved data, so they must stay as they are.
    /// </summary>
    [MemoryPackOrder(0)] public int RewardHintVideoWatchCount { get; set; }
    [MemoryPackOrder(1)] public int RewardReviveVideoWatchCount { get; set; }
}

[StoredAs("Zarnock.CustomAnalyticsStorageModel")]
public sealed class CustomAnalyticsStorageModel : BinaryDataModel<CustomAnalyticsStorage>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>This game's own milestones of the first week: videos for hints, and for going on with a lost level.</summary>
public sealed class CustomUACombinedEvents(AnalyticsModel analyticsModel, CustomAnalyticsStorageModel storageModel, CombinedEventsModel eventsModel,
    IAnalytics analytics, SignalBus signalBus, IDeviceBlacklistService deviceBlacklistService) : IPreLoadInit
{
    static readonly int[] s_hintCounts = [3, 5, 7], s_reviveCounts = [5, 7, 10];

    bool m_timeExpiredCache;

    public int Order => -5;

    /// <summary>
    /// Duration drops the sign, so a first launch that lies seven days ahead of the clock ends the
    /// counting too. The |= keeps the flag set for the rest of the run, even if the clock is turned
    /// back.
    /// </summary>
    bool IsCounting => !(m_timeExpiredCache |= analyticsModel.SinceFirstLaunch.Duration() >= TimeSpan.FromDays(7)) && !deviceBlacklistService.IsDeviceBlacklisted;

    public void PostLoadInit()
    {
        if (!IsCounting) return;
        signalBus.Subscribe<RewardedAdWatchedSignal>(OnRewardedWatched);
        Check();
    }

    void OnRewardedWatched(RewardedAdWatchedSignal signal)
    {
        // Asked again because the week can run out while the subscription lives on.
        if (!IsCounting) return;
        if (signal.ShowPlacement == ERewardedShowPlacement.Hint) storageModel.Data.RewardHintVideoWatchCount++;
        if (signal.ShowPlacement == ERewardedShowPlacement.ReviveLevel) storageModel.Data.RewardReviveVideoWatchCount++;
        storageModel.Save();
        Check();
    }

    void Check()
    {
        string[] hints = [.. from count in s_hintCounts where count <= storageModel.Data.RewardHintVideoWatchCount select $"ad_rewarded_hint_{count}"];
        // Pairs need a hint milestone: 5 hint and 5 revive videos give ad_rewarded_hint_3_revive5
        // and ad_rewarded_hint_5_revive5, but with 2 hint videos there are none.
        var both = from count in s_reviveCounts where count <= storageModel.Data.RewardReviveVideoWatchCount from hint in hints select $"{hint}_revive{count}";
        foreach (var name in hints.Concat(both))
            if (eventsModel.TryAddSent(name)) analytics.SendMilestone(name);
    }
}
