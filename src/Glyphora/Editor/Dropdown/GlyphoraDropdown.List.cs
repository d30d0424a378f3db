/*
 * Builds the dropdown's open list from its template, fades it in and out, and tears it down. Show
 * makes the popup, a list with a row for each option and a blocker sorted just beneath it, and
 * starts the fade in. A chosen row or a click on the blocker leads to Hide, which stops input to
 * the list at once, starts the fade out and hands the selection back to a dropdown that can still
 * interact. The popup's fields stay set until that fade arrives, when DestroyPopup clears them.
 */
using System.Collections;
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;

namespace Halvane;

// The list exists only from being shown until it has faded out.
partial class GlyphoraDropdown
{
    /// <summary>A list so little over the edge of the canvas still fits.</summary>
    const float EdgeTolerance = 0.01f;

    /// <summary>
    /// Row i stands for option i: SelectItem takes a row's index as the value, and the keys step
    /// through the same order.
    /// </summary>
    readonly List<GlyphoraDropdownItem> items = [];
    Canvas? dropdown;
    Button? blocker;
    Routine? fadeRoutine;
    /// <summary>
    /// True from Hide until DestroyPopup. Meanwhile the list still counts as expanded, but takes no
    /// choice, and Show may replace it.
    /// </summary>
    bool closing;

    /// <summary>Also while the list fades out.</summary>
    public bool IsExpanded => dropdown is not null;

    CanvasGroup DropdownGroup => dropdown!.GetComponent<CanvasGroup>()!;

    public void Show()
    {
        // A list that is fading out doesn't stop a new one: it is torn down below, and the next
        // begins at alpha 0.
        if (!IsActiveAndEnabled || !CanInteract || options.Count == 0 || IsExpanded && !closing) return;
        DestroyPopup();
        var root = Canvas.Above(Node)?.RootCanvas ?? throw new InvalidOperationException("A dropdown must be inside a Canvas.");
        if (template is null || blockerTemplate is null) throw new InvalidOperationException("Assign the dropdown's list and blocker templates.");
        try
        {
            BuildPopup(root);
        }
        catch
        {
            // BuildPopup fills its fields before it checks the templates, so a failure can leave
            // half a popup. Without this, IsExpanded would stay true and Show would return early
            // from then on.
            DestroyPopup();
            throw;
        }
    }

    public void Hide()
    {
        // Tab calls this right after SelectItem, which may have closed the list already; the
        // second call ends here.
        if (!IsExpanded || closing) return;
        closing = true;
        DropdownGroup.IsInteractable = DropdownGroup.BlocksRaycasts = false;
        DestroyOutsideBlocker();
        // Without a fade duration, or at alpha 0, this destroys the popup before it returns, so
        // nothing below may use the list.
        Fade();
        if (!IsActiveAndEnabled || !CanInteract) return;
        if (HasKeys) Select();
        else GlyphoraFocusable.SelectPressed(Node);
    }

    internal void SelectItem(int index)
    {
        if (dropdown is not { } list || closing) return;
        Value = index;
        // A listener may have given it other options, and so another list.
        if (!IsDestroyed && dropdown == list) Hide();
    }

    protected virtual Canvas CreateDropdownList() => template!.Create();
    protected virtual Button CreateBlocker() => blockerTemplate!.Create();

    /// <summary>Another row like the one in the list: the template is run again, and the rest of it thrown away.</summary>
    protected virtual GlyphoraDropdownItem CreateItem(GlyphoraDropdownItem source)
    {
        var spare = template!.Create().Node;
        var item = spare.FindBelow<GlyphoraDropdownItem>(inactive: true)!;
        // The row must leave the spare list first, or it would be destroyed with it.
        item.Node.SetParent(source.Node.Parent, keepWorldPlacement: false);
        spare.DestroyNow();
        return item;
    }

    protected virtual void DestroyDropdownList(Node list) => list.Destroy();
    protected virtual void DestroyBlocker(Node blockerNode) => blockerNode.Destroy();

