using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

partial class RangeGeometryIndex
{
    /// <summary>The bounds of the whole text for each height, once somebody asked for them.</summary>
    readonly Rect?[] blockBounds = new Rect?[3];

    PooledBuffer<RangeBoundsEntry> pieceBounds;
    PooledBuffer<RangeVisualFragment> pieces;
    PooledBuffer<int> pieceClusters;
    PooledBuffer<RangeVisualFragment> fragments;
    PooledBuffer<RangeVisualGlyph> visualGlyphs;

    /// <summary>A range line by line. The result is good until the next question.</summary>
    /// <param name="start">The first code point.</param>
    /// <param name="end">The code point behind the last one.</param>
    /// <param name="height">How high the pieces are.</param>
    /// <param name="componentLocal">Gives places on the component, not in its mesh.</param>
    /// <param name="isWhole">Has also what is out of sight, for which there is no mesh.</param>
    public ReadOnlySpan<RangeVisualFragment> GetLineFragments(int start, int end, RangeHeight height, bool componentLocal, bool isWhole = false)
    {
        fragments.FakeClear();
        if (generator is null) return default;
        BuildTables();
        CollectPieces(start, end, height);
        for (var i = 0; i < pieces.count; i++)
        {
            var (piece, bounds) = (pieces[i], pieceBounds[i]);
            if (bounds.FirstGlyphIndex < 0)
            {
                if (isWhole || generator.OverlapsEmittedWindow(piece.Bounds)) fragments.Add(piece);
                continue;
            }
            var isVisible = TryGetVisibleBounds(in bounds, out var visible) && (isWhole || generator.OverlapsEmittedWindow(visible));
            var geometry = new DrawnBounds(isVisible ? visible : piece.LayoutBounds, height);
            AddGlyphs(ref geometry, bounds.FirstGlyphIndex, bounds.LastGlyphIndex);
            if (geometry.Found) fragments.Add(geometry.Complete(piece));
            else if (isVisible) fragments.Add(piece with { Bounds = visible, LayoutBounds = visible });
        }
        return Finish(componentLocal);
    }

    /// <summary>A range character by character. The result is good until the next question.</summary>
    /// <param name="start">The first code point.</param>
    /// <param name="end">The code point behind the last one.</param>
    /// <param name="height">How high the pieces are.</param>
    /// <param name="componentLocal">Gives places on the component, not in its mesh.</param>
    public ReadOnlySpan<RangeVisualFragment> GetGlyphFragments(int start, int end, RangeHeight height, bool componentLocal)
    {
        fragments.FakeClear();
        if (generator is null) return default;
        BuildTables();
        CollectPieces(start, end, height);
        CollectClusters();
        for (var i = 0; i < pieces.count; i++)
        {
            var bounds = pieceBounds[i];
            if (bounds.FirstGlyphIndex < 0) AddCluster(pieces[i], height, 0, -1);
            var glyphs = owner.ResultGlyphs;
            for (var first = bounds.FirstGlyphIndex; first >= 0 && first <= bounds.LastGlyphIndex;)
            {
                var last = first;
                while (last < bounds.LastGlyphIndex && glyphs[last + 1].cluster == glyphs[first].cluster) last++;
                AddCluster(ClusterPiece(pieces[i], first, last, height, end), height, first, last);
                first = last + 1;
            }
        }
        return Finish(componentLocal);
    }

    /// <summary>The bounds of the whole text, on the component.</summary>
    public Rect GetTextBlockBounds(RangeHeight height)
    {
        if (blockBounds[(int)height] is not { } bounds)
        {
            bounds = default;
            var isFirst = true;
            foreach (ref readonly var fragment in GetLineFragments(0, owner.Buffers?.codepoints.count ?? 0, height, componentLocal: false))
            {
                bounds = isFirst ? fragment.Bounds : RangeGeometry.Union(bounds, fragment.Bounds);
                isFirst = false;
            }
            blockBounds[(int)height] = bounds;
        }
        return new(bounds.Position + owner.MeshLocalOffset, bounds.Size);
    }

