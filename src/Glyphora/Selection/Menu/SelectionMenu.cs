using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;

namespace Halvane;

/// <summary>
/// Shows the context menu of a text: the platform's own where it has one and that is wanted, or else one on the overlay, which all texts of a template
/// share.
/// </summary>
sealed class SelectionMenu(GlyphoraSelectable owner)
{
    /// <summary>The menu on the overlay, which may be showing the entries of another text by now.</summary>
    TextContextMenu? instance;
    bool holdsKeyboard;
    int keyFrame = -1;

    public TextMenuEntries Entries { get; } = new();

    public bool IsVisible => NativeSelectionUI.IsMenuVisible(owner) || IsInstanceVisible;
    public bool HoldsKeyboard => holdsKeyboard && IsInstanceVisible;

    /// <summary>The same, and the key that closed it was its own, too: others hear of that later in the frame.</summary>
    public bool TakesKeys => HoldsKeyboard || keyFrame == GameHost.Current.Time.Frame;

    bool IsInstanceVisible => EngineObject.Exists(instance) && instance.PresentationOwner == owner && instance.IsVisible;

    bool PresentsSystemMenu => NativeSelectionUI.MenuSupported && TextMenuPresentation.SystemMenu == (NativeSelectionUI.Platform is PlatformKind.Ios
        ? Choose(owner.IOSMenu, GlyphoraSettings.IOSMenu)
        : Choose(owner.AndroidMenu, GlyphoraSettings.AndroidMenu));

    /// <summary>Opens the menu, or brings an open one up to date.</summary>
    /// <param name="placement">Where.</param>
    /// <param name="choose">Gets the index of an entry.</param>
    public void Show(in TextMenuPlacement placement, Action<int> choose)
    {
        Entries.Clear();
        var context = new TextCommandContext(owner);
        foreach (var source in owner.Commands) source.AddEntries(in context, Entries);
        if (PresentsSystemMenu) ShowSystemMenu(in placement, choose);
        else ShowInstance(in placement, choose);
    }

    public void Hide()
    {
        NativeSelectionUI.HideMenu(owner);
        if (IsInstanceVisible) instance!.Hide();
    }

    public void TakeKey() => keyFrame = GameHost.Current.Time.Frame;

    public void HandleKey(NativeKeyCode key, NativeModifiers modifiers) => instance!.HandleKey(key, modifiers);

    public void Release() => instance = null;

    void ShowSystemMenu(in TextMenuPlacement placement, Action<int> choose)
    {
        if (IsInstanceVisible) instance!.Hide();
        string? selected = null;
        if (Entries.SystemActionsAt >= 0)
        {
            // The platform's actions find the text of the active editor by themselves.
            if (owner.editingLayer is GlyphoraEditable editor && editor == GlyphoraEditable.ActiveEditor) NativeInputSession.ProjectTextContextNow(editor);
            else selected = owner.GetSelectedText();
        }
        var area = placement is { HasTarget: true, Trigger: not TextMenuTrigger.Pointer } ? placement.Target : new(placement.Point, default);
        NativeSelectionUI.ShowMenu(owner, area, Entries, selected, choose);
    }

    void ShowInstance(in TextMenuPlacement placement, Action<int> choose)
    {
        NativeSelectionUI.HideMenu(owner);
        if (Entries.Items.Count == 0)
        {
            Hide();
            return;
        }
        instance = TouchPresentation.Resolve(owner.ContextMenuTemplate, GlyphoraSettings.ContextMenuTemplate, owner.TextComponent?.Canvas);
        if (instance is null) return;
        holdsKeyboard = placement.Trigger is not TextMenuTrigger.Touch;
        instance.PresentationOwner = owner;
        instance.Show(in placement, Entries.Items, choose);
    }

    static TextMenuPresentation Choose(TextMenuOverride own, TextMenuPresentation project) => own switch
    {
        TextMenuOverride.ProjectDefault => project,
        TextMenuOverride.SystemMenu => TextMenuPresentation.SystemMenu,
        TextMenuOverride.FrameworkMenu => TextMenuPresentation.CanvasMenu,
        _ => throw new InvalidOperationException($"GlyphoraSelectable has no context menu choice {own}."),
    };
}
