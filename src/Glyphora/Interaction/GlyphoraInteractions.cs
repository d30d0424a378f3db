/*
 * Routes pointer and key input on one text to the ranges that its modifiers make interactive.
 * Rebuild gathers geometry and focus targets from the modifiers afresh, then fits the current
 * focus and pointers to them. Dispatch and DispatchStateChange have Populate fill a pooled record
 * from a fragment and, if there is one, a pointer; Route then offers it stage by stage and puts it
 * back in the pool. A record is therefore valid during its dispatch alone, and a listener that
 * needs its values later must copy them.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Turns what pointers and keys do to a text into what happens to its interactive ranges, and tells: <see cref="Capturing"/>, the range's channel, its
/// modifier, <see cref="Bubbling"/>; then the modifier does what it does by default.
/// </summary>
public sealed partial class GlyphoraInteractions : RangeService<InteractiveModifierBase>
{
    /// <summary>
    /// Get makes the entries. Routing and AwaitsContext merely look them up, so an interaction adds
    /// nothing for a channel that nobody has asked for.
    /// </summary>
    readonly Dictionary<RangeChannel, RangeInteractionEvents> channels = [];

    /// <summary>A listener may set off another interaction.</summary>
    readonly Stack<RangeInteraction> eventPool = [];

    GlyphoraInteractions(GlyphoraBase owner) : base(owner) { }

    /// <summary>Who shows a menu of his own for a right click sets <see cref="RangeInteraction.Handled"/>, or that of the text opens as well.</summary>
    public event RangeInteractionHandler? Capturing, Bubbling;

    public bool HasTargets => fragments.Count > 0;

    public static GlyphoraInteractions For(GlyphoraBase owner)
    {
        ArgumentNullException.ThrowIfNull(owner);
        return owner.GetOrCreateAttachment(static text => new GlyphoraInteractions(text));
    }

    /// <summary>Makes none.</summary>
    public static bool TryGet(GlyphoraBase? owner, [NotNullWhen(true)] out GlyphoraInteractions? interactions)
    {
        // Set first, because the lookup that would assign it is skipped when the owner does not
        // exist.
        interactions = null;
        return EngineObject.Exists(owner) && owner.TryGetAttachment(out interactions);
    }

    /// <summary>What happens to the ranges of a channel in this text.</summary>
    public RangeInteractionEvents Get(RangeChannel channel)
    {
        ArgumentNullException.ThrowIfNull(channel);
        // Made at the first request and the same object from then on, so listeners of one channel
        // share it.
        return channels.TryGetValue(channel, out var known) ? known : channels[channel] = new();
    }

    /// <summary>
    /// Disabled wins over whatever the pointers do. The key holds the modifier too, so two
    /// modifiers on the same range have separate states.
    /// </summary>
    public RangeState GetState(InteractiveModifierBase modifier, in InteractiveRange range) =>
        modifier.RouterIsEnabled(range) ? ResolvePointerState(new(modifier, range.Identity, range.Segment.Id)) : RangeState.Disabled;

    public void AppendDiagnostics(List<RangeEntityDiagnostic> result)
    {
        foreach (var target in focusTargets.Select(first => first.Target))
        {
            // Matches by identity alone, so fragments that other modifiers have on the same range
            // are found too. A segment can have several fragments: the segments are listed once
            // each, the bounds once for each fragment.
            var parts = fragments.FindAll(fragment => fragment.Identity == target.Range.Identity);
            result.Add(new(
                target.Range, [.. parts.Select(part => part.Target.Range.Segment).DistinctBy(segment => segment.Id).OrderBy(segment => segment.Range.start)],
                parts.ConvertAll(part => owner.MeshToLocal(part.Bounds)), ResolveAnchor(target.Range.Identity), target.Owner.GetType(), target.Owner.NodeId,
                GetState(target.Owner, target.Range), FocusedEntity == target.Range.Identity, target.StyleOrder, target.RegistrationOrder,
                target.Passes(PointerRoutingChannel.Primary)));
        }
    }

    private protected override void Rebuild(List<InteractiveModifierBase> modifiers)
    {
        ClearGeometry();
        for (var i = 0; i < modifiers.Count; i++)
        {
            // A skipped modifier still uses up its index, so the registration order is the place
            // in the list and not a count of live modifiers.
            if (modifiers[i] is not { IsInitialized: true } modifier) continue;
            var styleOrder = StyleOrderOf(modifier);
            foreach (ref readonly var range in modifier.InteractiveRanges)
                if (range.IsValid && modifier.RouterIsEnabled(range)) BuildGeometry(new(modifier, range, styleOrder, i));
            modifier.RouterRangesRebuilt();
        }
        // Geometry and focus targets must be complete before focus and pointers are reconciled,
        // since those are fitted to the new state.
        IndexGeometry();
        BuildFocusTargets();
        ReconcileFocus();
        ReconcilePointers();
        // A text may only measure others.
        if (EngineObject.Exists(owner) && owner.IsAttached) GlyphoraFocusable.Sync(owner.Node);
    }

    private protected override void OnHostDeinitialized()
    {
        CancelAllPointers();
        Blur();
        base.OnHostDeinitialized();
    }

    /// <summary>Whether a right click or a long press on a range is for somebody.</summary>
    bool AwaitsContext(in InteractionTarget target) =>
        target.Owner.AwaitsContext || target.Range.Channel is { } channel && channels.GetValueOrDefault(channel)?.AwaitsContext == true;

    /// <returns>Whether a listener has handled it.</returns>
    bool Dispatch(RangeInteractionKind kind, in InteractionFragment fragment, Pointer? pointer) => Route(Populate(kind, fragment, pointer), fragment);

    /// <summary>
    /// To be called after the signal has changed: the new state is resolved here, whereas the old
    /// one must be passed in. The previous signal value is taken as the opposite of the new one, so
    /// a call without a real change would report a false one.
    /// </summary>
    void DispatchStateChange(in InteractionFragment fragment, Pointer? pointer, RangeInteractionSignal signal, bool value, RangeState previous)
    {
        var record = Populate(RangeInteractionKind.StateChanged, fragment, pointer);
        (record.PreviousState, record.State) = (previous, ResolvePointerState(fragment.Key));
        (record.Signal, record.PreviousSignalValue, record.SignalValue) = (signal, !value, value);
        // The result is ignored, since a listener can't undo the change by handling it. The record
        // is back in the pool afterwards, so the next line reads the fragment instead.
        Route(record, fragment);
        RefreshCursor(fragment.Target.Owner);
    }

    /// <summary>
    /// Without a pointer the interaction counts as a keyboard one, with pointer id 0 and the centre
    /// of the fragment as its position.
    /// </summary>
    RangeInteraction Populate(RangeInteractionKind kind, in InteractionFragment fragment, Pointer? pointer)
    {
        // The record of a running dispatch is out of the pool, so a nested dispatch gets another
        // one and can't overwrite it.
        var record = eventPool.TryPop(out var spare) ? spare : new();
        var (range, bounds, input) = (fragment.Target.Range, owner.MeshToLocal(fragment.Bounds), pointer?.input);
        record.ResetRouting();
        (record.Kind, record.Range, record.HasPointer, record.LocalPosition) = (kind, range, pointer is not null, pointer?.localPosition ?? bounds.Center);
        (record.Trigger, record.PointerKind, record.PointerId) = (input?.Trigger ?? PointerTrigger.Keyboard, input?.Kind ?? PointerKind.Mouse, input?.PointerId ?? 0);
        (record.ScreenPosition, record.EventCamera, record.Modifiers) = (input?.ScreenPosition ?? default, input?.EventCamera, input?.Modifiers ?? default);
        // A hit outside the range, as when a pointer has been dragged off it, is replaced by one
        // at the fragment's first cluster and centre.
        record.TextHit = input is { Hit: { hit: true } hit } && range.Contains(hit.cluster) ? hit : new(-1, fragment.ClusterStart, bounds.Center, 0);

        var anchor = entityBounds.ContainsKey(range.Identity) ? ResolveAnchor(range.Identity) : bounds;
        // The text may be shown several times in a row: the copy under the pointer counts.
        if (pointer is not null) anchor.X += record.LocalPosition.X - owner.MeshLocalOffset.X - ToMesh(record.LocalPosition).X;
        record.AnchorRect = anchor;
        return record;
    }

    bool Route(RangeInteraction record, in InteractionFragment fragment)
    {
        var modifier = fragment.Target.Owner;
        try
        {
            Capturing?.Invoke(record);
            if (Reaches(RangeInteractionRoute.Target) && record.Channel is { } channel) channels.GetValueOrDefault(channel)?.Raise(record);
            if (Reaches(RangeInteractionRoute.Target)) modifier.RouterDispatch(record);
            // Counted before the next check, so a bubbling listener makes the interaction heard
            // even if an earlier stage has handled it.
            record.IsHeard |= Bubbling is not null;
            if (Reaches(RangeInteractionRoute.Bubble)) Bubbling?.Invoke(record);
            // Asks for DefaultPrevented and not for Handled, which stops the stages above.
            if (!record.DefaultPrevented) modifier.RouterDefaultAction(record);
            return record.Handled;
        }
        finally
        {
            eventPool.Push(record);
        }

        bool Reaches(RangeInteractionRoute route)
        {
            // Route stays at the last stage reached once the record is handled, so it tells where
            // the interaction was stopped.
            if (!record.Handled) record.Route = route;
            return !record.Handled;
        }
    }

    /// <summary>
    /// Takes off the mesh offset and folds X back into the first copy of a repeated text; Y is not
    /// folded. With no offset, if 650 folds to 50, Populate moves the anchor by 600 to the copy
    /// under the pointer.
    /// </summary>
    Vector2 ToMesh(Vector2 local) => new(owner.FoldPresentedX(local.X - owner.MeshLocalOffset.X), local.Y - owner.MeshLocalOffset.Y);
}
