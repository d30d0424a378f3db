using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Duels;

/// <summary>A run ends below the chest.</summary>
public sealed class StartNextLevelDuelTowersModeAutoTest(DuelTowersStorageModel storage, DuelTowersEventBundleProvider bundles) : BaseAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        var result = await WaitPanelOpen<DuelTowersWinPanel>(token);
        await Wait.Until(() => result.IsAllAnimationsPlayed, token);
        result.EmulationNextClick();
        await Wait.Seconds(1, token);
        return storage.Data.CompletedLevelsCountInBundle < bundles.GetMaxLevelsCount()
            ? Report(true, "Result popup test.")
            : Stop("All event levels completed. Stop bot.");
    }
}
