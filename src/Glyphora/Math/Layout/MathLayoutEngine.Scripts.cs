namespace Halvane;

// Operators, their limits, and what stands above and below the line beside a base.
partial struct MathLayoutEngine
{
    int LayoutOperator(in MathNode node, in MathLayoutContext ctx) =>
        node.codepoint == 0 ? LayoutTextSpan(SourceOf(node), ctx, applyScriptStyle: true)
        : node.IsLargeOperator && ctx.IsDisplay
            ? AddStretchyGlyph(node.codepoint, ctx.ToPixels(ctx.metrics.displayOperatorMinHeight), vertical: true, ctx, allowAssembly: false)
        : LayoutAtom(node, ctx);

    int LayoutScript(in MathNode node, in MathLayoutContext ctx)
    {
        var baseIndex = LayoutNode(node.child0, ctx);
        var (supCtx, subCtx) = (InStyle(ctx, ctx.SuperscriptStyle), InStyle(ctx, ctx.SubscriptStyle));
        MathBox? sup = node.child1 == None ? null : Box(LayoutNode(node.child1, supCtx));
        MathBox? sub = node.child2 == None ? null : Box(LayoutNode(node.child2, subCtx));
        var nucleus = Box(baseIndex);
        if (node.IsStacked || TakesLimits(nodes[node.child0], ctx)) return BuildLimitsVBox(nucleus, sup, sub, ctx);
        if (sup is null && sub is null) return baseIndex;

        var (up, down) = GetScriptShifts(nucleus, sup, sub, ctx);
        var start = Append(nucleus);
        // Each script steps back to the base. The longer one says where the formula goes on.
        var reach = float.NegativeInfinity;
        if (sup is { } upper) reach = AppendScript(upper, -up, nucleus.italic + GetScriptKern(nucleus, upper, up, superscript: true, ctx, supCtx));
        if (sub is { } lower) reach = Math.Max(reach, AppendScript(lower, down, GetScriptKern(nucleus, lower, down, superscript: false, ctx, subCtx)));
        AddKernIfAny(reach + Math.Max(0, ctx.ToPixels(ctx.metrics.spaceAfterScript)));
        return AddMeasuredHBox(start);
    }

    /// <returns>How far it reaches beyond the base.</returns>
    float AppendScript(in MathBox script, float shift, float offset)
    {
        Append(Kern(offset), script with { shift = shift }, Kern(-offset - script.width));
        return offset + script.width;
    }

    static bool TakesLimits(in MathNode node, in MathLayoutContext ctx) => node.type == MathNodeType.Operator
        && (node.LimitPlacement == MathLimitPlacement.OverUnder || node.LimitPlacement == MathLimitPlacement.Display && ctx.IsDisplay);

    /// <summary>How far the baselines of the scripts lie above and below that of their base.</summary>
    readonly (float Up, float Down) GetScriptShifts(in MathBox nucleus, MathBox? sup, MathBox? sub, in MathLayoutContext ctx)
    {
        ref readonly var font = ref ctx.metrics;
        var (supDepth, subHeight) = (sup?.depth ?? 0, sub?.height ?? 0);
        var usualUp = ctx.IsCramped ? font.superscriptShiftUpCramped : font.superscriptShiftUp;
        var up = Math.Max(ctx.ToPixels(usualUp), supDepth + ctx.ToPixels(font.superscriptBottomMin));
        var down = Math.Max(ctx.ToPixels(font.subscriptShiftDown), subHeight - ctx.ToPixels(font.subscriptTopMax));
        if (IsBoxOrExtendedShape(nucleus, ctx.fontId))
        {
            up = Math.Max(up, nucleus.height - ctx.ToPixels(font.superscriptBaselineDropMax));
            down = Math.Max(down, nucleus.depth + ctx.ToPixels(font.subscriptBaselineDropMin));
        }

        var lack = ctx.ToPixels(font.subSuperscriptGapMin) - (up - supDepth - (subHeight - down));
        if (sup is null || sub is null || lack <= 0) return (up, down);
        // The superscript gives way first, as far as it may.
        var rise = Math.Clamp(ctx.ToPixels(font.superscriptBottomMaxWithSubscript) - (up - supDepth), 0, lack);
        return (up + rise, down + lack - rise);
    }

