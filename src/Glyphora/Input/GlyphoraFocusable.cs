using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// Makes a control of a text that can be edited, selected or has links: nobody adds it by hand. Where there are links and no editor, it leads the
/// focus, the keys and drags to them.
/// </summary>
public sealed class GlyphoraFocusable : Selectable, ISubmitHandler, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>The text's ranges, while this works them.</summary>
    GlyphoraInteractions? interactions;
    Node? parentDragReceiver;

    /// <summary>The drag that the parent gets.</summary>
    PointerEventData? forwardedDrag;
    bool dragOwnedBySelectable;
    int submitFrame = -1;

    /// <summary>The keys are those of an open menu.</summary>
    bool IsBelowMenu => Node.GetComponent<GlyphoraSelectable>() is { MenuTakesKeys: true };

    bool RoutesDrags => interactions is not null && !dragOwnedBySelectable;

    /// <summary>False where another control, as a button, has the node's focus.</summary>
    public static bool OwnsFocus(Node node) => node.GetComponent<Selectable>() is null or GlyphoraFocusable;

    /// <summary>Gives a node the focus as a press does: lists scroll only to what is chosen by keys.</summary>
    internal static void SelectPressed(Node node)
    {
        if (EventSystem.Current is { } events && events.SelectedNode != node) events.Select(node, new PointerEventData(events));
    }

    /// <summary>Call it after an editor, a selectable or interactive ranges came to a node or left it.</summary>
    internal static void Sync(Node node)
    {
        var selectable = node.GetComponent<GlyphoraSelectable>();
        selectable?.NotifyAvailabilityChanged();
        var isEditor = node.GetComponent<GlyphoraEditable>() is { IsActiveAndEnabled: true };
        var isSelectable = selectable is { IsActiveAndEnabled: true };
        var ranges = node.GetComponent<GlyphoraBase>() is { } text && GlyphoraInteractions.TryGet(text, out var found) && found.HasTargets ? found : null;
        var isWanted = isEditor || isSelectable || ranges is not null;

        if (node.GetComponent<GlyphoraFocusable>() is not { } proxy)
        {
            if (!isWanted || !node.ActiveInHierarchy || !OwnsFocus(node)) return;
            node.Add(proxy = new() { Transition = ControlTransition.None, HideFlags = HideFlags.NotSaved });
        }
        proxy.dragOwnedBySelectable = isSelectable;
        proxy.Navigation = new(isEditor || ranges is not null ? NavigationMode.Automatic : NavigationMode.None);
        proxy.SetInteractions(isEditor ? null : ranges);
        proxy.Enabled = isWanted;
    }

    public override void OnSelect(EventData data)
    {
        base.OnSelect(data);
        // A click beside the ranges must not scroll to the first of them.
        GainFocus(focusesRange: data is not PointerEventData);
    }

    public override void OnDeselect(EventData data)
    {
        LoseFocus();
        base.OnDeselect(data);
    }

    public override void OnMove(AxisEventData data)
    {
        var isInside = IsBelowMenu || (data.Direction is MoveDirection.Next or MoveDirection.Previous
            ? interactions?.OnHostMove(previous: data.Direction == MoveDirection.Previous)
            : interactions?.OnHostMove(data.Direction)) == true;
        if (isInside) data.Use();
        else base.OnMove(data);
    }

    public void OnSubmit(EventData data)
    {
        if (IsBelowMenu || Submit()) data.Use();
    }

    public void OnPotentialDrag(PointerEventData data)
    {
        if (!RoutesDrags) return;
        (forwardedDrag, parentDragReceiver) = (null, EventSystem.FindHandler(Node.Parent, EventKind.BeginDrag));
        PointerForward.To(parentDragReceiver, data, EventKind.PotentialDrag);
    }

    public void OnBeginDrag(PointerEventData data)
    {
        forwardedDrag = RoutesDrags && !IsTakenByRange(data) ? data : null;
        if (forwardedDrag is not null) PointerForward.To(parentDragReceiver, data, EventKind.BeginDrag);
    }

    public void OnDrag(PointerEventData data)
    {
        if (!RoutesDrags) return;
        var isTaken = IsTakenByRange(data);
        if (forwardedDrag is null) return;
        if (isTaken) forwardedDrag = null;
        PointerForward.To(parentDragReceiver, data, isTaken ? EventKind.EndDrag : EventKind.Drag);
    }

    public void OnEndDrag(PointerEventData data)
    {
        if (RoutesDrags) interactions!.OnHostDragEnded(data);
        if (forwardedDrag is not null) PointerForward.To(parentDragReceiver, data, EventKind.EndDrag);
        (forwardedDrag, parentDragReceiver) = (null, null);
    }

    protected override void OnDisabled()
    {
        LoseFocus();
        // The parent gets the rest of it directly, as a list does whose cell has left the view. One that went too has passed it on already.
        if (forwardedDrag?.DragNode == Node) forwardedDrag.DragNode = parentDragReceiver;
        (forwardedDrag, parentDragReceiver) = (null, null);
        base.OnDisabled();
    }

    void SetInteractions(GlyphoraInteractions? value)
    {
        if (value == interactions) return;
        LoseFocus();
        interactions = value;
        if (EventSystem.Current?.SelectedNode == Node) GainFocus();
    }

    void GainFocus(bool focusesRange = true)
    {
        if (interactions is null) return;
        GlyphoraSelectable.EndWaitingSession(Node);
        // Listeners come last: they may take the focus away again.
        NativeKeyInputSession.Subscribe(Node, HandleKeyDown);
        if (focusesRange) interactions.OnHostSelected();
    }

    void LoseFocus()
    {
        if (interactions is null) return;
        NativeKeyInputSession.Unsubscribe(Node, HandleKeyDown);
        interactions.OnHostDeselected();
    }

    void HandleKeyDown(NativeKeyCode key, NativeModifiers modifiers)
    {
        if (interactions is null || IsBelowMenu) return;
        if (key is NativeKeyCode.Return or NativeKeyCode.KeypadEnter) Submit();
        else if (key is NativeKeyCode.Escape) interactions.Blur();
    }

    /// <summary>Enter comes twice, as a key and from the input module: a link opens once.</summary>
    bool Submit()
    {
        var frame = GameHost.Current.Time.Frame;
        if (frame != submitFrame && interactions?.OnHostSubmit() == true) submitFrame = frame;
        return frame == submitFrame;
    }

    bool IsTakenByRange(PointerEventData data) => interactions!.OnHostDrag(data).Excludes(RangeGestureCompatibility.ParentScroll);
}
