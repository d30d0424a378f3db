/*
 * Builds a blot as a stretchable root, whose CanvasGroup fades it, around an inner node that the
 * view scales; its shapes take no raycasts, so the blot does not catch taps meant for its cell.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

sealed class DynamicCipherBlockerTemplate : Template<DynamicCipherBlockerView>
{
    protected override Node Build(DynamicCipherBlockerView view)
    {
        // The anchors set the size: 0.84 of the width and 0.36 of the height.
        var blot = new Node("Blot", rect: new UiRect { AnchorMin = new(0.08f, 0.02f), AnchorMax = new(0.92f, 0.38f), SizeDelta = default })
        {
            new Shape { Color = Kit.Blue, Corners = new(26, 21, 24, 20), RaycastTarget = false },
            new Node("Shine", rect: UiRect.Box(14, 8, 14, -10, Anchor.TopLeft))
            {
                new Shape { Color = Engine.Color.White.WithAlpha(0.45f), Corners = Corners.Round, RaycastTarget = false },
            },
        };
        view.m_root = blot.Rect!;
        return new Node("Blot", rect: UiRect.Box(66, 132)) { view, (view.m_canvasGroup = new CanvasGroup()), blot };
    }
}
