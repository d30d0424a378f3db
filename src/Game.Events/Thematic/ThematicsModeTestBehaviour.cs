using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartThematicsEventModeAutoTest>();
    protected override BaseAutoTest CreateNextLevelTest() => CreateTest<StartNextThematicsLevelAutoTest>();
}

/// <summary>Plays the picture book that the developer has opened.</summary>
public sealed class StartThematicsEventModeAutoTest : BaseStartModeAutoTest<ThematicsEventGamePanel>
{
    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        var book = await WaitPanelOpen<ThematicsEventPanel>(token);
        await Wait.Seconds(0.1, token);
        book.EmulationStartLevelClick();
        return true;
    }
}

public sealed class StartNextThematicsLevelAutoTest(ThematicsEventController books) : BaseNextBookLevelAutoTest(books);
