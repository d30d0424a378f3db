using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>
/// Continues a graphic that fills the canvas into what a wider or higher window leaves beside it: a level's ground has no seam there, and
/// a popup darkens all of the window.
/// </summary>
sealed class WindowGround : UiComponent
{
    static readonly List<WindowGround> s_shown = [];

    Graphic m_graphic = null!;

    int Order => m_graphic.Canvas?.RootCanvas.SortingOrder ?? 0;

    protected override void OnEnabled()
    {
        m_graphic = Node.GetComponent<Graphic>()!;
        s_shown.Insert(s_shown.FindLastIndex(ground => ground.Order <= Order) + 1, this);
    }

    protected override void OnDisabled()
    {
        s_shown.Remove(this);
        Paint();
    }

    protected override void OnLateUpdate()
    {
        if (s_shown[0] == this) Paint();
    }

    static void Paint()
    {
        var color = Kit.Paper;
        foreach (var ground in s_shown)
        {
            var over = ground.m_graphic.Color;
            color = Color.Lerp(color, over.WithAlpha(1), over.A * CanvasGroup.AlphaAbove(ground.Node));
        }
        FrameRenderer.Background = color;
    }
}
