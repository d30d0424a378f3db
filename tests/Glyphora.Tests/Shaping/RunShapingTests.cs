/*
 * Follows text from code points to runs and from runs to placed glyphs. Itemize gathers scripts,
 * direction levels and grapheme breaks and cuts the runs, which the tests hand to the shaper's
 * Runs. Clusters and ranges are indexes into the code point array, so the expected numbers can be
 * counted off the text. The fonts and the shaper share one set of buffers, and this is where
 * Append puts its results.
 */
namespace Halvane.Tests;

public sealed class RunShapingTests : IDisposable
{
    const string Shalom = "\u05E9\u05DC\u05D5\u05DD";

    static readonly GlyphoraFont s_font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Regular))!;

    readonly GlyphoraFontProvider provider = new(s_font, null);
    readonly GlyphoraBuffers buffers = new();
    readonly CharacterFonts fonts;
    readonly ParagraphShaper shaper;

    public RunShapingTests()
    {
        // The Unicode data comes first, because Itemize and Graphemes read its provider.
        UnicodeData.EnsureInitialized();
        fonts = new(buffers) { Provider = provider };
        shaper = new(buffers, fonts);
    }

    public void Dispose() => provider.Dispose();

    static int[] CodePoints(string text) => [.. text.EnumerateRunes().Select(rune => rune.Value)];

    TextRun[] Itemize(int[] cp, byte[]? hidden = null)
    {
        var scripts = new UnicodeScript[cp.Length];
        new ScriptAnalyzer(UnicodeData.Provider).Analyze(cp, scripts);
        var levels = new BidiEngine().Process(cp, BidiParagraphDirection.Auto).levels;
        PooledBuffer<TextRun> runs = default;
        new RunItemizer { Fonts = fonts, Codepoints = cp, Levels = levels, Scripts = scripts, GraphemeBreaks = Graphemes(cp), Hidden = hidden }
            .Itemize(0, cp.Length, ref runs);
        return runs.Span.ToArray();
    }

    static bool[] Graphemes(int[] cp) => new GraphemeBreaker(UnicodeData.Provider).GetBreakOpportunities(cp);

    [Fact]
    public void Text_is_cut_where_script_direction_or_visibility_changes()
    {
        // Counted in code points, the bracket is 0, "abc" 1 to 3, the comma 4, the Hebrew word 6
        // to 9, the Delta 10 and the line break 13. The collapsed "c" and the break belong to no
        // run. The revealed comma shares a run with the space after it, so that bit alone cuts
        // nothing. The bracket takes the script that follows it and the digits the one before
        // them.
        var text = CodePoints($"(abc, {Shalom}\u0394 1\n2");
        var hidden = new byte[text.Length];
        hidden[3] = HiddenClusterBits.Collapse;
        hidden[4] = HiddenClusterBits.Reveal;
        Assert.Equal(
            [(0, 3, UnicodeScript.Latin), (4, 2, UnicodeScript.Latin), (6, 4, UnicodeScript.Hebrew), (10, 3, UnicodeScript.Greek), (14, 1, UnicodeScript.Greek)],
            Itemize(text, hidden).Select(run => (run.range.start, run.range.length, run.script)));
    }

    [Fact]
    public void Each_run_is_shaped_in_its_direction_and_placed_in_the_text()
    {
        var cp = CodePoints($"To {Shalom} a\u0301");
        PooledBuffer<ShapedRun> runs = default;
        PooledBuffer<ShapedGlyph> glyphs = default;
        shaper.Runs.Shape(Itemize(cp), cp, 0, cp.Length, Graphemes(cp), [], null, ref runs, ref glyphs);

        Assert.Equal([(0, 3), (3, 4), (7, 1), (8, 2)], runs.Span.ToArray().Select(run => (run.range.start, run.range.length)));
        // The Hebrew run lists its clusters backwards, 6 to 3, since its glyphs are in drawing
        // order. The "a" and its accent come out as one glyph at cluster 8, which makes nine
        // glyphs for ten code points.
        Assert.Equal([0, 1, 2, 6, 5, 4, 3, 7, 8], glyphs.Span.ToArray().Select(glyph => glyph.cluster));
        Assert.Equal(glyphs.Span.ToArray().Sum(glyph => glyph.advanceX), runs.Span.ToArray().Sum(run => run.width), 0.01f);

        shaper.Append(new ShapePayload(runs.data, runs.count, glyphs.data, glyphs.count), 100);
        // Appending the same payload twice shows both shifts. The last run starts at 8 in its
        // paragraph and so at 208 in the text, and its first glyph moves up by all the glyphs of
        // the first payload.
        shaper.Append(new ShapePayload(runs.data, runs.count, glyphs.data, glyphs.count), 200);
        var last = buffers.shapedRuns.Span[^1];
        Assert.Equal((208, glyphs.count + runs.Span[^1].glyphStart), (last.range.start, last.glyphStart));
        Assert.Equal(208, buffers.shapedGlyphs.Span[^1].cluster);
    }

    [Fact]
    public void Features_apply_to_their_characters_only()
    {
        var cp = CodePoints("office office");
        var noLigatures = FontFeatureRegistry.Register("liga=0");
        // The feature starts at 7, the second "office". The first keeps its ligature, so clusters
        // 2 and 3 are missing, while in the second each letter has its own glyph.
        byte[] features = [.. cp.Select((_, i) => i > 6 ? noLigatures : (byte)0)];
        PooledBuffer<ShapedRun> runs = default;
        PooledBuffer<ShapedGlyph> glyphs = default;
        shaper.Runs.Shape(Itemize(cp), cp, 0, cp.Length, Graphemes(cp), [], features, ref runs, ref glyphs);
        Assert.Equal([0, 1, 4, 5, 6, 7, 8, 9, 10, 11, 12], glyphs.Span.ToArray().Select(glyph => glyph.cluster));
    }

    [Fact]
    public void Text_by_itself_comes_in_the_order_it_is_drawn()
    {
        PooledBuffer<ShapedGlyph> glyphs = default;
        PooledBuffer<int> fonts = default;
        shaper.Runs.ShapeIsolated(CodePoints($"{Shalom}12"), 0.5f, ref glyphs, ref fonts, out var width);
        // The text begins in Hebrew and so runs from right to left. The digits 4 and 5 are drawn
        // leftmost but keep their own order, and the Hebrew letters follow from last to first.
        // There is one font entry for each glyph.
        Assert.Equal([4, 5, 3, 2, 1, 0], glyphs.Span.ToArray().Select(glyph => glyph.cluster));
        Assert.Equal(6, fonts.count);
        Assert.Equal(glyphs.Span.ToArray().Sum(glyph => glyph.advanceX), width, 0.01f);
    }

    [Fact]
    public void Only_collapsed_characters_change_the_key_of_a_paragraph()
    {
        byte[] Hidden(params int[] at)
        {
            var flags = new byte[8];
            foreach (var i in at) flags[i] = HiddenClusterBits.Collapse;
            return flags;
        }
        // None of these flags is the collapsing one, so the key comes back as it went in.
        var plain = ParagraphShaper.CombineCollapsed(7, [1, 4, 8, 16, 32, 64, 0, 0], 0, 8);
        Assert.Equal(7ul, plain);
        Assert.NotEqual(ParagraphShaper.CombineCollapsed(7, Hidden(1, 3), 0, 8), ParagraphShaper.CombineCollapsed(7, Hidden(1, 4), 0, 8));
        // Positions count from the start of the paragraph: 1 in the range from 0 and 5 in the
        // range from 4 are both the second character. A paragraph thus keeps its key when text
        // before it moves it.
        Assert.Equal(ParagraphShaper.CombineCollapsed(7, Hidden(1), 0, 4), ParagraphShaper.CombineCollapsed(7, Hidden(5), 4, 8));
    }
}
