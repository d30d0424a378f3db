/*
 * Runs a context menu by handing a list of entries to child controls. Show copies the entries and
 * calls Refresh, where PresentEntries matches them to controls by command, or to copies of the
 * model, before the menu is placed. A click, a toggle or Enter ends in Run, which hides the menu
 * and calls back with the entry's index. Wire and Unwire build and drop the controls as the
 * component is enabled and disabled, and Rewire does both when an item changes.
 */
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>A menu of ordinary controls. Its node has a layout that sizes it; its items say which child stands for which command.</summary>
public sealed partial class GlyphoraContextMenu : TextContextMenu, IPointerClickHandler, IPointerEnterHandler, IPointerMoveHandler, IPointerExitHandler
{
    [StateList(nameof(Rewire), AllowNullItems = false), StateLink(nameof(OnItemChanged))] TypedList<ContextMenuItem> items = [];

    /// <summary>
    /// A copy of its own, because the caller uses its list again and Rewire needs the entries while
    /// the menu is open.
    /// </summary>
    readonly List<TextMenuEntry> entries = [];

    /// <summary>Those of the items, and those made of the model, which are kept for the next time.</summary>
    readonly List<MenuControl> controls = [], copies = [];

    /// <summary>What the keys can reach, in the order of the tree.</summary>
    readonly List<MenuControl> navigation = [];

    ContextMenuItem? model;
    /// <summary>
    /// Position of the model's label among the texts below its target, or -1 without a label. If it
    /// is the second text, this is 1, and Copy takes the text at 1 in each copy.
    /// </summary>
    int modelLabel;
    bool wired;
    MenuControl? highlighted;
    ContextMenuBlocker? blocker;
    int hiddenFrame;
    TextMenuPlacement placement;

    /// <summary>Null while the menu is hidden.</summary>
    Action<int>? invoke;

    public override bool IsVisible => invoke is not null;

    public override void Show(in TextMenuPlacement placement, IReadOnlyList<TextMenuEntry> entries, Action<int> invoke)
    {
        ArgumentNullException.ThrowIfNull(entries);
        ArgumentNullException.ThrowIfNull(invoke);
        // CollectNavigation stops at an inactive node, so without this the keys would reach
        // nothing.
        Node.ActiveSelf = true;
        (this.placement, this.invoke) = (placement, invoke);
        this.entries.Clear();
        this.entries.AddRange(entries);
        Refresh();
        // Refresh hides the menu again when no entry can be seen.
        if (!IsVisible) return;

        SetShown(true);
        // A finger goes on working with the text and its handles; a pointer's next press only closes the menu.
        if (placement.Trigger is TextMenuTrigger.Touch) blocker?.Node.ActiveSelf = false;
        else ShowBlocker();
        // Comes after ShowBlocker, which has made the blocker the last sibling. In the other order
        // the blocker would lie over the menu, and a press on an entry would only close it.
        Node.MoveLast();
        if (placement.Trigger is TextMenuTrigger.Keyboard) Highlight(navigation.FirstOrDefault());
    }

    public override void Hide()
    {
        Highlight(null);
        if (IsVisible) hiddenFrame = GameHost.Current.Time.Frame;
        invoke = null;
        entries.Clear();
        SetShown(false);
    }

    public override void HandleKey(NativeKeyCode key, NativeModifiers modifiers)
    {
        if (!IsVisible || navigation.Count == 0) return;
        // With nothing highlighted this is -1: Down then goes to (-1 + 1) % 3 = 0, the first of
        // three, and Up to the last. From the last, Down gives (2 + 1) % 3 = 0 again. The check
        // for an empty list above keeps the remainder from dividing by zero.
        var at = highlighted is null ? -1 : navigation.IndexOf(highlighted);
        if (key is NativeKeyCode.Return or NativeKeyCode.KeypadEnter) Run(highlighted);
        else Highlight(key switch
        {
            NativeKeyCode.LeftArrow or NativeKeyCode.UpArrow => at > 0 ? navigation[at - 1] : navigation[^1],
            NativeKeyCode.RightArrow or NativeKeyCode.DownArrow => navigation[(at + 1) % navigation.Count],
            NativeKeyCode.Home => navigation[0],
            NativeKeyCode.End => navigation[^1],
            _ => highlighted,
        });
    }

