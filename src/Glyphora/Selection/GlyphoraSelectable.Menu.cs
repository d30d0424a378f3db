using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;

namespace Halvane;

// The context menu: the platform's own where it has one and that is wanted, or else one on the overlay, which all texts of a template share.
partial class GlyphoraSelectable
{
    [StateProperty(nameof(ReplaceMenuPresentation))] TextMenuOverride androidMenu;
    [StateProperty(nameof(ReplaceMenuPresentation))] TextMenuOverride iOSMenu;

    /// <summary>Without one, <see cref="GlyphoraSettings.ContextMenuTemplate"/>.</summary>
    [StateProperty(nameof(ReplaceMenuPresentation))] ITemplate<TextContextMenu>? contextMenuTemplate;

    [StateList(nameof(ApplyCommandsChange), Owned = true, AllowNullItems = false)] TypedList<TextCommandSource> commands = [new ProjectCommands()];

    readonly TextMenuEntries menuEntries = new();
    ReferenceBinding<TextCommandSource>? boundCommands;
    TextContextMenu? menuInstance;
    TextMenuTrigger menuTrigger = TextMenuTrigger.Pointer;
    Vector2 menuPoint;
    bool menuHoldsKeyboard;

    public bool IsContextMenuVisible => NativeSelectionUI.IsMenuVisible(this) || FrameworkMenuVisible;

    internal bool MenuHoldsKeyboard => menuHoldsKeyboard && FrameworkMenuVisible;

    bool FrameworkMenuVisible => Exists(menuInstance) && menuInstance.PresentationOwner == this && menuInstance.IsVisible;

    bool PresentsSystemMenu => NativeSelectionUI.MenuSupported && TextMenuPresentation.SystemMenu
        == (NativeSelectionUI.Platform is PlatformKind.Ios ? Choose(iOSMenu, GlyphoraSettings.IOSMenu) : Choose(androidMenu, GlyphoraSettings.AndroidMenu));

    /// <summary>Opens the menu as a pointer does.</summary>
    public void RequestContextMenu(Vector2 screenPoint)
    {
        (menuPoint, menuLatched, menuTrigger) = (screenPoint, touchSession, TextMenuTrigger.Pointer);
        PresentContextMenu();
    }

    public void OpenContextMenuFromKeyboard()
    {
        EndTouchSession();
        menuPoint = TryGetKeyboardMenuBox(out var box) ? box.Position : LocalToScreen(Node.Rect?.Rect.Center ?? default);
        (menuLatched, menuTrigger) = (false, TextMenuTrigger.Keyboard);
        PresentContextMenu();
    }

    public void DismissContextMenu()
    {
        menuLatched = false;
        HideMenu();
    }

    /// <returns>Whether an open menu took the key.</returns>
    internal bool RouteKeyToMenu(NativeKeyCode key, NativeModifiers modifiers)
    {
        if (!MenuHoldsKeyboard) return false;
        if (key is NativeKeyCode.Escape) DismissContextMenu();
        else menuInstance!.HandleKey(key, modifiers);
        return true;
    }

    static TextMenuPresentation Choose(TextMenuOverride own, TextMenuPresentation project) => own switch
    {
        TextMenuOverride.ProjectDefault => project,
        TextMenuOverride.SystemMenu => TextMenuPresentation.SystemMenu,
        TextMenuOverride.FrameworkMenu => TextMenuPresentation.CanvasMenu,
        _ => throw new InvalidOperationException($"GlyphoraSelectable has no context menu choice {own}."),
    };

    /// <summary>A request inside the selection is about the selection. Elsewhere it is about the caret there, or without an editor the word.</summary>
    void OnContextRequested(TextPointerEvent request)
    {
        if (request.Consumed || !request.Hit.hit && Selection.IsCollapsed && editingLayer is null) return;
        var (hit, point, trigger) = (request.Hit, request.ScreenPosition, request.Trigger);
        pointerCamera = request.EventCamera;
        if (request.Kind is PointerKind.Touch) BeginTouchSession();
        else EndTouchSession();
        if (!ActivateForTouch(showKeyboard: true)) return;
        request.Consumed = true;

        if (editingLayer is not null)
        {
            var caret = hit.hit ? HitToCaret(hit.cluster) : CaretAt(point).Index;
            if (Selection.IsCollapsed || caret < Selection.Start || caret > Selection.End)
            {
                editingLayer.BeginPointerGesture();
                PlaceCaret((caret, CaretAffinity.Downstream));
            }
        }
        else if (hit.hit && Selection.IsCollapsed && SelectWord(HitToCaret(hit.cluster)) && trigger is PointerTrigger.LongPress) ArmWordDrag();
        RequestContextMenu(point);
    }

