using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

// What a selectable shows to a finger can be exchanged. All points and rectangles are pixels of the screen.

/// <summary>Serves one selectable at a time.</summary>
public interface ISelectableEntity
{
    GlyphoraSelectable? Owner { get; }

    void Attach(GlyphoraSelectable owner);
    void Detach();
}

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

/// <summary>Shows what lies under a finger.</summary>
[StateHierarchy]
public interface IMagnifier : ISelectableEntity
{
    void Show(Vector2 screenPoint);
    void Hide();
    void UpdatePosition(Vector2 screenPoint);
}
