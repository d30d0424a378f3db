/*
 * Exercises the glyph atlases from outside, by asking for glyphs, letting a frame draw them and
 * reading back what arrived. Ask takes a text through the batch steps of one font, Entry looks a
 * glyph up afterwards, and Sample follows its table row to a texel of the page. Most requests run
 * inside host.Frame, and the checks of drawn texels come after that frame has ended. The atlases
 * are reached through a static lookup by render mode, so a test that changes their settings has to
 * put them back.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests;

public sealed class GlyphAtlasTests : IDisposable
{
    static readonly int s_table = Shader.Id("_HalvaneGlyphTable");

    readonly AtlasHost host = new();
    readonly GlyphoraFont font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Regular))!;

    GlyphoraFont.Core Core => font.Runtime!;
    static GlyphAtlas Atlas => GlyphAtlas.GetInstance(GlyphoraRenderMode.SDF);

    public void Dispose()
    {
        font.DestroyNow();
        host.Dispose();
    }

    uint GlyphOf(char character) => Core.GetGlyphIndexForUnicode(character);

    /// <summary>
    /// Returns how many glyphs were packed, or -1 when PrepareGlyphBatch has nothing left to do,
    /// which is how tests tell that all were there already. The rendered result is released only
    /// after packing has read it, and the batch goes back last because packing needs it too.
    /// </summary>
    int Ask(string text, GlyphoraRenderMode mode = GlyphoraRenderMode.SDF, long variation = 0)
    {
        if (Core.PrepareGlyphBatch([.. text.Select(GlyphOf)], mode, variation, null, null) is not { } batch) return -1;
        var rendered = Core.RenderPreparedBatch(batch);
        var added = Core.PackRenderedBatch(rendered, batch, mode);
        Core.ReleaseRenderedBatch(rendered);
        batch.Return();
        return added;
    }

    GlyphAtlas.GlyphEntry Entry(char character)
    {
        Assert.True(Atlas.TryGetEntry(Core.GlyphKey(GlyphOf(character)), out var entry));
        return entry;
    }

    /// <summary>The distance at a place of the glyph, in em; negative inside.</summary>
    float Sample(char character, float x, float y)
    {
        var entry = Entry(character);
        var rows = new Vector4[1];
        var table = Shader.Globals.GetTexture(s_table)!;
        // The table is 1024 rows wide and a handle counts through it line by line, so handle 1030
        // lies at x 6, y 1.
        Gpu.Current.Read(table, new TextureRegion(entry.handle % 1024, entry.handle / 1024, 1, 1), MemoryMarshal.AsBytes(rows.AsSpan()));
        Assert.Equal(entry.PageIndex, rows[0].W);
        // X of the row scales a place in the glyph, Y and Z shift it, and W names the page. The
        // result is a fraction of the page, which becomes a texel when multiplied by the page
        // resolution.
        var (u, v) = (rows[0].X * x + rows[0].Y, rows[0].X * y + rows[0].Z);
        var texel = new Half[1];
        var region = new TextureRegion((int)(u * Atlas.PageResolution), (int)(v * Atlas.PageResolution), 1, 1, entry.PageIndex);
        Gpu.Current.Read(Atlas.AtlasTexture!, region, MemoryMarshal.AsBytes(texel.AsSpan()));
        // The outline is stored as 0.5. Taking that away puts it at zero, so a texel of 0.45 gives
        // -0.05, which is inside.
        return (float)texel[0] - 0.5f;
    }

    /// <summary>A capital I: a beam, whose middle is inside and whose sides are outside.</summary>
    void AssertShowsBeam()
    {
        // Places count in glyph heights here: width over height, halved, is the middle of the
        // beam, y 0.5 is half way up, and 1.04 lies just above the top. The lower bound of -0.1
        // also catches a field that is far too deep for so thin a beam.
        Assert.InRange(Sample('I', Entry('I').metrics.width / Entry('I').metrics.height / 2, 0.5f), -0.1f, -0.01f);
        Assert.True(Sample('I', -0.05f, 0.5f) > 0.01f);
        Assert.True(Sample('I', 0.05f, 1.04f) > 0.01f);
    }

    [Fact]
    public void Glyphs_lie_where_the_table_says()
    {
        // The 26 letters and the space make 27, so a glyph without an outline is counted as well.
        host.Frame(() => Assert.Equal(27, Ask("ABCDEFGHIJKLMNOPQRSTUVWXYZ ")));
        AssertShowsBeam();
        Atlas.AddRef(Core.GlyphKey(GlyphOf('Z')));
        host.Frame(() => Assert.Equal(-1, Ask("HILL ")));
        Assert.True(Core.HasGlyphInAtlas(GlyphOf('Z'), GlyphoraRenderMode.SDF));
        Assert.False(Core.HasGlyphInAtlas(GlyphOf('Z'), GlyphoraRenderMode.MSDF));

        host.Frame(() => Ask("I", GlyphoraRenderMode.MSDF));
        // All channels are read as one run of Half values. One clearly below 0.5 shows that some
        // inside was drawn and the tile is not merely blank.
        var texels = MemoryMarshal.Cast<byte, Half>(AtlasHost.Read(GlyphAtlas.GetInstance(GlyphoraRenderMode.MSDF), MsdfEntry()));
        Assert.Contains(texels.ToArray(), texel => (float)texel < 0.49f);

        GlyphAtlas.GlyphEntry MsdfEntry()
        {
            Assert.True(GlyphAtlas.GetInstance(GlyphoraRenderMode.MSDF).TryGetEntry(Core.GlyphKey(GlyphOf('I')), out var entry));
            return entry;
        }
    }

    [Fact]
    public void A_glyph_gets_more_room_and_a_larger_tile_before_it_is_drawn_and_after()
    {
        var key = Core.GlyphKey(GlyphOf('I'));
        host.Frame(() =>
        {
            Ask("IO");
            // Within the frame that asked for it the glyph is still pending, so its tier can be
            // raised in place. In the next frame the same call returns false, and the outline has
            // to be extracted again for the new tier.
            Assert.True(Atlas.TryUpgradePendingTier(key, 1));
            Assert.True(Core.ReExtractForTileSizeUpgrade(GlyphOf('I'), Core.DefaultVarHash48, null, GlyphoraRenderMode.SDF, 1));
        });
        Assert.Equal((1, 128), (Entry('I').padTier, Atlas.TileSizeFromEncoded(Entry('I').EncodedTile)));
        AssertShowsBeam();

        host.Frame(() =>
        {
            Assert.False(Atlas.TryUpgradePendingTier(key, 2));
            Core.ReExtractForTierUpgrade(GlyphOf('I'), Core.DefaultVarHash48, null, GlyphoraRenderMode.SDF, 2);
            Assert.True(Core.ReExtractForTileSizeUpgrade(GlyphOf('I'), Core.DefaultVarHash48, null, GlyphoraRenderMode.SDF, 2));
            // The tile has the size of level 2 already, so a second request reports that nothing
            // was done.
            Assert.False(Core.ReExtractForTileSizeUpgrade(GlyphOf('I'), Core.DefaultVarHash48, null, GlyphoraRenderMode.SDF, 2));
        });
        Assert.Equal((2, 256), (Entry('I').padTier, Atlas.TileSizeFromEncoded(Entry('I').EncodedTile)));
        AssertShowsBeam();
        // A quarter of a height away from the beam is still measured, which needs the wider margin
        // of tier 2.
        Assert.True(Sample('I', -0.25f, 0.5f) > 0.1f);
    }

    [Fact]
    public void A_glyph_that_went_before_it_was_drawn_leaves_its_tile_to_the_next()
    {
        GlyphAtlas.Configure(256, TextureFormat.R16F, 2048, TextureFormat.Rgba16F, 2048);
        try
        {
            // The upload was refused, and the frame ends without the text that wanted the O. It has a page to itself.
            Ask("IO");
            Atlas.AddRef(Core.GlyphKey(GlyphOf('I')));
            Assert.True(Core.ReExtractForTileSizeUpgrade(GlyphOf('O'), Core.DefaultVarHash48, null, GlyphoraRenderMode.SDF, 2));
            var place = (Entry('O').PageIndex, Entry('O').EncodedTile);
            GlyphAtlas.CommitMeshChanges();

            host.Frame(() => Assert.True(Core.ReExtractForTileSizeUpgrade(GlyphOf('I'), Core.DefaultVarHash48, null, GlyphoraRenderMode.SDF, 2)));
            // Equal places prove that the tile of the O was handed on. A tile of level 2 is 256
            // wide and fills the page, so the two could not lie side by side.
            Assert.Equal(place, (Entry('I').PageIndex, Entry('I').EncodedTile));
            AssertShowsBeam();
        }
        finally
        {
            GlyphAtlas.Configure(2048, TextureFormat.R16F, 2048, TextureFormat.Rgba16F, 2048);
        }
    }

    [Fact]
    public void A_wave_that_is_wanted_again_keeps_its_tile_while_the_frame_looks_for_room()
    {
        var key = WaveField.Key(Core.FontDataHash);
        host.Frame(() => WaveField.Ensure(Core.FontDataHash, 50, 1000));
        // Nobody holds the wave once its frame is over. Ensure takes a reference for the running
        // frame, seen as 1 below, so that a search for room in that frame cannot evict it.
        Assert.Equal(0, Atlas.TryGetEntryRef(key, out _).RefCount);
        host.Frame(() =>
        {
            WaveField.Ensure(Core.FontDataHash, 50, 1000);
            Assert.Equal(1, Atlas.TryGetEntryRef(key, out _).RefCount);
        });
    }

    [Fact]
    public void A_row_of_the_table_is_used_again_only_after_the_meshes_changed()
    {
        host.Frame(() => Ask("ABC"));
        var handle = Entry('A').handle;
        host.Frame(() =>
        {
            font.ClearDynamicData();
            Assert.False(Core.HasGlyphInAtlas(GlyphOf('A'), GlyphoraRenderMode.SDF));
            Ask("ABC");
            // The glyphs are gone from the atlas, but meshes of this frame may still point at
            // their rows. New glyphs must therefore get other rows, and only the next frame may
            // hand out the old ones.
            Assert.True(Entry('A').handle > 2);
        });
        host.Frame(() => Ask("DEF"));
        Assert.Contains(handle, "DEF".Select(character => Entry(character).handle));
    }

    [Fact]
    public void A_text_holds_what_it_needs_once_and_lets_the_rest_go()
    {
        var refs = default(GlyphAtlasRefs);
        var mesh = default(GlyphAtlasRefs);
        Collect("ABBA");
        Assert.Equal((2, 1), (refs.GlyphCount, Entry('B').RefCount));
        mesh.Update(GlyphoraRenderMode.SDF, [Core.GlyphKey(GlyphOf('A')), Core.GlyphKey(GlyphOf('B'))], [], []);
        Assert.Equal(2, Entry('B').RefCount);

        Collect("BC");
        // A was staged by neither, so text and mesh both let it go and it falls to 0. B is held by
        // both. C is new, and KeepStaged only keeps what the mesh had, so the text alone holds it
        // and the mesh is left with one glyph.
        Assert.Equal((2, 1, 0, 2, 1), (refs.GlyphCount, mesh.GlyphCount, Entry('A').RefCount, Entry('B').RefCount, Entry('C').RefCount));
        Assert.False(refs.DropMissing());
        font.ClearDynamicData();
        // The single & makes both calls run; with && the mesh would keep its stale glyph if the
        // first call returned false.
        Assert.True(refs.DropMissing() & mesh.DropMissing());
        Assert.Equal((0, 0), (refs.GlyphCount, mesh.GlyphCount));
        refs.Return();
        mesh.Return();

        // Commit comes after Ask because a reference needs an entry to count on, and a new glyph
        // such as C has none until it is packed.
        void Collect(string text) => host.Frame(() =>
        {
            refs.BeginStaging();
            foreach (var character in text) refs.Stage(Core, 0, GlyphOf(character), 0);
            mesh.KeepStaged(GlyphoraRenderMode.SDF);
            refs.ReleaseUnstaged(GlyphoraRenderMode.SDF);
            Ask(text);
            refs.Commit(GlyphoraRenderMode.SDF);
        });
    }

    [Fact]
    public void A_text_does_not_let_go_of_a_glyph_that_came_without_it()
    {
        GlyphAtlasRefs early = default, late = default;
        // Nothing has asked for the A yet, so this commit finds no entry and takes no reference.
        // Returning it later must leave the count of the other holder at 1.
        host.Frame(() => Hold(ref early));
        host.Frame(() =>
        {
            Ask("A");
            Hold(ref late);
        });
        early.Return();
        Assert.Equal(1, Entry('A').RefCount);
        late.Return();

        void Hold(ref GlyphAtlasRefs refs)
        {
            refs.BeginStaging();
            refs.Stage(Core, 0, GlyphOf('A'), 0);
            refs.ReleaseUnstaged(GlyphoraRenderMode.SDF);
            refs.Commit(GlyphoraRenderMode.SDF);
        }
    }

    /// <summary>
    /// Both numbers decide: a need of 0.07 takes tier 1 at glyphH 1 but tier 3 at glyphH 10, and at
    /// glyphH 1 it takes 0.31 to reach tier 3.
    /// </summary>
    [Theory]
    [InlineData(10, 0.07f, 3)]
    [InlineData(1, 0.07f, 1)]
    [InlineData(1, 0.31f, 3)]
    public void The_lowest_tier_with_enough_room_is_taken(float glyphH, float needed, int tier) =>
        Assert.Equal(tier, GlyphAtlas.PadTierForExtent(needed, glyphH));

    [Fact]
    public void A_colour_glyph_becomes_a_picture_and_a_silhouette()
    {
        var index = (ushort)GlyphOf('O');
        var painted = PaintedFont.Create(File.ReadAllBytes(TestFonts.Regular), new() { [index] = PaintedFont.Glyph(index, PaintedFont.Solid(0)) });
        var color = ColorFontCore.CreateFromData(painted, 0, 64, "Painted")!;
        Assert.Equal("ColorFont (Painted)", color.Name);
        var wishes = new FastIntDictionary<byte>();
        wishes[index] = ColorGlyphField.Encode(0.1f);

        host.Frame(() => Assert.Equal(1, Render()));
        Assert.True(GlyphAtlas.Color!.TryGetEntry(color.GlyphKey(index), out var picture));
        var pixels = MemoryMarshal.Cast<byte, uint>(AtlasHost.Read(GlyphAtlas.Color, picture)).ToArray();
        Assert.Equal(64 + 8, (int)MathF.Sqrt(pixels.Length));
        // The palette's first colour, 0xFFE04030, has red E0, green 40 and blue 30. The picture
        // stores red in the lowest byte, so the same colour reads 0xFF3040E0.
        Assert.Contains(0xFF3040E0u, pixels);
        Assert.True(pixels[..72].All(pixel => pixel == 0));
        // The silhouette lies in the SDF atlas under a hash derived from the font's own, so it has
        // a different key from the picture.
        Assert.True(Atlas.TryGetEntry(GlyphAtlas.MakeKey(GlyphAtlas.FieldVarHash48(color.FontDataHash), index), out var field));
        Assert.Equal(2, field.padTier);
        GlyphAtlas.Color.AddRef(color.GlyphKey(index));
        Atlas.AddRef(GlyphAtlas.MakeKey(GlyphAtlas.FieldVarHash48(color.FontDataHash), index));
        host.Frame(() => Assert.Equal(-1, Render()));

        color.ReExtractForTierUpgrade(index, GlyphAtlas.FieldVarHash48(color.FontDataHash), null, GlyphoraRenderMode.SDF, 3);
        Assert.True(Atlas.TryGetEntry(GlyphAtlas.MakeKey(GlyphAtlas.FieldVarHash48(color.FontDataHash), index), out field));
        Assert.Equal(3, field.padTier);
        color.Dispose();
        // Both entries still had a reference from above; disposing of the font removes them all
        // the same.
        Assert.Equal((0, 0), (GlyphAtlas.Color.EntryCount, Atlas.EntryCount));

        int Render()
        {
            if (color.PrepareGlyphBatch([index], GlyphoraRenderMode.SDF, 0, null, wishes) is not { } batch) return -1;
            var rendered = color.RenderPreparedBatch(batch);
            var added = color.PackRenderedBatch(rendered, batch, GlyphoraRenderMode.SDF);
            color.ReleaseRenderedBatch(rendered);
            batch.Return();
            return added;
        }
    }

    [Fact]
    public void A_large_bitmap_is_made_smaller_and_keeps_its_shape()
    {
        Assert.Equal((128, 64), ColorFontCore.FitSize(300, 150, 128));
        // The longer side becomes 128 and the other follows: 100 * 128 / 300 is 42.67, rounded to
        // 43. A bitmap that fits already keeps its size.
        Assert.Equal((43, 128), ColorFontCore.FitSize(100, 300, 128));
        Assert.Equal((128, 20), ColorFontCore.FitSize(128, 20, 128));
        Span<byte> half = new byte[2 * 4];
        // Each new pixel is the mean of two, channel by channel: 0 and 100 give 50, 200 and 40
        // give 120, and an alpha of 0 and 255 gives 127.5, rounded up to 128.
        ColorFontCore.ResizeBitmap([0, 10, 0, 0, 100, 10, 0, 0, 200, 10, 0, 0, 40, 10, 0, 255], 4, 1, half, 2, 1);
        Assert.Equal([50, 10, 0, 0, 120, 10, 0, 128], half.ToArray());
    }
}
