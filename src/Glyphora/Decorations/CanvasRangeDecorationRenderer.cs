/*
 * Turns the draw batches of one decoration order into graphics below a hidden container node.
 * Being marked dirty books a flush for the moment before the canvas is rendered, and Rebuild
 * cancels that booking when it runs. Rebuild writes each batch into the shared Scratch, takes a
 * material from the slot with the batch's index, and shows the batch once for each copy of the
 * text. The constructor's two subscriptions on the owner last until Destroy ends them.
 */
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// Draws the decorations of a text on a canvas: with a graphic for each draw and each copy of the text, below its render root.
/// </summary>
sealed class CanvasRangeDecorationRenderer : RangeDecorationRenderer
{
    readonly Glyphora owner;
    readonly RangeDecorationOrder order;
    readonly Node container;
    readonly List<RangeDecorationGraphic> surfaces = [];
    readonly SurfaceMaterialPool.Slots materials = new();
    readonly Action flushCallback;
    TickHandle flushHandle;

    public CanvasRangeDecorationRenderer(Glyphora owner, RangeDecorationOrder order)
    {
        (this.owner, this.order, flushCallback) = (owner, order, FlushDeferred);
        container = owner.CreateHiddenNode($"Decorations ({order})", owner.RenderRoot.Node);
        AssertSiblingOrder();
        owner.LayoutCommitted += AssertSiblingOrder;
        owner.PresentedRepeatChanged += MarkDirty;
    }

    public override void Destroy()
    {
        owner.LayoutCommitted -= AssertSiblingOrder;
        owner.PresentedRepeatChanged -= MarkDirty;
        CoreLoop.CanvasPreRendering.Remove(ref flushHandle);
        materials.ReleaseFrom(0);
        // The container can be gone before this. The subscriptions, the booked flush and the
        // materials don't hang on it, so they are let go above in either case.
        if (container.IsDestroyed) return;
        // The node goes only after this frame's picture.
        foreach (var surface in surfaces) surface.CanvasRenderer.Clear();
        container.Destroy();
    }

    protected override void OnDirty() => CoreLoop.CanvasPreRendering.Toggle(ref flushHandle, flushCallback, !container.IsDestroyed);

    protected override void Rebuild()
    {
        CoreLoop.CanvasPreRendering.Remove(ref flushHandle);
        if (container.IsDestroyed) return;
        var baseMaterial = HalvaneMaterials.Ui(HalvaneSurfaceTier.StyledText);
        BuildDrawBatches(baseMaterial);

        container.Rect!.Pivot = owner.Rect.Pivot;
        var (copies, used) = (owner.PresentedRepeat, 0);
        for (var i = 0; i < DrawBatches.Length; i++)
        {
            var draw = DrawBatches[i];
            Write(draw, Scratch);
            var material = materials.Resolve(i, baseMaterial, draw.Blend, draw.Texture);
            for (var copy = copies.First; copy < copies.End; copy++) SurfaceAt(used++).Show(Scratch, material, copies.Offset(copy));
        }
        // Graphics left over from a larger rebuild are switched off but stay in the list. 2 draws
        // with 3 copies use indices 0 to 5; with one draw fewer, 3 to 5 are switched off.
        for (var i = used; i < surfaces.Count; i++) surfaces[i].Node.ActiveSelf = false;
        materials.ReleaseFrom(DrawBatches.Length);
        AssertSiblingOrder();
    }

    /// <summary>
    /// Indices have to come without gaps, as only the one just past the end makes a new graphic.
    /// </summary>
    RangeDecorationGraphic SurfaceAt(int index)
    {
        if (index == surfaces.Count)
            surfaces.Add(RangeDecorationGraphic.Create(owner, owner.CreateHiddenNode($"Batch {index}", container)));
        return surfaces[index];
    }

    /// <summary>For changes between the frames in which the text is processed.</summary>
    void FlushDeferred()
    {
        CoreLoop.CanvasPreRendering.Remove(ref flushHandle);
        Flush();
    }

    /// <summary>The text adds renderers of its own as it needs them.</summary>
    void AssertSiblingOrder()
    {
        if (container is not { IsDestroyed: false, Parent: { } parent }) return;
        // The last place for Above, the first for any other order. It is written only when it
        // differs.
        var index = order == RangeDecorationOrder.Above ? parent.Children.Count - 1 : 0;
        if (container.SiblingIndex != index) container.SiblingIndex = index;
    }
}
