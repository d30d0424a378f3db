using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>
/// Continues the shape beside it into what a wider or higher window leaves beside the canvas: a level's ground has no seam there, a popup
/// darkens all of the window, and no bar ends as if cut. A window of the canvas's own shape shows the shape's corners.
/// </summary>
sealed class WindowGround(Edges reach) : UiComponent
{
    /// <summary>Further than any window goes.</summary>
    public const float Everywhere = 10_000;

    public WindowGround() : this(Edges.All(Everywhere)) { }

    /// <summary>For what hangs from the head of the canvas.</summary>
    public static WindowGround Head => new(Edges.All(Everywhere) with { Bottom = 0 });

    /// <summary>For what stands at its foot.</summary>
    public static WindowGround Foot => new(Edges.All(Everywhere) with { Top = 0 });

    protected override void OnEnabled()
    {
        UiScreen.Resized += Fill;
        Fill();
    }

    protected override void OnDisabled() => UiScreen.Resized -= Fill;

    void Fill()
    {
        var (isWider, isHigher) = (UiScreen.Viewport.X > 0, UiScreen.Viewport.Y > 0);
        Node.GetComponent<Shape>()!.Reach = new(isWider ? reach.Left : 0, isHigher ? reach.Bottom : 0, isWider ? reach.Right : 0, isHigher ? reach.Top : 0);
    }
}