    /// <summary>Every glyph of a range as it was drawn, on the component. Only for those who retained exact glyphs.</summary>
    public ReadOnlySpan<RangeVisualGlyph> GetVisualGlyphs(int start, int end)
    {
        if (exactGlyphOwners == 0 || !hasCapture)
            throw new InvalidOperationException("This decoration did not retain exact per-glyph range geometry.");
        BuildTables();
        visualGlyphs.FakeClear();
        var lines = owner.Buffers is null ? default : owner.Buffers.lines.Span;
        for (var cluster = Math.Max(start, 0); cluster < Math.Min(end, clusterFlags.count); cluster++)
        {
            foreach (var index in GeometryOf(cluster))
            {
                if (lines.IsEmpty) throw new InvalidOperationException("Captured glyph geometry has no owning layout line.");
                var transform = glyphGeometry[index].transform.Translated(owner.MeshLocalOffset);
                visualGlyphs.Add(new(transform, cluster, SelectionHitTest.FindLineAtCodepoint(cluster, lines)));
            }
        }
        return visualGlyphs.Span;
    }

    /// <summary>The pieces of a range as they were laid out.</summary>
    void CollectPieces(int start, int end, RangeHeight height)
    {
        pieces.FakeClear();
        RangeGeometry.CollectBounds(owner, start, end, height, generator!.rectOffset, ref pieceBounds);
        if (pieceBounds.count == 0) return;

        var (rangeStart, rangeEnd) = (int.MaxValue, 0);
        foreach (ref readonly var bounds in pieceBounds.Span)
        {
            var (first, last) = ClustersOf(in bounds);
            var direction = bounds.FirstGlyphIndex < 0 ? first : owner.ResultGlyphs[bounds.FirstGlyphIndex].cluster;
            pieces.Add(new(bounds.Rect, bounds.LineIndex, owner.Buffers!.IsRtlLevelAt(direction), first, Math.Min(last + 1, end)));
            (rangeStart, rangeEnd) = (Math.Min(rangeStart, first), Math.Max(rangeEnd, last));
        }
        Mark(rangeStart, static piece => piece with { ContainsRangeStart = true });
        Mark(rangeEnd, static piece => piece with { ContainsRangeEnd = true });

        void Mark(int cluster, Func<RangeVisualFragment, RangeVisualFragment> mark)
        {
            foreach (ref var piece in pieces.Span)
            {
                if (cluster < piece.ClusterStart || cluster >= piece.ClusterEnd) continue;
                piece = mark(piece);
                return;
            }
        }
    }

    (int First, int Last) ClustersOf(in RangeBoundsEntry bounds)
    {
        if (bounds.FirstGlyphIndex < 0)
        {
            var start = owner.Buffers!.lines[bounds.LineIndex].range.start;
            return (start, start);
        }
        var (first, last) = (int.MaxValue, 0);
        foreach (ref readonly var glyph in GlyphsOf(in bounds))
            (first, last) = (Math.Min(first, glyph.cluster), Math.Max(last, glyph.cluster));
        return (first, last);
    }

    ReadOnlySpan<PositionedGlyph> GlyphsOf(in RangeBoundsEntry bounds) =>
        bounds.FirstGlyphIndex < 0 ? default : owner.ResultGlyphs[bounds.FirstGlyphIndex..(bounds.LastGlyphIndex + 1)];

    void CollectClusters()
    {
        pieceClusters.FakeClear();
        foreach (ref readonly var bounds in pieceBounds.Span)
            foreach (ref readonly var glyph in GlyphsOf(in bounds)) pieceClusters.Add(glyph.cluster);
        pieceClusters.Span.Sort();
    }

