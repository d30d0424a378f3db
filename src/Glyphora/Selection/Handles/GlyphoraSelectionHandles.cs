/*
 * Builds three drag handles from two templates on a shared overlay: one for each end of a
 * selection, and one for the caret. A caller sets Source, then calls ShowSelection or
 * ShowInsertion; after that the Update methods ask Source for screen points, and Place moves,
 * mirrors or hides each handle. Two flags keep what is wanted apart from what can be seen now, so
 * a handle that scrolled out can come back. Drags and taps go the other way, from the draggers
 * through the events here.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// What a finger drags the ends of a selection and the caret by, for one selectable at a time. A handle's template has its pivot where it touches
/// the foot of the line; that of a selection is drawn for the left end, and mirrored for the right one.
/// </summary>
public sealed partial class GlyphoraSelectionHandles : UiComponent
{
    /// <summary>A handle stays while its point is no more pixels than this outside the viewport.</summary>
    const float ClipMargin = 4;

    [StateField(nameof(ApplyHandleSizes))] float handleSize = 44;
    [StateProperty(nameof(RebuildHandles))] ITemplate? selectionHandleTemplate;
    [StateProperty(nameof(RebuildHandles))] ITemplate? insertionHandleTemplate;

    /// <summary>
    /// Null until OnAwake. Until then RebuildHandles does nothing, so templates can be set on a
    /// component that isn't awake yet.
    /// </summary>
    UiRect? overlay;
    SelectionHandleDragger? anchor, focus, insertion;

    /// <summary>Whether they are meant to be seen. Each is still hidden while its place isn't.</summary>
    bool isVisible, insertionVisible;

    public event Action<Vector2>? AnchorDragged, FocusDragged, InsertionHandleDragged;
    /// <summary>
    /// The drag events of a selection are raised for either end alike; only AnchorDragged and
    /// FocusDragged tell which one moves.
    /// </summary>
    public event Action? SelectionHandleDragStarted, SelectionHandleDragEnded, InsertionHandleTapped, InsertionHandleDragStarted, InsertionHandleDragEnded;

    /// <summary>
    /// Anything below 1 is raised to 1: a size of 0 becomes 1.
    /// </summary>
    public float HandleSize { get => handleSize; set => SetHandleSizeState(Math.Max(1, value)); }

    /// <summary>Who shows through this, and whose selection. Both are forgotten when nothing is shown any more.</summary>
    public object? PresentationOwner { get; set; }
    /// <summary>
    /// Set it before showing: without a source, ShowSelection and ShowInsertion turn into hiding.
    /// Setting it moves nothing until the next update.
    /// </summary>
    public GlyphoraSelectable? Source { get; set; }

    public void ShowSelection()
    {
        isVisible = true;
        // The pattern fails for a missing source as well as for a collapsed selection, and either
        // one withdraws the wish to be seen.
        if (Source is { Selection.IsCollapsed: false }) UpdateSelectionPositions();
        else HideSelection();
    }

    public void ShowInsertion()
    {
        insertionVisible = true;
        if (Source is { Selection.IsCollapsed: true }) UpdateInsertionPosition();
        else HideInsertion();
    }

    public void HideSelection()
    {
        isVisible = false;
        Place(anchor, null);
        Place(focus, null);
        // Both kinds share one source, so it is let go only when the caret's handle isn't wanted
        // either.
        if (!insertionVisible) ReleasePresentation();
    }

    public void HideInsertion()
    {
        insertionVisible = false;
        Place(insertion, null);
        if (!isVisible) ReleasePresentation();
    }

    public void HideAll()
    {
        HideSelection();
        HideInsertion();
    }

    /// <summary>
    /// Drops the references only. If a flag is still set, the next update finds no source and hides
    /// that handle.
    /// </summary>
    public void ReleasePresentation() => (PresentationOwner, Source) = (null, null);

    public void UpdateSelectionPositions()
    {
        if (!isVisible) return;
        // The source may have been destroyed while its handles were wanted.
        if (!Exists(Source))
        {
            HideSelection();
            return;
        }
        var isKnown = Source.TryGetSelectionHandlePoints(out var anchorPoint, out var focusPoint);
        // Nothing but the end of a line may be left between them for a moment.
        if (!isKnown && (anchor is { IsDragging: true } || focus is { IsDragging: true })) return;
        // Just one of the two is mirrored, by their X on the screen. With the anchor at 300 and
        // the focus at 120, the anchor's is; at equal X, the focus's.
        Place(anchor, isKnown ? anchorPoint : null, isMirrored: anchorPoint.X > focusPoint.X);
        Place(focus, isKnown ? focusPoint : null, isMirrored: anchorPoint.X <= focusPoint.X);
    }

    public void UpdateInsertionPosition()
    {
        if (!insertionVisible) return;
        // A caret without a point hides the handle but leaves insertionVisible set, so a later
        // update can show it again.
        if (Exists(Source)) Place(insertion, Source.TryGetCaretScreenPoint(Source.Selection.Focus, out var point) ? point : null);
        else HideInsertion();
    }

    public bool TryGetScreenBounds(out Rect bounds)
    {
        // Starts as null, not as an empty rectangle, which would pull the screen's origin into the
        // result.
        Rect? all = null;
        foreach (var handle in (ReadOnlySpan<SelectionHandleDragger?>)[anchor, focus, insertion])
        {
            if (handle is not { Node: { ActiveInHierarchy: true, Rect: { } rect } }) continue;
            var (world, canvas) = (rect.GetBounds(), Canvas.Above(handle.Node));
            var (a, b) = (canvas.ToScreen(new(world.Position, 0)), canvas.ToScreen(new(world.Position + world.Size, 0)));
            // The minimum and maximum are taken anew because a conversion to the screen may swap
            // the corners.
            var own = Zarnock.Engine.Rect.FromMinMax(Vector2.Min(a, b), Vector2.Max(a, b));
            all = all?.Including(own) ?? own;
        }
        bounds = all ?? default;
        return all is not null;
    }

    protected override void OnAwake()
    {
        overlay = CanvasUtil.GetOverlayContainer(this, "GlyphoraTouchOverlay");
        RebuildHandles();
    }

    protected override void OnDestroyed()
    {
        DestroyHandles();
        base.OnDestroyed();
    }

    void RebuildHandles()
    {
        if (overlay is null) return;
        DestroyHandles();
        // The lambda reads the event at each drag, so listeners that come or go later need no
        // rebuilding.
        anchor = InstantiateHandle(selectionHandleTemplate, "SelectionHandle_Anchor", point => AnchorDragged?.Invoke(point), isInsertion: false);
        focus = InstantiateHandle(selectionHandleTemplate, "SelectionHandle_Focus", point => FocusDragged?.Invoke(point), isInsertion: false);
        insertion = InstantiateHandle(insertionHandleTemplate, "SelectionHandle_Insertion", point => InsertionHandleDragged?.Invoke(point), isInsertion: true);
        // New handles start inactive, at their template's size. These calls give them the size and
        // bring back those that are still wanted.
        ApplyHandleSizes();
        UpdateSelectionPositions();
        UpdateInsertionPosition();
    }

    /// <summary>
    /// Gives null without a template; the other methods then skip that handle. The node stays
    /// inactive until Place has a point for it.
    /// </summary>
    SelectionHandleDragger? InstantiateHandle(ITemplate? template, string name, Action<Vector2> dragged, bool isInsertion)
    {
        if (template?.Create().Node is not { } node) return null;
        (node.Name, node.ActiveSelf) = (name, false);
        node.SetParent(overlay!.Node, keepWorldPlacement: false);
        node.Rect!.AnchorMin = node.Rect.AnchorMax = Anchor.Center;
        if (node.GetComponent<FocusGuard>() is null) node.Add(new FocusGuard());

        // A template may bring its own dragger, perhaps on a node with other parts; one is added
        // only if it is missing.
        var dragger = node.GetComponent<SelectionHandleDragger>() ?? node.AddComponent<SelectionHandleDragger>();
        dragger.onDragged = dragged;
        dragger.onTapped = isInsertion ? () => InsertionHandleTapped?.Invoke() : null;
        // Source is read when the drag starts, since the same handle may serve another text by
        // then.
        dragger.onDragStarted = point =>
        {
            Source?.Magnifier?.Show(point);
            (isInsertion ? InsertionHandleDragStarted : SelectionHandleDragStarted)?.Invoke();
        };
        dragger.onDragEnded = () =>
        {
            Source?.Magnifier?.Hide();
            (isInsertion ? InsertionHandleDragEnded : SelectionHandleDragEnded)?.Invoke();
        };
        return dragger;
    }

    void DestroyHandles()
    {
        foreach (var handle in (ReadOnlySpan<SelectionHandleDragger?>)[anchor, focus, insertion]) handle?.Node.Destroy();
        // Forgotten at once, so that nothing places or measures a destroyed node.
        anchor = focus = insertion = null;
    }

    void ApplyHandleSizes()
    {
        foreach (var handle in (ReadOnlySpan<SelectionHandleDragger?>)[anchor, focus, insertion]) handle?.Node.Rect!.SizeDelta = new(handleSize);
    }

    /// <summary>A handle under a finger never vanishes: when its place scrolls away, it waits at the edge.</summary>
    void Place(SelectionHandleDragger? handle, Vector2? screenPoint, bool isMirrored = false)
    {
        // A point may be given only while Source exists, as the viewport is asked of it; null
        // needs no source, which lets hiding work after that is gone.
        if (handle is not { Node: var node }) return;
        if (screenPoint is not { } point)
        {
            node.ActiveSelf = false;
            return;
        }
        var viewport = Source!.GetViewportScreenRect();
        var inside = Vector2.Clamp(point, viewport.Position, viewport.Position + viewport.Size);
        // In a viewport that ends at X 800, a point at 803 is 3 pixels out and still shown, at
        // 803. One at 806 is hidden, unless it is dragged: then it waits at 800.
        node.ActiveSelf = handle.IsDragging || Vector2.Abs(point - inside) is { X: <= ClipMargin, Y: <= ClipMargin };
        if (!node.ActiveSelf || !overlay!.TryGetLocalPoint(handle.IsDragging ? inside : point, Canvas.Above(node)?.EventCamera, out var local)) return;
        node.LocalPosition = new(local, 0);
        // Only the sign is set, so the template's scale is kept and repeated calls don't flip it
        // back and forth: 1.5 becomes -1.5 and stays so.
        node.LocalScale = node.LocalScale with { X = MathF.CopySign(node.LocalScale.X, isMirrored ? -1 : 1) };
    }
}
