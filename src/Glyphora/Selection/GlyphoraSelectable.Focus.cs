using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

// The focus and the keys of a text that is only read. An editor has both for itself.
partial class GlyphoraSelectable : ISelectHandler, IDeselectHandler
{
    /// <summary>The one that gets the keys.</summary>
    static GlyphoraSelectable? focused;

    TickHandle reclaimFocus;

    internal bool HasFocusSession => focused == this;

    void ISelectHandler.OnSelect(EventData data) => BeginFocusSession();

    void IDeselectHandler.OnDeselect(EventData data)
    {
        if (editingLayer is not null) EndFocusSession();
        else if (IsGuardedPress(data)) CoreLoop.Updating.Toggle(ref reclaimFocus, ReclaimFocusIfPending, true);
        else LoseFocus();
    }

    /// <summary>Whether a text that was deselected keeps its session. Keys lead away from it wherever the pointer rests.</summary>
    internal static bool IsGuardedPress(EventData deselection) => deselection is PointerEventData && FocusGuard.PointerIsOverGuarded();

    /// <summary>What a guarded press has led to may want the focus itself, as a dialog does.</summary>
    internal static bool HasFocusMovedOn(Node from) =>
        EventSystem.Current?.SelectedNode is { } other && other != from && !FocusGuard.IsGuarded(other);

    void BeginFocusSession()
    {
        if (HasFocusSession) return;
        EndWaitingSession(Node);
        if (editingLayer is not null) return;
        focused = this;
        NativeKeyInputSession.Subscribe(Node, HandleKeyDown);
    }

    /// <summary>Whoever takes the keys calls it first: another text may still keep its selection, and the keys, over a press on a guard.</summary>
    internal static void EndWaitingSession(Node successor)
    {
        if (focused is { } waiting && waiting.Node != successor) waiting.LoseFocus();
    }

    void EndFocusSession()
    {
        CoreLoop.Updating.Remove(ref reclaimFocus);
        if (!HasFocusSession) return;
        focused = null;
        NativeKeyInputSession.Unsubscribe(Node, HandleKeyDown);
    }

    void LoseFocus()
    {
        DismissContextMenu();
        EndFocusSession();
        ClearSelection(SelectionEvents.Defocus);
        ResetGestureState();
    }

    /// <summary>Waits for the end of the press that took the focus away.</summary>
    void ReclaimFocusIfPending()
    {
        if (InputUtils.GetPointerPressed()) return;
        CoreLoop.Updating.Remove(ref reclaimFocus);
        if (!HasFocusSession) return;
        if (HasFocusMovedOn(Node))
        {
            LoseFocus();
            return;
        }
        GlyphoraFocusable.SelectPressed(Node);
        // An editor may have had the keys in between, which ends all subscriptions.
        NativeKeyInputSession.Subscribe(Node, HandleKeyDown);
    }

    /// <returns>False when the editor refuses.</returns>
    internal bool TryActivate(bool showKeyboard)
    {
        GlyphoraFocusable.SelectPressed(Node);
        return editingLayer?.Activate(showKeyboard) ?? true;
    }

    void HandleKeyDown(NativeKeyCode key, NativeModifiers modifiers)
    {
        if (RouteKeyToMenu(key, modifiers)) return;
        var action = InputPlatformKeyMap.Instance.Resolve(key, modifiers);
        if (action is EditAction.SelectAll) SelectAll();
        else if (action is EditAction.Copy) CopyToClipboard();
        else if (action is EditAction.OpenContextMenu) OpenContextMenuFromKeyboard();
    }
}
