using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

// Where things lie on the screen, in pixels. Handles and menus ask in every frame: nothing is allocated. Rectangles are cut to what is seen.
partial class GlyphoraSelectable
{
    PooledBuffer<RangeBoundsEntry> boundsScratch;

    /// <summary>What the last pointer saw the text through.</summary>
    Camera? pointerCamera;

    /// <summary>Null for a text that lies on the screen.</summary>
    internal Camera? TextCamera => TextComponent is { IsWorldSpace: true } ? pointerCamera ?? Camera.All.FirstOrDefault() : TextComponent?.Canvas?.EventCamera;

    public bool TryGetSelectionScreenRect(out Rect rect)
    {
        rect = default;
        return !Selection.IsCollapsed && TryGetRangeScreenRect(ToVisiblePos(Selection.Start), ToVisiblePos(Selection.End), out rect);
    }

    /// <summary>Only an editor has a caret.</summary>
    public bool TryGetCaretScreenRect(int index, out Rect rect)
    {
        rect = default;
        return editingLayer is not null && TryClipToScreen(editingLayer.CaretLocalRect(index), out rect);
    }

    /// <summary>The selection, or else the caret.</summary>
    public bool TryGetContextMenuScreenRect(out Rect rect) =>
        Selection.IsCollapsed ? TryGetCaretScreenRect(Selection.Anchor, out rect) : TryGetSelectionScreenRect(out rect);

    /// <summary>The line that is nearest to a point.</summary>
    public bool TryGetLineScreenRect(Vector2 screenPoint, out Rect rect)
    {
        rect = default;
        if (TextComponent is not { } text) return false;
        text.ReadNow(withLines: true);
        if (text.Buffers is not { codepoints.count: > 0, lines.count: > 0 }) return TryClipToScreen(text.GetEmptyLineRect(), out rect);
        var caret = text.HitTestCaret(screenPoint, TextCamera, out var isUpstream);
        var (start, end) = SelectionWordBreak.GetLineRange(text, Math.Clamp(isUpstream ? caret - 1 : caret, 0, RenderedCodepoints.Length - 1));
        return TryGetRangeScreenRect(start, end, out rect);
    }

    /// <summary>The two ends of the selection, each at the foot of its line, whether or not they are seen.</summary>
    public bool TryGetSelectionHandlePoints(out Vector2 anchor, out Vector2 focus)
    {
        anchor = focus = default;
        if (Selection.IsCollapsed || !RangeGeometryIndex.TryGet(TextComponent, out var geometry)) return false;
        Vector2? start = null, end = null;
        var (from, to) = (ToVisiblePos(Selection.Start), ToVisiblePos(Selection.End));
        foreach (var piece in geometry.GetLineFragments(from, to, RangeHeight.LineBox, componentLocal: true, isWhole: true))
        {
            if (piece.ContainsRangeStart) start ??= EndpointPoint(piece.Bounds, piece.RangeStartOnRight);
            if (piece.ContainsRangeEnd) end ??= EndpointPoint(piece.Bounds, piece.RangeEndOnRight);
        }
        if (start is null || end is null) return false;
        (anchor, focus) = Selection.Anchor > Selection.Focus ? (end.Value, start.Value) : (start.Value, end.Value);
        return true;
    }

    /// <summary>The foot of the caret, whether or not it is seen.</summary>
    public bool TryGetCaretScreenPoint(int index, out Vector2 point)
    {
        point = editingLayer is null ? default : LocalToScreen(editingLayer.CaretLocalRect(index).Position);
        return editingLayer is not null;
    }

    public Rect GetViewportScreenRect() => TextComponent is { } text ? LocalRectToScreen(text.ViewportRect) : default;

    internal Vector2 LocalToScreen(Vector2 local)
    {
        var world = Node.TransformPoint(new Vector3(local, 0));
        return TextCamera is { } camera ? camera.WorldToScreen(world).AsVector2() : UiScreen.ToScreen(world);
    }

    /// <summary>The upright rectangle around it: the text may be turned.</summary>
    internal Rect LocalRectToScreen(Rect local)
    {
        var (a, b) = (LocalToScreen(new(local.XMin, local.YMin)), LocalToScreen(new(local.XMax, local.YMin)));
        var (c, d) = (LocalToScreen(new(local.XMin, local.YMax)), LocalToScreen(new(local.XMax, local.YMax)));
        return Rect.FromMinMax(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    Vector2 EndpointPoint(Rect line, bool isOnRight) => LocalToScreen(new(isOnRight ? line.XMax : line.XMin, line.YMin));

    bool TryGetRangeScreenRect(int start, int end, out Rect rect)
    {
        rect = default;
        if (TextComponent is not { } text) return false;
        text.ReadNow(withLines: true);
        RangeGeometry.CollectBounds(text, start, end, RangeHeight.LineBox, ImageBounds.Translate(text.LayoutBox, text.WindowLocalOffset), ref boundsScratch);
        if (boundsScratch.count == 0) return false;
        var bounds = boundsScratch[0].Rect;
        foreach (ref readonly var piece in boundsScratch.Span) bounds = RangeGeometry.Union(bounds, piece.Rect);
        return TryClipToScreen(bounds, out rect);
    }

    /// <summary>What only touches the viewport counts: a caret may have no width.</summary>
    bool TryClipToScreen(Rect local, out Rect rect)
    {
        var viewport = TextComponent!.ViewportRect;
        var (min, max) = (Vector2.Max(local.Position, viewport.Position), Vector2.Min(local.Position + local.Size, viewport.Position + viewport.Size));
        var isSeen = min.X <= max.X && min.Y <= max.Y;
        rect = isSeen ? LocalRectToScreen(Rect.FromMinMax(min, max)) : default;
        return isSeen;
    }
}
