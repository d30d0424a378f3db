/*
 * Lets rules and code put shares on a modifier's parameter for one range, without touching the
 * parsed value. Shares meet in a slot for each modifier, parameter, range and segment, and Resolve
 * lays them over a baseline. Own hands out shares that last as long as their ranges do: after each
 * new parse, ReconcileOwnedMembership refits the sets and ends single shares whose range is gone.
 * The text's Committed event is followed while at least one share or set is owned, so code that
 * changes either list must call FollowCommits afterwards.
 */
namespace Halvane;

partial class GlyphoraRanges
{
    /// <summary>Each is a ParameterSlot of the parameter's types.</summary>
    readonly Dictionary<ParameterSlotKey, object> parameterSlots = [];

    readonly List<IOwnedContribution> ownedHandles = [];
    readonly List<IOwnedParameterSetLifecycle> ownedSets = [];
    /// <summary>
    /// Scratch space of KillLost, filled for one modifier at a time and emptied after each pass.
    /// </summary>
    readonly List<ModifierRange> liveRanges = [];
    readonly HashSet<(RangeIdentity, RangeSegmentId)> liveKeys = [];
    /// <summary>
    /// The parse that was last reconciled, or -1 for none.
    /// </summary>
    int ownedParseGeneration = -1;
    bool isFollowingCommits;
    /// <summary>
    /// While set, Invalidate does nothing. ReconcileOwnedMembership and Retire set it and put it
    /// back in a finally block, or a listener that throws would leave later changes unseen.
    /// </summary>
    bool suppressOwnedInvalidation;
    /// <summary>
    /// One rising count for rules and shares alike. It goes with the priority, so that two shares
    /// of equal priority still have an order between them.
    /// </summary>
    int declarationOrder;

    /// <summary>Whether anything takes a share in the parameter there.</summary>
    internal static bool HasOwned(GlyphoraBase? owner, BaseModifier modifier, ParameterDescriptor parameter, RangeIdentity entity, RangeSegmentId segment) =>
        TryGet(owner, out var ranges) && ranges.parameterSlots.ContainsKey(new(modifier, parameter, entity, segment));

    /// <summary>Puts all shares on top of a value.</summary>
    internal static TValue ResolveFor<TModifier, TValue>(
        GlyphoraBase? owner, TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter, RangeIdentity entity, RangeSegmentId segment,
        TValue baseline) where TModifier : BaseModifier =>
        TryGet(owner, out var ranges) ? ranges.Resolve(modifier, parameter, entity, segment, baseline) : baseline;

    /// <summary>
    /// Gives the baseline back unchanged if there is no slot for the key.
    /// </summary>
    internal TValue Resolve<TModifier, TValue>(
        TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter, RangeIdentity entity, RangeSegmentId segment, TValue baseline)
        where TModifier : BaseModifier =>
        FindSlot(new(modifier, parameter, entity, segment)) is ParameterSlot<TModifier, TValue> slot ? slot.Resolve(baseline) : baseline;

    internal ParameterSlot<TModifier, TValue> GetOrCreateSlot<TModifier, TValue>(
        TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter, RangeIdentity entity, RangeSegmentId segment)
        where TModifier : BaseModifier
    {
        var key = new ParameterSlotKey(modifier, parameter, entity, segment);
        if (FindSlot(key) is ParameterSlot<TModifier, TValue> slot) return slot;
        // A new slot starts from the parameters that the parser has for the modifier on this
        // range, or from the default if the text has no parser.
        slot = new(this, modifier, parameter, key, Text.AttributeParser?.ParametersOf(modifier, entity, segment) ?? default);
        // Add and not the indexer: a slot of other types under the same key makes this throw
        // instead of being replaced, which would cut off its shares.
        parameterSlots.Add(key, slot);
        return slot;
    }

