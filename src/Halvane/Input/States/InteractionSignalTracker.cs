using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>A surface tells it of its events, in any order, and gets its <see cref="InteractionSignals"/> from it.</summary>
public sealed class InteractionSignalTracker
{
    readonly Dictionary<int, PointerKind> insidePointers = [];

    /// <summary>By the event's own id, which differs from button to button: the pointer that holds it.</summary>
    readonly Dictionary<int, int> heldPointers = [];
    bool focused, focusFromKey, forwardsPress, forwardsRelease;

    /// <summary>The same for all buttons of a mouse.</summary>
    public static int PointerIdentity(PointerEventData data) => data is HalvanePointerEventData own ? own.PhysicalPointerId : Math.Max(data.PointerId, -1);

    /// <summary>Whether nothing else on its node is such a handler.</summary>
    public static bool SoleHandler<THandler>(Component owner) => owner.Node.Components.All(other => other == owner || other is not THandler);

    /// <summary>Looks at the components that are there now.</summary>
    public void Attach(Component owner) => (forwardsPress, forwardsRelease) = (SoleHandler<IPointerDownHandler>(owner), SoleHandler<IPointerUpHandler>(owner));

    public void PointerEntered(PointerEventData data) => insidePointers[PointerIdentity(data)] = HalvaneCore.GetPointerKind(data);
    public void PointerExited(PointerEventData data) => insidePointers.Remove(PointerIdentity(data));
    public void PointerPressed(PointerEventData data) => heldPointers[data.PointerId] = PointerIdentity(data);
    public void PointerReleased(PointerEventData data) => heldPointers.Remove(data.PointerId);
    public void Selected(EventData? data) => (focused, focusFromKey) = (true, data is not PointerEventData);
    public void Deselected() => focused = focusFromKey = false;

    public void Clear()
    {
        insidePointers.Clear();
        heldPointers.Clear();
        Deselected();
    }

    public InteractionSignals Signals(bool chosen, bool interactable)
    {
        var (isTouch, isPressedInside) = (insidePointers.Count > 0, false);
        foreach (var (identity, kind) in insidePointers)
        {
            isTouch &= kind is PointerKind.Touch;
            isPressedInside |= heldPointers.ContainsValue(identity);
        }
        return new(insidePointers.Count > 0, heldPointers.Count > 0, chosen, focused, focusFromKey, interactable, isTouch) { PointerPressedInside = isPressedInside };
    }

    /// <summary>A surface that only looks on lets those above it have the press, as if it weren't there.</summary>
    public void ForwardPress(Component owner, PointerEventData data)
    {
        if (forwardsPress) PointerForward.ToParent(owner, data, EventKind.PointerDown);
    }

    public void ForwardRelease(Component owner, PointerEventData data)
    {
        if (forwardsRelease) PointerForward.ToParent(owner, data, EventKind.PointerUp);
    }
}
