/*
 * Compares the nodes under a pointer with those of the last call and sends the difference as
 * exits, enters and moves. Process clears the marks, lets Reach mark a hover for each node along
 * the route, has Leave drop the unmarked ones, and then serves the rest. Cancel clears the marks
 * and reaches nothing, so everything leaves. A hover and its event data are kept for as long as
 * its node goes on being reached.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>What one pointer is over. Exits are sent first; then enters and moves, along the route and from each hit upward.</summary>
sealed class PointerHovers(RoutedPointer pointer, HalvaneInputModule module, EventSystem events)
{
    sealed class Hover(EventSystem events)
    {
        public readonly HalvanePointerEventData data = new(events);
        public Node? target;

        /// <summary>The first hit of the route that leads to the target.</summary>
        public RaycastResult hit;
        /// <summary>
        /// The first says that an enter was due and lasts between calls; the second holds for one
        /// pass only.
        /// </summary>
        public bool entered, isReached;
    }

    /// <summary>Also holds those that are about to be left.</summary>
    readonly List<Hover> known = [];
    readonly List<Hover> reached = [];

    public void Process(List<RaycastResult> route)
    {
        Forget();
        foreach (var hit in route)
            for (var node = hit.Node; IsHoverable(node); node = Next(node!)) Reach(node!, hit);
        Leave(canceled: false);

        foreach (var hover in reached)
        {
            // Hovers not served yet keep entered at false, so they later leave without an exit.
            if (module.CancelRequested) return;
            // Must be read before Populate fills the same data again.
            var before = hover.data.CurrentRaycast;
            var data = pointer.Populate(hover.data, PointerButton.Primary, hover.hit);
            data.Hovered.Clear();
            for (var node = hover.hit.Node; IsHoverable(node); node = Next(node!)) data.Hovered.Add(node!);

            // What moves under a pointer that rests is told so, too.
            var hasMoved = data.Delta != Vector2.Zero || before.Node != hover.hit.Node || before.WorldPosition != hover.hit.WorldPosition;
            var kind = !hover.entered ? EventKind.PointerEnter : hasMoved ? EventKind.PointerMove : null;
            // Set before the event goes out, so a node whose enter handler throws still gets its
            // exit.
            hover.entered = true;
            if (kind is not null) EventSystem.Execute(hover.target, data, kind);
        }
    }

    public void Cancel()
    {
        Forget();
        Leave(canceled: true);
    }

    bool IsHoverable(Node? node) => EngineObject.Exists(node) && module.IsUnderPlayerRoot(node);

    Node? Next(Node node) => module.SendsHoverToParents ? node.Parent : null;

    void Forget()
    {
        foreach (var hover in known) hover.isReached = false;
        reached.Clear();
    }

    /// <summary>
    /// Two hits under one parent reach the parent once: the second call finds it marked and
    /// returns.
    /// </summary>
    void Reach(Node target, in RaycastResult hit)
    {
        var hover = Find(target);
        if (hover is null) known.Add(hover = new(events));
        else if (hover.isReached) return;
        (hover.target, hover.hit, hover.isReached) = (target, hit, true);
        reached.Add(hover);
    }

    Hover? Find(Node target)
    {
        foreach (var hover in known)
            if (hover.target == target) return hover;
        return null;
    }

    void Leave(bool canceled)
    {
        for (var i = 0; i < known.Count; i++)
        {
            // Taken out of the list before its exit is sent, so a handler that throws isn't sent
            // the same exit again by a later Cancel.
            if (known[i] is not { isReached: false, target: var target, entered: var wasEntered } hover) continue;
            known.RemoveAt(i--);
            pointer.Populate(hover.data, PointerButton.Primary, hover.hit).Canceled = canceled;
            if (wasEntered) EventSystem.Execute(target, hover.data, EventKind.PointerExit);
        }
        // Both lists hold the same hovers by now; refilling puts them in the order of the route.
        known.Clear();
        known.AddRange(reached);
    }
}
