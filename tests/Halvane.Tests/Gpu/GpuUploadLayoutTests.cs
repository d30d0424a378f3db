/*
 * Checks the arithmetic that turns an upload region into blocks, rows and staging bytes, or
 * refuses it, from descriptions alone and without a registered texture. Measure builds the
 * description, takes a matching support record from Support and returns the error, with the layout
 * as its out value. Support stands for what a device reports: feature flags and the alignment of
 * rows and regions.
 */
namespace Halvane.Tests;

/// <summary>Blocks, mips and pitches of regions: what the Engine's own formats never need included.</summary>
public sealed class GpuUploadLayoutTests
{
    const GpuUploadSupportFlags Regional = GpuUploadSupportFlags.Regional, Edges = Regional | GpuUploadSupportFlags.EdgeRemainder,
        Pitches = Regional | GpuUploadSupportFlags.ExplicitPitches;

    static GpuUploadError Measure(GpuUploadFormat format, int width, int height, GpuUploadSupportFlags flags, GpuUploadRegion region,
        out GpuUploadRegionLayout layout, int alignment = 1, int layers = 1)
    {
        var description = layers > 1 ? GpuUploadResourceDescription.ForTexture2DArray(format, width, height, layers)
            : GpuUploadResourceDescription.ForTexture2D(format, width, height);
        GpuUpload.TryGetRegionLayout(description, Support(description, flags, alignment), region, out layout, out var error);
        return error;
    }

    static GpuUploadSupportInfo Support(in GpuUploadResourceDescription description, GpuUploadSupportFlags flags, int alignment)
    {
        Assert.True(GpuUpload.TryGetFormatLayout(description.Format, GpuUploadAspect.Color, out var blocks));
        // Rows are aligned to alignment and the start of a region to twice that, so a result shows
        // which of the two was applied.
        return new(true, description.Format, description.Dimension, GpuUploadResourceKind.Texture, GpuUploadAspect.Color, GpuUploadAspectMask.Color,
            blocks, flags, alignment, 2 * alignment);
    }

    /// <summary>
    /// Blocks are 4 by 4. A width of 2 at x = 28 is no whole block and needs EdgeRemainder, which
    /// allows it because 28 + 2 reaches the edge at 30; 13 texels from edge to edge pass without
    /// that flag, as 4 blocks. Starting at x = 2 cuts a block, and 28 + 8 = 36 lies beyond 32. A
    /// refused region leaves zero columns.
    /// </summary>
    [Theory]
    [InlineData(30, 30, 28, 0, 2, 4, Regional, GpuUploadError.InvalidLayout, 0)]
    [InlineData(30, 30, 28, 0, 2, 4, Edges, GpuUploadError.None, 1)]
    [InlineData(13, 1, 0, 0, 13, 1, Regional, GpuUploadError.None, 4)]
    [InlineData(32, 32, 2, 0, 4, 4, Edges, GpuUploadError.InvalidLayout, 0)]
    [InlineData(32, 32, 28, 0, 8, 4, Edges, GpuUploadError.InvalidArgument, 0)]
    public void A_region_of_a_compressed_texture_covers_whole_blocks(int width, int height, int x, int y, int w, int h, GpuUploadSupportFlags flags,
        GpuUploadError error, int columns)
    {
        Assert.Equal(error, Measure(GpuUploadFormat.RGBABC7UNorm, width, height, flags, GpuUploadRegion.ForTexture2D(0, x, y, w, h, 0), out var layout));
        Assert.Equal(columns, layout.BlockColumns);
    }

