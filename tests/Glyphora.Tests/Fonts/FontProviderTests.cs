/*
 * Tests how GlyphoraFontProvider picks a font for characters, weights, slants and languages, and
 * how fonts and stacks report changes, normalize their size and drop unused variable instances.
 * Most tests build families with Stack, hand them to a provider beside an optional primary font,
 * and compare the runtime font that comes back, by reference, with the one expected. Weight and
 * Slant build the requests and Resolve carries them through the provider. SystemFont.Disabled and
 * the variation registry are static, so they outlive a single test and are set back by the code
 * that changes them.
 */
namespace Halvane.Tests;

public sealed class FontProviderTests : IDisposable
{
    const int NoGlyph = 0x4E00;

    /// <summary>
    /// xUnit creates a new instance of the class for each test, so these fonts are loaded afresh
    /// and a test may change their spacing or scale without disturbing another.
    /// </summary>
    readonly GlyphoraFont regular = Load(TestFonts.Regular), bold = Load(TestFonts.Bold), variable = Load(TestFonts.Variable);

    // What a computer has must not change the answers.
    public FontProviderTests() => SystemFont.Disabled = true;
    public void Dispose() => SystemFont.Disabled = false;

    /// <summary>
    /// The result is asserted by the null-forgiving operator only, because CreateFontAsset answers
    /// null for data it can't use.
    /// </summary>
    static GlyphoraFont Load(string path)
    {
        var font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(path))!;
        font.Name = Path.GetFileNameWithoutExtension(path);
        return font;
    }

    static GlyphoraFontStack Stack(params FontFamily[] families)
    {
        var stack = new GlyphoraFontStack { Name = "Stack" };
        stack.Enable();
        foreach (var family in families) stack.Families.Add(family);
        return stack;
    }

    /// <summary>
    /// Asks for a weight and no slant. Real allows another face or an axis to supply it, synthetic
    /// allows thickened strokes, and with both on the real one is preferred.
    /// </summary>
    static FontFaceRequest Weight(int weight, bool real = true, bool synthetic = true) =>
        new(weight, true, false, real, false, synthetic, false, default, false);
    static FontFaceRequest Slant(bool real, bool synthetic) => new(0, false, true, false, real, false, synthetic, default, false);

    /// <summary>
    /// Resolves a sequence of a single character with no language, and fails the test at once if
    /// the provider finds nothing, so callers can use the instance without checking it.
    /// </summary>
    static ResolvedFontInstance Resolve(GlyphoraFontProvider provider, in FontFaceRequest request, int character = 'a')
    {
        Assert.True(provider.ResolveSequence([character], LanguageRegistry.Unset, 0, request, out var instance));
        return instance;
    }

    [Fact]
    public void A_weight_comes_from_another_face_else_from_an_axis_else_from_thicker_strokes()
    {
        using var family = new GlyphoraFontProvider(null, Stack(new FontFamily("Sans", regular, [bold])));
        Assert.Same(regular.Runtime, Resolve(family, default).font);
        // The family lists bold as a further face, so 700 is met by that font itself and the
        // effective weight is the full 700.
        var real = Resolve(family, Weight(700));
        Assert.Same(bold.Runtime, real.font);
        Assert.Equal((FontStyleRealization.RealWeight, 700), (real.realization, real.effectiveWeight));

        using var axes = new GlyphoraFontProvider(variable, null);
        // No stack here, only a variable font. 650 lies between the ends of its weight axis, so an
        // instance is made at exactly that weight.
        var instance = Resolve(axes, Weight(650));
        Assert.Equal((FontStyleRealization.RealWeight, 650, true), (instance.realization, instance.effectiveWeight, instance.IsVariableInstance));
        // Instances get ids below the emoji font's, and GetFont must still lead from such an id to
        // the font they were made from.
        Assert.True(instance.fontId < EmojiFont.FontId);
        Assert.Same(variable.Runtime, axes.GetFont(instance.fontId));
        // The id belongs to the weight and not to the character: 'b' at 650 shares it, while 660
        // needs another.
        Assert.Equal(instance.fontId, Resolve(axes, Weight(650), 'b').fontId);
        Assert.NotEqual(instance.fontId, Resolve(axes, Weight(660)).fontId);

        using var alone = new GlyphoraFontProvider(regular, null);
        var thick = Resolve(alone, Weight(700));
        // The effective weight stays 400 because the outlines are still those of the regular face;
        // the missing 300 is left to the stroke thickening.
        Assert.Equal((FontStyleRealization.SyntheticWeight, 400), (thick.realization, thick.effectiveWeight));
        // With synthesis forbidden and no bolder face or axis, the request still resolves, but to
        // the plain font.
        Assert.Equal(FontStyleRealization.None, Resolve(alone, Weight(700, synthetic: false)).realization);
        Assert.Equal(FontStyleRealization.SyntheticSlant, Resolve(alone, Slant(real: true, synthetic: true)).realization);
    }

    [Fact]
    public void Characters_fall_back_through_the_families_and_their_stacks()
    {
        // This font has no 'a', which is what pushes the search on into the next stack.
        var symbols = GlyphoraFont.CreateFontAsset(PaintedFont.WithCharacters(File.ReadAllBytes(TestFonts.Bold)))!;
        var next = Stack(new FontFamily("Next", regular));
        var stack = Stack(new FontFamily("Empty", symbols));
        stack.FallbackStack = next;
        using var provider = new GlyphoraFontProvider(null, stack);
        Assert.Same(symbols.Runtime, provider.PrimaryFont);
        Assert.Same(regular.Runtime, provider.GetFont(provider.FindFontForCodepoint('a')));
        // Family indices run on across stacks: "Empty" is 0 in the first stack, so "Next" in the
        // fallback stack is 1.
        Assert.Equal(1, provider.GetFamilyIndex(provider.FindFontForCodepoint('a')));
        // When no family has the character the primary font is given, so a caller gets a usable id
        // even then.
        Assert.Equal(provider.PrimaryFontId, provider.FindFontForCodepoint(NoGlyph));
        Assert.Equal(GlyphoraFontProvider.GetFontId(regular), provider.TryGetFontIdByFamilyName("Next"));
        // Names are compared with their case, and 0 stands for no match.
        Assert.Equal(0, provider.TryGetFontIdByFamilyName("next"));
        // stack already leads to next, so this assignment would close a loop and a search could
        // run forever. The setter throws before it stores anything, as the null below shows.
        Assert.Contains("points back to itself", Assert.Throws<InvalidOperationException>(() => next.FallbackStack = stack).Message);
        Assert.Null(next.FallbackStack);
    }

    [Theory]
    [InlineData("cafe\u0301", "café", 1)]
    [InlineData("cafo\u0301", "cafó", 2)]
    public void An_accent_of_its_own_leaves_its_letter_in_a_font_that_has_both_in_one(string apart, string composed, int runs)
    {
        // A font with just the letters a, c, e, f, o and é. It has é, so e and the accent can stay
        // in it as one glyph, but neither ó nor an accent alone, so the second text needs the
        // fallback font and splits into two runs.
        var few = GlyphoraFont.CreateFontAsset(PaintedFont.WithCharacters(
            File.ReadAllBytes(TestFonts.Bold), [.. "acefoé".Select(letter => ((uint)letter, (ushort)bold.GetGlyphIndexForUnicode(letter)))]))!;
        using var provider = new GlyphoraFontProvider(few, Stack(new FontFamily("Next", regular)));
        using var text = new LaidText();
        text.processor.SetFontProvider(provider);
        Assert.Equal(runs, text.Lay(apart).buffers.shapedRuns.count);
        // Only the unsplit text can be compared as one run: it must give the very glyphs that the
        // composed spelling gives.
        if (runs == 1) Assert.Equal(text.GlyphsOf(0).Select(glyph => glyph.glyphId), text.Lay(composed).GlyphsOf(0).Select(glyph => glyph.glyphId));
    }

    [Fact]
    public void A_font_that_does_not_say_how_high_its_letters_are_is_measured()
    {
        var data = File.ReadAllBytes(TestFonts.Regular);
        // The first match is the entry in the table directory at the head of the file. An entry
        // holds the tag, a checksum and then the table's offset, 4 bytes each and big-endian,
        // hence the read at 8.
        var record = data.AsSpan().IndexOf("OS/2"u8);
        var table = System.Buffers.Binary.BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(record + 8));
        data.AsSpan(table + 86, 4).Clear(); // both heights, which older tables don't have
        var face = GlyphoraFont.CreateFontAsset(data)!.FaceInfo;
        // Measured heights may differ a little from the declared ones, so the comparison has a
        // tolerance in font units, wider for the small letters.
        Assert.Equal(regular.FaceInfo.capLine, face.capLine, 5f);
        Assert.Equal(regular.FaceInfo.meanLine, face.meanLine, 40f);
    }

    [Fact]
    public void A_file_whose_letters_cannot_be_told_apart_is_no_font()
    {
        var data = File.ReadAllBytes(TestFonts.Regular);
        // Renaming the tag in the table directory hides the character map while the rest of the
        // file stays as it was. Creation then answers null and does not throw.
        data[data.AsSpan().IndexOf("cmap"u8)] = (byte)'x';
        Assert.Null(GlyphoraFont.CreateFontAsset(data));
    }

    [Fact]
    public void A_text_that_prefers_a_language_gets_the_family_for_it()
    {
        // Both fonts have the letter, so the order of the families decides when no language is
        // given, and the preferred language overrides that order.
        var stack = Stack(new FontFamily("Any", regular), new FontFamily("Greek", bold, preferredLanguage: "el"));
        using var provider = new GlyphoraFontProvider(null, stack);
        var greek = LanguageRegistry.Register("el");
        Assert.Same(bold.Runtime, provider.GetFont(provider.FindFontForCodepoint('α', greek)));
        Assert.Same(regular.Runtime, provider.GetFont(provider.FindFontForCodepoint('α')));
    }

    [Fact]
    public void A_change_of_a_font_reaches_whoever_listens_to_a_stack_above_it()
    {
        var stack = Stack(new FontFamily("Top", regular));
        stack.FallbackStack = Stack(new FontFamily("Below", bold));
        var changes = 0;
        stack.Changed += (IStateChangeSource _, in StateChange _) => changes++;
        bold.SpacingOffset = 3;
        Assert.Equal(1, changes);
        // Taking the stack away is itself a change and brings the count to 2. The next change of
        // bold must add nothing, because the listener's stack no longer leads to it.
        stack.FallbackStack = null;
        bold.SpacingOffset = 4;
        Assert.Equal(2, changes);
    }

    [Fact]
    public void Instances_that_no_text_uses_any_more_are_dropped_when_there_are_too_many()
    {
        var capacity = GlyphoraFontProvider.InactiveVariationCapacity;
        // The registry is shared by all providers, so leftovers are trimmed first and the counts
        // below are measured against what remains.
        GlyphoraFontProvider.TrimUnusedVariations();
        var before = GlyphoraFontProvider.VariationMemoryStats;
        using (var provider = new GlyphoraFontProvider(variable, null))
        {
            // A pass gathers the instances in use: ten weights, so ten more are active when it
            // ends.
            using (provider.BeginVariationPass())
                for (var weight = 501; weight <= 510; weight++) Resolve(provider, Weight(weight));
            Assert.Equal(before.ActiveRegistrationCount + 10, GlyphoraFontProvider.VariationMemoryStats.ActiveRegistrationCount);
            // The next pass uses only 501, which leaves the other nine registered but inactive.
            using (provider.BeginVariationPass()) Resolve(provider, Weight(501));
            Assert.Equal(before.ActiveRegistrationCount + 1, GlyphoraFontProvider.VariationMemoryStats.ActiveRegistrationCount);
            // Lowering the capacity trims at once: 1 active and 3 inactive instances stay, 4 in
            // all, and six are dropped.
            GlyphoraFontProvider.InactiveVariationCapacity = 3;
            Assert.Equal(before.RegistrationCount + 4, GlyphoraFontProvider.VariationMemoryStats.RegistrationCount);
        }
        GlyphoraFontProvider.InactiveVariationCapacity = capacity;
    }

    [Fact]
    public void A_font_with_a_style_of_its_own_lends_it_to_the_fonts_that_stand_in()
    {
        // Without a style of its own the font hands the fallback back untouched, so no wrapper is
        // made.
        Assert.Same(bold.Runtime, regular.Runtime!.GetStyledFallback(bold.Runtime));
        regular.SpacingOffset = 9;
        regular.FontScale = 2;
        var fallback = regular.Runtime!.GetStyledFallback(bold.Runtime)!;
        Assert.NotSame(bold.Runtime, fallback);
        // The styled wrapper is kept and reused for the same pair. It takes spacing and scale from
        // regular but its face from bold.
        Assert.Same(fallback, regular.Runtime.GetStyledFallback(bold.Runtime));
        Assert.Equal((9, 2, "Bold"), (fallback.SpacingOffset, fallback.FontScale, fallback.FaceInfo.styleName));
        // The wrapper follows later changes, so whoever holds it needn't ask for it again.
        regular.SpacingOffset = 1;
        Assert.Equal(1, fallback.SpacingOffset);
    }

    [Fact]
    public void Fonts_are_brought_to_one_letter_height()
    {
        using var provider = new GlyphoraFontProvider(regular, Stack(new FontFamily("Bold", bold)), normalizeMetric: FontNormalizeMetric.CapHeight, normalizeTarget: 0.5f);
        var scale = provider.GetNormalizationScale(bold.Runtime);
        // Capital height over em size, times the scale, must hit the target: with a ratio of 1462
        // / 2048 = 0.714 the scale would be about 0.7.
        Assert.Equal(0.5f, scale * bold.FaceInfo.capLine / bold.UnitsPerEm, 4);
        // A target of 0 makes the primary font the measure: it keeps scale 1 and the others are
        // scaled until their small letters match its own.
        provider.SetNormalization(FontNormalizeMetric.XHeight, 0);
        Assert.Equal(1, provider.GetNormalizationScale(regular.Runtime));
        Assert.Equal(
            provider.NormalizeRatio(regular.Runtime!), provider.GetNormalizationScale(bold.Runtime) * provider.NormalizeRatio(bold.Runtime!), 4);
    }

    /// <summary>
    /// A lower score wins, and distance alone doesn't decide. Below 400 lighter weights come first,
    /// so 300 takes 200 before 350. Above 500 heavier ones do. From 400 to 500 the search goes up
    /// to 500 first, so 450 takes 500 before 400 although both are 50 away.
    /// </summary>
    [Theory]
    [InlineData(300, 200, 350)]
    [InlineData(400, 500, 300)]
    [InlineData(450, 500, 400)]
    [InlineData(500, 400, 600)]
    [InlineData(700, 900, 600)]
    public void The_next_best_weight_is_that_which_browsers_take(int wanted, int better, int worse) =>
        Assert.True(FontStyleEncoding.CssWeightMatchScore(better, wanted) < FontStyleEncoding.CssWeightMatchScore(worse, wanted));

    [Fact]
    public void A_font_that_stands_beside_its_family_has_the_other_faces_of_it()
    {
        // The primary font is given on its own but is also the main face of "Sans". Weight 700
        // must come from that family's bold, although the variable font in "Other" stands earlier
        // in the stack.
        using var both = new GlyphoraFontProvider(regular, Stack(new FontFamily("Other", variable), new FontFamily("Sans", regular, [bold])));
        Assert.Same(regular.Runtime, both.PrimaryFont);
        Assert.Same(bold.Runtime, Resolve(both, Weight(700)).font);
    }
}
