/*
 * Spawns the last sheet of the controller's pile, the one used first, under its own node and owns
 * it until HideWidget.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Board;

/// <summary>Shows the sheet that the board begins with.</summary>
public sealed class CipherSheetPreviewWidget : UiComponent
{
    [Inject] readonly CipherSheetController m_controller = null!;
    [Inject] readonly PoolManager m_poolManager = null!;

    CipherSheetWidget? m_sheet;

    public void ShowWidget()
    {
        HideWidget();
        if (m_controller.GetCipherSheetData() is [.., var first]) m_sheet = CipherSheetWidget.Spawn(first, Node, m_poolManager, m_controller);
    }

    public void HideWidget()
    {
        // Clearing the field lets HideWidget run again without disposing the same sheet twice.
        m_sheet?.Dispose();
        m_sheet = null;
    }
}
