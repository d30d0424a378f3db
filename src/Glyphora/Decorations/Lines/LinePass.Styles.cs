/*
 * Turns one segment of a line into quads in the text's mesh: a bar, two bars, a row of marks or a
 * wave. Render chooses by style and passes on the height of the line's middle. Quads come from
 * LineRenderHelper, and EmitLine then paints the generator's current face, so it has to run before
 * the next quad is made. Draw and DrawPieces must first set the line, its thickness and offset,
 * the pattern's start and the ends of the piece, since the methods here only read them.
 */
using System.Numerics;

namespace Halvane;

// Draws one segment in the style of its line.
ref partial struct LinePass
{
    /// <summary>Room above and below the caps of a wave, and the most that such a cap is long, in thicknesses.</summary>
    const float RibbonMargin = 0.5f, WaveCapFactor = 0.5f;

    readonly void Render(in Segment segment)
    {
        // DrawByGlyph also passes empty segments, such as the cap of an open end. The negated test
        // turns away NaN as well.
        if (!(segment.StartX < segment.EndX)) return;
        var y = segment.Owner.BaselineY + offset;
        switch (line.Style)
        {
            case LineStyle.Dotted or LineStyle.Dashed:
                RenderPattern(segment, y);
                break;
            case LineStyle.Wavy:
                RenderWave(segment, y);
                break;
            default:
                DrawBar(segment, y, thickness);
                // The middles lie two thicknesses apart, which leaves a gap of one: at thickness 3
                // the bars span y - 1.5 to y + 1.5 and y - 7.5 to y - 4.5.
                if (line.Style == LineStyle.Double) DrawBar(segment, y - 2 * thickness, thickness);
                break;
        }
    }

    readonly void DrawBar(in Segment segment, float y, float barThickness)
    {
        if (!LineRenderHelper.TryResolveLine(generator, segment.Glyph, y, barThickness, 0, out var bar)) return;
        LineRenderHelper.DrawSpan(generator, bar, segment.StartX, segment.EndX, segment.U, segment.Owner);
        EmitLine(segment);
    }

    /// <summary>Only whole marks are drawn.</summary>
    readonly void RenderPattern(in Segment segment, float y)
    {
        // A unit of at least 1 keeps the period above zero, without which the loop below would not
        // advance.
        var (isDotted, unit) = (line.Style == LineStyle.Dotted, Math.Max(thickness, 1));
        var (mark, period) = ((isDotted ? 2 : 3) * unit, 4.5f * unit);
        // Null for dashes too, so they take the DrawBar branch below.
        var bullet = isDotted ? DecorationGlyph.Find(generator, fonts, LineRenderHelper.BulletCodepoint) : null;
        // Marks stay on the grid that begins at patternStartX. With unit 2 the period is 9, so
        // from a grid start of 10 a segment over 20 to 40 gets its first dash at 28; the next, 37
        // to 43, would overrun and is left out.
        var first = patternStartX + period * MathF.Ceiling(Math.Max(segment.StartX - patternStartX, 0) / period);
        for (var x = first; x + mark <= segment.EndX; x += period)
        {
            // A font without a bullet gets square dots.
            if (bullet is not { } dot) DrawBar(segment with { StartX = x, EndX = x + mark }, y, isDotted ? mark : thickness);
            else if (LineRenderHelper.DrawDot(generator, dot, new(x + mark / 2, y), mark, segment.Owner)) EmitLine(segment);
        }
    }

    /// <summary>Flat quads of the wave field, cut across the wave where the ends of an underscore carry it on.</summary>
    readonly void RenderWave(in Segment segment, float y)
    {
        if (!LineRenderHelper.TryResolveLine(generator, segment.Glyph, y, thickness, 1, out var bar)
            || !LineRenderHelper.TryResolveWave(generator, bar, out var wave)) return;

        var (start, end) = (NodeAt(bar, segment.StartX), NodeAt(bar, segment.EndX));
        // Half the segment at most, so that the two caps of a short wave can't overlap.
        var cap = Math.Min(Math.Min(segment.Glyph.CapWidthPerThickness, WaveCapFactor) * bar.Thickness, (segment.EndX - segment.StartX) / 2);
        // The cap is measured along the slope, and Normal.Y is the horizontal share of such a
        // step.
        var first = segment.OpenStart ? start : NodeAt(bar, segment.StartX + cap * start.Normal.Y);
        var last = segment.OpenEnd ? end : NodeAt(bar, segment.EndX - cap * end.Normal.Y);
        var (left, right) = (Cut(first, segment.OpenStart), Cut(last, segment.OpenEnd));
        var (ribbon, capU, whole) = (bar with { Margin = RibbonMargin }, cap / bar.Thickness, segment.Glyph.Whole);

        if (!segment.OpenStart)
        {
            // Both ends take the normal of the inner node, so the quad's inner edge runs along the
            // cut where the periods begin.
            LineRenderHelper.DrawRibbon(
                generator, ribbon, start with { Normal = first.Normal }, first, (whole.From, whole.From + capU), segment.Owner, QuadClip.Until(left));
            EmitLine(segment);
        }
        DrawPeriods(segment, wave, WaveField.Period * bar.Thickness, (first.Position.X, left), (last.Position.X, right));
        if (segment.OpenEnd) return;
        LineRenderHelper.DrawRibbon(
            generator, ribbon, last, end with { Normal = last.Normal }, (whole.To - capU, whole.To), segment.Owner, QuadClip.From(right));
        EmitLine(segment);

        // An open end is cut upright, so that the neighbouring piece can meet it at the same x.
        static ClipLine Cut(LineRenderHelper.LineNode node, bool isOpen) =>
            isOpen ? ClipLine.Upright(node.Position.X) : ClipLine.Across(node.Position.X, node.Position.Y, node.Normal.X, node.Normal.Y);
    }

    /// <summary>
    /// Draws the wave between the caps, one quad from crest to crest, with the first and last
    /// shortened to the cuts.
    /// </summary>
    readonly void DrawPeriods(
        in Segment segment, in LineRenderHelper.ResolvedLine wave, float period, (float X, ClipLine Cut) first, (float X, ClipLine Cut) last)
    {
        if (!(first.X < last.X)) return;
        for (var crest = patternStartX + period * MathF.Floor((first.X - patternStartX) / period); crest < last.X; crest += period)
        {
            var (isFirst, isLast) = (crest <= first.X, crest + period >= last.X);
            // A slanted cut leans past its node, so the quad is widened by that lean over half its
            // height, and the clip trims the rest.
            var from = isFirst ? first.X - Math.Abs(first.Cut.slope) * wave.HalfHeight : crest;
            var to = isLast ? last.X + Math.Abs(last.Cut.slope) * wave.HalfHeight : crest + period;
            // Places become shares of the period: with period 20 and a crest at 20, a quad from 25
            // to 40 shows 0.25 to 1 of it.
            var u = new Vector2(from - crest, to - crest) / period * WaveField.PeriodWidth + new Vector2(WaveField.PeriodStart);
            var clip = new QuadClip(isFirst ? first.Cut : ClipLine.Upright(from), isLast ? last.Cut : ClipLine.Upright(to));
            LineRenderHelper.DrawSpan(generator, wave, from, to, (u.X, u.Y), segment.Owner, clip);
            EmitLine(segment);
        }
    }

    /// <summary>The middle of the wave about a line.</summary>
    readonly LineRenderHelper.LineNode NodeAt(in LineRenderHelper.ResolvedLine bar, float x)
    {
        // The phase counts from patternStartX, where a crest lies, just as in DrawPeriods;
        // otherwise caps and periods would not join.
        var (sin, cos) = MathF.SinCos(MathF.Tau * (x - patternStartX) / (WaveField.Period * bar.Thickness));
        return new(new(x, bar.Y + bar.Thickness * cos), Vector2.Normalize(new(MathF.Tau / WaveField.Period * sin, 1)));
    }

    /// <summary>Paints the quad that was just made, and gives it its layer.</summary>
    readonly void EmitLine(in Segment segment)
    {
        var (face, sequence) = (generator.faceBaseIdx, layerSequence + generator.sequenceBias);
        if (line.Paint is { } paint)
        {
            var reach = line.Style == LineStyle.Wavy ? 2 * thickness : thickness;
            // The frame spans the whole piece and not this quad, so a paint that isn't solid runs
            // on across glyphs instead of starting anew at each.
            if (!paint.IsSolid)
                paint.frame = paint.paint.BuildFrame(new(pieceLeft, segment.Owner.BaselineY + offset - reach, pieceRight - pieceLeft, 2 * reach));
            emitter.ApplyFilter(generator.filters.ResolveIndex(generator.currentCluster, layerSequence), ref paint);
            emitter.PaintFace(face, paint, default, sequence);
        }
        if (!generator.FaceTakenOver) generator.AddSdfQuad(sequence, face, line.Blend ?? generator.claimedFillBlend);
    }
}