    internal ParameterSlot<TModifier, TValue> GetOrCreateSlot<TModifier, TValue>(
        TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter, in InteractiveRange target) where TModifier : BaseModifier =>
        GetOrCreateSlot(modifier, parameter, target.Identity, target.Segment.Id);

    /// <summary>Whether a share is the one that counts on a target.</summary>
    internal bool SameSlot<TModifier, TValue>(
        ParameterContribution<TModifier, TValue> contribution, TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter,
        in InteractiveRange target) where TModifier : BaseModifier =>
        contribution.Slot is { } slot && FindSlot(new(modifier, parameter, target.Identity, target.Segment.Id)) == slot;

    /// <summary>Called by a slot without shares. Another one may be there in its place.</summary>
    internal void ReleaseSlot(ParameterSlotKey key, object slot)
    {
        if (FindSlot(key) == slot) parameterSlots.Remove(key);
    }

    internal void Invalidate(BaseModifier modifier, ParameterDescriptor parameter)
    {
        if (!suppressOwnedInvalidation) parameter.Invalidate(modifier);
    }

    internal int NextDeclarationOrder() => declarationOrder++;

    /// <summary>Takes a share on one range, inactive until it gets a value.</summary>
    internal ParameterContribution<TModifier, TValue> Contribute<TModifier, TValue>(
        TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter, RangeIdentity entity, RangeSegmentId segment,
        ParameterComposition composition, int priority) where TModifier : BaseModifier
    {
        // Asked for before the slot is made, so that no empty slot stays behind if this throws.
        var identity = parameter.Identity(composition);
        return new(GetOrCreateSlot(modifier, parameter, entity, segment), identity, composition, new(priority, NextDeclarationOrder()));
    }

    /// <summary>Takes a share in a parameter on one range, for code to set.</summary>
    public OwnedParameter<TValue> Own<TModifier, TValue>(
        TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter, RangeIdentity entity, RangeSegmentId segment,
        ParameterComposition composition = ParameterComposition.Replace, int priority = 0) where TModifier : BaseModifier
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        ArgumentNullException.ThrowIfNull(modifier);
        ArgumentNullException.ThrowIfNull(parameter);
        if (!entity.IsValid) throw new ArgumentException("Entity identity is invalid.", nameof(entity));
        if (!segment.IsValid) throw new ArgumentException("Segment identity is invalid.", nameof(segment));

