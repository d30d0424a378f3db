/*
 * Decides when the context menu opens, refreshes and closes, and runs the entry picked from it.
 * Requests from a pointer or the keyboard end in PresentContextMenu, which works out trigger,
 * target and placement for the SelectionMenu. A request made on the text first passes TryMeet,
 * which activates the text and moves an editor's caret. menuPoint and menuTrigger outlive the
 * request, so a later refresh can reuse them. Changes to commands, templates or settings refresh a
 * visible menu but never open a hidden one.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;

namespace Halvane;

// When the context menu is shown, and what it is about.
partial class GlyphoraSelectable
{
    [StateProperty(nameof(ReplaceMenuPresentation))] TextMenuOverride androidMenu;
    [StateProperty(nameof(ReplaceMenuPresentation))] TextMenuOverride iOSMenu;

    /// <summary>The template of the menu; null for <see cref="GlyphoraSettings.ContextMenuTemplate"/>.</summary>
    [StateProperty(nameof(ReplaceMenuPresentation))] ITemplate<TextContextMenu>? contextMenuTemplate;

    [StateList(nameof(ApplyCommandsChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    TypedList<TextCommandSource> commands = [new ProjectCommands()];

    /// <summary>
    /// Also the source of truth for InvokeMenuEntry, whose index counts into this menu's entries.
    /// </summary>
    internal readonly SelectionMenu menu;
    ReferenceBinding<TextCommandSource>? boundCommands;
    /// <summary>
    /// Counts only while touch is inactive; PresentContextMenu lets an active touch override it.
    /// </summary>
    TextMenuTrigger menuTrigger = TextMenuTrigger.Pointer;

    /// <summary>Where the menu was last asked for.</summary>
    internal Vector2 menuPoint;

    public bool IsContextMenuVisible => menu.IsVisible;

    internal bool MenuHoldsKeyboard => menu.HoldsKeyboard;
    internal bool MenuTakesKeys => menu.TakesKeys;

    /// <summary>Opens the menu as a pointer does.</summary>
    public void RequestContextMenu(Vector2 screenPoint)
    {
        (menuPoint, touch.IsMenuWanted, menuTrigger) = (screenPoint, touch.IsActive, TextMenuTrigger.Pointer);
        // menuPoint and menuTrigger must be set by now, since PresentContextMenu reads them from
        // the fields.
        PresentContextMenu();
    }

    public void OpenContextMenuFromKeyboard()
    {
        // While touch is active, PresentContextMenu would report Touch and ignore the Keyboard
        // trigger set below.
        touch.End();
        // Without a caret or selection box the menu goes to the centre of the node, or to its
        // local origin if it has no rect.
        menuPoint = TryGetKeyboardMenuBox(out var box) ? box.Position : LocalToScreen(Node.Rect?.Rect.Center ?? default);
        (touch.IsMenuWanted, menuTrigger) = (false, TextMenuTrigger.Keyboard);
        PresentContextMenu();
    }

    public void DismissContextMenu()
    {
        // An entry that dismisses the menu while it runs thereby also keeps InvokeMenuEntry from
        // reconciling touch afterwards.
        touch.IsMenuWanted = false;
        menu.Hide();
    }

    /// <returns>Whether an open menu took the key.</returns>
    internal bool RouteKeyToMenu(NativeKeyCode key, NativeModifiers modifiers)
    {
        if (!MenuHoldsKeyboard) return false;
        menu.TakeKey();
        if (key is NativeKeyCode.Escape) DismissContextMenu();
        else menu.HandleKey(key, modifiers);
        // True whatever HandleKey makes of the key, so none gets past a menu that holds the
        // keyboard.
        return true;
    }

    /// <summary>A request inside the selection is about the selection. Elsewhere it is about the caret there, or without an editor the link or the word.</summary>
    void OnContextRequested(TextPointerEvent request)
    {
        // A request that misses the text is still served if something is selected or there is an
        // editor.
        if (request.Consumed || !request.Hit.hit && Selection.IsCollapsed && editingLayer is null) return;
        var (hit, point, trigger, link) = (request.Hit, request.ScreenPosition, request.Trigger, request.Link);
        if (!TryMeet(request)) return;
        request.Consumed = true;

        // A place inside the selection leaves it as it is. With an editor, TryMeet has already
        // moved the caret.
        if (editingLayer is null && hit.hit && !IsSelected(HitToCaret(hit.cluster)))
        {
            var isSelected = link is { } range ? SelectLink(range) : SelectWord(HitToCaret(hit.cluster));
            if (isSelected && trigger is PointerTrigger.LongPress) ArmWordDrag();
        }
        RequestContextMenu(point);
    }

    /// <summary>
    /// Makes the text ready for a menu, be it its own or one that belongs to a word: it gets the keys, and the caret of an editor goes there unless the place
    /// is selected.
    /// </summary>
    internal bool TryMeet(TextPointerEvent request)
    {
        pointerCamera = request.EventCamera;
        if (request.Kind is PointerKind.Touch) touch.Begin();
        else touch.End();
        if (!TryActivate(showKeyboard: true)) return false;
        // There is no caret to place here; OnContextRequested selects a link or word instead.
        if (editingLayer is null) return true;

        var caret = CaretAt(request.ScreenPosition);
        // Moving the caret would lose the selection that the menu is about.
        if (IsSelected(request.Hit.hit ? HitToCaret(request.Hit.cluster) : caret.Index)) return true;
        editingLayer.BeginPointerGesture();
        PlaceCaret(caret);
        return true;
    }

    /// <summary>
    /// Both ends count: with 3 to 7 selected, place 7 behind the last character is inside too.
    /// </summary>
    bool IsSelected(int place) => !Selection.IsCollapsed && place >= Selection.Start && place <= Selection.End;

    /// <summary>An address is many words.</summary>
    bool SelectLink(TextRange rendered)
    {
        // Links are given in rendered positions, the selection in source positions.
        var (start, end) = ToSourceRange((rendered.start, rendered.End));
        return SetSelection(start, end, userEvent: SelectionEvents.Word);
    }

    /// <summary>Opens the menu, or brings an open one up to date.</summary>
    internal void PresentContextMenu()
    {
        var trigger = touch.IsActive ? TextMenuTrigger.Touch : menuTrigger;
        // The keyboard menu prefers the box of the caret. If no box is found, hasTarget is false
        // and only menuPoint says where to open.
        var hasTarget = trigger is TextMenuTrigger.Keyboard ? TryGetKeyboardMenuBox(out var target) : TryGetContextMenuScreenRect(out target);
        var placement = new TextMenuPlacement(menuPoint, hasTarget ? KeepClearOfHandles(target) : default, hasTarget, trigger);
        if (touch.IsActive) touch.SampleTextPlace();

        menu.Show(in placement, InvokeMenuEntry);
    }

    void InvokeMenuEntry(int index)
    {
        // The cast catches negative indices in the same test: -1 becomes 4294967295.
        if ((uint)index >= menu.Entries.Items.Count)
            throw new ArgumentOutOfRangeException(nameof(index), index, "The presented context menu has no entry at this index.");
        var entry = menu.Entries.Items[index];
        // Settled before the entry runs, because running it may change the touch state or close
        // the menu.
        var endsSelection = touch.IsActive && NativeSelectionUI.Platform is PlatformKind.Android && entry is { KeepsMenu: false, Source.HandsOffSelection: false };
        touch.IsMenuWanted = touch.IsActive && entry.KeepsMenu;
        entry.Source.RunEntry(new(this), entry.Variant);
        if (endsSelection) ClearSelection(SelectionEvents.Command);
        // The entry was to keep its menu, but the menu closed during the run.
        if (touch.IsMenuWanted && !IsContextMenuVisible) touch.Reconcile();
    }

    /// <summary>
    /// Selection.Focus is the moving end, so a long selection gets its menu there and not around
    /// the whole.
    /// </summary>
    bool TryGetKeyboardMenuBox(out Rect box) => TryGetCaretScreenRect(Selection.Focus, out box) || TryGetContextMenuScreenRect(out box);

    /// <summary>
    /// Widens the target by the handles' bounds, so that the placement accounts for both. Handles
    /// that can't tell their bounds leave it unchanged.
    /// </summary>
    Rect KeepClearOfHandles(Rect target) =>
        touch.AreHandlesShown && selectionHandles is ITouchHandleBounds shown && shown.TryGetScreenBounds(out var bounds)
            ? RangeGeometry.Union(target, bounds)
            : target;

    /// <summary>
    /// Hides first, since PresentContextMenu alone would only bring the open menu up to date.
    /// </summary>
    void ReplaceMenuPresentation()
    {
        if (!IsContextMenuVisible) return;
        menu.Hide();
        PresentContextMenu();
    }

    void OnSettingsChanged(in StateChange change)
    {
        if (GlyphoraSettings.Affects(in change, GlyphoraSettings.Members.ContextMenuTemplate) || GlyphoraSettings.Affects(in change, GlyphoraSettings.Members.AndroidMenu)
            || GlyphoraSettings.Affects(in change, GlyphoraSettings.Members.IOSMenu)) ReplaceMenuPresentation();
    }

    void BindCommands() => (boundCommands ??= new(ConnectCommand, DisconnectCommand)).Reconcile(commands);

    /// <summary>
    /// Must mirror DisconnectCommand: a handler added only here would go on refreshing the menu for
    /// a source that was removed.
    /// </summary>
    void ConnectCommand(TextCommandSource source)
    {
        source.Changed += OnCommandChanged;
        source.NestedChanged += RefreshVisibleContextMenu;
    }

    void DisconnectCommand(TextCommandSource source)
    {
        source.Changed -= OnCommandChanged;
        source.NestedChanged -= RefreshVisibleContextMenu;
    }

    void OnCommandChanged(IStateChangeSource source, in StateChange change) => RefreshVisibleContextMenu();

    /// <summary>
    /// Handlers are bound only while entities are attached, but an open menu is refreshed either
    /// way.
    /// </summary>
    void ApplyCommandsChange()
    {
        if (entitiesAttached) BindCommands();
        RefreshVisibleContextMenu();
    }

    void RefreshVisibleContextMenu()
    {
        if (IsContextMenuVisible) PresentContextMenu();
    }
}