    /// <summary>For children that are neither buttons nor toggles.</summary>
    public void OnPointerClick(PointerEventData data)
    {
        if (data.Button is PointerButton.Primary) Run(ControlAbove(data.PressRaycast.Node));
    }

    public void OnPointerEnter(PointerEventData data) => OnPointerMove(data);

    /// <summary>The keys go on from where the pointer is: one control at a time is highlighted, and Enter runs that.</summary>
    public void OnPointerMove(PointerEventData data)
    {
        // A menu that opens under a resting pointer gets no movement, so the highlight set for the
        // keyboard stays.
        if (data.Delta != default) Highlight(ControlAbove(data.CurrentRaycast.Node));
    }

    public void OnPointerExit(PointerEventData data) => Highlight(null);

    protected override void OnAwake()
    {
        if (GetComponent<FocusGuard>() is null) Node.Add(new FocusGuard());
        SetShown(false);
    }

    protected override void OnEnabled()
    {
        ((IStateLinkGraph)this).RetainStateLinks();
        Wire();
        UiScreen.Resized += OnScreenResized;
    }

    protected override void OnDisabled()
    {
        UiScreen.Resized -= OnScreenResized;
        Hide();
        ((IStateLinkGraph)this).ReleaseStateLinks();
        Unwire();
    }

    protected override void OnDestroyed()
    {
        // The blocker is a sibling, not a child, so it doesn't go with the menu's node.
        blocker?.Node.Destroy();
        base.OnDestroyed();
    }

    /// <summary>The text moves away from under the menu, as from any other program's.</summary>
    void OnScreenResized()
    {
        if (IsVisible) Hide();
    }

    /// <summary>
    /// The node stays active while hidden, so controls and copies outlive a Hide and serve the next
    /// Show.
    /// </summary>
    void SetShown(bool isShown)
    {
        var group = GetComponent<CanvasGroup>() ?? Node.AddComponent<CanvasGroup>();
        (group.Alpha, group.IsInteractable, group.BlocksRaycasts) = (isShown ? 1 : 0, isShown, isShown);
    }

    void ShowBlocker()
    {
        if (Node.Parent is null) return;
        if (!Exists(blocker))
            _ = new Node("ContextMenuBlocker", rect: UiRect.Fill()) { new Image { Color = Color.Clear }, new FocusGuard(), (blocker = new(this)) };
        blocker.Node.SetParent(Node.Parent, keepWorldPlacement: false);
        blocker.Node.MoveLast();
        blocker.Node.ActiveSelf = true;
    }

    void Wire()
    {
        wired = true;
        // Of the items without a command, the first with a living target becomes the model; later
        // ones are passed over.
        foreach (var item in items)
        {
            if (!Exists(item.Target)) continue;
            if (item.Command is not null) controls.Add(new(item.Target, item.Command, item.Label, item.WhenUnavailable, Run));
            else if (model is null)
            {
                (modelLabel, model) = (LabelIndex(item.Target, item.Label), item);
                item.Target.ActiveSelf = false;
            }
        }
    }

    void Unwire()
    {
        Highlight(null);
        foreach (var control in controls.Concat(copies)) control.Dispose();
        foreach (var copy in copies)
        {
            copy.Root.ActiveSelf = false;
            copy.Root.Destroy();
        }
        controls.Clear();
        copies.Clear();
        navigation.Clear();
        (model, wired) = (null, false);
    }

    void OnItemChanged(IStateChangeSource source, in StateChange change) => Rewire();

    void Rewire()
    {
        // While nothing is wired there is nothing to rebuild: Wire will read the items as they are
        // then. Unwire leaves entries and placement alone, so an open menu is filled again for the
        // same place.
        if (!wired) return;
        Unwire();
        Wire();
        if (IsVisible) Refresh();
    }

