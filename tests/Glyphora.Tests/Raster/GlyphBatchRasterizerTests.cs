/*
 * Checks the path from laid-out text to glyphs in the atlas. Write fills the shared buffers with
 * positioned glyphs, and a frame then calls BeginCollection, Collect, Run and Commit in that
 * order: gather what the text needs, rasterize it, and take references on what arrived. The
 * rasterizer is static and keeps its collection between calls, so each pass has to begin with
 * BeginCollection. The provider turns the font ids in the buffers into fonts, which is why every
 * font or variation a test uses is registered with it first.
 */
using Zarnock.Engine;
using static Halvane.GlyphBatchRasterizer;

namespace Halvane.Tests;

public sealed class GlyphBatchRasterizerTests : IDisposable
{
    readonly AtlasHost host = new();
    readonly GlyphoraFont regular = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Regular))!;
    readonly GlyphoraFont variable = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Variable))!;
    readonly GlyphoraFontProvider provider;
    readonly GlyphoraBuffers buffers = new();
    GlyphAtlasRefs content, mesh;

    public GlyphBatchRasterizerTests()
    {
        // The expected counts rest on the registered fonts alone, so system fonts are switched
        // off. The switch is static and outlives the test, hence Dispose turns it back.
        SystemFont.Disabled = true;
        provider = new GlyphoraFontProvider(regular, null);
        provider.RegisterFont(variable.FontDataHash, variable);
    }

    public void Dispose()
    {
        // The references go back while fonts and atlases still exist, and the rasterizer starts a
        // new collection before the provider is disposed of.
        content.Return();
        BeginCollection();
        provider.Dispose();
        SystemFont.Disabled = false;
        host.Dispose();
    }

    static GlyphAtlas Atlas => GlyphAtlas.GetInstance(GlyphoraRenderMode.SDF);

    /// <summary>
    /// Throws at one of the three steps of a batch: 0 when preparing, 1 when rendering, 2 when
    /// packing. It throws before the base method runs, so the chosen step has done none of its
    /// work.
    /// </summary>
    sealed class FailingFont(int step) : ColorFontCore
    {
        void FailIn(int other)
        {
            if (step == other) throw new IOException("The file is gone.");
        }

        internal override PreparedBatch? PrepareGlyphBatch(
            List<uint> glyphIndices, GlyphoraRenderMode mode, long varHash48, int[]? ftCoords, FastIntDictionary<byte>? fieldRequests)
        {
            FailIn(0);
            return base.PrepareGlyphBatch(glyphIndices, mode, varHash48, ftCoords, fieldRequests);
        }

        internal override object? RenderPreparedBatch(PreparedBatch batch)
        {
            FailIn(1);
            return base.RenderPreparedBatch(batch);
        }

        internal override int PackRenderedBatch(object? rendered, PreparedBatch batch, GlyphoraRenderMode mode)
        {
            FailIn(2);
            return base.PackRenderedBatch(rendered, batch, mode);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_font_that_fails_is_reported_once_and_the_others_get_their_glyphs(int step)
    {
        using var failing = new FailingFont(step);
        failing.LoadFromData(File.ReadAllBytes(TestFonts.Bold), 0, 64, null);
        provider.RegisterFont(failing.FontDataHash, failing);
        // The glyph index is looked up in the regular font, but the id sends it to the failing
        // one. The b goes to a healthy font in the same collection.
        Write(regular, "a", failing.FontDataHash);
        Write(regular, "b");
        List<LogEntry> messages = [];
        Log.Written += messages.Add;
        // The second pass meets the same failure again; Assert.Single below demands that it is not
        // logged a second time.
        for (var frame = 0; frame < 2; frame++)
        {
            BeginCollection();
            Collect(buffers, provider, GlyphoraRenderMode.SDF, null, ref mesh, ref content);
            GlyphBatchRasterizer.Run();
        }
        // The event is static, so the handler has to be taken off or it would collect the messages
        // of later tests.
        Log.Written -= messages.Add;

        Assert.Contains("The file is gone.", Assert.Single(messages).Message);
        Assert.True(regular.Runtime!.HasGlyphInAtlas(regular.GetGlyphIndexForUnicode('b'), GlyphoraRenderMode.SDF));
    }

    /// <summary>Ten units wide each, from the left.</summary>
    void Write(GlyphoraFont font, string text, int fontId = 0)
    {
        foreach (var character in text)
        {
            // The position follows from the number of glyphs present, so several calls continue
            // one line: the third glyph starts at 20 and ends at 28, with a gap of 2 before the
            // next. A fontId of 0 stands for the font's own hash.
            var x = 10 * buffers.positionedGlyphs.count;
            buffers.positionedGlyphs.Add(new()
            {
                glyphId = (int)font.GetGlyphIndexForUnicode(character), cluster = buffers.codepoints.count, fontId = fontId == 0 ? font.FontDataHash : fontId,
                x = x, left = x, right = x + 8, bottom = 10,
            });
            buffers.codepoints.Add(character);
        }
    }

    void Frame(Rect? window = null) => host.Frame(() =>
    {
        BeginCollection();
        Collect(buffers, provider, GlyphoraRenderMode.SDF, window, ref mesh, ref content);
        Run();
        content.Commit(GlyphoraRenderMode.SDF);
    });

    static bool Has(GlyphoraFont font, char character) => font.Runtime!.HasGlyphInAtlas(font.GetGlyphIndexForUnicode(character), GlyphoraRenderMode.SDF);

    [Fact]
    public void All_that_a_text_shows_in_its_window_comes_into_the_atlas_once()
    {
        Write(regular, "Hello\n\u0416\u4E00");
        Write(variable, "Hello");
        // A virtual codepoint is wanted in each font the text uses, so the dots count twice. A
        // virtual glyph names its font and counts only there. The double l of Hello is one glyph.
        buffers.virtualCodepoints.Add('…');
        buffers.virtualGlyphs.Add(new() { fontId = regular.FontDataHash, glyphId = regular.GetGlyphIndexForUnicode('•') });
        Frame();
        // H, e, l, o, Ж, the dots and the point; in the other font the dots too. This font's sign for what is missing is empty.
        Assert.Equal((7 + 5, 7 + 5), (Atlas.EntryCount, content.GlyphCount));
        Assert.True(Has(regular, '•') && Has(variable, '…'));

        // Only the glyphs are emptied. The virtual entries stay and are wanted again in the next
        // frame.
        buffers.positionedGlyphs.count = 0;
        Write(regular, "abcdfg");
        // The window reaches from 15 to 35. It cuts b (10 to 18) and d (30 to 38) and holds c
        // whole, while a ends at 8 and f starts at 40. With the dots and the point that makes five
        // glyphs, as the variable font is no longer used.
        Frame(new Rect(15, 0, 20, 10));
        Assert.Equal([false, true, true, true, false, false], "abcdfg".Select(character => Has(regular, character)));
        Assert.Equal(5, content.GlyphCount);
    }

    [Fact]
    public void Each_variation_has_glyphs_of_its_own_also_those_that_may_still_be_needed()
    {
        using var axes = new GlyphoraFontProvider(variable, null);
        Assert.True(axes.ResolveSequence(
            ['H'], LanguageRegistry.Unset, 0, new(650, true, false, true, false, false, false, default, false), out var instance));
        provider.RegisterFont(instance.fontId, variable);
        // Maps the id in the glyphs to the hash and coordinates of the variation. The hash becomes
        // part of the atlas key, so one glyph index can have an entry for each variation.
        buffers.variationMap = new()
        {
            [instance.fontId] = new()
            {
                baseFontHash = variable.FontDataHash, varHash48 = instance.varHash48, ftCoords = instance.ftCoords, hbVariations = instance.hbVariations,
            },
        };
        Write(variable, "IO", instance.fontId);
        buffers.virtualGlyphs.Add(new() { fontId = variable.FontDataHash, glyphId = variable.GetGlyphIndexForUnicode('-') });
        Frame();
        // I, O and the hyphen under the variation's hash are three; the fourth is the hyphen of
        // the font itself, under whose id it was asked for.
        Assert.Equal(4, Atlas.EntryCount);
        Assert.True(Atlas.TryGetEntry(instance.varHash48, variable.GetGlyphIndexForUnicode('I'), out var bold));
        Assert.True(Atlas.TryGetEntry(instance.varHash48, variable.GetGlyphIndexForUnicode('-'), out _));
        Write(variable, "I");
        Frame();
        Assert.True(Atlas.TryGetEntry(variable.Runtime!.GlyphKey(variable.GetGlyphIndexForUnicode('I')), out var plain));
        Assert.True(bold.metrics.width > plain.metrics.width);
    }

    [Fact]
    public void Of_several_wishes_for_a_glyph_the_greatest_is_met()
    {
        Write(regular, "IO");
        var core = regular.Runtime!;
        var glyph = core.GetGlyphIndexForUnicode('I');
        host.Frame(() =>
        {
            BeginCollection();
            Collect(buffers, provider, GlyphoraRenderMode.SDF, null, ref mesh, ref content);
            Run();
            content.Commit(GlyphoraRenderMode.SDF);
            // The two kinds are settled apart. The later wish for tier 1 must not pull the tier
            // back from 2, and the tile size of level 1, which is 128, is met beside it. All
            // happens in the frame that first packed the glyph, so Frame cannot be used here.
            QueueUpgrades([Wish(AtlasUpgrade.PadTier, 2), Wish(AtlasUpgrade.TileSize, 1), Wish(AtlasUpgrade.PadTier, 1)]);
            ProcessUpgrades();
            ProcessUpgrades();
        });
        Assert.True(Atlas.TryGetEntry(core.GlyphKey(glyph), out var entry));
        Assert.Equal((2, 128), (entry.padTier, Atlas.TileSizeFromEncoded(entry.EncodedTile)));

        AtlasUpgradeRequest Wish(AtlasUpgrade kind, int level) =>
            new(kind, level, core.GlyphKey(glyph), glyph, core, core.DefaultVarHash48, null, GlyphoraRenderMode.SDF);
    }
}
