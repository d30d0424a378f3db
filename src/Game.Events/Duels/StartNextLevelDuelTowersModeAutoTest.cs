using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Duels;

/// <summary>A run ends below the chest.</summary>
public sealed class StartNextLevelDuelTowersModeAutoTest(DuelTowersStorageModel storage, DuelTowersEventBundleProvider bundles) : BaseNextLevelModeAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token) =>
        await LeaveResult<DuelTowersWinPanel>(static panel => panel.IsAllAnimationsPlayed, static panel => panel.EmulationNextClick(), token)
        && (storage.Data.CompletedLevelsCountInBundle < bundles.GetMaxLevelsCount() || Stop("All event levels completed. Stop bot."));
}
