/*
 * Checks how Shaper turns code points into glyphs, how WordShapeCache keeps shaped words, and how
 * long cached fonts live. The Shape helper runs a text either at once or word by word, and many
 * tests compare the two. Since a word is taken into the cache on its second sighting, those tests
 * go through their texts three times: shaped only, then stored, then served. The caches are static
 * and outlive a test, while the output buffer belongs to one instance.
 */
namespace Halvane.Tests;

public sealed class ShaperTests
{
    static readonly GlyphoraFont s_font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Regular))!;

    /// <summary>
    /// Reused by each call of Shape on this instance, so two threads may not share an instance.
    /// </summary>
    PooledBuffer<ShapedGlyph> output;

    static int[] CodePoints(string text) => [.. text.EnumerateRunes().Select(rune => rune.Value)];

    /// <summary>Shapes a whole text in the context of itself, word by word or at once.</summary>
    (ShapedGlyph[] Glyphs, float Advance) Shape(
        GlyphoraFontProvider provider, string text, bool byWords, HB.hb_variation_t[]? variations = null, byte[]? featureIds = null, params HB.hb_feature_t[] features)
    {
        var cp = CodePoints(text);
        var scale = Shaper.ComputeShapeParams(provider, provider.PrimaryFontId, out var spacing, out var bold);
        // The buffer has to be emptied first, otherwise the returned count wouldn't equal the
        // count of the buffer.
        output.FakeClear();
        float advance;
        var count = byWords
            ? Shaper.ShapeWordCachedRun(ref output, cp, 0, cp.Length, 0, cp.Length, provider, provider.PrimaryFontId, UnicodeScript.Latin,
                TextDirection.LeftToRight, scale, spacing, bold, 0, variations, featureIds, features, features.Length, out advance)
            : Shaper.ShapeInto(ref output, cp, 0, cp.Length, provider, provider.PrimaryFontId, UnicodeScript.Latin,
                TextDirection.LeftToRight, scale, spacing, bold, out advance, variations, features);
        Assert.Equal(count, output.count);
        // Copied out, because the next call writes over the buffer. Tests hold on to one result
        // while they shape another.
        return (output.Span.ToArray(), advance);
    }

    [Fact]
    public void Words_put_together_from_the_cache_equal_the_run_shaped_at_once()
    {
        // Without this, words left by another test could be served already on the first sighting,
        // and the uncached way would go untested.
        WordShapeCache.Clear();
        using var provider = new GlyphoraFontProvider(s_font, null);
        // These cover kerning across words, ligatures, double and lone spaces, combining and
        // invisible characters, and words repeated within one text. The hyphenated compound has 38
        // characters, more than the 32 the cache accepts.
        string[] texts =
        [
            "To be, or not to be, that is the question.", "AVAVA To. V, ffi  office Ty", "x", " ", "T\u0301he e\u0301clair\u200Ds soft\u00ADhyphen",
            "question. question. T T To To be", "A thirty-three-letter-long-compound-word stays out of it",
        ];
        foreach (var text in texts)
        {
            var (expected, advance) = Shape(provider, text, byWords: false);
            for (var sighting = 1; sighting <= 3; sighting++)
            {
                var (glyphs, total) = Shape(provider, text, byWords: true);
                Assert.Equal(expected, glyphs);
                Assert.Equal(advance, total, 0.01f);
            }
        }
    }

    /// <summary>
    /// Compares glyph ids only. Tabs and control characters look like a space and the non-breaking
    /// hyphen like a hyphen, while U+20E3 gets no lookalike and gives the same glyph as a
    /// private-use character.
    /// </summary>
    [Theory]
    [InlineData("a\tb", "a b")]
    [InlineData("a\u0001b", "a b")]
    [InlineData("a\u0092b", "a b")]
    [InlineData("e\u2011mail", "e-mail")]
    [InlineData("1\u20E3", "1\uE000")]
    public void What_no_font_has_is_drawn_as_what_looks_the_same(string text, string same)
    {
        using var provider = new GlyphoraFontProvider(s_font, null);
        Assert.Equal(Ids(same), Ids(text));

        IEnumerable<int> Ids(string shown) => Shape(provider, shown, byWords: false).Glyphs.Select(glyph => glyph.glyphId);
    }

    static GlyphoraFont WithKernedSpaces()
    {
        // The ids come from the plain font. They fit the kerned one because it is made from the
        // same file.
        uint Glyph(int character) => Shaper.GetGlyphIndex(s_font.Runtime, character);
        return GlyphoraFont.CreateFontAsset(PaintedFont.WithKerning(
            File.ReadAllBytes(TestFonts.Regular), (Glyph(' '), Glyph('T'), -200), (Glyph('o'), Glyph(' '), 300)))!;
    }

    [Fact]
    public void A_word_that_began_a_line_keeps_its_distance_to_a_space()
    {
        using var provider = new GlyphoraFontProvider(WithKernedSpaces(), null);
        string[] texts = ["To", "To be", "at To", "at To be", "be at"];
        var expected = texts.Select(text => Shape(provider, text, byWords: false).Glyphs).ToArray();
        // Makes sure that the font can show the problem at all: the T has another advance at the
        // start of "To" than after the space in "at To". A cached "To" from the start of a line
        // must therefore not serve after a space.
        Assert.NotEqual(expected[0][0].advanceX, expected[2][3].advanceX);
        for (var sighting = 1; sighting <= 3; sighting++)
            Assert.All(texts.Index(), text => Assert.Equal(expected[text.Index], Shape(provider, text.Item, byWords: true).Glyphs));
    }

    [Fact]
    public void A_space_without_kerning_leaves_the_word_before_it_as_it_is_elsewhere()
    {
        using var provider = new GlyphoraFontProvider(WithKernedSpaces(), null);
        var kerned = Shape(provider, "To be", byWords: false).Glyphs;
        for (var sighting = 1; sighting <= 3; sighting++)
        {
            // Kerning is switched off for the space alone, at 2 to 3, and the feature ids mark the
            // same place. Three rounds get these words into the cache, and the ordinary "To be"
            // below must still come out kerned.
            Assert.NotEqual(kerned, Shape(provider, "To be", byWords: true, null, [0, 0, 1, 0, 0], new HB.hb_feature_t(HB.MakeTag('k', 'e', 'r', 'n'), 0, 2, 3)).Glyphs);
            Shape(provider, "at be", byWords: true);
        }
        Assert.Equal(kerned, Shape(provider, "To be", byWords: true).Glyphs);
    }

    [Fact]
    public void A_font_s_own_measures_reach_its_glyphs()
    {
        // A font of its own, since the test changes its measures and s_font is shared by the other
        // tests.
        var font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Regular))!;
        using var provider = new GlyphoraFontProvider(font, null, 2048);
        var plain = Shape(provider, "a b\u0301", byWords: false).Glyphs;
        font.SpacingOffset = 10;
        font.SpaceAdvance = 500;
        font.FontScale = 2;
        var tuned = Shape(provider, "a b\u0301", byWords: false).Glyphs;

        Assert.Equal((plain[0].advanceX + 10) * 2, tuned[0].advanceX);
        // The set width of 500 is doubled by the scale to 1000. With the offset of 10 added it
        // would be 1020, so the offset doesn't apply to a space with a set width.
        Assert.Equal(1000, tuned[1].advanceX);
        Assert.Equal(0, tuned[3].advanceX); // a mark takes no room and gets none
    }

    [Fact]
    public void A_cluster_that_starts_invisibly_belongs_to_its_first_visible_character()
    {
        RawShapedGlyph[] raw = [new() { glyphId = 1, cluster = 0, xAdvance = 5 }, new() { glyphId = 2, cluster = 3, xAdvance = 5 }];
        // The first glyph's cluster begins with two invisible characters, so it moves on to the
        // "a" at 2 and, with the offset of 10, becomes 12. The second has nothing visible behind
        // it and stays at 3, which gives 13.
        Shaper.ApplyReadback(raw, ref output, [0x200D, 0xAD, 'a', 0x200D, 0x200D], 5, 1, 0, 0, null, 10, out var advance);
        Assert.Equal((12, 13, 10f), (output.data[0].cluster, output.data[1].cluster, advance));
    }

    [Fact]
    public void Glyph_questions_are_answered_in_font_units_and_sizes()
    {
        var font = s_font.Runtime!;
        Assert.True(Shaper.TryGetGlyphInfo(font, 'o', 100, out var glyph, out var advance));
        // The "o" is 1232 units wide in an em of 2048, so at size 100 it takes 60.15625.
        Assert.Equal(1232 * 100 / 2048f, advance);
        Assert.True(Shaper.TryGetGlyphInk(font, glyph, out var ink));
        Assert.Equal(1116, ink.yBearing);
        // A space has a glyph but no ink, and this is reported as false and not as an empty box.
        Assert.False(Shaper.TryGetGlyphInk(font, Shaper.GetGlyphIndex(font, ' '), out _));
        Assert.Equal(0u, Shaper.GetGlyphIndex(font, 0x4E00));
        Assert.Equal(Shaper.GetGlyphIndex(font, '-'), font.GetGlyphIndexForUnicode(0x2011));
        Assert.Null(Shaper.GetVariableAxisInfos(font));
        Assert.False(Shaper.HasSmcpFeature(font));
        Assert.True(Shaper.HasSupsForCodepoint(font, '2'));
        Assert.False(Shaper.HasSupsForCodepoint(font, '?'));
    }

    [Fact]
    public void A_retired_entry_serves_its_last_user_and_a_new_one_takes_its_place()
    {
        var font = new GlyphoraFont.Core(File.ReadAllBytes(TestFonts.Regular), default, 2048);
        Assert.True(Shaper.TryAcquireCoreCache(font, out var old, out var lease));
        var instance = old.AcquireSubFont(lease, -2, null);
        // Retires the entry but doesn't free it. It takes no new users, while the lease and the
        // instance made from it keep it alive and the instance still answers.
        Shaper.ClearCache(font);
        Assert.False(old.IsValid || old.IsDestroyed || old.TryAcquire(out _));
        Assert.Equal(1232, HB.GetGlyphAdvance(instance.Pointer, GlyphOf('o')));

        Assert.True(Shaper.TryAcquireCoreCache(font, out var fresh, out var other));
        Assert.NotSame(old, fresh);
        // A lease is good only for the entry it came from.
        Assert.Throws<InvalidOperationException>(() => fresh.AcquireSubFont(lease, -2, null));
        instance.Dispose();
        lease.Dispose();
        // The old entry goes with the last of its users, here the lease, after the instance was
        // given back. The fresh one is still held by the cache and so also needs its font
        // disposed.
        Assert.True(old.IsDestroyed);
        other.Dispose();
        font.Dispose();
        Assert.True(fresh.IsDestroyed);

        static uint GlyphOf(int character) => Shaper.GetGlyphIndex(s_font.Runtime, character);
    }

    [Fact]
    public async Task Fonts_may_be_cleared_while_other_threads_shape()
    {
        using var provider = new GlyphoraFontProvider(s_font, null);
        var expected = Shape(provider, "Shape me while I am gone", byWords: false).Glyphs;
        var shaping = Task.WhenAll(Enumerable.Range(0, 4).Select(_ => Task.Run(() =>
        {
            // Each task needs its own instance for the output buffer. Only the font caches are
            // shared, and those are what the loop below keeps clearing.
            var own = new ShaperTests();
            for (var i = 0; i < 300; i++) Assert.Equal(expected, own.Shape(provider, "Shape me while I am gone", byWords: false).Glyphs);
        })));
        while (!shaping.IsCompleted) Shaper.ClearAllCaches();
        // Brings up the failures of the tasks, which would otherwise go unnoticed.
        await shaping;
    }

    [Fact]
    public void The_word_cache_takes_a_word_on_its_second_sighting()
    {
        Assert.Equal((false, true, false), (WordShapeCache.IsCacheableLength(0), WordShapeCache.IsCacheableLength(32), WordShapeCache.IsCacheableLength(33)));
        // Two words that want the same place don't keep each other out.
        const long key = 0x123456789, other = key + (1L << 32);
        Assert.Equal([false, false, true, true], new[] { key, other, key, other }.Select(WordShapeCache.Admit));
        // Nor do those that were seen once before.
        var random = new Random(1);
        for (var i = 0; i < 100_000; i++) WordShapeCache.Admit(random.NextInt64());
        // After 100,000 keys that were seen once, 100 new ones must still be refused first and
        // admitted second. A filter filled up by the others would admit them at once. The fixed
        // seed makes each run the same.
        for (var i = 0; i < 100; i++) Assert.Equal((false, true), (WordShapeCache.Admit(i + 1), WordShapeCache.Admit(i + 1)));
    }
}
