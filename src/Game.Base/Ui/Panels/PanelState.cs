/*
 * Waiting code polls for Show or Hide, the two resting states.
 */
namespace Zarnock.Game.Ui.Panels;

public enum PanelState
{
    Hide = 0,
    Show = 1,
    Hiding = 2,
    Showing = 3,
}
