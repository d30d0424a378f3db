/*
 * Starts a level from the main menu by its start button, for modes that differ just in their game
 * panel.
 */
using Zarnock.Game.Screens;

namespace Zarnock.Game.DebugTools;

public sealed class StartEndlessModeAutoTest : BaseStartEndlessAutoTest<EndlessGamePanel>;

/// <summary>Presses the large button of the menu.</summary>
public abstract class BaseStartEndlessAutoTest<TGamePanel> : BaseStartModeAutoTest<TGamePanel> where TGamePanel : BaseGamePanel
{
    protected override string PanelName => "Endless game panel";

    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        (await WaitMenuPanelOpen(token)).EmulationStartLevelClick();
        // This means no more than that the button was pressed; the base then waits for TGamePanel
        // to show.
        return true;
    }
}