    /// <summary>Nothing, unless rows are kept for another time: they go with the list.</summary>
    protected virtual void DestroyItem(GlyphoraDropdownItem item) { }

    void BuildPopup(Canvas root)
    {
        (dropdown, blocker) = (CreateDropdownList(), CreateBlocker());
        var (list, source) = (dropdown.Node, ValidateTemplates(dropdown.Node, blocker));
        (typed, hasSought) = ("", false);
        (list.Name, list.ActiveSelf, blocker.Node.ActiveSelf) = ("Dropdown List", false, false);
        list.SetParent(Node, keepWorldPlacement: false);
        (dropdown.OverridesSorting, dropdown.SortingLayer) = (true, root.SortingLayer);
        (DropdownGroup.Alpha, DropdownGroup.IsInteractable, DropdownGroup.BlocksRaycasts) = (0, true, true);
        BuildItems(source, dropdown.Rect);
        // This waits for the rows, because BuildItems may still shorten the list.
        KeepInside(dropdown.Rect, root.Rect);

        var behind = blocker.GetComponent<Canvas>()!;
        blocker.Node.SetParent(root.Node, keepWorldPlacement: false);
        (behind.OverridesSorting, behind.SortingLayer, behind.SortingOrder) = (true, dropdown.SortingLayer, dropdown.SortingOrder - 1);
        blocker.Clicked += Hide;
        blocker.Node.ActiveSelf = list.ActiveSelf = true;
        Fade();
        // With nothing chosen the index is negative, and the keys begin at the first row.
        items[Math.Max(chosen, 0)].Toggle.Select();
    }

    /// <returns>The row that stands for all.</returns>
    static GlyphoraDropdownItem ValidateTemplates(Node list, Button blocker)
    {
        if (list.GetComponent<CanvasGroup>() is null || list.GetComponent<IRaycaster>() is null || blocker.GetComponent<Canvas>() is null
            || blocker.GetComponent<IRaycaster>() is null || (blocker.TargetGraphic ?? blocker.GetComponent<Graphic>()) is null)
            throw new InvalidOperationException(
                "The list requires a Canvas, CanvasGroup and raycaster; the blocker requires a Canvas, raycaster and target graphic.");
        // BuildItems uses the rects of the row and its parent without asking again.
        if (list.FindBelow<GlyphoraDropdownItem>(inactive: true) is not { Node: { Rect: not null, Parent.Rect: not null } } item)
            throw new InvalidOperationException("The list template requires a GlyphoraDropdownItem under a RectTransform content container.");
        item.ValidateTemplate();
        return item;
    }

    void BuildItems(GlyphoraDropdownItem source, UiRect list)
    {
        var content = source.Node.Parent!.Rect!;
        var (row, y) = (source.Node.Rect!.Rect, source.Node.LocalPosition.Y);
        // The space that the template leaves below and above its one row is measured before the
        // content is resized, and kept around all rows.
        var (bottomGap, topGap) = (y + row.YMin - content.Rect.YMin, content.Rect.YMax - y - row.YMax);
        source.Node.ActiveSelf = false;
        for (var i = 0; i < options.Count; i++)
        {
            var item = CreateItem(source);
            items.Add(item);
            item.Node.Name = $"Item {i}";
            item.Node.SetParent(content.Node, keepWorldPlacement: false);
            item.Bind(this, i, options[i], i == chosen);
            var rect = item.Node.Rect!;
            (rect.AnchorMin, rect.AnchorMax) = (rect.AnchorMin with { Y = 0 }, rect.AnchorMax with { Y = 0 });
            rect.SizeDelta = rect.SizeDelta with { Y = row.Height };
            // Rows are placed from the bottom, the first option highest. With 3 options, height
            // 20, bottom gap 4 and pivot 0.5, the pivots lie at 54, 34 and 14.
            rect.AnchoredPosition = rect.AnchoredPosition with { Y = bottomGap + row.Height * (rect.Pivot.Y + options.Count - 1 - i) };
            item.Node.ActiveSelf = true;
        }
        for (var i = 0; i < items.Count; i++)
        {
            // This needs a second pass, since a row's next one must exist. The first and last get
            // null on their outer side, so the arrows don't wrap.
            var (previous, next) = (items.ElementAtOrDefault(i - 1)?.Toggle, items.ElementAtOrDefault(i + 1)?.Toggle);
            items[i].Toggle.Navigation = new(NavigationMode.Explicit, Up: previous, Down: next, Left: previous, Right: next);
        }
        content.SetLength(1, bottomGap + row.Height * items.Count + topGap);
        // The list only shrinks to few rows; it isn't made taller for many.
        if (list.Height > content.Height) list.SetLength(1, content.Height);
    }

