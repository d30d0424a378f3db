using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Finds a menu its place on the part of its canvas that is seen.</summary>
static class MenuPositioning
{
    public static void Place(UiRect menu, in TextMenuPlacement placement)
    {
        if (Canvas.Above(menu.Node) is not { } canvas || !TryToCanvas(canvas, new(placement.Point, default), out var point)) return;
        Layout.Rebuild(menu);
        var (size, area) = (menu.Rect.Size, VisibleArea(canvas));
        var box = placement.HasTarget && TryToCanvas(canvas, placement.Target, out var target) ? target : point;

        Vector2 corner;
        if (placement.Trigger is TextMenuTrigger.Touch)
        {
            // Above the selection, where no hand covers it, unless there is room only below.
            var hangs = box.YMax + size.Y > area.YMax && box.YMin - size.Y >= area.YMin;
            corner = new(box.Center.X - size.X / 2, hangs ? box.YMin - size.Y : box.YMax);
        }
        else
        {
            var above = placement.Trigger is TextMenuTrigger.Keyboard ? box.YMax : point.Y;
            corner = new(point.X + size.X > area.XMax ? point.X - size.X : point.X, point.Y - size.Y < area.YMin ? above : point.Y - size.Y);
        }

        // When a menu is too large, its left and its bottom are seen.
        corner = Vector2.Max(Vector2.Min(corner, area.Position + area.Size - size), area.Position);
        menu.Node.Position = canvas.Node.TransformPoint(new Vector3(corner + size * menu.Pivot, 0));
    }

    /// <summary>What neither a camera hole nor a keyboard covers.</summary>
    static Rect VisibleArea(Canvas canvas)
    {
        var (screen, keyboard, whole) = (GameHost.Current.Platform.Window.SafeArea, GlyphoraNativeInput.KeyboardArea, canvas.Rect.Rect);
        if (keyboard.Height > 0) screen = Rect.FromMinMax(new(screen.XMin, Math.Clamp(keyboard.YMax, screen.YMin, screen.YMax)), screen.Position + screen.Size);
        return TryToCanvas(canvas, screen, out var safe)
            ? Rect.FromMinMax(Vector2.Max(safe.Position, whole.Position), Vector2.Min(safe.Position + safe.Size, whole.Position + whole.Size))
            : whole;
    }

    static bool TryToCanvas(Canvas canvas, Rect screen, out Rect local)
    {
        var isOnCanvas = canvas.Rect.TryGetLocalPoint(screen.Position, canvas.EventCamera, out var a)
            & canvas.Rect.TryGetLocalPoint(screen.Position + screen.Size, canvas.EventCamera, out var b);
        local = Rect.FromMinMax(Vector2.Min(a, b), Vector2.Max(a, b));
        return isOnCanvas;
    }
}
