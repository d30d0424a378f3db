/*
 * Checks the rectangles that a RangeGeometryIndex gives for ranges by line, by glyph and for the
 * whole block. No text is shaped: Show writes lines and glyphs straight into the buffers, raises
 * the generator's geometry events itself and commits the text. The index listens to those events
 * only while it is retained, so Retain comes before Show and the questions after it. Describe
 * turns the answers into strings to compare.
 */
using System.Numerics;
using Halvane.Tests.Modifiers;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Ranges;

/// <summary>Every character is 10 wide and every line 20 high; the text's box begins at 100, 0 and ends at 200, 100.</summary>
public sealed class RangeGeometryTests : IDisposable
{
    readonly GameHost host = new();
    readonly TestText text = new();
    readonly GlyphoraMeshGenerator generator = new(new(LaidText.Font, null), new()) { rectOffset = new(100, 0, 100, 100) };
    readonly RangeGeometryIndex index;

    public RangeGeometryTests()
    {
        new Scene("Test").Add(new Node { text });
        text.UseGenerator(generator);
        index = RangeGeometryIndex.For(text);
    }

    public void Dispose() => host.Dispose();

    /// <summary>Lays out lines, then makes a mesh in which some glyphs are moved.</summary>
    void Show(string content, params (int Glyph, Vector2 By)[] moved)
    {
        var buffers = text.Buffers!;
        buffers.Reset();
        foreach (var line in content.Split('|'))
        {
            // A bar only parts lines and is not stored, so in "abc|def" the d is cluster 3.
            var (start, top) = (buffers.codepoints.count, buffers.lines.count * 20);
            for (var i = 0; i < line.Length; i++)
            {
                // Glyphs fill the middle 10 of a line's 20, which is why a LineBox piece in the
                // first line stands at 85 and is 10 high, but a LineAdvance piece stands at 80 and
                // is 20 high.
                buffers.positionedGlyphs.Add(new() { cluster = start + i, left = i * 10, right = i * 10 + 10, top = top + 5, bottom = top + 15 });
                buffers.codepoints.Add(line[i]);
                buffers.bidiLevels.Add((byte)(line[i] >= 'א' ? 1 : 0));
            }
            // An empty line still needs a character for a range to cover, so it gets a line end
            // without a glyph, and its range has length 1.
            if (line.Length == 0) buffers.codepoints.Add('\n');
            buffers.lines.Add(new()
            {
                range = new(start, Math.Max(line.Length, 1)), glyphStart = buffers.positionedGlyphs.count - line.Length, glyphCount = line.Length,
                widthPx = line.TrimEnd().Length * 10,
                top = top, bottom = top + 20,
            });
        }
        buffers.SetLineGeometryCount(buffers.lines.count);

        generator.onGlyphGeometryRebuildStart?.Invoke();
        for (var i = 0; i < buffers.positionedGlyphs.count; i++)
        {
            var by = moved.FirstOrDefault(move => move.Glyph == i && move.By != default).By;
            // Unmoved glyphs are reported only when someone has asked for exact glyphs; otherwise
            // the index has to take them from the layout.
            if (by == default && !generator.captureIdentityGlyphGeometry) continue;
            ref var glyph = ref buffers.positionedGlyphs[i];
            // Layout counts down from the top and the mesh up from the bottom, so a glyph from 5
            // to 15 in the first line lies between 95 and 85.
            var (left, right, bottom, top) = (100 + glyph.left, 100 + glyph.right, 100 - glyph.bottom, 100 - glyph.top);
            var face = new GlyphFace(new(left, bottom), new(left, top), new(right, top), new(right, bottom));
            generator.onGlyphComplete?.Invoke(new(i, glyph.cluster, false, face, face.Translated(by)));
        }
        text.SetDirty(GlyphoraDirty.Mesh);
        text.Commit();
    }