    [Fact]
    public void Staging_rows_and_regions_are_aligned()
    {
        var region = GpuUploadRegion.ForTexture2D(0, 0, 0, 10, 4, 0);
        Assert.Equal(GpuUploadError.None, Measure(GpuUploadFormat.RGBA8UNorm, 16, 16, Pitches, region, out var layout, 256));
        // Ten texels are 40 bytes, padded to 256 in staging, so four rows take 1024. The source is
        // packed tightly: 4 * 40 = 160.
        Assert.Equal((40ul, 256ul, 1024ul, 160ul), (layout.RowBytes, layout.StagingRowPitch, layout.StagingBytes, layout.SourceSpanBytes));
        // A row has 40 bytes, so a pitch of 32 would make rows overlap.
        Assert.Equal(GpuUploadError.InvalidLayout, Measure(GpuUploadFormat.RGBA8UNorm, 16, 16, Pitches, region with { SourceRowPitch = 32 }, out _));
        Assert.Equal(GpuUploadError.UnsupportedFeature, Measure(GpuUploadFormat.RGBA8UNorm, 16, 16, Regional, region with { SourceRowPitch = 64 }, out _));
        Assert.Equal(GpuUploadError.None, Measure(GpuUploadFormat.RGBA8UNorm, 16, 16, Pitches, region with { SourceRowPitch = 64 }, out layout));
        // The last row needs no padding: 3 * 64 + 40 = 232.
        Assert.Equal(3 * 64ul + 40, layout.SourceSpanBytes);
        // Four rows of 40 bytes need 160, so an image pitch of 100 is too small.
        Assert.Equal(GpuUploadError.InvalidLayout,
            Measure(GpuUploadFormat.RGBA8UNorm, 16, 16, Pitches, region with { SourceImagePitch = 100 }, out _));
        Assert.Equal(GpuUploadError.UnsupportedDimension, Measure(GpuUploadFormat.RGBA8UNorm, 16, 16, Pitches, region with { LayerCount = 2 }, out _));
        // This asks for layers 3 and 4, but the last of four layers is 3.
        Assert.Equal(GpuUploadError.InvalidArgument,
            Measure(GpuUploadFormat.RGBA8UNorm, 16, 16, Pitches, region with { BaseLayer = 3, LayerCount = 2 }, out _, layers: 4));
        Assert.Equal(GpuUploadError.InvalidArgument, Measure(GpuUploadFormat.RGBA8UNorm, 16, 16, Pitches, region with { MipLevel = 1 }, out _));
    }

    [Fact]
    public void Regions_are_sized_together_before_there_is_a_target()
    {
        var description = GpuUploadResourceDescription.ForTexture2D(GpuUploadFormat.RGBA8UNorm, 16, 16);
        var (support, row) = (Support(description, Regional, 256), GpuUploadRegion.ForTexture2D(0, 0, 0, 10, 1, 0));
        Assert.True(GpuUpload.TryEstimateStagingBytes(description, support, [row, row], out var total, out _));
        // The first region takes 256 bytes; the second starts at the next multiple of 512 and adds
        // 256.
        Assert.Equal(512 + 256ul, total);
        Assert.False(GpuUpload.TryEstimateStagingBytes(description, support, [row, row with { Width = 17 }], out total, out var error));
        // 17 texels exceed the width of 16, and the total is zero although the first region fits.
        Assert.Equal((0ul, GpuUploadError.InvalidArgument), (total, error));
    }

    /// <summary>
    /// The numbers are the bytes of a block and its width in texels. Formats with depth and stencil
    /// are measured by aspect, so stencil alone takes 1 byte. Zeros mark an aspect that the format
    /// lacks or that doesn't exist: the call must fail and leave an empty layout.
    /// </summary>
    [Theory]
    [InlineData(GpuUploadFormat.RG8SInt, GpuUploadAspect.Color, 2, 1)]
    [InlineData(GpuUploadFormat.RGB16SFloat, GpuUploadAspect.Color, 6, 1)]
    [InlineData(GpuUploadFormat.BGR8UInt, GpuUploadAspect.Color, 3, 1)]
    [InlineData(GpuUploadFormat.RGBAPVRTC2BppUNorm, GpuUploadAspect.Color, 8, 8)]
    [InlineData(GpuUploadFormat.RGEACUNorm, GpuUploadAspect.Color, 16, 4)]
    [InlineData(GpuUploadFormat.REACUNorm, GpuUploadAspect.Color, 8, 4)]
    [InlineData(GpuUploadFormat.RGBAASTC12X12UFloat, GpuUploadAspect.Color, 16, 12)]
    [InlineData(GpuUploadFormat.A10R10G10B10XRUNormPack32, GpuUploadAspect.Color, 8, 1)]
    [InlineData(GpuUploadFormat.D24UNormS8UInt, GpuUploadAspect.Depth, 4, 1)]
    [InlineData(GpuUploadFormat.D16UNormS8UInt, GpuUploadAspect.Stencil, 1, 1)]
    [InlineData(GpuUploadFormat.D24UNormS8UInt, GpuUploadAspect.Color, 0, 0)]
    [InlineData(GpuUploadFormat.RGBA8UNorm, GpuUploadAspect.Depth, 0, 0)]
    [InlineData(GpuUploadFormat.RGBA8UNorm, (GpuUploadAspect)32, 0, 0)]
    public void Formats_lie_in_memory_as_their_names_say(GpuUploadFormat format, GpuUploadAspect aspect, int bytes, int blockWidth)
    {
        Assert.Equal(bytes > 0, GpuUpload.TryGetFormatLayout(format, aspect, out var layout));
        Assert.Equal((bytes, blockWidth), (layout.BytesPerBlock, layout.BlockWidth));
    }
}
