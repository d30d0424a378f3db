/*
 * Finds or builds glyphs of a wanted size for fences, root signs, accents and large operators.
 * AddStretchyGlyph keeps the plain glyph if it is large enough, then tries the font's ready-made
 * variants, and turns to an assembly of parts if no variant suffices. TryPlanAssembly works out
 * that assembly in design units, without touching the box buffer; BuildAssembly then writes the
 * parts in pixels. Variants and parts are read into rented arrays, which are given back in finally
 * blocks.
 */
using GlyphPart = Halvane.HB.hb_ot_math_glyph_part_t;
using GlyphVariant = Halvane.HB.hb_ot_math_glyph_variant_t;

namespace Halvane;

// Glyphs that grow with what they belong to.
partial struct MathLayoutEngine
{
    /// <summary>
    /// A first guess at the length of a font's list. A longer list costs a second query.
    /// </summary>
    const int InitialQueryCapacity = 8;

    /// <summary>A space can be given any width, and an accent over it would be built of millions of glyphs.</summary>
    const int MaxAssemblyParts = 4096;

    /// <summary>A code point below 1 leaves its side open.</summary>
    int WrapWithDelimiters(int contentIndex, int leftCp, int rightCp, in MathLayoutContext ctx)
    {
        var content = Box(contentIndex);
        // The fence is centred on the axis, so it must reach as far on both sides as the content
        // does on its longer one. Height 10, depth 2 and the axis at 3 give reaches of 7 and 5,
        // and so a target of 14.
        var target = 2 * Math.Max(0, Math.Max(content.height - ctx.AxisHeight, content.depth + ctx.AxisHeight));
        return AddRow(Fence(leftCp, target, ctx), content, Fence(rightCp, target, ctx));
    }

    /// <summary>
    /// An open side becomes a kern of no width, which Append drops.
    /// </summary>
    MathBox Fence(int codepoint, float size, in MathLayoutContext ctx) =>
        codepoint < 1 ? Kern(0) : Box(AddStretchyGlyph(codepoint, size, vertical: true, ctx, alignToAxis: true));

    /// <summary>The glyph itself, or its least variant that is large enough, or an assembly, or else its largest variant.</summary>
    int AddStretchyGlyph(
        int codepoint, float targetSize, bool vertical, in MathLayoutContext ctx,
        MathGlyphForm form = MathGlyphForm.Default, bool alignToAxis = false, bool allowAssembly = true)
    {
        var glyph = glyphProvider.GetGlyphId(codepoint, ctx.SizeLevel, form);
        var (width, height, depth) = Measure(glyph, ctx);
        if (targetSize > (vertical ? height + depth : width))
        {
            var isFound = TryFindVariant(glyph, targetSize, vertical, ctx, out var variant, out var sufficient);
            // A failed assembly gives None and falls through to the largest variant found.
            if (!sufficient && allowAssembly && TryBuildAssembly(glyph, targetSize, vertical, alignToAxis, ctx) is >= 0 and var assembly) return assembly;
            // The advance of a variant runs along the direction of growth. For a horizontal one it
            // is the width; for a vertical one it is a height, so the width is looked up below.
            if (isFound && !vertical) return AddDelimiterGlyph(variant.glyph, variant.advance, alignToAxis, ctx);
            if (isFound) glyph = variant.glyph;
        }
        return AddDelimiterGlyph(glyph, glyphProvider.GetAdvanceWidth(glyph), alignToAxis, ctx);
    }

