/*
 * Turns the box tree of a laid-out formula into glyphs and rules placed in the text. The walk
 * starts at the root with its pen on the baseline, in layout units with y pointing up. Placement
 * is the step from there into the text: it scales, stretches and flips y as a leaf is added.
 * Children and delimiter parts are slices of the buffer, so the walk must end before that is
 * returned.
 */
namespace Halvane;

/// <summary>A formula as it is set. Who holds it returns its buffer.</summary>
struct MathLayoutResult
{
    public MathBoxBuffer buffer;
    public int rootIndex;
    public float width, height, depth;

    /// <summary>
    /// Appends its glyphs and its rules, for a text in which y points down and the origin is the left end of the formula's baseline. All glyphs of the line
    /// may be drawn wider or narrower.
    /// </summary>
    public readonly void CollectRenderData(
        ref PooledBuffer<PositionedGlyph> glyphs, ref PooledBuffer<MathRulePlacement> rules,
        float originX, float originY, int cluster, float baseFontSize, float positionScale, float glyphXScale)
    {
        if (buffer.Count > 0) CollectRecursive(ref glyphs, ref rules, buffer[rootIndex], 0, 0, new(originX, originY, cluster, baseFontSize, positionScale, glyphXScale));
    }

    readonly void CollectRecursive(
        ref PooledBuffer<PositionedGlyph> glyphs, ref PooledBuffer<MathRulePlacement> rules, in MathBox box, float x, float y, in Placement at)
    {
        // With y pointing up, a positive shift lowers the box and all it contains. The pen is
        // passed by value, so siblings don't feel it.
        y -= box.shift;
        switch (box.type)
        {
            case MathBoxType.Glyph:
                glyphs.Add(at.Glyph(box, x, y));
                break;
            case MathBoxType.HBox:
                foreach (ref readonly var child in ChildrenOf(box))
                {
                    CollectRecursive(ref glyphs, ref rules, child, x, y, at);
                    x += child.width;
                }
                break;
            case MathBoxType.VBox:
                // Stacking starts at the top edge. With y 0 and a height of 10, a first child of
                // height 4 and depth 1 has its baseline at 6, and the next begins at 5. A kern
                // keeps its size in width here too.
                y += box.height;
                foreach (ref readonly var child in ChildrenOf(box))
                {
                    CollectRecursive(ref glyphs, ref rules, child, x, y - child.height, at);
                    y -= child.type == MathBoxType.Kern ? child.width : child.height + child.depth;
                }
                break;
            case MathBoxType.Rule:
                rules.Add(at.Rule(box, x, y));
                break;
            case MathBoxType.Delimiter when box.IsDelimiterGlyph:
                var whole = MathBox.CreateGlyph(
                    box.delimiterGlyphId, box.delimiterFontId, box.delimiterFontSize, box.width, box.height, box.depth, 0, 0, box.delimiterBaselineOffset);
                glyphs.Add(at.Glyph(whole, x, y));
                break;
            case MathBoxType.Delimiter:
                foreach (var part in buffer.PartsOf(box))
                {
                    var glyph = MathBox.CreateGlyph(part.glyphId, box.delimiterFontId, box.delimiterFontSize, part.width, part.height, part.depth, 0);
                    // Offsets in a vertical assembly count up from the bottom of the box. With y
                    // 0, a box depth of 3 and a part of offset 5 and depth 1, the baseline is 3
                    // and the part's lower edge 2.
                    glyphs.Add(box.assemblyIsHorizontal ? at.Glyph(glyph, x + part.offset, y) : at.Glyph(glyph, x, y - box.depth + part.offset + part.depth));
                }
                break;
        }
    }

    readonly ReadOnlySpan<MathBox> ChildrenOf(in MathBox container) => buffer.boxes.Span.Slice(container.firstChild, container.childCount);

    /// <summary>From the formula into the text.</summary>
    readonly record struct Placement(float OriginX, float OriginY, int Cluster, float BaseFontSize, float Scale, float GlyphXScale)
    {
        /// <summary>
        /// The glyph offsets move only the drawing point, not the bounds. A box of size 7 in a base
        /// size of 10 gets the scale 0.7.
        /// </summary>
        public PositionedGlyph Glyph(in MathBox box, float x, float y) => new()
        {
            glyphId = box.glyphId, fontId = box.fontId, cluster = Cluster, shapedGlyphIndex = ShapedGlyph.NoGlyph, scale = box.fontSize / BaseFontSize,
            x = X(x + box.glyphOffsetX), y = Y(y + box.glyphOffsetY), left = X(x), top = Y(y + box.height), right = X(x + box.width), bottom = Y(y - box.depth),
        };

        public MathRulePlacement Rule(in MathBox box, float x, float y) => new()
        {
            startX = X(x), endX = X(x + box.width), centerY = Y(y + (box.height - box.depth) / 2), thickness = box.ruleThickness * Scale, cluster = Cluster,
        };

        /// <summary>
        /// Only horizontal distances take the glyph stretch; heights and rule thickness keep the
        /// plain scale.
        /// </summary>
        float X(float x) => OriginX + x * Scale * GlyphXScale;
        float Y(float y) => OriginY - y * Scale;
    }
}
