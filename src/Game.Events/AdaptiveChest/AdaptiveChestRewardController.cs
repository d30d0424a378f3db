using Zarnock.Engine.Composition;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>Counts the help that the player takes during a run. The more of it, the more hints are in the chest.</summary>
public sealed class AdaptiveChestRewardController(
    AdaptiveChestEventProvider provider, AdaptiveChestStorageModel storage, SignalBus signals, EventsModuleDataProvider events,
    RewardEventController rewards) : IInitializable
{
    const string Chest = EventsConstants.EventsNames.Chest;

    bool IsRunning => events.IsEventStartedByName(EventsConstants.EventsNames.AdaptiveChest);

    public void Initialize()
    {
        signals.Subscribe<BoosterUsedSignal>(OnBoosterUsed);
        signals.Subscribe<RewardedAdWatchedSignal>(OnRewardedAdWatched);
    }

    /// <param name="fixedRewardId">A set of the plain chest, whose first amount then holds; empty for none.</param>
    public int CalculateFinalRewardCount(string fixedRewardId) =>
        GetFixedRewardCount(fixedRewardId) ?? Calculate(provider.GetAdaptiveRewardData() ?? new(), storage.Data);

    /// <summary>Each kind is rounded down by itself. Of the two bounds the upper one counts more.</summary>
    internal static int Calculate(EventAdaptiveRewardData weights, AdaptiveChestStorage run)
    {
        var sum = Term(weights.RwGetHint, run.WatchRwHintCount) + Term(weights.Revive, run.WatchRwReviveCount)
            + Term(weights.RwGetX, run.WatchRwWinCount) + Term(weights.UseHint, run.UsedHintsCount);
        return Math.Min(Math.Max(sum, weights.MinRewards), weights.MaxRewards == -1 ? int.MaxValue : weights.MaxRewards);

        static int Term(float weight, int count) => (int)MathF.Floor(weight * count);
    }

    int? GetFixedRewardCount(string rewardId)
    {
        if (string.IsNullOrEmpty(rewardId)) return null;
        var set = rewards.GetReward(Chest, rewardId) ?? (rewards.TryGetRewardForEvent(Chest, "", out var next) ? rewards.GetReward(Chest, next) : null);
        return set?.Rewards.FirstOrDefault()?.Value;
    }

    void OnBoosterUsed()
    {
        if (!IsRunning) return;
        storage.Data.UsedHintsCount++;
        storage.Save();
    }

    void OnRewardedAdWatched(RewardedAdWatchedSignal signal)
    {
        if (!IsRunning) return;
        switch (signal.ShowPlacement)
        {
            case ERewardedShowPlacement.Hint:
                storage.Data.WatchRwHintCount++;
                break;
            case ERewardedShowPlacement.ReviveLevel:
                storage.Data.WatchRwReviveCount++;
                break;
            case ERewardedShowPlacement.WinScreen:
                storage.Data.WatchRwWinCount++;
                break;
            default:
                return;
        }
        storage.Save();
    }
}
