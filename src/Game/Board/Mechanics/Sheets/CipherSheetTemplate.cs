/*
 * Builds the node tree of a cipher sheet and wires into the widget the parts that it later fills
 * and animates.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

sealed class CipherSheetTemplate : Template<CipherSheetWidget>
{
    public const float Width = 660, Height = 84;

    /// <summary>A sheet with nothing on it.</summary>
    public static Node Paper(UiRect rect, params IEnumerable<Node> children) => new("Paper", rect: rect)
    {
        new Shape { Color = Kit.CardColor, Corners = 22, BorderWidth = 2, BorderColor = Kit.PaperEdge, RaycastTarget = false },
        children,
    };

    protected override Node Build(CipherSheetWidget sheet)
    {
        // The paper's rect becomes m_animRoot, not the outer node's, so the fly animation moves
        // the paper inside a sheet whose own rect stays where its parent put it.
        var paper = Paper(sheet.m_animRoot = UiRect.Fill());
        paper.Add(sheet.m_layoutGroup = new HorizontalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center });
        return new("Sheet", rect: UiRect.Box(Width, Height)) { sheet, (sheet.m_canvasGroup = new CanvasGroup()), paper };
    }
}
