using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Any of <see cref="ISelectionHandles"/>, <see cref="IInsertionHandle"/> and <see cref="ITouchHandleBounds"/>.</summary>
[StateHierarchy]
public interface ITouchHandles : ISelectableEntity;

/// <summary>The handles at both ends of a selection.</summary>
public interface ISelectionHandles : ITouchHandles
{
    /// <summary>With the point that the handle marks now, which isn't where the finger holds it.</summary>
    event Action<Vector2>? AnchorDragged, FocusDragged;
    event Action? SelectionHandleDragStarted, SelectionHandleDragEnded;

    void Show();
    void Hide();

    /// <summary>Called in every frame while they are shown.</summary>
    void UpdatePositions();
}

/// <summary>The handle under a caret.</summary>
public interface IInsertionHandle : ITouchHandles
{
    event Action<Vector2>? InsertionHandleDragged;
    event Action? InsertionHandleTapped, InsertionHandleDragStarted, InsertionHandleDragEnded;

    void Show();
    void Hide();
    void UpdatePosition();
}

public interface ITouchHandleBounds : ITouchHandles
{
    /// <summary>The rectangle around the handles that are seen, for a menu to keep clear of.</summary>
    bool TryGetScreenBounds(out Rect bounds);
}
