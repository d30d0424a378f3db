/*
 * Builds the node tree of a crystal curtain and hands the widget the parts that it drives later.
 * The plate carries border, slots and lock under one scale and one canvas group, so they grow and
 * fade together.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

sealed class CrystalWordCurtainTemplate : Template<CrystalWordCurtainWidget>
{
    protected override Node Build(CrystalWordCurtainWidget curtain)
    {
        var plate = new Node("Plate", rect: curtain.m_scaleTransform = UiRect.Fill())
        {
            (curtain.m_canvasGroup = new CanvasGroup()),
            CurtainLooks.Plate(),
            CurtainLooks.Border(UiRect.Fill(8, 8, 8, 8), corner: 18, width: 3, out curtain.m_borderImage, out curtain.m_borderGroup),
            CurtainLooks.Row(curtain.m_itemsContainer = UiRect.Fill(top: 10), out curtain.m_manualLayoutGroup),
            CurtainLooks.Locker(UiRect.Box(0, 0, 0, -6, Anchor.Top), out curtain.m_lockerWidget, out curtain.m_lockerImage),
        };
        // The tap area lies beside the plate, so the opening animation doesn't scale it.
        return CurtainLooks.Root(curtain, new Node("Place", rect: curtain.m_localTransform = UiRect.Fill()) { plate, CurtainLooks.Tap(out curtain.m_button) });
    }
}