    /// <summary>Glyphs that stand for one character, within their piece. It reaches up to the next character that has glyphs.</summary>
    RangeVisualFragment ClusterPiece(in RangeVisualFragment piece, int first, int last, RangeHeight height, int rangeEnd)
    {
        var glyphs = owner.ResultGlyphs;
        var (left, right, top, bottom) = (float.MaxValue, float.MinValue, float.MaxValue, float.MinValue);
        foreach (ref readonly var glyph in glyphs[first..(last + 1)])
        {
            (left, right) = (Math.Min(left, glyph.left), Math.Max(right, glyph.right));
            (top, bottom) = (Math.Min(top, glyph.top), Math.Max(bottom, glyph.bottom));
        }
        var origin = generator!.rectOffset;
        var bounds = new Rect(origin.XMin + left, piece.Bounds.YMin, right - left, piece.Bounds.Height);
        if (height == RangeHeight.Content)
        {
            RangeGeometry.ComputeInkExtents(owner, glyphs, first, last, ref top, ref bottom);
            bounds = bounds with { Y = origin.YMax - bottom, Height = bottom - top };
        }

        var cluster = glyphs[first].cluster;
        var next = rangeEnd;
        var clusters = pieceClusters.Span;
        for (var i = clusters.BinarySearch(cluster); i < clusters.Length; i++)
        {
            if (clusters[i] == cluster) continue;
            next = clusters[i];
            break;
        }
        return new(bounds, piece.LineIndex, owner.Buffers!.IsRtlLevelAt(cluster), cluster, next)
        {
            ContainsRangeStart = piece.ContainsRangeStart && cluster == piece.ClusterStart,
            ContainsRangeEnd = piece.ContainsRangeEnd && cluster < piece.ClusterEnd && next >= piece.ClusterEnd,
        };
    }

    void AddCluster(in RangeVisualFragment piece, RangeHeight height, int firstGlyph, int lastGlyph)
    {
        var flags = (uint)piece.ClusterStart < (uint)clusterFlags.count ? clusterFlags[piece.ClusterStart] : ClusterFlags.None;
        var geometry = new DrawnBounds(piece.LayoutBounds, height);
        if (HasSubstitute(piece.ClusterStart))
        {
            AddGlyphs(ref geometry, firstGlyph, lastGlyph);
        }
        else
        {
            if (firstGlyph >= 0 && (flags & ClusterFlags.Visible) != 0 && owner.Buffers!.IsWhiteSpaceAt(piece.ClusterStart) && generator!.OverlapsEmittedWindow(piece.Bounds))
                AddSpace(ref geometry, firstGlyph);
            else geometry.HasUntouched = (flags & ClusterFlags.Untouched) != 0;
            foreach (var index in GeometryOf(piece.ClusterStart))
                if (!glyphGeometry[index].isVirtual || IsInjectedInto(geometry.Layout, index)) AddGlyph(ref geometry, index);
        }
        if (geometry.Found) fragments.Add(geometry.Complete(piece));
        else if ((flags & (ClusterFlags.Positioned | ClusterFlags.Visible)) != ClusterFlags.Positioned && generator!.OverlapsEmittedWindow(piece.Bounds))
            fragments.Add(piece);
    }

    /// <summary>What isn't hidden of a piece; false when that is nothing.</summary>
    bool TryGetVisibleBounds(in RangeBoundsEntry bounds, out Rect visible)
    {
        var (origin, left, right) = (generator!.rectOffset.XMin, float.MaxValue, float.MinValue);
        foreach (ref readonly var glyph in GlyphsOf(in bounds))
        {
            if (IsAbsent(glyph.cluster)) continue;
            var (from, to) = (origin + glyph.left, origin + glyph.right);
            // The piece may have only a part of a ligature. White space hangs out of it.
            if (!owner.Buffers!.IsWhiteSpaceAt(glyph.cluster)) (from, to) = (Math.Max(from, bounds.Rect.XMin), Math.Min(to, bounds.Rect.XMax));
            (left, right) = (Math.Min(left, from), Math.Max(right, to));
        }
        // Behind the last one, there may be room that justification has left.
        if (GlyphsOf(in bounds) is [.., var last] && !IsAbsent(last.cluster)) right = Math.Max(right, bounds.Rect.XMax);
        visible = left < right ? bounds.Rect with { X = left, Width = right - left } : default;
        return left < right;
    }

