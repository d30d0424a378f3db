/*
 * Decides which modifiers stay ready from one text to the next, and applies them to the ranges of
 * their spans. A parse calls CarryAppliedModifiers while the old spans are still there and
 * DisableDroppedModifiers once the new ones are complete, so that a modifier in both texts isn't
 * disabled in between. Apply then goes over all spans, while ReApplyPending repeats only the
 * groups of spans that queued modifiers can have touched. Both end in ApplySpan and count
 * applyCycle up once per run.
 */
namespace Halvane;

partial class AttributeParser
{
    /// <summary>Changed modifiers whose ranges must be applied again before the next mesh.</summary>
    readonly List<BaseModifier> pendingReapply = [];

    /// <summary>Changed modifiers that start anew with the next text.</summary>
    readonly HashSet<BaseModifier> restartRequests = [];

    /// <summary>Ready modifiers of the last text, until it is known whether the new one uses them too.</summary>
    readonly HashSet<BaseModifier> appliedModifiers = [];

    readonly HashSet<BaseModifier> reapplyScratch = [];
    readonly SpanGroups spanGroups = new();
    readonly HashSet<int> affectedGroups = [];
    /// <summary>
    /// The ParseGeneration that spanGroups was built for; -1 matches none, so the first use builds
    /// them.
    /// </summary>
    int spanGroupsGeneration = -1;
    int appliedStyleGraphRevision;
    int applyCycle;

    public void MarkModifierChanged(BaseModifier modifier, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        GlyphoraModifierInvalidation.MarkModifierDirty(owner, modifier, flags);

    public void QueueRestart(BaseModifier modifier) => restartRequests.Add(modifier);

    public void QueueReapply(BaseModifier modifier)
    {
        if (!pendingReapply.Contains(modifier)) pendingReapply.Add(modifier);
    }

    public bool HasPendingReapply => pendingReapply.Count > 0;
    public void ClearPendingReapply() => pendingReapply.Clear();

    public void ReApplyPending()
    {
        ReApply(pendingReapply);
        // Also drops modifiers that ReApply passed over because they weren't initialized.
        pendingReapply.Clear();
    }

    /// <summary>A modifier stays ready from one text to the next, unless it, a part of it or the styles as a whole changed.</summary>
    void CarryAppliedModifiers()
    {
        // A new style revision disables every ready modifier, whether or not a restart was
        // requested for it.
        var hasNewStyles = appliedStyleGraphRevision != owner.StyleGraphRevision;
        appliedStyleGraphRevision = owner.StyleGraphRevision;
        foreach (var span in spans)
        {
            if (span.modifier is not { IsInitialized: true } modifier) continue;
            if (hasNewStyles || ContainsRefOrDescendant(modifier, restartRequests)) modifier.Disable();
            else appliedModifiers.Add(modifier);
        }
        restartRequests.Clear();
    }

    void DisableDroppedModifiers()
    {
        // What is left afterwards was used by the last text only: if that had A and B and the new
        // one has B and C, A is disabled.
        foreach (var span in spans)
            if (span.modifier is not null) appliedModifiers.Remove(span.modifier);
        foreach (var modifier in appliedModifiers) modifier.Disable();
        appliedModifiers.Clear();
    }

    public void DisableAppliedModifiers()
    {
        foreach (var span in spans) span.modifier?.Disable();
    }

    /// <summary>Applies the modifiers to their ranges, the last span first.</summary>
    public void Apply()
    {
        if (spans.Count == 0) return;
        applyCycle++;
        if (isShown && GlyphoraRanges.TryGet(owner, out var ranges)) ranges.ReconcileOwnedMembership(suppressInvalidation: true);
        // Every modifier is prepared before the first one is applied; one with several spans gets
        // the call once for each.
        foreach (var span in spans) span.modifier?.Prepare();
        // Rules report an inner pair before the one around it, so going backwards applies the
        // outer range first and the inner one on top.
        for (var i = spans.Count - 1; i >= 0; i--) ApplySpan(spans[i]);
    }

    void ApplySpan(in AttributeSpan span)
    {
        if (span.modifier is null) return;
        var range = CodepointRange(span);
        owner.Buffers?.SeparateLettersAt(range.start);
        owner.Buffers?.SeparateLettersAt(range.End);
        var segment = new RangeSegment(span.segmentId, range, span.pointAffinity, span.tracking);
        span.modifier.Apply(new RangeApplyContext(span.Attribution, segment, span.parameters), applyCycle);
    }

    TextRange CodepointRange(in AttributeSpan span)
    {
        // Spans count UTF-16 units, ranges count codepoints: behind one surrogate pair, a span
        // from 2 to 5 becomes start 1, length 3.
        var start = clean.CleanCharToCleanCodepoint(span.start);
        return new(start, clean.CleanCharToCleanCodepoint(span.end) - start);
    }

    /// <summary>Applies again what the changed modifiers can have touched, in the text as it is.</summary>
    public void ReApply(List<BaseModifier> modifiers)
    {
        reapplyScratch.Clear();
        foreach (var modifier in modifiers)
            if (modifier.IsInitialized) reapplyScratch.Add(modifier);
        if (reapplyScratch.Count == 0 || spans.Count == 0) return;
        // Groups are looked up by index in spans, so they hold only for the parse they were built
        // from.
        if (spanGroupsGeneration != ParseGeneration)
        {
            spanGroups.Build(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(spans));
            spanGroupsGeneration = ParseGeneration;
        }

        affectedGroups.Clear();
        // One changed modifier marks its whole group, so unchanged modifiers in that group are
        // applied again too.
        for (var i = 0; i < spans.Count; i++)
            if (ContainsRefOrDescendant(spans[i].modifier, reapplyScratch)) affectedGroups.Add(spanGroups.GroupOf(i));
        applyCycle++;
        // Same order as in Apply, but nothing is prepared here, so modifiers that aren't
        // initialized are left out.
        for (var i = spans.Count - 1; i >= 0; i--)
            if (spans[i].modifier is { IsInitialized: true } && affectedGroups.Contains(spanGroups.GroupOf(i))) ApplySpan(spans[i]);
    }

    static bool ContainsRefOrDescendant(BaseModifier? modifier, HashSet<BaseModifier> set)
    {
        if (modifier is null || set.Count == 0) return false;
        if (set.Contains(modifier)) return true;
        // Searches the children at any depth, so a composite counts as changed when only a nested
        // part of it is in the set.
        if (modifier.Children is not { } children) return false;
        for (var i = 0; i < children.Count; i++)
            if (ContainsRefOrDescendant(children[i], set)) return true;
        return false;
    }
}