    /// <summary>Also brings a menu that is open up to date.</summary>
    void PresentContextMenu()
    {
        var trigger = touchSession ? TextMenuTrigger.Touch : menuTrigger;
        var hasTarget = trigger is TextMenuTrigger.Keyboard ? TryGetKeyboardMenuBox(out var target) : TryGetContextMenuScreenRect(out target);
        var placement = new TextMenuPlacement(menuPoint, hasTarget ? KeepClearOfHandles(target) : default, hasTarget, trigger);
        if (touchSession) SampleTextPlace();

        menuEntries.Clear();
        var context = new TextCommandContext(this);
        foreach (var source in commands) source.AddEntries(in context, menuEntries);
        if (PresentsSystemMenu) PresentSystemMenu(in placement);
        else PresentFrameworkMenu(in placement);
    }

    void PresentSystemMenu(in TextMenuPlacement placement)
    {
        if (FrameworkMenuVisible) menuInstance!.Hide();
        string? selected = null;
        if (menuEntries.SystemActionsAt >= 0)
        {
            // The platform's actions find the text of the active editor by themselves.
            if (editingLayer is GlyphoraEditable editor && editor == GlyphoraEditable.ActiveEditor) NativeInputSession.ProjectTextContextNow(editor);
            else selected = GetSelectedText();
        }
        var area = placement is { HasTarget: true, Trigger: not TextMenuTrigger.Pointer } ? placement.Target : new(menuPoint, default);
        NativeSelectionUI.ShowMenu(this, area, menuEntries, selected, InvokeMenuEntry);
    }

    void PresentFrameworkMenu(in TextMenuPlacement placement)
    {
        NativeSelectionUI.HideMenu(this);
        if (menuEntries.Items.Count == 0)
        {
            HideMenu();
            return;
        }
        if ((menuInstance = TouchPresentation.Resolve(contextMenuTemplate, GlyphoraSettings.ContextMenuTemplate, TextComponent?.Canvas)) is null) return;
        menuHoldsKeyboard = placement.Trigger is not TextMenuTrigger.Touch;
        menuInstance.PresentationOwner = this;
        menuInstance.Show(in placement, menuEntries.Items, InvokeMenuEntry);
    }

    void InvokeMenuEntry(int index)
    {
        if ((uint)index >= menuEntries.Items.Count)
            throw new ArgumentOutOfRangeException(nameof(index), index, "The presented context menu has no entry at this index.");
        var entry = menuEntries.Items[index];
        var endsSelection = touchSession && NativeSelectionUI.Platform is PlatformKind.Android && entry is { KeepsMenu: false, Source.HandsOffSelection: false };
        menuLatched = touchSession && entry.KeepsMenu;
        entry.Source.RunEntry(new(this), entry.Variant);
        if (endsSelection) ClearSelection(SelectionEvents.Command);
        if (menuLatched && !IsContextMenuVisible) ReconcileTouchUI();
    }

    bool TryGetKeyboardMenuBox(out Rect box) => TryGetCaretScreenRect(Selection.Focus, out box) || TryGetContextMenuScreenRect(out box);

    Rect KeepClearOfHandles(Rect target) =>
        (selectionHandlesShown || insertionHandleShown) && selectionHandles is ITouchHandleBounds handles && handles.TryGetScreenBounds(out var bounds)
            ? RangeGeometry.Union(target, bounds)
            : target;

    void HideMenu()
    {
        NativeSelectionUI.HideMenu(this);
        if (FrameworkMenuVisible) menuInstance!.Hide();
    }

    void ReplaceMenuPresentation()
    {
        if (!IsContextMenuVisible) return;
        HideMenu();
        PresentContextMenu();
    }

    void OnSettingsChanged(in StateChange change)
    {
        if (GlyphoraSettings.Affects(in change, GlyphoraSettings.Members.ContextMenuTemplate) || GlyphoraSettings.Affects(in change, GlyphoraSettings.Members.AndroidMenu)
            || GlyphoraSettings.Affects(in change, GlyphoraSettings.Members.IOSMenu)) ReplaceMenuPresentation();
    }

    void BindCommands() => (boundCommands ??= new(ConnectCommand, DisconnectCommand)).Reconcile(commands);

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
