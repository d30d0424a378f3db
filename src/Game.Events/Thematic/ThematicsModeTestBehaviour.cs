using Zarnock.Game.DebugTools;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartThematicsEventModeAutoTest>();
    protected override BaseAutoTest CreateNextLevelTest() => CreateTest<StartNextThematicsLevelAutoTest>();
}

public sealed class StartNextThematicsLevelAutoTest(ThematicsEventController books) : BaseNextBookLevelAutoTest(books);