    void AddGlyphs(ref DrawnBounds geometry, int first, int last)
    {
        var (firstCluster, lastCluster) = (int.MaxValue, -1);
        for (var i = first; i <= last; i++)
        {
            var cluster = owner.ResultGlyphs[i].cluster;
            (firstCluster, lastCluster) = (Math.Min(firstCluster, cluster), Math.Max(lastCluster, cluster));
            // A layout may have more glyphs than the last mesh.
            if (i < geometryByPosition.count && geometryByPosition[i] is >= 0 and var index) AddGlyph(ref geometry, index);
            else if (owner.Buffers!.IsWhiteSpaceAt(cluster) || IsAbsent(cluster)) continue;
            else if (HasSubstitute(cluster)) AddReplaced(ref geometry, owner.ResultGlyphs[i]);
            else geometry.HasUntouched = true;
        }
        // Injected glyphs have no place among those of the text.
        for (var cluster = firstCluster; cluster <= lastCluster; cluster++)
            foreach (var injected in GeometryOf(cluster))
                if (IsInjectedInto(geometry.Layout, injected) && !HasSubstitute(cluster)) AddGlyph(ref geometry, injected);
    }

    /// <summary>A reading stands over its letters, but a list's marker outside of them.</summary>
    bool IsInjectedInto(Rect layout, int index) =>
        glyphGeometry[index] is { isVirtual: true, transform.SourceBounds.Center.X: var x } && x >= layout.XMin && x <= layout.XMax;

    void AddGlyph(ref DrawnBounds bounds, int index)
    {
        ref readonly var geometry = ref glyphGeometry[index];
        var source = geometry.transform.SourceBounds;
        var rect = bounds.Layout with { X = source.XMin, Width = source.Width };
        if ((uint)geometry.positionedGlyphIndex >= (uint)owner.ResultGlyphs.Length)
        {
            bounds.Add(rect, in geometry.transform);
            return;
        }
        AddGlyph(ref bounds, owner.ResultGlyphs[geometry.positionedGlyphIndex], geometry.enlargement > 0 ? geometry.enlargement : 1, in geometry.transform);
    }

    void AddGlyph(ref DrawnBounds bounds, in PositionedGlyph glyph, float factor, in GlyphFaceTransform transform)
    {
        var origin = generator!.rectOffset;
        // The layout already has the new width of a glyph that was resized, and its new place in a cell.
        var rect = bounds.Layout with { X = origin.XMin + glyph.x + (glyph.left - glyph.x) / factor, Width = (glyph.right - glyph.left) / factor };
        var (baseline, rise) = (origin.YMax - glyph.y, factor == 1 ? 0 : FormOf(glyph).Rise);
        if (factor != 1 && bounds.Height == RangeHeight.LineAdvance)
        {
            // The height of a line doesn't grow and shrink about the baseline, as its glyphs do: it is what it is once they have.
            var foot = Math.Min(origin.YMax - glyph.bottom, baseline + (bounds.Layout.YMin - baseline - rise) / factor);
            var head = Math.Max(origin.YMax - glyph.top, baseline + (bounds.Layout.YMax - baseline - rise) / factor);
            rect = rect with { Y = foot, Height = head - foot };
        }
        bounds.Add(rect, in transform, factor, baseline, rise);
    }

    /// <summary>Nothing is drawn for a space: it is as large as the letters around it, and leans and moves with the one before it.</summary>
    void AddSpace(ref DrawnBounds bounds, int index)
    {
        var glyphs = owner.ResultGlyphs;
        var (beside, step) = (index, owner.Buffers!.IsRtlLevelAt(glyphs[index].cluster) ? 1 : -1);
        while (owner.Buffers.IsWhiteSpaceAt(glyphs[beside].cluster) && (uint)(beside + step) < (uint)glyphs.Length && glyphs[beside + step].y == glyphs[index].y) beside += step;
        if (FormOf(glyphs[index]) == new LetterForm(1, 0) && beside < geometryByPosition.count && geometryByPosition[beside] is >= 0 and var moved
            && glyphGeometry[moved] is { enlargement: 1, transform: var transform } && transform.MovesCenter) bounds.Add(bounds.Layout, in transform);
        else AddReplaced(ref bounds, glyphs[index]);
    }

