/*
 * Builds the node tree of a striped curtain. Stripes and numbers hang in the cloth, which is
 * scaled when the curtain rolls up, while rod and lock are its siblings and keep their size. One
 * canvas group above them fades everything together.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

sealed class NumericWordCurtainTemplate : Template<NumericWordCurtainWidget>
{
    protected override Node Build(NumericWordCurtainWidget curtain)
    {
        curtain.m_scaleRoot = UiRect.Fill();
        // Scaling Y to 0 draws the cloth up to its top edge and not into its middle.
        curtain.m_scaleRoot.Pivot = Anchor.Top;
        var cloth = new Node("Cloth", rect: curtain.m_scaleRoot)
        {
            // Nothing of the word shows between the tips of the stripes.
            Kit.Box(UiRect.Fill(4, 14, 4), Kit.PlumEdge),
            CurtainLooks.Row(curtain.m_itemsContainer = UiRect.Row(129), out var stripes),
            CurtainLooks.Row(curtain.m_indexesContainer = UiRect.Box(0, 0), out var numbers),
        };
        (curtain.m_layoutGroup, curtain.m_indexesLayoutGroup, numbers.Spacing) = (stripes, numbers, 8);
        // The negative margins match the width of the stripes, which is the word's plus twice the
        // offset.
        return CurtainLooks.Root(curtain, new Node("Place", rect: curtain.m_localRoot = UiRect.Fill(-curtain.m_horizontalOffset, 0, -curtain.m_horizontalOffset))
        {
            (curtain.m_canvasGroup = new CanvasGroup()),
            cloth,
            CurtainLooks.Rod(),
            CurtainLooks.Locker(UiRect.Box(0, 0, anchor: Anchor.Top), out curtain.m_lockerWidget, out _),
            CurtainLooks.Tap(out curtain.m_button),
        });
    }
}
