/*
 * Turns pointer events into drags and taps for whoever set the callbacks, keeping the grip taken
 * at the start.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Tells where a handle's own point would be if it went with the finger, wherever that holds it.</summary>
public sealed class SelectionHandleDragger : Component, IBeginDragHandler, IDragHandler, IEndDragHandler, IPointerClickHandler
{
    internal Action<Vector2>? onDragStarted, onDragged;
    internal Action? onDragEnded, onTapped;

    Vector2 grabOffset;

    public bool IsDragging { get; private set; }

    public void OnBeginDrag(PointerEventData data)
    {
        IsDragging = true;
        // A handle at X 200 pressed at 205 gives -5, so a finger at 215 reports 210.
        grabOffset = Canvas.Above(Node).ToScreen(Node.Position) - data.PressPosition;
        onDragStarted?.Invoke(data.Position + grabOffset);
    }

    public void OnDrag(PointerEventData data) => onDragged?.Invoke(data.Position + grabOffset);

    public void OnEndDrag(PointerEventData data)
    {
        IsDragging = false;
        onDragEnded?.Invoke();
    }

    public void OnPointerClick(PointerEventData data)
    {
        // The click that ends a drag is no tap.
        if (!data.IsDragging) onTapped?.Invoke();
    }

    /// <summary>
    /// Otherwise a handle switched off while held would still count as dragged, and Place would
    /// keep it shown.
    /// </summary>
    protected override void OnDisabled() => IsDragging = false;
}