    /// <summary>A list that would leave the canvas opens to the other side.</summary>
    static void KeepInside(UiRect list, UiRect canvas)
    {
        var (bounds, room) = (list.GetBounds(canvas.Node), canvas.Rect);
        if (bounds.XMin < room.XMin - EdgeTolerance || bounds.XMax > room.XMax + EdgeTolerance) Mirror(list, Vector2.UnitX);
        if (bounds.YMin < room.YMin - EdgeTolerance || bounds.YMax > room.YMax + EdgeTolerance) Mirror(list, Vector2.UnitY);
    }

    /// <summary>
    /// An axis of 1 mirrors that coordinate, and 0 keeps it. For Y, anchors at 0, pivot 1 and
    /// position -2 become anchors at 1, pivot 0 and position 2.
    /// </summary>
    static void Mirror(UiRect rect, Vector2 axis) => (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.AnchoredPosition) = (
        Vector2.Lerp(rect.AnchorMin, Vector2.One - rect.AnchorMax, axis), Vector2.Lerp(rect.AnchorMax, Vector2.One - rect.AnchorMin, axis),
        Vector2.Lerp(rect.Pivot, Vector2.One - rect.Pivot, axis), Vector2.Lerp(rect.AnchoredPosition, -rect.AnchoredPosition, axis));

    void ApplyFadeDurationChange()
    {
        if (IsExpanded) Fade();
    }

    /// <summary>In, or out while it is closing, from wherever it is.</summary>
    void Fade()
    {
        fadeRoutine?.Stop();
        var (group, from, to) = (DropdownGroup, DropdownGroup.Alpha, closing ? 0 : 1);
        // A fade takes the full duration from any alpha: closing at 0.6 over 0.2 seconds, it is at
        // 0.3 after 0.1.
        if (fadeDuration > 0 && from != to) fadeRoutine = StartRoutine(Steps());
        else Arrive();

        IEnumerator Steps()
        {
            for (var elapsed = 0f; elapsed < fadeDuration; elapsed += CoreLoop.UnscaledDeltaTime)
            {
                group.Alpha = float.Lerp(from, to, elapsed / fadeDuration);
                yield return null;
            }
            Arrive();
        }

        void Arrive()
        {
            (group.Alpha, fadeRoutine) = (to, null);
            // The routine's field is already null here, so DestroyPopup doesn't stop the routine
            // that is calling it.
            if (closing) DestroyPopup();
        }
    }

    /// <summary>
    /// Hide and DestroyPopup both come here; the field is emptied first, so the second call finds
    /// nothing.
    /// </summary>
    void DestroyOutsideBlocker()
    {
        (var old, blocker) = (blocker, null);
        if (!Exists(old)) return;
        old.Clicked -= Hide;
        old.Node.ActiveSelf = false;
        DestroyBlocker(old.Node);
    }

    /// <summary>
    /// Does nothing when no popup exists, so Show can call it every time. The fields are reset
    /// before the list is deactivated and destroyed, and whatever that sets off finds the dropdown
    /// closed.
    /// </summary>
    void DestroyPopup()
    {
        fadeRoutine?.Stop();
        DestroyOutsideBlocker();
        foreach (var item in items)
        {
            item.Unbind();
            DestroyItem(item);
        }
        items.Clear();
        (var list, dropdown, fadeRoutine, closing) = (dropdown, null, null, false);
        if (!Exists(list)) return;
        list.Node.ActiveSelf = false;
        DestroyDropdownList(list.Node);
    }
}