    readonly bool TryFindVariant(
        uint baseGlyph, float targetSize, bool vertical, in MathLayoutContext ctx, out GlyphVariant variant, out bool sufficient)
    {
        (variant, sufficient) = (default, false);
        var variants = ArrayPool<GlyphVariant>.Rent(InitialQueryCapacity);
        try
        {
            var count = glyphProvider.GetGlyphVariants(baseGlyph, vertical, variants);
            if (count < 1) return false;
            // The provider reports the full count even when the array was too short to hold the
            // list.
            if (count > variants.Length)
            {
                Enlarge(ref variants, count);
                if (glyphProvider.GetGlyphVariants(baseGlyph, vertical, variants) != count)
                    throw new InvalidOperationException("Math glyph variant count changed while reading an immutable font.");
            }

            // The loop meets this one again, and there it is marked as sufficient if it reaches
            // the target.
            variant = variants[0];
            foreach (var other in variants.AsSpan(0, count))
            {
                var reaches = ctx.ToPixels(other.advance) >= targetSize;
                // Until one reaches the target the largest wins, after that the smallest that
                // reaches it. For a target of 15, the sizes 10, 20, 18, 12 lead from 10 to 20 to
                // 18, and 12 is passed over.
                if (sufficient ? reaches && other.advance < variant.advance : reaches || other.advance > variant.advance) (variant, sufficient) = (other, reaches);
            }
            return true;
        }
        finally
        {
            ArrayPool<GlyphVariant>.Return(variants);
        }
    }

    /// <returns><see cref="None"/> if the font's parts make none of that size.</returns>
    int TryBuildAssembly(uint baseGlyph, float targetSize, bool vertical, bool alignToAxis, in MathLayoutContext ctx)
    {
        var parts = ArrayPool<GlyphPart>.Rent(InitialQueryCapacity);
        var sequence = new PooledBuffer<GlyphPart>();
        try
        {
            var count = glyphProvider.GetGlyphAssembly(baseGlyph, vertical, parts, out var italicsCorrection);
            if (count < 1) return None;
            if (count > parts.Length)
            {
                // The array is replaced by reference, so the finally block returns the larger one.
                Enlarge(ref parts, count);
                if (glyphProvider.GetGlyphAssembly(baseGlyph, vertical, parts, out italicsCorrection) != count)
                    throw new InvalidOperationException("Math glyph assembly count changed while reading an immutable font.");
            }

            var listed = parts.AsSpan(0, count);
            if (!TryPlanAssembly(listed, targetSize / ctx.pixelScale, glyphProvider.GetMinConnectorOverlap(vertical), ref sequence, out var overlap)) return None;
            var box = BuildAssembly(listed, sequence.Span, overlap, vertical, ctx);
            // A vertical assembly comes with its whole length as height and no depth. A length of
            // 20 with the axis at 3 becomes height 13 and depth 7.
            if (vertical && alignToAxis) (box.height, box.depth) = (box.height / 2 + ctx.AxisHeight, Math.Max(0, box.height / 2 - ctx.AxisHeight));
            return buffer.Add(box with { italic = ctx.ToPixels(italicsCorrection) });
        }
        finally
        {
            ArrayPool<GlyphPart>.Return(parts);
            sequence.Return();
        }
    }

    static void Enlarge<T>(ref T[] rented, int length)
    {
        // Rented before the old one is returned: if renting throws, the caller still holds an
        // array that it can return once.
        var larger = ArrayPool<T>.Rent(length);
        ArrayPool<T>.Return(rented);
        rented = larger;
    }