    /// <summary>Adds a letter that others stand for, with the size that it would be drawn in.</summary>
    void AddReplaced(ref DrawnBounds bounds, in PositionedGlyph glyph)
    {
        var form = FormOf(glyph);
        if (form == new LetterForm(1, 0))
        {
            bounds.HasUntouched = true;
            return;
        }
        var pen = new Vector2(generator!.rectOffset.XMin + glyph.x, generator.rectOffset.YMax - glyph.y);
        AddGlyph(ref bounds, glyph, form.Scale, new(Square(pen, 1), Square(pen + new Vector2(0, form.Rise), form.Scale)));

        static GlyphFace Square(Vector2 corner, float size) => new(corner, corner + new Vector2(0, size), corner + new Vector2(size), corner + new Vector2(size, 0));
    }

    LetterForm FormOf(in PositionedGlyph glyph) => LetterForm.At(glyph.cluster, owner.Buffers!, owner.FontProvider!, glyph.fontId, owner.CurrentFontSize);

    ReadOnlySpan<RangeVisualFragment> Finish(bool componentLocal)
    {
        if (componentLocal && owner.MeshLocalOffset != Vector2.Zero)
            foreach (ref var fragment in fragments.Span) fragment = fragment.Translated(owner.MeshLocalOffset);
        return fragments.Span;
    }

    /// <summary>Puts together where the glyphs of a piece were drawn.</summary>
    struct DrawnBounds(Rect layout, RangeHeight height)
    {
        Rect bounds;

        /// <summary>From the foot to the head of the glyphs as they were laid out, with the sizes that they have.</summary>
        (float Min, float Max) reach;
        RangeVisualTransformKind kind;
        GlyphFaceTransform transform;

        public readonly Rect Layout => layout;
        public readonly RangeHeight Height => height;
        public bool Found { get; private set; }

        /// <summary>Some glyphs of the piece are drawn just as they were laid out.</summary>
        public bool HasUntouched { get; set; }

        /// <summary>Adds a glyph by its place before it was drawn, and resized about its baseline or raised.</summary>
        public void Add(Rect rect, in GlyphFaceTransform drawn, float factor = 1, float baseline = 0, float rise = 0)
        {
            var (foot, head) = factor == 1 ? (rect.YMin, rect.YMax)
                : (rise + float.Lerp(baseline, rect.YMin, factor), rise + float.Lerp(baseline, rect.YMax, factor));
            reach = Found ? (Math.Min(reach.Min, foot), Math.Max(reach.Max, head)) : (foot, head);
            if (!drawn.IsIdentity) rect = drawn.TransformBounds(rect);
            if (!Found)
            {
                (Found, bounds, transform) = (true, rect, drawn);
                kind = factor != 1 ? RangeVisualTransformKind.NonUniform
                    : drawn.IsIdentity ? RangeVisualTransformKind.Identity : RangeVisualTransformKind.Uniform;
                return;
            }
            if (!(kind == RangeVisualTransformKind.Identity && drawn.IsIdentity) && !transform.EquivalentTo(in drawn)) kind = RangeVisualTransformKind.NonUniform;
            bounds = RangeGeometry.Union(bounds, rect);
        }

        public readonly RangeVisualFragment Complete(RangeVisualFragment piece)
        {
            var mixed = kind == RangeVisualTransformKind.NonUniform || HasUntouched && kind == RangeVisualTransformKind.Uniform;
            var (foot, head) = HasUntouched ? (Math.Min(reach.Min, layout.YMin), Math.Max(reach.Max, layout.YMax)) : reach;
            return piece with
            {
                LayoutBounds = layout with { Y = foot, Height = head - foot },
                TransformKind = mixed ? RangeVisualTransformKind.NonUniform : kind,
                Transform = transform,
                Bounds = mixed ? HasUntouched ? RangeGeometry.Union(bounds, layout) : bounds
                    : kind == RangeVisualTransformKind.Uniform ? transform.TransformBounds(layout) : layout,
            };
        }
    }
}