        var owned = new OwnedContribution<TModifier, TValue>(this, modifier, parameter, entity, segment, composition, priority);
        // Must come before FollowParses, which counts the entries to tell whether this is the
        // first.
        ownedHandles.Add(owned);
        FollowParses();
        return owned.Handle;
    }

    /// <summary>Takes a share in a parameter on all ranges that a query finds.</summary>
    public OwnedParameterSet<TModifier, TValue> Own<TModifier, TValue>(
        in RangeQuery query, ParameterDescriptor<TModifier, TValue> parameter, ParameterComposition composition = ParameterComposition.Replace,
        int priority = 0) where TModifier : BaseModifier
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        ArgumentNullException.ThrowIfNull(parameter);
        if (query.Target is not TModifier modifier)
            throw new ArgumentException(
                $"The query targets {query.Target?.GetType().Name ?? "nothing"}, not {typeof(TModifier).Name}.", nameof(query));

        var set = new OwnedParameterSet<TModifier, TValue>(this, in query, modifier, parameter, composition, priority);
        // Fills the set from the current text before it is listed. If that throws, the list does
        // not hold a half-made set.
        set.Reconcile();
        ownedSets.Add(set);
        FollowParses();
        return set;
    }

    internal void RemoveOwned(IOwnedContribution owned)
    {
        // Does nothing if the share has already been taken off, as KillLost does before it ends
        // one.
        ownedHandles.Remove(owned);
        FollowCommits();
    }

    internal void RemoveOwnedSet(IOwnedParameterSetLifecycle set)
    {
        ownedSets.Remove(set);
        FollowCommits();
    }

    /// <summary>Ends the shares on ranges that are gone from the text and lets sets take the new ones in. Once for each parse.</summary>
    /// <param name="suppressInvalidation">All modifiers are about to be applied, so none need be told.</param>
    public void ReconcileOwnedMembership(bool suppressInvalidation)
    {
        if (ownedHandles.Count + ownedSets.Count == 0) return;
        // Whoever comes first for a parse does the work. If it is done with invalidation
        // suppressed before the commit, the Committed event for the same parse returns here.
        if (Text.AttributeParser is not { } parser || parser.ParseGeneration == ownedParseGeneration) return;
        // Noted before the work starts, so that a listener that calls in again during it does not
        // begin a second pass.
        ownedParseGeneration = parser.ParseGeneration;
        suppressOwnedInvalidation = suppressInvalidation;
        try
        {
            // Listeners of a set may release others.
            for (var i = ownedSets.Count - 1; i >= 0; i--)
                if (i < ownedSets.Count) ownedSets[i].Reconcile();
            KillLost(parser);
        }
        finally
        {
            suppressOwnedInvalidation = false;
            liveRanges.Clear();
            liveKeys.Clear();
        }
        // The pass may have ended the last share, and then the text need not be followed any
        // longer.
        FollowCommits();
    }

    void KillLost(AttributeParser parser)
    {
        // Live ranges are collected again when the modifier changes from one handle to the next.
        // Handles of A, A, B need two collections, those of A, B, A three.
        BaseModifier? known = null;
        for (var i = ownedHandles.Count - 1; i >= 0; i--)
        {
            // Whoever hears of one that ends may release others.
            if (i >= ownedHandles.Count) continue;
            var owned = ownedHandles[i];
            if (owned.Modifier != known)
            {
                known = owned.Modifier;
                liveRanges.Clear();
                liveKeys.Clear();
                parser.CollectRangesFor(known, liveRanges);
                foreach (var range in liveRanges) liveKeys.Add((range.Identity, range.Segment));
            }
            // A range that the parser reports as out of view is missing from the live ranges but
            // not lost, so its share is kept.
            if (liveKeys.Contains((owned.Entity, owned.Segment)) || parser.IsOutOfView(owned.Entity)) continue;
            // Taken off the list before it is ended, so that a listener finds the list without it.
            ownedHandles.RemoveAt(i);
            owned.Kill();
        }
    }

    object? FindSlot(ParameterSlotKey key) => parameterSlots.GetValueOrDefault(key);

    void FollowParses()
    {
        // Those who were here before may still have to follow this parse.
        if (ownedHandles.Count + ownedSets.Count == 1) ownedParseGeneration = Text.AttributeParser?.ParseGeneration ?? -1;
        FollowCommits();
    }

    /// <summary>Listens to the text as long as anything is owned in it.</summary>
    void FollowCommits()
    {
        var isNeeded = ownedHandles.Count + ownedSets.Count > 0;
        // Acts only when the need changes, so the handler is attached once at most, however many
        // shares there are.
        if (isNeeded == isFollowingCommits) return;
        isFollowingCommits = isNeeded;
        if (isNeeded) Text.Committed += OnOwnerCommitted;
        else Text.Committed -= OnOwnerCommitted;
    }

    void OnOwnerCommitted(GlyphoraCommitChanges changes) => ReconcileOwnedMembership(suppressInvalidation: false);

    void ClearParameters()
    {
        // Walks a copy, since ending a share may take it off the list.
        foreach (var owned in ownedHandles.ToArray()) owned.Kill();
        foreach (var set in ownedSets.ToArray()) set.Kill();
        ownedHandles.Clear();
        ownedSets.Clear();
        // Needs the emptied lists to find that nothing is owned, and then stops following the
        // text.
        FollowCommits();
        // Slots go last, because shares that are being ended may still release theirs by key.
        parameterSlots.Clear();
    }
}
