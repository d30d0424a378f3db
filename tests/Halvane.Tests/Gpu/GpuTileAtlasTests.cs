/*
 * Checks the atlas that takes pictures from memory: where pixels land in a tile, what the smaller
 * levels hold, and what becomes of waiting pixels when an upload is refused or the device is lost.
 * Picture makes the pixels, Rent hands them to the atlas, FlushPending uploads them and Read
 * fetches texels back. The atlas in m_atlas has pages of 64 and tiles of 8 with a gutter of 1, so
 * a tile shows 6 by 6 texels and a page holds 64 tiles.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests;

public sealed class GpuTileAtlasTests : IDisposable
{
    static readonly int s_textureId = Shader.Id("_TestAtlas"), s_texelSizeId = Shader.Id("_TestAtlas_TexelSize");

    readonly UploadHost m_host = new();
    readonly GpuTileAtlas m_atlas = new(new GpuAtlasConfig { PageSize = 64, TileSizes = [8], TileGutter = 1, Mips = GpuAtlasMips.TileAlignedWindow });

    public void Dispose()
    {
        m_atlas.Dispose();
        m_host.Dispose();
    }

    /// <summary>Each pixel's bytes are its number, then 1, 2 and 3.</summary>
    static byte[] Picture(int width, int height, int first = 0)
    {
        // A rented array may be longer than asked for and hold old bytes at its end, so the loop
        // stops at the size of the picture, not of the array.
        var pixels = ArrayPool<byte>.Rent(4 * width * height);
        for (var i = 0; i < 4 * width * height; i++) pixels[i] = (byte)(i % 4 == 0 ? first + i / 4 : i % 4);
        return pixels;
    }

    Color32[] Read(int mip, int size, int x = 0, int y = 0)
    {
        var texels = new Color32[size * size];
        Gpu.Current.Read(m_atlas.AtlasTexture!, new TextureRegion(x, y, size, size, 0, mip), System.Runtime.InteropServices.MemoryMarshal.AsBytes(texels.AsSpan()));
        return texels;
    }

    [Fact]
    public void A_picture_stands_upright_inside_its_gutter_with_smaller_levels()
    {
        // Read as BGRA, the bytes n, 1, 2, 3 of pixel n become Color32(2, 1, n, 3).
        var placement = m_atlas.Rent(5, Picture(3, 2), 3, 2, isBGRA: true);
        Assert.True(m_atlas.FlushPending());

        var texels = Read(0, 8);
        Assert.Equal(6, texels.Count(static texel => texel != default));
        // The last row of pixels is the lowest of the tile; blue and red change places.
        Assert.Equal([new(2, 1, 3, 3), new(2, 1, 4, 3), new(2, 1, 5, 3)], texels[9..12]);
        Assert.Equal([new(2, 1, 0, 3), new(2, 1, 1, 3), new(2, 1, 2, 3)], texels[17..20]);
        Assert.Equal(4, m_atlas.AtlasTexture!.Mips);
        // This texel averages two empty texels with pixels 4 and 5: red 4 / 4 = 1, green 2 / 4
        // rounded up to 1, blue 9 / 4 rounded to 2, alpha 6 / 4 rounded up to 2.
        Assert.Equal(new Color32(1, 1, 2, 2), Read(1, 4)[1]);
        Assert.Equal(new Rect(1 / 64f, 1 / 64f, 6 / 64f, 6 / 64f), m_atlas.GetTileUv(placement));
    }

    [Fact]
    public void Too_large_a_picture_keeps_its_lower_left_corner()
    {
        m_atlas.Rent(5, Picture(7, 9), 7, 9);
        Assert.True(m_atlas.FlushPending());
        var texels = Read(0, 8);
        // Only 6 of 7 columns and the lower 6 of 9 rows fit. The last row starts with pixel 8 * 7
        // = 56 and is cut after 61; the highest row that fits is row 3, which starts with 3 * 7 =
        // 21. Texel 15 is gutter.
        Assert.Equal((56, 61, 21, default), (texels[9].R, texels[14].R, texels[49].R, texels[15]));
    }

    [Fact]
    public void The_largest_tile_fits_into_an_upload()
    {
        using var large = new GpuTileAtlas(new GpuAtlasConfig { TileSizes = [GpuTileAtlas.DefaultPageSize], Mips = GpuAtlasMips.TileAlignedWindow });
        large.Rent(5, Picture(1, 1), 1, 1);
        Assert.True(large.FlushPending());
        Assert.Equal(12, large.GetStats().UploadedRegions);
    }

    [Fact]
    public void Of_several_pictures_for_a_key_the_last_is_uploaded()
    {
        m_atlas.Rent(5, Picture(1, 1, 10), 1, 1);
        m_atlas.Rent(5, Picture(1, 1, 11), 1, 1);
        // Null pixels leave the entry in place, which the update after it needs. For key 7, which
        // has no entry, they yield tile -1.
        m_atlas.Rent(5, null, 0, 0);
        Assert.True(m_atlas.TryUpdateTilePixels(5, Picture(1, 1, 12), 1, 1, false));
        Assert.False(m_atlas.TryUpdateTilePixels(6, Picture(1, 1), 1, 1, false));
        Assert.Equal(-1, m_atlas.Rent(7, null, 4, 4).EncodedTile);
        Assert.True(m_atlas.FlushPending());
        Assert.Equal((1, 12), (m_atlas.GetStats().UploadBatches, Read(0, 8)[9].R));
        // The four regions are the levels of one tile (8, 4, 2, 1), so the replaced pictures were
        // never uploaded.
        Assert.Equal(4, m_atlas.GetStats().UploadedRegions);
    }

    [Fact]
    public void Shaders_see_the_atlas_that_is_bound()
    {
        var binding = new AtlasGlobalBinding(s_textureId, s_texelSizeId);
        // Bound before there is a texture, so the globals have to be set when the flush creates
        // it.
        binding.EnsureSubscription(m_atlas);
        m_atlas.Rent(5, Picture(1, 1), 1, 1);
        m_atlas.FlushPending();
        Assert.Same(m_atlas.AtlasTexture, Shader.Globals.GetTexture(s_textureId));
        Assert.Equal(new(1 / 64f, 1 / 64f, 64, 64), Shader.Globals.GetVector(s_texelSizeId));
        binding.EnsureSubscription(null);
        Assert.Equal((null, default), (Shader.Globals.GetTexture(s_textureId), Shader.Globals.GetVector(s_texelSizeId)));
    }

    [Fact]
    public void Pixels_go_with_their_entry_also_while_the_upload_waits()
    {
        using var small = new GpuTileAtlas(new GpuAtlasConfig { PageSize = 16, TileSizes = [8], TileGutter = 1, Mips = GpuAtlasMips.TileAlignedWindow });
        m_host.Plugin.Answer = static (name, _, result) => name == nameof(IHalvaneGpu.QuerySupport) ? GpuUploadError.Backpressure : result;
        // Four tiles of 8 fill the page of 16, so key 5 can only get the place of key 1, whose
        // picture is still waiting. If that picture didn't go with its entry, it could overwrite
        // the new one.
        foreach (var key in (int[])[2, 1, 3, 4]) small.Rent(key, Picture(1, 1, key), 1, 1);
        Assert.False(small.FlushPending());
        small.CommitPresentationAfterPublication();
        small.Release(1);
        var placement = small.Rent(5, Picture(1, 1, 5), 1, 1);
        small.TryGetEntry(2, out var second);
        small.RemoveWhere(entry => entry.EncodedTile == second.EncodedTile);

        m_host.Plugin.Answer = static (_, _, result) => result;
        Assert.True(small.FlushPending());

        small.DecodeTileXY(placement.EncodedTile, 8, out var x, out var y);
        var texels = new byte[4];
        Gpu.Current.Read(small.AtlasTexture!, new TextureRegion(x + 1, y + 1, 1, 1, 0, 0), texels);
        Assert.Equal(5, texels[0]);
    }

    [Theory, InlineData(GpuUploadError.DeviceLost), InlineData(GpuUploadError.UnsupportedFormat)]
    public void A_new_device_ends_a_refused_registration(GpuUploadError refusal)
    {
        m_host.Plugin.Answer = (name, _, result) => name == nameof(IHalvaneGpu.QuerySupport) ? refusal : result;
        m_atlas.Rent(5, Picture(1, 1), 1, 1);
        // A lost device only puts the flush off, while an unsupported format throws. Neither
        // refusal may outlast the device.
        if (refusal == GpuUploadError.DeviceLost) Assert.False(m_atlas.FlushPending());
        else Assert.Throws<InvalidOperationException>(() => m_atlas.FlushPending());

        m_host.Plugin.Answer = static (_, _, result) => result;
        ((RecordingGpu)Gpu.Current).LoseContext();
        m_host.Step();
        m_atlas.BeginFrame();
        m_atlas.Rent(5, Picture(1, 1, 9), 1, 1);
        // The first flush on the new device may have to wait, but one more frame must be enough.
        if (!m_atlas.FlushPending())
        {
            m_host.Step();
            Assert.True(m_atlas.FlushPending());
        }
        Assert.Equal(9, Read(0, 8)[9].R);
    }

    [Fact]
    public void After_a_lost_device_the_atlas_asks_for_its_tiles_again()
    {
        var losses = 0;
        Action count = () => losses++;
        GpuTileAtlas.AnyAtlasContentLost += count;
        // One more than a page holds, and that one is let go.
        for (var key = 1; key <= 65; key++) m_atlas.Rent(key, Picture(1, 1), 1, 1);
        m_atlas.FlushPending();
        m_atlas.CommitPresentationAfterPublication();
        m_atlas.Release(65);
        m_host.Step();
        m_atlas.BeginFrame();
        ((RecordingGpu)Gpu.Current).LoseContext();
        // A smaller texture with copies of nothing would pass for whole.
        m_host.RunLowMemory();
        m_host.Step();
        m_atlas.BeginFrame();
        GpuTileAtlas.AnyAtlasContentLost -= count;
        // The loss is reported once, although low memory was handled between the loss of the
        // device and the next frame.
        Assert.Equal((1, 0, null), (losses, m_atlas.EntryCount, m_atlas.AtlasTexture));
        m_atlas.Rent(5, Picture(1, 1, 9), 1, 1);
        Assert.True(m_atlas.FlushPending());
        Assert.Equal(9, Read(0, 8)[9].R);
    }
}