    int LabelIndex(Node target, GlyphoraBase? label)
    {
        if (label is null) return -1;
        return target.FindAllBelow<GlyphoraBase>(inactive: true).IndexOf(label) is >= 0 and var index ? index : throw new InvalidOperationException(
            $"GlyphoraContextMenu '{Name}': the label '{label.Name}' of the item without a command lies outside its object '{target.Name}', so the copies "
            + "made of the object would not show their own titles.");
    }

    void Refresh()
    {
        if (PresentEntries()) MenuPositioning.Place(Rect, in placement);
        else Hide();
    }

    /// <returns>Whether anything is seen.</returns>
    bool PresentEntries()
    {
        Highlight(null);
        foreach (var control in controls.Concat(copies)) control.Clear();
        var copiesUsed = 0;
        for (var i = 0; i < entries.Count; i++)
        {
            var entry = entries[i];
            // Matching controls are used up in order: with two for one command, the first two
            // matching entries get one each, and a third is dropped rather than copied.
            var matching = controls.FindAll(control => control.Command!.Matches(entry.Source as TextCommand));
            if (matching.Count > 0) matching.Find(control => control.Entry < 0)?.Present(i, entry);
            else if (model is { Template: not null } && (entry.IsEnabled || model.WhenUnavailable is UnavailableMenuItem.Disable)) Copy(copiesUsed++).Present(i, entry);
        }

        var isAnyShown = false;
        // The |= doesn't short-circuit, so the controls after the first visible one are updated,
        // too. Copies beyond copiesUsed have had no entry since Clear and are hidden here.
        foreach (var control in controls.Concat(copies)) isAnyShown |= control.ApplyVisibility();
        navigation.Clear();
        CollectNavigation(Node);
        return isAnyShown;
    }

    MenuControl Copy(int number)
    {
        // Numbers come in order from 0, so a new copy lands at its own index. With the model at
        // sibling 3, copies 0 and 1 go to 4 and 5, which keeps the order of the entries.
        if (number < copies.Count) return copies[number];
        var root = model!.Template!.Create().Node;
        root.SetParent(model.Target!.Parent, keepWorldPlacement: false);
        root.SiblingIndex = model.Target.SiblingIndex + 1 + number;
        copies.Add(new(root, null, root.FindAllBelow<GlyphoraBase>(inactive: true).ElementAtOrDefault(modelLabel), model.WhenUnavailable, Run));
        return copies[number];
    }

    void CollectNavigation(Node node)
    {
        if (!node.ActiveSelf) return;
        if (ControlOf(node) is { IsInvocable: true } control) navigation.Add(control);
        foreach (var child in node.Children) CollectNavigation(child);
    }

    MenuControl? ControlAbove(Node? node)
    {
        while (node is not null && node != Node && ControlOf(node) is null) node = node.Parent;
        return ControlOf(node);
    }

    MenuControl? ControlOf(Node? root) => controls.Concat(copies).FirstOrDefault(control => control.Root == root);

    void Highlight(MenuControl? control)
    {
        if (control == highlighted) return;
        highlighted?.SetHighlighted(false);
        (highlighted = control)?.SetHighlighted(true);
    }

    /// <summary>The menu is gone before the entry runs, which may well show it again.</summary>
    void Run(MenuControl? control)
    {
        // Hide clears invoke, so it is held in run first. The control's Entry survives Hide, as
        // only PresentEntries clears it.
        if (invoke is not { } run || control is not { IsInvocable: true }) return;
        Hide();
        run(control.Entry);
    }

    /// <summary>Lies between the menu and everything else, also in the frame in which the menu closes: the key that did it is nobody else's.</summary>
    sealed class ContextMenuBlocker(GlyphoraContextMenu menu) : Component, IPointerDownHandler
    {
        public void OnPointerDown(PointerEventData data) => menu.Hide();

        protected override void OnUpdate()
        {
            // After a Hide in frame 100, the blocker still lies there for the rest of 100 and goes
            // in an update of 101 or later.
            if (!menu.IsVisible && GameHost.Current.Time.Frame > menu.hiddenFrame) Node.ActiveSelf = false;
        }
    }
}