    /// <summary>
    /// Writes left, bottom, width and height. A bracket marks the pieces that hold the start or the
    /// end of the range, so a range in several pieces opens in one and closes in another.
    /// </summary>
    static string Describe(ReadOnlySpan<RangeVisualFragment> fragments)
    {
        var described = new List<string>();
        foreach (ref readonly var fragment in fragments)
        {
            var (bounds, start, end) = (fragment.Bounds, fragment.ContainsRangeStart ? "[" : "", fragment.ContainsRangeEnd ? "]" : "");
            described.Add($"{start}{bounds.XMin},{bounds.YMin} {bounds.Width}x{bounds.Height} {fragment.TransformKind}{end}");
        }
        return string.Join("; ", described);
    }

    /// <summary>
    /// The end of a range is not part of it: 1 to 5 takes b and c in the first line, d and e in the
    /// second. A change of direction parts a line even where the pieces touch, an empty line gives
    /// a piece 5 wide, and an empty range gives none.
    /// </summary>
    [Theory]
    [InlineData("abc|def", 1, 5, RangeHeight.LineBox, "[110,85 20x10 Identity; 100,65 20x10 Identity]")]
    [InlineData("abc|def", 1, 2, RangeHeight.LineAdvance, "[110,80 10x20 Identity]")]
    [InlineData("abc|def", 3, 3, RangeHeight.LineBox, "")]
    [InlineData("ab  |c", 0, 5, RangeHeight.LineBox, "[100,85 40x10 Identity; 100,65 10x10 Identity]")]
    [InlineData("ab||c", 0, 4, RangeHeight.LineBox, "[100,85 20x10 Identity; 100,60 5x20 Identity; 100,45 10x10 Identity]")]
    [InlineData("abאב", 1, 3, RangeHeight.LineBox, "[110,85 10x10 Identity; 120,85 10x10 Identity]")]
    public void A_range_has_a_piece_for_each_line_and_direction(string content, int start, int end, RangeHeight height, string expected)
    {
        index.Retain(exactGlyphs: false);
        Show(content);
        Assert.Equal(expected, Describe(index.GetLineFragments(start, end, height, componentLocal: false)));
    }

    [Fact]
    public void Pieces_go_where_modifiers_put_their_glyphs()
    {
        index.Retain(exactGlyphs: false);
        var up = new Vector2(0, 7);
        // a and b go up by 7, d goes right by 5 and c stays. Pieces whose glyphs move alike are
        // Uniform; b with c is not, so its box spans both, from 85 to 102. The block reaches from
        // 100 to 145, the moved right side of d.
        Show("abcd", (0, up), (1, up), (3, new(5, 0)));
        Assert.Equal("[100,92 20x10 Uniform]", Describe(index.GetLineFragments(0, 2, RangeHeight.LineBox, false)));
        Assert.Equal("[110,85 20x17 NonUniform]", Describe(index.GetLineFragments(1, 3, RangeHeight.LineBox, false)));
        Assert.Equal(
            "[100,92 10x10 Uniform; 110,92 10x10 Uniform; 120,85 10x10 Identity; 135,85 10x10 Uniform]",
            Describe(index.GetGlyphFragments(0, 4, RangeHeight.LineBox, false)));
        Assert.Equal(new(100, 85, 45, 17), index.GetTextBlockBounds(RangeHeight.LineBox));

        text.Offset = new(-100, 0);
        Assert.Equal("[0,92 20x10 Uniform]", Describe(index.GetLineFragments(0, 2, RangeHeight.LineBox, componentLocal: true)));
        Assert.Equal(new(0, 85, 45, 17), index.GetTextBlockBounds(RangeHeight.LineBox));
    }

    [Theory]
    [InlineData(0, RangeVisualTransformKind.Identity)]
    [InlineData(7, RangeVisualTransformKind.Uniform)]
    public void What_is_hidden_takes_no_room(float up, RangeVisualTransformKind kind)
    {
        index.Retain(exactGlyphs: false);
        Show("abc", (0, new(0, up)), (1, new(0, up)));
        text.Buffers!.hiddenClusters.SetCount(3);
        text.Buffers.hiddenClusters.Span.Clear();
        // Only the c is hidden, after its glyph was laid out, so the text is made dirty and
        // committed again for the index to take notice.
        text.Buffers.hiddenClusters[2] = HiddenClusterBits.Reveal;
        text.SetDirty(GlyphoraDirty.Mesh);
        text.Commit();
        var line = index.GetLineFragments(0, 3, RangeHeight.LineBox, false);
        Assert.Equal($"[100,{85 + up} 20x10 {kind}]", Describe(line));
        // The layout bounds stay at 85 even when the glyphs are drawn 7 higher.
        Assert.Equal(new(100, 85, 20, 10), line[0].LayoutBounds);
        // The closing bracket is trimmed, which leaves open whether the last glyph shown bears the
        // range's end when the true last one is hidden.
        Assert.Equal(
            $"[100,{85 + up} 10x10 {kind}; 110,{85 + up} 10x10 {kind}", Describe(index.GetGlyphFragments(0, 3, RangeHeight.LineBox, false)).TrimEnd(']'));
    }

