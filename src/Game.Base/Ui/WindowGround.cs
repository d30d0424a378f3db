using System.Numerics;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>
/// Continues the shape that fills the canvas into what a wider or higher window leaves beside it: a level's ground has no seam there, and
/// a popup darkens all of the window.
/// </summary>
sealed class WindowGround : UiComponent
{
    /// <summary>Further than any window goes.</summary>
    public const float Everywhere = 10_000;

    protected override void OnEnabled() => Node.GetComponent<Shape>()!.Reach = new Vector2(Everywhere);
}
