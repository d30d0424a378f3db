/*
 * Stores, for the one pointer that took the rectangle, how far the anchored position lay from the
 * point taken, and adds that offset to the pointer's point at each move.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Lets a rectangle be dragged over its parent, by the point where it was taken.</summary>
public sealed class DraggableRect : UiComponent, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    // Another finger doesn't drag.
    (int Pointer, Vector2 Offset)? drag;

    /// <summary>
    /// With the rectangle at (100, 50) and taken at (90, 45), the offset is (10, 5). A second
    /// pointer finds the field filled and changes nothing.
    /// </summary>
    public void OnBeginDrag(PointerEventData data) => drag ??= (data.PointerId, Rect.AnchoredPosition - (PointInParent(data) ?? default));

    public void OnDrag(PointerEventData data)
    {
        if (drag is var (pointer, offset) && pointer == data.PointerId && PointInParent(data) is { } point) Rect.AnchoredPosition = point + offset;
    }

    public void OnEndDrag(PointerEventData data)
    {
        if (drag?.Pointer == data.PointerId) drag = null;
    }

    /// <summary>
    /// A drag left over here would keep OnBeginDrag from taking a new one.
    /// </summary>
    protected override void OnDisabled() => drag = null;

    Vector2? PointInParent(PointerEventData data) =>
        Node.Parent?.Rect is { } parent && parent.TryGetLocalPoint(data.Position, Canvas.Above(Node)?.EventCamera, out var point) ? point : null;
}
