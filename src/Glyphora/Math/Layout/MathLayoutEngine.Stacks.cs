/*
 * Sets fractions, stacks without a rule, roots, accents and bars as columns of boxes. The parts
 * are laid out first, in the style their place calls for, and copied out of the buffer; the gaps
 * then come from the constants of the math font, and AddColumn joins the rows. The rows and kerns
 * of a column must add up to the height and depth passed with them, because the height says how
 * far below the top the baseline lies. A change to a gap therefore needs the same change in the
 * height or the depth.
 */
namespace Halvane;

// Fractions, roots, accents and bars.
partial struct MathLayoutEngine
{
    const int RadicalSign = '√';

    int LayoutFraction(in MathNode node, in MathLayoutContext ctx)
    {
        var top = Box(LayoutNode(node.child0, InStyle(ctx, ctx.NumeratorStyle)));
        var bottom = Box(LayoutNode(node.child1, InStyle(ctx, ctx.DenominatorStyle)));
        var width = Math.Max(top.width, bottom.width);
        (top, bottom) = (Centered(top, width), Centered(bottom, width));
        // Both parts now have the same width, so either builder can use it for the whole column.
        return node.HasRule ? BuildFraction(top, bottom, width, ctx) : BuildStack(top, bottom, width, ctx);
    }

    int BuildFraction(in MathBox top, in MathBox bottom, float width, in MathLayoutContext ctx)
    {
        ref readonly var font = ref ctx.metrics;
        var (up, down, minAbove, minBelow) = ctx.IsDisplay
            ? (font.fractionNumeratorDisplayStyleShiftUp, font.fractionDenominatorDisplayStyleShiftDown,
                font.fractionNumDisplayStyleGapMin, font.fractionDenomDisplayStyleGapMin)
            : (font.fractionNumeratorShiftUp, font.fractionDenominatorShiftDown, font.fractionNumeratorGapMin, font.fractionDenominatorGapMin);
        var thickness = ctx.ToPixels(font.fractionRuleThickness);
        // The rule straddles the axis: with the axis at 3 and a thickness of 1 it runs from 2.5 to
        // 3.5.
        var (ruleTop, ruleBottom) = (ctx.AxisHeight + thickness / 2, ctx.AxisHeight - thickness / 2);
        // This is the room left once the numerator's baseline is raised by the font's shift. A
        // shift of 8, a depth of 2 and a rule top of 3.5 leave 2.5, unless the minimum is more.
        var above = Math.Max(ctx.ToPixels(minAbove), ctx.ToPixels(up) - top.depth - ruleTop);
        var below = Math.Max(ctx.ToPixels(minBelow), ruleBottom - (bottom.height - ctx.ToPixels(down)));
        return AddColumn(
            width, ruleTop + above + top.depth + top.height, below + bottom.height + bottom.depth - ruleBottom,
            top, Kern(above), MathBox.CreateRule(width, thickness / 2, thickness / 2, thickness), Kern(below), bottom);
    }

    int BuildStack(in MathBox top, in MathBox bottom, float width, in MathLayoutContext ctx)
    {
        ref readonly var font = ref ctx.metrics;
        var (up, down, minGap) = ctx.IsDisplay
            ? (font.stackTopDisplayStyleShiftUp, font.stackBottomDisplayStyleShiftDown, font.stackDisplayStyleGapMin)
            : (font.stackTopShiftUp, font.stackBottomShiftDown, font.stackGapMin);
        // The gap is negative when the parts would overlap. With shifts of 14 together, a depth of
        // 2 and a height of 8 it is 4; if 6 is the minimum, the lack of 2 moves both parts by 1.
        var gap = ctx.ToPixels(up + down) - top.depth - bottom.height;
        var lack = Math.Max(0, ctx.ToPixels(minGap) - gap);
        return AddColumn(width, top.height + ctx.ToPixels(up) + lack / 2, bottom.depth + ctx.ToPixels(down) + lack / 2, top, Kern(gap + lack), bottom);
    }

    int LayoutRadical(in MathNode node, in MathLayoutContext ctx)
    {
        ref readonly var font = ref ctx.metrics;
        var body = LayoutCramped(node.child0, ctx);
        var (thickness, extra) = (ctx.ToPixels(font.radicalRuleThickness), ctx.ToPixels(font.radicalExtraAscender));
        var gap = ctx.ToPixels(ctx.IsDisplay ? font.radicalDisplayStyleVerticalGap : font.radicalVerticalGap);
        // Measured from the baseline of the body, which stays the baseline of the root.
        var ruleTop = body.height + gap + thickness;
        var covered = Box(AddColumn(body.width, ruleTop + extra, body.depth, Kern(extra), Bar(body.width, thickness), Kern(gap), body));
        // The sign has to reach from the top of the rule to the bottom of the body. It may come
        // out taller.
        var sign = Box(AddStretchyGlyph(RadicalSign, ruleTop + body.depth, vertical: true, ctx));
        // A positive shift lowers a box. A sign of height 12 beside a rule top of 10 goes down by
        // 2, so that the two tops meet and any excess hangs below.
        var radicalIndex = AddRow(sign with { shift = sign.height - ruleTop }, covered);
        if (node.child1 == None) return radicalIndex;

        var (radical, degree) = (Box(radicalIndex), Box(LayoutNode(node.child1, InStyle(ctx, MathStyle.ScriptScript))));
        // The percentage is taken of the whole root, counted from its bottom: height 10, depth 2
        // and 60 percent put the bottom of the degree 5.2 above the baseline.
        var degreeBottom = (radical.height + radical.depth) * font.radicalDegreeBottomRaisePercent / 100 - radical.depth;
        // The shift also takes in the degree's depth, since its bottom and not its baseline is to
        // lie there. The kern after it may pull the root back under the degree, but no further
        // than the degree's left edge.
        return AddRow(
            Kern(Math.Max(0, ctx.ToPixels(font.radicalKernBeforeDegree))), degree with { shift = -degreeBottom - degree.depth },
            Kern(Math.Max(-degree.width, ctx.ToPixels(font.radicalKernAfterDegree))), radical);
    }

