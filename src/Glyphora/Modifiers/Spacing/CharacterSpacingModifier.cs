/*
 * Spacing is noted for each code point as ranges are applied, and a Channel shared by the
 * modifiers with the same key acts on it. After shaping it changes the advances of glyphs, and in
 * cursive runs it fills joints, which say whether a gap is open, bridged or closed and how much a
 * glyph is narrowed. Once lines are broken, an open gap at a line's right end comes off its width.
 * Mesh generation reads the joints again, to narrow glyphs one by one and then to draw the bridges
 * after the main pass.
 */
namespace Halvane;

/// <summary>Moves characters apart or together. Joined letters stay joined: a stroke bridges the gap, or they are drawn narrower.</summary>
[GenerateParameters]
public partial class CharacterSpacingModifier : PooledAttributeModifier<float>
{
    /// <summary>Before those who count on the widths of the lines.</summary>
    internal const int LineWidthOrder = -1000;

    [StateProperty(nameof(MarkTextDirty)), Parameter, Unit("px|em"), Essential] UnitValue spacing = UnitValue.Absolute(0.3f);

    protected override string AttributeKey => AttributeKeys.CharacterSpacing;
    private protected override AttributeChannel CreateChannel() => new Channel();

    protected override void OnApply(in RangeApplyContext context)
    {
        // Resolved against the em of shaping, because the result is added to shaped advances.
        var (range, spacing) = (context.Segment.Range, Param.Spacing.Resolve(this, context).ResolvePx(ShapingEm));
        attribute!.FillRange(range, spacing);
        if (spacing != 0) Buffers!.SeparateLetters(range);
        // The text itself may hold no tatweel, so the character for the bridges is asked for here.
        if (HasJoiningCharacter(range)) Buffers!.RequestVirtualCodepoint(Kashida.Tatweel);
    }

    /// <summary>
    /// Either direction of joining is enough; the range must lie within the text, or Slice throws.
    /// </summary>
    bool HasJoiningCharacter(TextRange range)
    {
        foreach (var codepoint in Buffers!.codepoints.Span.Slice(range.start, range.length))
            if (UnicodeData.Provider.GetJoiningType(codepoint) is var type && (type.JoinsFollowing() || type.JoinsPreceding())) return true;
        return false;
    }

    sealed class Channel : AttributeChannel<float>
    {
        const float LeastScale = 0.1f, LeastAdvance = 0.001f;

        /// <summary>
        /// Open has to stay the first value: cleared joints, and those that JointAt makes up
        /// outside the buffer, count as open.
        /// </summary>
        enum Gap : byte { Open, Bridged, Closed }

        /// <summary>What became of the gap beside a joined letter, and the factor of its width; 0 leaves that alone.</summary>
        record struct Joint(Gap Gap, float Scale);

        /// <summary>One for each code point; empty while no joined letters are spaced.</summary>
        PooledBuffer<Joint> joints;

        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            Listen(processor.Shaped, OnShaped, ModifierTurn.Spacing);
            Listen(processor.LinesBroken, OnLinesBroken, LineWidthOrder);
            Listen(generator.onGlyph, OnMeshGlyph, ModifierTurn.Spacing);
            Listen(generator.onMainPassComplete, OnMainPassComplete);
        }

        protected override void OnRelease() => joints.Return();

        Joint JointAt(int cluster) => (uint)cluster < (uint)joints.count ? joints[cluster] : default;

        void OnShaped()
        {
            // With a count of 0, JointAt answers with the default, so text without cursive runs
            // needs no joints at all.
            joints.FakeClear();
            // Glyphs without an advance, such as marks placed on a letter, get no gap of their
            // own.
            for (var i = 0; i < buffers!.shapedGlyphs.count; i++)
                if (buffers.shapedGlyphs[i] is { advanceX: not 0 and var advance, cluster: var cluster } && ValueAt(cluster) is not 0 and var gap)
                    buffers.SetAdvance(i, advance + gap);
            foreach (ref readonly var run in buffers.shapedRuns.Span)
            {
                // The script of the first code point decides for the whole run.
                if (run.glyphCount == 0 || !IsCursive(buffers.scripts[run.range.start])) continue;
                if (joints.count == 0)
                {
                    joints.SetCount(buffers.codepoints.count);
                    // The buffer is reused, so joints of an earlier pass could otherwise show
                    // through.
                    joints.Span.Clear();
                }
                var glyphs = buffers.shapedGlyphs.Span.Slice(run.glyphStart, run.glyphCount);
                // Has to come before the scales: it closes gaps and restores their advances, and
                // the scales skip closed gaps.
                FlagKashidaPairs(glyphs);
                ComputeCompressionScales(glyphs);
            }
        }

        static bool IsCursive(UnicodeScript script) => script is UnicodeScript.Arabic or UnicodeScript.Syriac or UnicodeScript.Mongolian
            or UnicodeScript.Nko or UnicodeScript.Mandaic or UnicodeScript.Adlam or UnicodeScript.HanifiRohingya;

