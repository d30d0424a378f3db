using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Duels;

/// <summary>Climbs the towers that the developer has opened.</summary>
public sealed class DuelTowersModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartDuelTowersModeAutoTest>();

    protected override BaseAutoTest CreateNextLevelTest() => CreateTest<StartNextLevelDuelTowersModeAutoTest>();
}

public sealed class StartDuelTowersModeAutoTest : BaseStartModeAutoTest<DuelTowersGamePanel>
{
    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        var towers = await WaitPanelOpen<DuelTowersEventPanel>(token);
        // Their rules come up by themselves the first time.
        await WaitPastPopups(() => towers.IsAtRest, token);
        towers.EmulationStartLevelClick();
        return true;
    }
}
