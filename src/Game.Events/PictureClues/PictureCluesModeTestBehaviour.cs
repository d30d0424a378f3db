using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartPictureCluesModeAutoTest>();
}
