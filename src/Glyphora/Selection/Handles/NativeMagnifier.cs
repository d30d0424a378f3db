/*
 * Passes the finger's place to the platform, with the line's rectangle there; Show must precede
 * UpdatePosition, which otherwise does nothing.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>The platform's magnifier, where it has one.</summary>
public sealed partial class NativeMagnifier : SelectableEntity, IMagnifier
{
    [NonSerialized] bool visible;

    public void Show(Vector2 screenPoint)
    {
        visible = NativeSelectionUI.MagnifierSupported;
        UpdatePosition(screenPoint);
    }

    public void UpdatePosition(Vector2 screenPoint)
    {
        if (visible) NativeSelectionUI.ShowMagnifier(this, screenPoint, CaretRect(screenPoint));
    }

    public void Hide()
    {
        visible = false;
        NativeSelectionUI.HideMagnifier(this);
    }

    protected override void OnDetach() => Hide();

    /// <summary>
    /// A rectangle without width, as high as the line and kept within it: on a line from 100 to
    /// 300, a finger at 350 gives 300.
    /// </summary>
    Rect CaretRect(Vector2 point) => RequireOwner().TryGetLineScreenRect(point, out var line) && line.Height > 0
        ? new(Math.Clamp(point.X, line.XMin, line.XMax), line.Y, 0, line.Height)
        : default;
}
