using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Lets a rectangle be dragged over its parent, by the point where it was taken.</summary>
public sealed class DraggableRect : UiComponent, IBeginDragHandler, IDragHandler
{
    Vector2 dragOffset;

    public void OnBeginDrag(PointerEventData data) => dragOffset = Rect.AnchoredPosition - (PointInParent(data) ?? default);

    public void OnDrag(PointerEventData data)
    {
        if (PointInParent(data) is { } point) Rect.AnchoredPosition = point + dragOffset;
    }

    Vector2? PointInParent(PointerEventData data) =>
        Node.Parent?.Rect is { } parent && parent.TryGetLocalPoint(data.Position, Canvas.Above(Node)?.EventCamera, out var point) ? point : null;
}