    [Fact]
    public void Characters_of_several_glyphs_are_one_piece()
    {
        index.Retain(exactGlyphs: false);
        Show("abcd");
        var glyphs = text.Buffers!.positionedGlyphs.Span;
        // Two glyphs now share cluster 0 and two share cluster 2. A piece reaches to where the
        // next cluster begins, so the first covers 0 to 2 and the second 2 to 4.
        glyphs[1].cluster = 0;
        glyphs[3].cluster = 2;
        text.SetDirty(GlyphoraDirty.Mesh);
        text.Commit();
        var pieces = index.GetGlyphFragments(0, 4, RangeHeight.LineBox, false);
        Assert.Equal("[100,85 20x10 Identity; 120,85 20x10 Identity]", Describe(pieces));
        Assert.Equal((0, 2, 2, 4), (pieces[0].ClusterStart, pieces[0].ClusterEnd, pieces[1].ClusterStart, pieces[1].ClusterEnd));
        Assert.True(pieces[1].RangeEndOnRight);
    }

    [Fact]
    public void Glyphs_are_told_one_by_one_only_to_who_asked_for_it()
    {
        index.Retain(exactGlyphs: false);
        Show("ab|c", (2, new(1, 1)));
        Assert.Throws<InvalidOperationException>(() => { index.GetVisualGlyphs(0, 3); });

        // Clears what Show left dirty, so that the flag seen next comes from Retain alone. The
        // mesh made before did not report its unmoved glyphs, so the question is still refused
        // until a new one is made.
        text.TakeDirty();
        index.Retain(exactGlyphs: true);
        Assert.Equal(GlyphoraDirty.Mesh, text.CurrentDirtyFlags);
        Assert.Throws<InvalidOperationException>(() => { index.GetVisualGlyphs(0, 3); });
        var version = index.Version;
        Show("ab|c", (2, new(1, 1)));
        Assert.Equal(version + 1, index.Version);
        // An end past the text is allowed and gives what there is, b and c. The c lies in the
        // second line at 100, 65 and was moved by 1, 1.
        var glyphs = index.GetVisualGlyphs(1, 9);
        Assert.Equal((2, 1, 0, new Vector2(101, 66)), (glyphs.Length, glyphs[1].LineIndex, glyphs[0].LineIndex, glyphs[1].Face.bottomLeft));

        // The two kinds are counted apart: giving back the exact one stops the reports of unmoved
        // glyphs, and the listeners go only with the last plain one. A release without a matching
        // Retain throws.
        index.Release(exactGlyphs: true);
        Assert.False(generator.captureIdentityGlyphGeometry);
        Assert.Throws<InvalidOperationException>(() => index.Release(exactGlyphs: true));
        index.Release(exactGlyphs: false);
        Assert.Null(generator.onGlyphComplete);
        Assert.Throws<InvalidOperationException>(() => index.Release(exactGlyphs: false));

        index.Retain(exactGlyphs: false);
        // Taking the generator away removes the listeners although the index is still retained,
        // and ranges then have no pieces.
        text.UseGenerator(null);
        Assert.Null(generator.onGlyphComplete);
        Assert.True(index.GetLineFragments(0, 3, RangeHeight.LineBox, false).IsEmpty);
        index.Dispose();
        // What was retained before may still be released after Dispose, but nothing new can be
        // retained.
        index.Release(exactGlyphs: false);
        Assert.Throws<ObjectDisposedException>(() => index.Retain(exactGlyphs: false));
    }
}
