using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;

namespace Zarnock.Game.DebugTools;

/// <summary>A grip: while it is dragged, the pointer holds the upper right corner of a rectangle, which stays inside its parent.</summary>
/// <param name="target">Hangs on its parent's lower right corner by its own.</param>
public sealed class DragManipulator(UiRect target) : UiComponent, IDragHandler, IEndDragHandler
{
    public event Action? DragEnded;

    UiRect Area => target.Node.Parent!.Rect!;

    public void OnDrag(PointerEventData data)
    {
        if (Area.TryGetLocalPoint(data.Position, out var pointer)) Place(new(pointer.X - Area.Rect.XMax, pointer.Y - Area.Rect.YMin - Size.Y));
    }

    public void OnEndDrag(PointerEventData data) => DragEnded?.Invoke();

    /// <summary>As near to a position as the parent allows.</summary>
    public void Place(Vector2 position)
    {
        var room = Area.Size - Size;
        target.AnchoredPosition = new(Math.Min(Math.Max(position.X, -room.X), 0), Math.Min(Math.Max(position.Y, 0), room.Y));
    }

    Vector2 Size => target.Size * target.Node.LocalScale.X;
}
