/*
 * Shows an inline object as a clone, which is added below the render root and destroyed on
 * release, or as a borrowed scene node, which is moved and later put back. Show records what is
 * wanted, and a change makes the next Setup replace the node. Wrappers that hold a borrowed node
 * stand in the static bindings list from Borrow to ReleaseInstance. While that list has entries,
 * TrackSceneObjects places their nodes again whenever text processing ends.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// Shows an <see cref="InlineObject"/>: one that is built below the text, or one that is borrowed. A borrowed one keeps its parent, size
/// and turn, and is only moved, in every frame, until it is put back.
/// </summary>
public sealed class ObjectMediaWrapper : MediaWrapper
{
    static readonly List<ObjectMediaWrapper> bindings = [];

    (ITemplate? Template, UiRect? Source, InlineObjectMode Mode) shown;

    /// <summary>Set while a node is borrowed.</summary>
    (Node Node, Node? Parent, Vector3 Position, Vector3 AnchoredPosition)? home;

    PlacementState placementState;

    enum PlacementState : byte { Waiting, Placing, Placed }

    internal void Show(InlineObject entry)
    {
        // Or-ed, so that an earlier request lasts until Setup has dealt with it, even if the entry
        // has changed back.
        NeedDestroy |= shown != (entry.Template, entry.Source, entry.Mode);
        shown = (entry.Template, entry.Source, entry.Mode);
    }

    protected override UiRect? TryCreate()
    {
        if (shown.Mode == InlineObjectMode.Existing) return shown.Source is { Node.IsDestroyed: false } source ? Borrow(source) : null;
        if (shown.Template?.Create().Node is not { } node) return null;
        var rect = node.Rect ?? throw new InvalidOperationException($"The inline object '{node.Name}' has no rectangle.");
        RenderRoot.Node.Add(node);
        return rect;
    }

    UiRect Borrow(UiRect source)
    {
        var node = source.Node;
        if (node.Scene is null) throw new InvalidOperationException("Existing inline objects must belong to a scene.");
        RequireTextOutside(node);
        if (BorrowerOf(node) is { } other)
        {
            if (other is { Retained: true, NeedDestroy: false })
                throw new InvalidOperationException($"Inline scene object '{node.Name}' is already used by another visible occurrence.");
            // Puts the node back before home is recorded, so that home holds the node's own place
            // and not the one the other borrower gave it.
            other.Destroy();
        }
        home = (node, node.Parent, node.Position, source.AnchoredPosition3D);
        bindings.Add(this);
        if (bindings.Count == 1) GlyphoraBase.ProcessingEnded += TrackSceneObjects;
        return source;
    }

    protected override void ReleaseInstance(UiRect instance)
    {
        if (home is not var (node, parent, position, anchoredPosition))
        {
            base.ReleaseInstance(instance);
            return;
        }
        home = null;
        // Done for a destroyed node too, so that the list and the subscription do not outlive the
        // loan.
        bindings.Remove(this);
        if (bindings.Count == 0) GlyphoraBase.ProcessingEnded -= TrackSceneObjects;
        if (node.IsDestroyed) return;
        // Under the same parent the anchored position still fits if that parent has moved; under
        // another it would mean another place, so the world position is restored.
        if (node.Parent == parent) instance.AnchoredPosition3D = anchoredPosition;
        else node.Position = position;
    }

    protected override void PositionInstance(UiRect instance)
    {
        if (home is null)
        {
            base.PositionInstance(instance);
            return;
        }
        var (node, root) = (instance.Node, RenderRoot);
        RequireTextOutside(node);
        var point = root.Node.TransformPoint(new(new Vector2(root.Rect.XMin, root.Rect.YMax) + AnchoredPosition, 0));
        point = AsSeenOn(Canvas.Above(node)?.RootCanvas, Canvas.Above(root.Node)?.RootCanvas, point);
        // The node keeps its own pivot and size, so the difference is taken off in its own axes:
        // box pivot (0.5, 0.5), node pivot (0, 0) and size 100 by 40 move it 50 left and 20 down.
        point -= Vector3.TransformNormal(new((Pivot - instance.Pivot) * instance.Size, 0), node.LocalToWorld);
        // Distances up to a thousandth of a unit are ignored, so a node at rest is not written to
        // in every frame.
        if (Vector3.DistanceSquared(node.Position, point) > 1e-6f) node.Position = point;
    }

    /// <summary>The point of one canvas that lies on the screen where a point of another does.</summary>
    static Vector3 AsSeenOn(Canvas? target, Canvas? source, Vector3 point)
    {
        // Two world canvases share one space, so their points need no way through the screen.
        if (target is null || source is null || target == source || (target.Mode, source.Mode) is (CanvasMode.World, CanvasMode.World))
            return point;
        var screen = source.EventCamera?.WorldToScreen(point).AsVector2() ?? UiScreen.ToScreen(point);
        return target.Rect.TryGetLocalPoint(screen, target.EventCamera, out var local)
            ? target.Node.TransformPoint(new(local, 0))
            : throw new InvalidOperationException("The inline scene object's canvas does not intersect the text's screen position.");
    }

    void RequireTextOutside(Node node)
    {
        // Starts at the text's own node, so the text cannot be borrowed into itself. Moving a node
        // above the text would move the target along with it.
        for (var above = Owner.Node; above is not null; above = above.Parent)
            if (above == node) throw new InvalidOperationException("An inline scene object cannot contain its owning text.");
    }

    static ObjectMediaWrapper? BorrowerOf(Node node)
    {
        foreach (var wrapper in bindings)
            if (wrapper.home?.Node == node) return wrapper;
        return null;
    }

    /// <summary>A text may move without a new mesh.</summary>
    static void TrackSceneObjects()
    {
        // Goes backwards because Destroy takes the wrapper out of the list. The states are reset
        // in a pass of their own, as placing one node may place others first.
        for (var i = bindings.Count - 1; i >= 0; i--)
        {
            bindings[i].placementState = PlacementState.Waiting;
            if (bindings[i].Instance!.Node.IsDestroyed) bindings[i].Destroy();
        }
        for (var i = bindings.Count - 1; i >= 0; i--)
            try
            {
                // A failure here is logged, and the remaining nodes still get their turn.
                bindings[i].PositionTrackedInstance();
            }
            catch (InvalidOperationException error)
            {
                Log.Exception(error, bindings[i].Owner);
            }
    }

    /// <summary>After the borrowed nodes that its text or it itself lies in.</summary>
    void PositionTrackedInstance()
    {
        if (placementState == PlacementState.Placed) return;
        // The recursion has come back to a wrapper still at work: A's text lies in node B, while
        // B's text lies in node A.
        if (placementState == PlacementState.Placing)
            throw new InvalidOperationException("Inline scene objects form a positioning cycle through their text owners or parents.");
        placementState = PlacementState.Placing;
        try
        {
            RequireTextOutside(Instance!.Node);
            // Moving the text or the node's parent would shift the result, so both have to be in
            // place before the node is.
            PositionAncestor(Owner.Node);
            PositionAncestor(Instance.Node.Parent);
            PositionInstance(Instance);
            placementState = PlacementState.Placed;
        }
        catch
        {
            // Left at Placing, it would look like a cycle to the next wrapper that depends on it.
            placementState = PlacementState.Waiting;
            throw;
        }
    }

    /// <summary>
    /// The nearest borrowed node, starting with this one, is enough: it places those above it by
    /// the same recursion.
    /// </summary>
    static void PositionAncestor(Node? node)
    {
        while (node is not null && BorrowerOf(node) is null) node = node.Parent;
        if (node is not null) BorrowerOf(node)!.PositionTrackedInstance();
    }
}