        /// <summary>
        /// Looks at the gap to the right of each glyph, between it and the next one in the run that
        /// has a width.
        /// </summary>
        void FlagKashidaPairs(Span<ShapedGlyph> glyphs)
        {
            var codepoints = buffers!.codepoints.Span;
            for (var i = 0; i < glyphs.Length; i++)
            {
                var cluster = glyphs[i].cluster;
                if (glyphs[i].advanceX == 0 || ValueAt(cluster) == 0 || joints[cluster].Gap == Gap.Closed) continue;
                var next = i + 1;
                while (next < glyphs.Length && glyphs[next].advanceX == 0) next++;
                // Nothing with a width follows in this run, so the gap of its last such glyph
                // stays open.
                if (next == glyphs.Length) return;
                var neighbour = glyphs[next].cluster;
                // In a run from right to left the neighbour comes earlier in the text, so the
                // smaller cluster is taken as the first letter.
                if (neighbour == cluster || !AreConnected(codepoints[Math.Min(cluster, neighbour)], codepoints[Math.Max(cluster, neighbour)])) continue;
                joints[cluster].Gap = IsLamAlefLigature(codepoints[neighbour..]) ? Gap.Closed : Gap.Bridged;
                // Takes back what OnShaped added: an advance of 10 with a spacing of 2 became 12
                // and is 10 again.
                if (joints[cluster].Gap == Gap.Closed) glyphs[i].advanceX -= ValueAt(cluster);
            }
        }

        static bool AreConnected(int first, int second) =>
            UnicodeData.Provider.GetJoiningType(first).JoinsFollowing() && UnicodeData.Provider.GetJoiningType(second).JoinsPreceding();

        /// <summary>
        /// The alef must follow the lam directly; a mark between them prevents the match.
        /// </summary>
        static bool IsLamAlefLigature(ReadOnlySpan<int> text) => text is [0x644, 0x622 or 0x623 or 0x625 or 0x627 or 0x671, ..];

        /// <summary>
        /// The advance already holds the negative spacing, so subtracting that gives the width
        /// before it. With 10 and -2 the advance is 8 and the scale 8 / 10 = 0.8. LeastAdvance
        /// keeps the divisor away from 0, and LeastScale keeps a glyph from vanishing or being
        /// mirrored.
        /// </summary>
        void ComputeCompressionScales(ReadOnlySpan<ShapedGlyph> glyphs)
        {
            foreach (ref readonly var glyph in glyphs)
                if (glyph.advanceX != 0 && ValueAt(glyph.cluster) is < 0 and var spacing && joints[glyph.cluster].Gap != Gap.Closed
                    && glyph.advanceX - spacing >= LeastAdvance)
                    joints[glyph.cluster].Scale = Math.Max(LeastScale, glyph.advanceX / (glyph.advanceX - spacing));
        }

        /// <summary>The gap at the right end of a line is no part of it.</summary>
        void OnLinesBroken()
        {
            foreach (ref var line in buffers!.lines.Span)
                if (HangingCluster(line) is >= 0 and var cluster && JointAt(cluster).Gap == Gap.Open) line.width -= ValueAt(cluster);
        }

        /// <summary>
        /// Goes through the runs from the right end, past glyphs that are hidden, have no width or
        /// lie behind the last content. The first one left decides, and gives -1 if it has no
        /// advance of its own.
        /// </summary>
        int HangingCluster(in TextLine line)
        {
            var processor = glyphora!.TextProcessor!;
            var last = processor.LastContentCodepoint(line);
            for (var r = line.runStart + line.runCount - 1; r >= line.runStart; r--)
            {
                ref readonly var run = ref buffers!.orderedRuns[r];
                for (var i = run.glyphStart + run.glyphCount - 1; i >= run.glyphStart; i--)
                    if (buffers.shapedGlyphs[i] is { advanceX: not 0, cluster: var cluster } && cluster <= last && !processor.IsClusterHiddenFromLayout(cluster))
                        return buffers.HasOwnAdvance(i) ? cluster : -1;
            }
            return -1;
        }

        void OnMeshGlyph()
        {
            var generator = Generator;
            if (generator.currentPositionedIndex < 0 || JointAt(generator.currentCluster).Scale is not (not 0 and var scale)) return;
            var quad = generator.Vertices.AsSpan(generator.faceBaseIdx, 4);
            // Narrows around the middle: with a scale of 0.8, edges at 10 and 20 move to 11 and
            // 19.
            var middle = (quad[0].X + quad[2].X) / 2;
            foreach (ref var corner in quad) corner.X = middle + scale * (corner.X - middle);
        }

        /// <summary>
        /// Waits for the main pass, since bridges are additional glyphs and not changes to the
        /// present one.
        /// </summary>
        void OnMainPassComplete()
        {
            if (joints.count == 0) return;
            var generator = Generator;
            foreach (ref readonly var glyph in buffers!.positionedGlyphs.Span)
            {
                if (JointAt(glyph.cluster).Gap != Gap.Bridged || glyph.shapedGlyphIndex < 0 || buffers.IsHidden(glyph.cluster)
                    || buffers.shapedGlyphs[glyph.shapedGlyphIndex].advanceX is not (>= LeastAdvance and var advance)) continue;
                // The gap is in units of shaping, so its share of the advance is applied to the
                // placed width: 2 of 12 on a glyph 24 wide gives a bridge of 4 at its right end.
                var end = generator.offsetX + glyph.right;
                Kashida.Draw(generator, buffers, glyphora!.FontProvider!, glyph, end - ValueAt(glyph.cluster) / advance * (glyph.right - glyph.left), end);
            }
        }
    }
}