    /// <summary>Repeats the extenders as often as it takes, and finds by how much all parts then overlap. In design units.</summary>
    internal static bool TryPlanAssembly(
        ReadOnlySpan<GlyphPart> parts, double target, int minOverlap, ref PooledBuffer<GlyphPart> sequence, out double overlap)
    {
        overlap = 0;
        if (minOverlap < 0) return false;
        var (fixedLength, fixedCount, extenderLength, extenderCount) = (0.0, 0, 0.0, 0);
        foreach (var part in parts)
            if (IsExtender(part)) (extenderLength, extenderCount) = (extenderLength + part.fullAdvance, extenderCount + 1);
            else (fixedLength, fixedCount) = (fixedLength + part.fullAdvance, fixedCount + 1);

        // This is what the extenders must add when all parts overlap as little as allowed. Three
        // fixed parts of 300 in all, a least overlap of 20 and a target of 1000 need 1000 - 300 +
        // 40 = 740.
        var needed = target - fixedLength + (fixedCount - 1.0) * minOverlap;
        // One more round of all extenders adds their lengths less one joint for each. Two of 200
        // in all gain 160, so 740 takes 5 rounds.
        var gain = extenderLength - (double)extenderCount * minOverlap;
        if (needed > 0 && gain <= 0) return false;
        // Extenders that are not needed are left out, unless the glyph has no other parts.
        var repeat = needed > 0 ? Math.Ceiling(needed / gain) : fixedCount == 0 ? 1 : 0;
        // Checked before the sequence is filled, which also stops an endless target.
        if (fixedCount + extenderCount * repeat is not (>= 1 and <= MaxAssemblyParts)) return false;
        foreach (var part in parts)
            for (var i = 0; i < (IsExtender(part) ? repeat : 1); i++) sequence.Add(part);

        var (full, junctions) = (fixedLength + extenderLength * repeat, sequence.count - 1);
        if (junctions > 0)
        {
            // The excess is shared among the joints: 13 parts of 1300 in all for a target of 1000
            // overlap by 300 / 12 = 25. The shortest connector at any joint then limits the
            // overlap for all, which can make the glyph longer than asked.
            overlap = (full - target) / junctions;
            for (var i = 0; i < junctions; i++) overlap = Math.Min(overlap, Math.Min(sequence[i].endConnectorLength, sequence[i + 1].startConnectorLength));
            if (overlap < minOverlap) return false;
        }
        // The margin allows for rounding in the division above.
        return full - overlap * junctions + Math.Max(Tolerance, Math.Abs(target) * 1e-6) >= target;

        static bool IsExtender(in GlyphPart part) => (part.flags & HB.HB_OT_MATH_GLYPH_PART_FLAG_EXTENDER) != 0;
    }

    MathBox BuildAssembly(
        ReadOnlySpan<GlyphPart> parts, ReadOnlySpan<GlyphPart> sequence, double overlap, bool vertical, in MathLayoutContext ctx)
    {
        // The box refers to its parts by the first index and a count, so they must be added
        // without a break.
        var (first, position) = (buffer.assemblyParts.count, 0.0);
        foreach (var part in sequence)
        {
            var size = Measure(part.glyph, ctx);
            var offset = (float)(ctx.pixelScale * position);
            buffer.AddAssemblyPart(new() { glyphId = (int)part.glyph, offset = offset, width = size.Width, height = size.Height, depth = size.Depth });
            // A part of 100 with an overlap of 25 puts the next one at 75.
            position += part.fullAdvance - overlap;
        }

        // Extenders that are not needed count too: the box is as thick at every length.
        var (width, height, depth) = (0f, 0f, 0f);
        foreach (var part in parts)
        {
            var size = Measure(part.glyph, ctx);
            (width, height, depth) = (Math.Max(width, size.Width), Math.Max(height, size.Height), Math.Max(depth, size.Depth));
        }
        // The last step took off an overlap although no joint follows, so it is added back.
        var length = (float)(ctx.pixelScale * (position + overlap));
        (width, height, depth) = vertical ? (width, length, 0) : (length, height, depth);
        return MathBox.CreateDelimiterAssembly(ctx.fontId, ctx.fontSize, width, height, depth, first, sequence.Length, isHorizontal: !vertical);
    }

    int AddDelimiterGlyph(uint glyph, int advanceDu, bool alignToAxis, in MathLayoutContext ctx)
    {
        var (_, height, depth) = Measure(glyph, ctx);
        var italic = ctx.ToPixels(glyphProvider.GetItalicCorrection(glyph));
        var box = MathBox.CreateDelimiterVariant((int)glyph, ctx.fontId, ctx.fontSize, ctx.ToPixels(advanceDu), height, depth, italic);
        if (alignToAxis) AlignVerticalGlyph(ref box, ctx);
        return buffer.Add(box);
    }

    static void AlignVerticalGlyph(ref MathBox box, in MathLayoutContext ctx)
    {
        // Height 12 and depth 2 with the axis at 3 give an offset of -2, hence height 10 and depth
        // 4, whose middle is at 3. The offset stays in the box because the glyph's own baseline no
        // longer matches that of the box.
        var offset = box.delimiterBaselineOffset = ctx.AxisHeight - (box.height - box.depth) / 2;
        (box.height, box.depth) = (Math.Max(0, box.height + offset), Math.Max(0, box.depth - offset));
    }
}
