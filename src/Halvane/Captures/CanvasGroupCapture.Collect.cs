/*
 * Builds the list of draws that make up a capture's picture. CollectFrame starts from one of three
 * places: what lies before the source, the presenter of the capture one place earlier in the
 * chain, or the source itself. The walks go depth first and add a renderer once before its
 * children and once after them. Holds on renderers last from frame to frame, and membership marks
 * those met in this one, so that the others can be released at the end.
 */
using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

// Finds what a capture draws in this frame, in the order in which the canvas would.
partial class CanvasGroupCapture
{
    /// <summary>
    /// One hold for each renderer, however often it is drawn. It is taken and released with the
    /// same suppress flag, which follows from beforeSource.
    /// </summary>
    readonly Dictionary<CanvasRenderer, CanvasCaptureRenderer> renderers = [];
    readonly HashSet<CanvasRenderer> membership = [];
    readonly List<Draw> draws = [];

    /// <summary>Alpha and masks from above it are not in the picture.</summary>
    Node boundary = null!;

    /// <param name="Renderer">Who draws.</param>
    /// <param name="Pop">Its second turn, after its children.</param>
    readonly record struct Draw(CanvasCaptureRenderer Renderer, bool Pop);

    /// <summary>The other capture whose picture a draw shows.</summary>
    CanvasGroupCapture? Producer(Draw draw) =>
        draw is { Pop: false, Renderer.Graphic: { } graphic } && presenters.TryGetValue(graphic, out var producer) && producer != this
            ? producer
            : null;

    /// <summary>
    /// Without a canvas nothing is collected, and so every hold is released.
    /// </summary>
    void CollectFrame()
    {
        BeginCollecting();
        boundary = source;
        if (Canvas is { } canvas)
        {
            var chain = roots[rootKey];
            // A capture further along a chain draws only the presenter of the one before it: the
            // one at index 2 draws that of index 1. Index 0 reads the source.
            if (beforeSource) CollectBefore(boundary = EnclosingSource() ?? canvas.Node);
            else if (chain.IndexOf(this) is > 0 and var place) CollectPresenter(chain[place - 1].presenter);
            else CollectSource();
        }
        ReleaseUncollected();
    }

    void BeginCollecting()
    {
        membership.Clear();
        draws.Clear();
    }

    /// <summary>
    /// Has to come after collecting, so that a renderer found again keeps its hold, and with it its
    /// copied mesh and suppressed materials.
    /// </summary>
    void ReleaseUncollected()
    {
        foreach (var (renderer, held) in renderers)
        {
            if (membership.Contains(renderer)) continue;
            // Removing entries while enumerating a Dictionary is allowed in modern .NET; adding
            // them is not.
            renderers.Remove(renderer);
            held.Release(suppress: !beforeSource);
        }
    }

    Node? EnclosingSource()
    {
        // Passes over chains that begin with ThisObject, as those don't take the children and so
        // don't enclose the source.
        var node = source.Parent;
        while (node is not null && roots.GetValueOrDefault(node) is null or [{ scope: CaptureScope.ThisObject }, ..]) node = node.Parent;
        return node;
    }

    /// <summary>
    /// The underlay goes first and so lies beneath the rest. With the Children scope the source's
    /// own renderer is left out, and the last Pop gets null and adds nothing.
    /// </summary>
    void CollectSource()
    {
        CollectPresenter(underlay);
        var own = scope == CaptureScope.Children ? null : CollectRenderer(source);
        if (scope != CaptureScope.ThisObject) CollectChildren(source);
        Pop(own);
    }

    /// <summary>
    /// A node that is skipped here takes its whole subtree with it.
    /// </summary>
    void Collect(Node node)
    {
        if (!node.ActiveInHierarchy || EngineObject.Exists(underlay) && node == underlay.Node || CanvasCaptureRenderer.SortsForItself(node))
            return;
        // What a chain takes of its node is shown by the chain's last presenter.
        var chain = roots.GetValueOrDefault(node);
        // Without a chain, the renderer and the children are drawn. With Children, the presenter
        // takes the place of the children; with ThisObject, that of the renderer, and the children
        // follow. With another scope it stands for both.
        var own = chain is null or [{ scope: CaptureScope.Children }, ..] ? CollectRenderer(node) : null;
        CollectPresenter(chain?[^1].presenter);
        if (chain is null or [{ scope: CaptureScope.ThisObject }, ..]) CollectChildren(node);
        Pop(own);
    }

    void CollectChildren(Node node)
    {
        for (var i = 0; i < node.Children.Count; i++) Collect(node.Children[i]);
    }

    /// <summary>True when the source was reached.</summary>
    bool CollectBefore(Node node)
    {
        // The result stops the loops on all levels above, so that later siblings stay out: of the
        // children A, source and B, only A is collected.
        if (node == source) return true;
        // The capture's own presenter is passed over, or the picture would contain itself.
        if (node == presenter.Node || !node.ActiveInHierarchy) return false;
        if (!IsAboveSource(node))
        {
            Collect(node);
            return false;
        }
        var (own, isReached) = (CollectRenderer(node), false);
        for (var i = 0; i < node.Children.Count && !isReached; i++) isReached = CollectBefore(node.Children[i]);
        Pop(own);
        return isReached;
    }

    bool IsAboveSource(Node node)
    {
        var above = source.Parent;
        while (above is not null && above != node) above = above.Parent;
        return above is not null;
    }

    CanvasCaptureRenderer? CollectRenderer(Node node)
    {
        var graphic = node.GetComponent<Graphic>();
        // A presenter is not drawn where its node stands, but by CollectPresenter, at the place of
        // what it shows. Renderers without a graphic pass.
        if (graphic is not null && (!graphic.IsActiveAndEnabled || presenters.ContainsKey(graphic))) return null;
        return node.GetComponent<CanvasRenderer>() is { IsActiveAndEnabled: true } renderer ? AddRenderer(renderer, graphic) : null;
    }

    /// <summary>The graphic alone, without its children.</summary>
    void CollectPresenter(Graphic? graphic)
    {
        // Both turns follow each other directly, as no children come between them.
        if (graphic is { IsDestroyed: false, IsActiveAndEnabled: true }) Pop(AddRenderer(graphic.CanvasRenderer, graphic));
    }

    CanvasCaptureRenderer AddRenderer(CanvasRenderer renderer, Graphic? graphic)
    {
        var held = CollectionsMarshal.GetValueRefOrAddDefault(renderers, renderer, out _) ??=
            CanvasCaptureRenderer.Acquire(renderer, graphic, suppress: !beforeSource);
        membership.Add(renderer);
        draws.Add(new(held, Pop: false));
        return held;
    }

    void Pop(CanvasCaptureRenderer? renderer)
    {
        if (renderer is not null) draws.Add(new(renderer, Pop: true));
    }
}