    int LayoutAccent(in MathNode node, in MathLayoutContext ctx)
    {
        var cramped = InStyle(ctx, ctx.CrampedStyle);
        // A plain letter is asked for without its dot, to make room for the accent.
        var baseIndex = nodes[node.child0] is { type: MathNodeType.Atom } letter
            ? LayoutAtom(letter, cramped, MathGlyphForm.Dotless)
            : LayoutNode(node.child0, cramped);
        if (node.codepoint < 1) return baseIndex;

        var body = Box(baseIndex);
        var form = body.height > ctx.ToPixels(ctx.metrics.flattenedAccentBaseHeight) ? MathGlyphForm.FlattenedAccent : MathGlyphForm.Default;
        var accent = Box(AddStretchyGlyph(node.codepoint, body.width, vertical: false, ctx, form));
        var x = GetAccentOffset(body, accent, ctx);
        // An accent may stick out on the left. With x = -2, an accent of 12 and a body of 8, the
        // column is 12 wide, the accent starts at 0 and the body at 2.
        var left = Math.Min(0, x);
        var width = Math.Max(body.width, x + accent.width) - left;

        // An accent is drawn for a base of a certain height, and rises by what its base has more.
        var covered = Math.Min(body.height, ctx.ToPixels(ctx.metrics.accentBaseHeight));
        // For a body of 7, a base height of 5 and an accent of height 8, the accent's top is at 8
        // + 7 - 5 = 10.
        var accentTop = accent.height + body.height - covered;
        var height = Math.Max(body.height, accentTop);
        // The negative kern goes back over the accent's depth and the covered height, so that the
        // body overlaps the accent's box. The first kern fills up the column where the body is
        // taller than the accent reaches.
        return AddColumn(
            width, height, body.depth, Kern(height - accentTop), Placed(accent, width, x - left), Kern(-accent.depth - covered), Placed(body, width, -left));
    }

    readonly float GetAccentOffset(in MathBox body, in MathBox accent, in MathLayoutContext ctx)
    {
        // Attachment points belong to single glyphs, so any other accent is simply centred.
        if (!accent.IsDelimiterGlyph) return (body.width - accent.width) / 2;
        var attachment = ctx.ToPixels(glyphProvider.GetTopAccentAttachment((uint)accent.delimiterGlyphId));
        if (body.type == MathBoxType.Glyph && body.fontId == ctx.fontId)
            return ctx.ToPixels(glyphProvider.GetTopAccentAttachment((uint)body.glyphId)) - attachment;
        // A mark without a width lies to the left of its box.
        return body.width / 2 - (accent.width > 0 ? accent.width / 2 : attachment);
    }

    int LayoutBar(in MathNode node, in MathLayoutContext ctx)
    {
        ref readonly var font = ref ctx.metrics;
        var body = LayoutCramped(node.child0, ctx);
        var (gap, thickness, extra) = node.IsUnderbar
            ? (ctx.ToPixels(font.underbarVerticalGap), ctx.ToPixels(font.underbarRuleThickness), ctx.ToPixels(font.underbarExtraDescender))
            : (ctx.ToPixels(font.overbarVerticalGap), ctx.ToPixels(font.overbarRuleThickness), ctx.ToPixels(font.overbarExtraAscender));
        var added = gap + thickness + extra;
        // The extra room lies outside the rule, and just the side with the rule grows, so the body
        // keeps its baseline.
        return node.IsUnderbar
            ? AddColumn(body.width, body.height, body.depth + added, body, Kern(gap), Bar(body.width, thickness), Kern(extra))
            : AddColumn(body.width, body.height + added, body.depth, Kern(extra), Bar(body.width, thickness), Kern(gap), body);
    }

    /// <summary>What goes over or under a rule.</summary>
    MathBox LayoutCramped(int nodeIndex, in MathLayoutContext ctx)
    {
        var body = Box(LayoutNode(nodeIndex, InStyle(ctx, ctx.CrampedStyle)));
        // At its own width and offset 0 this changes nothing but a bare kern, which gets an HBox
        // around it.
        return Placed(body, body.width, 0);
    }
}
