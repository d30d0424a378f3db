/*
 * Starts the mode from the menu as a player would, for an automatic test. It fails early when the
 * module is disabled.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.PictureClues;

public sealed class StartPictureCluesModeAutoTest(PictureCluesDataProvider dataProvider) : BaseStartModeAutoTest<PictureCluesGamePanel>
{
    protected override bool CanStart() => dataProvider.IsModuleEnabled || Fail("Picture Clues Module Disabled");

    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        var button = (await WaitMenuPanelOpen(token)).PartsOf<PictureClueMenuWidget>().First().m_startButtonWidget;
        // The click comes only after loading has ended, as the button's state is not settled
        // before.
        await Wait.Until(() => !button.IsLoadingInProgress, token);
        return button.EmulationStartLevelClick() || Report(false, "Cant start mode.");
    }
}
