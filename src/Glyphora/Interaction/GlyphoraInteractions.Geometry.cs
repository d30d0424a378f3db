/*
 * Turns interactive ranges into rectangles and finds the one under a point. ClearGeometry, then
 * BuildGeometry for each target, then IndexGeometry must run in that order: building appends to
 * fragments, and indexing sorts them and appends the running tops beside them. Hit searches that
 * index for the best target at a point, Follow finds a known target again after a rebuild, and
 * ResolveAnchor reads the joined box of a range. Points come in as local positions and pass
 * through ToMesh first.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine;

namespace Halvane;

// Where the ranges can be hit. All rectangles lie in the mesh.
partial class GlyphoraInteractions
{
    const int ObjectReplacement = 0xFFFC;

    /// <summary>From the bottom up.</summary>
    readonly List<InteractionFragment> fragments = [];

    /// <summary>How high the fragments up to each one reach.</summary>
    readonly List<float> fragmentPrefixMaxY = [];
    readonly List<RawFragment> rawFragments = [];
    readonly List<Rect> lineBounds = [];
    readonly Dictionary<RangeIdentity, Rect> entityBounds = [];

    /// <summary>Names one piece of a range of one modifier, from rebuild to rebuild.</summary>
    readonly record struct TargetKey(InteractiveModifierBase Owner, RangeIdentity Identity, RangeSegmentId Segment);

    /// <summary>
    /// Rank compares as a tuple, least first: high priority, then high style order, then the
    /// shorter range, then the earlier registration. The complement turns an order round without
    /// overflow: priorities 0 and 5 become -1 and -6, so 5 wins.
    /// </summary>
    readonly record struct InteractionTarget(InteractiveModifierBase Owner, InteractiveRange Range, int StyleOrder, int RegistrationOrder)
    {
        /// <summary>Whether what a pointer does goes on to what lies behind the text.</summary>
        public bool Passes(PointerRoutingChannel channel) => !Range.Settings.RoutingProfile.Resolve()[channel].HasFlag(PointerRoutingMode.Block);

        /// <summary>Where targets overlap, the least is hit.</summary>
        public (int, int, int, int) Rank => (~Range.Settings.Priority, ~StyleOrder, Range.End - Range.Start, RegistrationOrder);
    }

    readonly record struct InteractionFragment(InteractionTarget Target, Rect Bounds, int ClusterStart)
    {
        public RangeIdentity Identity => Target.Range.Identity;
        public TargetKey Key => new(Target.Owner, Identity, Target.Range.Segment.Id);
    }

    readonly record struct RawFragment(Rect Bounds, int LineIndex, int ClusterStart);

    void ClearGeometry()
    {
        fragments.Clear();
        fragmentPrefixMaxY.Clear();
        entityBounds.Clear();
    }

    void BuildGeometry(in InteractionTarget target)
    {
        var (range, settings, geometry) = (target.Range, target.Range.Settings, RangeGeometryIndex.For(owner));
        var (padding, least) = (InPixels(settings.HitPadding), InPixels(settings.MinimumHitSize));
        // Whole line boxes will do where nothing is filtered out. Other policies have to look at
        // the code points of each glyph fragment.
        var isByLine = settings is { WhitespacePolicy: RangeWhitespacePolicy.Layout, InlineObjectPolicy: InlineObjectPolicy.Include };
        rawFragments.Clear();
        foreach (ref readonly var seen in isByLine
            ? geometry.GetLineFragments(range.Start, range.End, RangeHeight.LineBox, componentLocal: false)
            : geometry.GetGlyphFragments(range.Start, range.End, RangeHeight.Content, componentLocal: false))
        {
            if (settings.WhitespacePolicy == RangeWhitespacePolicy.VisibleGlyphs && IsWhiteSpace(seen)) continue;
            if (settings.InlineObjectPolicy != InlineObjectPolicy.Include
                && IsInlineObjectFragment(seen) != (settings.InlineObjectPolicy == InlineObjectPolicy.Only)) continue;
            // Padding is added on both sides, then the minimum applies per axis, and the box grows
            // around its centre. With padding 4 and a minimum of 44, a box of 100 by 20 becomes
            // 108 by 28 and then 108 by 44.
            var size = Vector2.Max(seen.Bounds.Size + 2 * padding, least);
            AddRaw(new(new(seen.Bounds.Center - size / 2, size), seen.LineIndex, seen.ClusterStart), settings.GapPolicy);
        }
        foreach (var raw in rawFragments) fragments.Add(new(target, raw.Bounds, raw.ClusterStart));
        if (rawFragments.Count == 0 && settings.Focusable) AddUndrawn(target);
    }

    /// <summary>Glyphs far outside the view are not in the mesh, but the keys must reach their ranges: these are scrolled to then.</summary>
    void AddUndrawn(in InteractionTarget target)
    {
        if (owner.MeshGenerator is not { GlyphWindow: not null } generator) return;
        owner.GetRangeBounds(target.Range.Start, target.Range.End, lineBounds);
        // A box that meets the emitted window is left out: its lack of fragments has another
        // cause, such as a policy that skipped all its glyphs.
        foreach (var local in lineBounds)
            if (ImageBounds.Translate(local, -owner.MeshLocalOffset) is { Width: > 0 } bounds && !generator.OverlapsEmittedWindow(bounds))
                fragments.Add(new(target, bounds, target.Range.Start));
    }

    /// <summary>Joins it to an earlier one where the gap between them counts.</summary>
    void AddRaw(in RawFragment added, WrappedGapPolicy policy)
    {
        for (var i = rawFragments.Count - 1; i >= 0 && policy != WrappedGapPolicy.Separate; i--)
        {
            var known = rawFragments[i];
            if (policy == WrappedGapPolicy.JoinLineFragments && known.LineIndex != added.LineIndex) continue;
            rawFragments[i] = new(known.Bounds.Including(added.Bounds), known.LineIndex, Math.Min(known.ClusterStart, added.ClusterStart));
            return;
        }
        rawFragments.Add(added);
    }

    /// <summary>
    /// One unit is resolved to pixels and scaled by the size. Negative sizes become zero, so
    /// padding can't shrink a box.
    /// </summary>
    Vector2 InPixels(UnitVector2 size) => Vector2.Max(size.value * UnitValue.ResolvePx(1, size.unit, owner.CurrentFontSize), Vector2.Zero);

    bool IsInlineObjectFragment(in RangeVisualFragment fragment) => CodepointsOf(fragment).Contains(ObjectReplacement);

    /// <summary>A space has a box too, but nothing to be seen in it.</summary>
    bool IsWhiteSpace(in RangeVisualFragment fragment)
    {
        foreach (var codepoint in CodepointsOf(fragment))
            if (!UnicodeData.IsWhiteSpace(codepoint)) return false;
        // A fragment without code points ends here too, so it counts as white space and
        // VisibleGlyphs drops it.
        return true;
    }

    ReadOnlySpan<int> CodepointsOf(in RangeVisualFragment fragment)
    {
        var range = TextRange.Between(fragment.ClusterStart, fragment.ClusterEnd).Intersect(owner.TextSpan);
        return range.length > 0 ? owner.RenderedCodepoints.Slice(range.start, range.length) : default;
    }

    void IndexGeometry()
    {
        fragments.Sort(static (a, b) => (a.Bounds.Y, a.Target.Rank).CompareTo((b.Bounds.Y, b.Target.Rank)));
        var top = float.NegativeInfinity;
        foreach (var fragment in fragments)
        {
            // Tops of 12, 50 and 40 are noted as 12, 50, 50. Hit relies on these never falling.
            fragmentPrefixMaxY.Add(top = Math.Max(top, fragment.Bounds.YMax));
            entityBounds[fragment.Identity] = entityBounds.TryGetValue(fragment.Identity, out var known) ? known.Including(fragment.Bounds) : fragment.Bounds;
        }
    }

    InteractionFragment? Hit(Vector2 local)
    {
        var point = ToMesh(local);
        var all = CollectionsMarshal.AsSpan(fragments);
        // Fragments added since ClearGeometry but not yet indexed have no tops, so the shorter
        // count keeps them out of the search.
        var (low, high) = (0, Math.Min(all.Length, fragmentPrefixMaxY.Count));
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (all[middle].Bounds.Y <= point.Y) low = middle + 1;
            else high = middle;
        }
        var best = -1;
        // Walks down until no remaining fragment reaches the point. With bottoms 0, 10, 30, tops
        // 12, 50, 40 and a point at height 20, low is 2: fragment 1 is tested, then 12 is under 20
        // and the walk ends.
        for (var i = low - 1; i >= 0 && fragmentPrefixMaxY[i] >= point.Y; i--)
            if (all[i].Target.Owner.IsInitialized && all[i].Bounds.Contains(point) && !all[i].Target.Owner.YieldsPointers
                && (best < 0 || all[i].Target.Rank.CompareTo(all[best].Target.Rank) < 0)) best = i;
        return best < 0 ? null : all[best];
    }

    /// <summary>What has become of a fragment: that of its target under a point, or else the lowest. Null when the target is gone.</summary>
    InteractionFragment? Follow(in InteractionFragment old, Vector2 local)
    {
        // The first match serves as the fallback, and later ones replace it where they hold the
        // point. Rank plays no part, so a target overlapped by another is still found.
        InteractionFragment? found = null;
        var point = ToMesh(local);
        foreach (ref readonly var fragment in CollectionsMarshal.AsSpan(fragments))
            if (fragment.Key == old.Key && (found is null || fragment.Bounds.Contains(point))) found = fragment;
        return found;
    }

    /// <summary>The box around all of a range, in the text's own space.</summary>
    Rect ResolveAnchor(RangeIdentity identity) => entityBounds.TryGetValue(identity, out var bounds) ? owner.MeshToLocal(bounds) : default;

    void OnPointerRouting(TextPointerRoutingQuery query)
    {
        var input = owner.Describe(query.Pointer!, eventScratch);
        if (owner.TryPointerScreenToLocal(input.ScreenPosition, input.EventCamera, out var local) && Hit(local) is { } hit)
            query.Profile = hit.Target.Range.Settings.RoutingProfile;
    }
}
