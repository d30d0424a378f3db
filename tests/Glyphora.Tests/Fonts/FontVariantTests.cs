/*
 * Tests GlyphoraFontVariant, a font that takes its file from another font, its Source, but keeps
 * settings of its own. A source may be a variant itself, so data is looked up along a chain that
 * ends in a real font or in null. New builds the links, and the tests then change them and watch
 * which runtime fonts are kept or replaced.
 */
namespace Halvane.Tests;

public sealed class FontVariantTests
{
    [Fact]
    public void A_variant_draws_with_the_file_of_its_source_and_with_settings_of_its_own()
    {
        var font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Regular))!;
        // The chain is variant to inner to font, so the data has to come through two links.
        var inner = New(font);
        var variant = New(inner);
        variant.SpacingOffset = 7;

        Assert.True(variant.HasFontData);
        Assert.Equal(font.RawFontDataHash, variant.RawFontDataHash);
        Assert.Equal(font.FaceInfo.familyName, variant.FaceInfo.familyName);
        Assert.Equal(7, variant.Runtime!.SpacingOffset);
        Assert.Equal(font.GetGlyphIndexForUnicode('g'), variant.GetGlyphIndexForUnicode('g'));
        Assert.NotSame(font.Runtime, variant.Runtime);

        var runtime = variant.Runtime;
        // A setting of the source font leaves the variant's runtime in place. A new file, even one
        // set two links down, replaces it.
        font.SpacingOffset = 3;
        Assert.Same(runtime, variant.Runtime);
        inner.Source = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Bold));
        Assert.NotSame(runtime, variant.Runtime);
        Assert.Equal(inner.RawFontDataHash, variant.RawFontDataHash);
        Assert.NotEqual(font.RawFontDataHash, variant.RawFontDataHash);
    }

    [Fact]
    public void A_chain_of_variants_that_bites_its_tail_is_refused_and_the_old_source_stays()
    {
        // The chain runs from c through b to a, which has no source, so c has neither data nor a
        // runtime. Making c the source of a would close the ring; the setter throws and a keeps
        // its null.
        var a = New(null);
        var b = New(a);
        var c = New(b);

        Assert.Contains("cannot reference itself", Assert.Throws<InvalidOperationException>(() => a.Source = a).Message);
        Assert.Contains("cannot reference itself", Assert.Throws<InvalidOperationException>(() => a.Source = c).Message);
        Assert.Null(a.Source);
        Assert.False(c.HasFontData);
        Assert.Null(c.Runtime);
        // A negative face index is raised to 0.
        a.FaceIndex = -3;
        Assert.Equal(0, a.FaceIndex);
    }

    static GlyphoraFontVariant New(GlyphoraFont? source)
    {
        var variant = new GlyphoraFontVariant();
        variant.Enable();
        variant.Source = source;
        return variant;
    }
}