    /// <summary>The scripts of a plain letter stand at the same height whatever its own.</summary>
    readonly bool IsBoxOrExtendedShape(in MathBox box, int mathFontId) =>
        !TryGetKernGlyph(box, mathFontId, out var glyph, out _) || glyphProvider.IsGlyphExtendedShape(glyph);

    /// <summary>How far a script may move into the corner of its base, by the font's tables for both.</summary>
    readonly float GetScriptKern(in MathBox nucleus, in MathBox script, float shift, bool superscript, in MathLayoutContext baseCtx, in MathLayoutContext scriptCtx)
    {
        if (!TryGetKernGlyph(nucleus, baseCtx.fontId, out var baseGlyph, out var baseOffset)
            || !TryGetKernGlyph(script, scriptCtx.fontId, out var scriptGlyph, out var scriptOffset)) return 0;
        var (provider, baseScale, scriptScale) = (glyphProvider, baseCtx.pixelScale, scriptCtx.pixelScale);
        return superscript
            ? Math.Min(MathKernPair(shift - script.depth, shift), MathKernPair(nucleus.height, shift))
            : Math.Min(MathKernPair(script.height - shift, -shift), MathKernPair(-nucleus.depth, -shift));

        // Both heights are those above the baseline of the base.
        float MathKernPair(float height, float scriptBaseline) =>
            KernAt(baseGlyph, superscript ? HB.MathKern.TopRight : HB.MathKern.BottomRight, height - baseOffset, baseScale)
            + KernAt(scriptGlyph, superscript ? HB.MathKern.BottomLeft : HB.MathKern.TopLeft, height - scriptBaseline - scriptOffset, scriptScale);

        float KernAt(uint glyph, HB.MathKern corner, float height, float scale) =>
            scale * provider.GetGlyphKerning(glyph, corner, scale > 0 ? (int)MathF.Round(height / scale) : 0);
    }

    /// <summary>For a box that is one glyph of a font.</summary>
    static bool TryGetKernGlyph(in MathBox box, int fontId, out uint glyph, out float baselineOffset)
    {
        (glyph, baselineOffset) = box.IsDelimiterGlyph ? ((uint)box.delimiterGlyphId, box.delimiterBaselineOffset) : ((uint)box.glyphId, 0);
        return box.IsDelimiterGlyph ? box.delimiterFontId == fontId : box.type == MathBoxType.Glyph && box.fontId == fontId;
    }

    int BuildLimitsVBox(in MathBox op, MathBox? upperLimit, MathBox? lowerLimit, in MathLayoutContext ctx)
    {
        ref readonly var font = ref ctx.metrics;
        // A limit that is missing is an empty box at the operator's left edge, without a gap.
        var (upper, lower) = (upperLimit ?? Kern(0), lowerLimit ?? Kern(0));
        // The limits of a slanted operator follow its slant.
        var (upperX, upperGap) = upperLimit is null ? (0, 0)
            : ((op.width - upper.width + op.italic) / 2, Math.Max(ctx.ToPixels(font.upperLimitGapMin), ctx.ToPixels(font.upperLimitBaselineRiseMin) - upper.depth));
        var (lowerX, lowerGap) = lowerLimit is null ? (0, 0)
            : ((op.width - lower.width - op.italic) / 2, Math.Max(ctx.ToPixels(font.lowerLimitGapMin), ctx.ToPixels(font.lowerLimitBaselineDropMin) - lower.height));

        var left = Math.Min(0, Math.Min(upperX, lowerX));
        var width = Math.Max(op.width, Math.Max(upperX + upper.width, lowerX + lower.width)) - left;
        return AddColumn(
            width, op.height + upperGap + upper.depth + upper.height, op.depth + lowerGap + lower.height + lower.depth,
            Placed(upper, width, upperX - left), Kern(upperGap), Placed(op, width, -left), Kern(lowerGap), Placed(lower, width, lowerX - left));
    }
}
