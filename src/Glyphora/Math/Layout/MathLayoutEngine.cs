/*
 * Walks the node tree of a formula and writes boxes into one growing buffer. Layout sets up the
 * shared fields and starts LayoutNode at the root; that picks a method by node type, and these
 * methods call it again for their parts. A container owns an unbroken run at the end of the
 * buffer, so finished boxes are copied there before it is added, and the earlier copies stay
 * behind unused. Groups and matrices collect their members on the children stack, while text
 * passes through two scratch buffers.
 */
namespace Halvane;

/// <summary>
/// Sets one formula in boxes, by the rules of TeX and the measures of an OpenType math font. Each <c>Layout…</c>, <c>Build…</c> and <c>Add…</c>
/// returns the index of its box.
/// </summary>
partial struct MathLayoutEngine
{
    const int None = MathNode.None;

    /// <summary>Less room than this is none.</summary>
    const float Tolerance = 0.001f;

    MathNodeList nodes;
    MathBoxBuffer buffer;
    GlyphoraMathGlyphProvider glyphProvider;
    string source;
    /// <summary>
    /// InStyle scales from this and not from the size of the context at hand, so that the
    /// reductions of nested scripts do not multiply.
    /// </summary>
    float baseFontSize;

    /// <summary>Those of all groups and matrices that are being set, the innermost last.</summary>
    PooledBuffer<Child> children;
    /// <summary>
    /// Refilled for each piece of text, in step with the list of fonts below: entry i of one
    /// belongs to entry i of the other.
    /// </summary>
    PooledBuffer<ShapedGlyph> shapedText;
    PooledBuffer<int> shapedTextFonts;

    /// <summary>A box that waits for its siblings, with what decides the room before it.</summary>
    record struct Child(int Box, int AtomType = MathNodeList.NoAtomType, float EmSize = 0, bool IsScript = false);

    public MathLayoutResult Layout(in MathNodeList nodes, in MathLayoutContext ctx, GlyphoraMathGlyphProvider provider, string formula)
    {
        (this.nodes, glyphProvider, source, baseFontSize) = (nodes, provider, formula, ctx.fontSize);
        buffer.Rent(64);
        try
        {
            var root = LayoutNode(nodes.root, ctx);
            // From here the result holds the rented buffer, so it is not returned on this path.
            return new() { buffer = buffer, rootIndex = root, width = buffer[root].width, height = buffer[root].height, depth = buffer[root].depth };
        }
        catch
        {
            // No result will carry the buffer after a failure, so it goes back here.
            buffer.Return();
            throw;
        }
        finally
        {
            children.Return();
            shapedText.Return();
            shapedTextFonts.Return();
        }
    }

    int LayoutNode(int nodeIndex, in MathLayoutContext ctx)
    {
        // A missing part still needs a box, as callers use the index without a check.
        if (nodeIndex == None) return AddEmptyKern();
        var node = Resolve(nodeIndex);
        return node.type switch
        {
            MathNodeType.Atom => LayoutAtom(node, ctx),
            MathNodeType.Group => LayoutGroup(node, ctx),
            MathNodeType.Fraction => LayoutFraction(node, ctx),
            MathNodeType.Radical => LayoutRadical(node, ctx),
            MathNodeType.Script => LayoutScript(node, ctx),
            MathNodeType.Delimiter => WrapWithDelimiters(LayoutNode(node.child0, ctx), node.codepoint, node.DelimiterRight, ctx),
            MathNodeType.Accent => LayoutAccent(node, ctx),
            MathNodeType.Bar => LayoutBar(node, ctx),
            MathNodeType.Operator => LayoutOperator(node, ctx),
            MathNodeType.Matrix => LayoutMatrix(node, ctx),
            MathNodeType.Space => buffer.Add(Kern(MathSpacing.MuToPixels(node.SpaceWidth, ctx.EmSize))),
            MathNodeType.Text => LayoutTextSpan(SourceOf(node), ctx, applyScriptStyle: false),
            // Outside a group nothing follows it.
            MathNodeType.StyleChange => AddEmptyKern(),
            _ => throw new InvalidOperationException($"Unsupported math node type {node.type}."),
        };
    }

    /// <summary>What the math font lacks is taken from the fonts of the text.</summary>
    int LayoutAtom(in MathNode node, in MathLayoutContext ctx, MathGlyphForm form = MathGlyphForm.Default)
    {
        if (node.codepoint < 1) return AddEmptyKern();
        // The fallback lays out the character as text, and its boxes then carry the text font's id
        // instead of the math font's.
        if (!glyphProvider.TryGetGlyphId(node.codepoint, ctx.SizeLevel, form, out var glyph))
            return LayoutTextSpan(char.ConvertFromUtf32(node.codepoint), ctx, applyScriptStyle: false);
        var (width, height, depth) = Measure(glyph, ctx);
        return buffer.Add(MathBox.CreateGlyph((int)glyph, ctx.fontId, ctx.fontSize, width, height, depth, ctx.ToPixels(glyphProvider.GetItalicCorrection(glyph))));
    }

