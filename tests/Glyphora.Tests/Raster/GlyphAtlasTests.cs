namespace Halvane.Tests;

public sealed class GlyphAtlasTests
{
    [Fact]
    public void A_key_tells_fonts_variations_and_glyphs_apart()
    {
        Assert.Equal(0xFFFF_8000_0001, GlyphAtlas.DefaultVarHash(unchecked((int)0x80000001)));
        Assert.Equal(7L << 16 | 5, GlyphAtlas.MakeKey(7, 5));
        Assert.Equal((7L ^ 0x9E3779B97F4B) << 16 | 5, GlyphAtlas.MakeKey(7, 0x10005));
        Assert.Equal(4, new HashSet<long>
        {
            GlyphAtlas.DefaultVarHash(9), GlyphAtlas.FieldVarHash48(9), GlyphAtlas.ShapeVarHash48(9), GlyphAtlas.ComputeVarHash48(9, 700),
        }.Count);
    }

    [Theory]
    [InlineData(0.07f, 10f, 3)] // no pad of this tall glyph is larger than half an em
    [InlineData(0.07f, 1f, 1)]
    [InlineData(0.06f, 1f, 0)]
    [InlineData(0.4f, 1f, 3)]
    public void The_lowest_pad_that_is_enough_is_taken(float required, float glyphH, int tier) =>
        Assert.Equal(tier, GlyphAtlas.PadTierForExtent(required, glyphH));

    [Theory]
    [InlineData(1f, 64)]
    [InlineData(20f, 64)]
    [InlineData(30f, 128)]
    [InlineData(50f, 256)]
    public void A_long_glyph_gets_a_tile_that_keeps_its_short_side(float aspect, int tileSize) =>
        Assert.Equal(tileSize, GlyphAtlas.ClassifyTileSize([], aspect, 1, 1));

    [Theory]
    [InlineData(100, 1, 256)]
    [InlineData(100, 0, 128)]
    [InlineData(64, -5, 64)]
    [InlineData(999, 0, 256)]
    public void Tile_sizes_are_moved_by_class(int size, int offset, int expected) => Assert.Equal(expected, GlyphAtlas.OffsetTileSize(size, offset));
}