    /// <param name="previous">The class of what stands before it, if that matters.</param>
    int LayoutGroup(in MathNode node, MathLayoutContext ctx, int previous = MathNodeList.NoAtomType)
    {
        // Groups inside this one push above the mark and pop back to their own, so the members
        // from here on belong to this group.
        var mark = children.count;
        for (var i = node.childStart; i < node.childStart + node.childCount; i++)
        {
            if (Resolve(i) is { type: MathNodeType.StyleChange } change)
            {
                // The context is a copy, so the new style holds for the rest of this group and
                // ends with it.
                ctx = InStyle(ctx, change.TargetStyle);
                continue;
            }
            var box = LayoutNode(i, ctx);
            // The em and the script state are kept per member, because the style can change before
            // the spacing is worked out.
            children.Add(new(box, MathNodeList.GetAtomType(nodes[i]), ctx.EmSize, ctx.IsScript));
        }

        var members = PopChildren(mark);
        // One member needs no box around it. With a class before it, though, it may need a kern in
        // front, so it takes the long way.
        if (previous == MathNodeList.NoAtomType && members is [var only]) return only.Box;
        var start = buffer.Count;
        for (var i = 0; i < members.Length; i++)
        {
            var (box, type, em, isScript) = members[i];
            // A binary sign with nothing to join on one side counts as ordinary, which changes the
            // room around it. The left side is judged by the class already settled, the right side
            // by the next class as first given.
            if (type == (int)MathAtomType.Bin && (MathSpacing.ShouldBinBecomeOrd(previous) || MathSpacing.ShouldBinBecomeOrdRight(FindAtomType(members[(i + 1)..]))))
                type = (int)MathAtomType.Ord;
            // The room takes the em and the script state of the right-hand member.
            if (previous >= 0 && type >= 0) AddKernIfAny(MathSpacing.GetSpacingPx((MathAtomType)previous, (MathAtomType)type, isScript, em));
            // Laying out the members left their inner boxes in between, so the finished ones are
            // copied to stand side by side.
            CopyBoxToEnd(box);
            // Members without a class are passed over, so the spacing looks across them to the
            // last one that had a class.
            if (type >= 0) previous = type;
        }
        return AddMeasuredHBox(start);
    }

    static int FindAtomType(ReadOnlySpan<Child> members)
    {
        foreach (var member in members)
            if (member.AtomType >= 0) return member.AtomType;
        // Nothing with a class follows, so the sign stands at the end as far as spacing goes.
        return MathNodeList.NoAtomType;
    }

    /// <summary>With <paramref name="applyScriptStyle"/> in the math font, else in the fonts of the text.</summary>
    int LayoutTextSpan(ReadOnlySpan<char> text, in MathLayoutContext ctx, bool applyScriptStyle)
    {
        if (text.IsEmpty) return AddEmptyKern();
        shapedText.FakeClear();
        shapedTextFonts.FakeClear();
        float width;
        // Both ways of shaping append to the scratch buffers, which is why these are emptied
        // first.
        if (applyScriptStyle) glyphProvider.ShapeMathText(text, ctx.fontSize, ctx.SizeLevel, ref shapedText, ref shapedTextFonts, out width);
        else glyphProvider.ShapeText(text, ctx.fontSize, ref shapedText, ref shapedTextFonts, out width);
        return BuildShapedTextBox(ctx, width, usesMathFont: applyScriptStyle);
    }

    int BuildShapedTextBox(in MathLayoutContext ctx, float width, bool usesMathFont)
    {
        if (shapedText.count != shapedTextFonts.count) throw new InvalidOperationException("Text shaping returned mismatched glyph and font counts.");
        var start = buffer.Count;
        for (var i = 0; i < shapedText.count; i++)
        {
            var (glyph, fontId) = (shapedText[i], shapedTextFonts[i]);
            float height, depth;
            // A text glyph whose extents cannot be read takes the height and depth of a line in
            // its font.
            if (usesMathFont) (_, height, depth) = Measure((uint)glyph.glyphId, ctx);
            else if (!glyphProvider.TryGetTextGlyphExtents(fontId, (uint)glyph.glyphId, ctx.fontSize, out height, out depth))
                glyphProvider.GetTextLineMetrics(fontId, ctx.fontSize, out height, out depth);
            // An upward offset adds to the height and takes from the depth: height 7, depth 2 and
            // an offset of 3 give 10 and 0, not -1.
            buffer.Add(MathBox.CreateGlyph(
                glyph.glyphId, fontId, ctx.fontSize, glyph.advanceX, Math.Max(0, height + glyph.offsetY), Math.Max(0, depth - glyph.offsetY), 0,
                glyph.offsetX, glyph.offsetY));
        }
        var run = AddMeasuredHBox(start);
        // With several glyphs the run is an HBox, and the width from shaping replaces the sum of
        // the advances. A single glyph is its own run and keeps its advance.
        if (shapedText.count > 1) buffer[run].width = width;
        return run;
    }

    /// <summary>
    /// Follows references to the node they stand for. A chain that led back to itself would never
    /// end.
    /// </summary>
    readonly MathNode Resolve(int nodeIndex)
    {
        while (nodes[nodeIndex].type == MathNodeType.Reference) nodeIndex = nodes[nodeIndex].child0;
        return nodes[nodeIndex];
    }

    readonly ReadOnlySpan<char> SourceOf(in MathNode node) => source.AsSpan(node.commandStart, node.commandLength);

    /// <summary>
    /// The context comes in by value, so the caller's own style and size stay as they were.
    /// </summary>
    readonly MathLayoutContext InStyle(MathLayoutContext ctx, MathStyle style)
    {
        ctx.style = style;
        ctx.ApplyScaledFontSize(baseFontSize);
        return ctx;
    }

    /// <summary>
    /// Converts from the font's design units to pixels at the size of this context.
    /// </summary>
    readonly (float Width, float Height, float Depth) Measure(uint glyph, in MathLayoutContext ctx) =>
        (ctx.ToPixels(glyphProvider.GetAdvanceWidth(glyph)), ctx.ToPixels(glyphProvider.GetGlyphHeight(glyph)), ctx.ToPixels(glyphProvider.GetGlyphDepth(glyph)));

    /// <summary>They can be read until another node is laid out.</summary>
    Span<Child> PopChildren(int mark)
    {
        var popped = children.Span[mark..];
        // Just the count is lowered. The entries stay in place until the next Add writes over
        // them.
        children.count = mark;
        return popped;
    }
}
