/*
 * Checks a region against its texture and works out its size in blocks, its pitches and its source
 * and staging bytes. CheckRegion comes first and settles bounds, block edges and format limits;
 * Measure relies on that and does the arithmetic. TryAppendStaging then adds the result to a
 * running total, aligned as the support asks. The methods that take a target fetch its description
 * and support through FindSupport and hand over to those that take both directly, so the two ways
 * give the same numbers.
 */
namespace Halvane;

// Which texels a region covers, and how many bytes that takes.
public static partial class GpuUpload
{
    /// <summary>
    /// A null target gives InvalidArgument, and an aspect the target has no support for gives
    /// UnsupportedFormat. The layout is default whenever the result is false.
    /// </summary>
    public static bool TryGetRegionLayout(GpuUploadTarget? target, in GpuUploadRegion region, out GpuUploadRegionLayout layout, out GpuUploadError error)
    {
        layout = default;
        error = FindSupport(target, region.Aspect, out var support);
        return error == GpuUploadError.None && TryGetRegionLayout(target!.Info, support, region, out layout, out error);
    }

    public static bool TryGetRegionLayout(in GpuUploadResourceDescription description, in GpuUploadSupportInfo support, in GpuUploadRegion region,
        out GpuUploadRegionLayout layout, out GpuUploadError error)
    {
        layout = default;
        error = CheckRegion(description, support, region);
        if (error != GpuUploadError.None) return false;
        try
        {
            // Measure calculates in a checked block, so sizes too large for their types throw
            // instead of wrapping, and the caller sees InvalidLayout rather than a small, wrong
            // size.
            error = Measure(region, support, out layout);
        }
        catch (OverflowException)
        {
            error = GpuUploadError.InvalidLayout;
        }
        return error == GpuUploadError.None;
    }

    /// <summary>Adds what one more region needs to a running total.</summary>
    public static bool TryAccumulateStagingBytes(GpuUploadTarget? target, in GpuUploadRegion region, ref ulong total, out GpuUploadError error)
    {
        error = FindSupport(target, region.Aspect, out var support);
        return error == GpuUploadError.None && TryAccumulateStagingBytes(target!.Info, support, region, ref total, out error);
    }

    /// <summary>
    /// The total changes only on success, so a caller may refuse one region and go on with the sum
    /// it had.
    /// </summary>
    public static bool TryAccumulateStagingBytes(in GpuUploadResourceDescription description, in GpuUploadSupportInfo support, in GpuUploadRegion region,
        ref ulong total, out GpuUploadError error) =>
        TryGetRegionLayout(description, support, region, out var layout, out error) && TryAppendStaging(support, layout, ref total, out error);

    /// <summary>The staging bytes of all regions together, or 0 when one of them can't be.</summary>
    public static bool TryEstimateStagingBytes(GpuUploadTarget? target, ReadOnlySpan<GpuUploadRegion> regions, out ulong total, out GpuUploadError error)
    {
        (total, error) = (0, GpuUploadError.None);
        // Order matters, as each region starts at an aligned offset. With an alignment of 256,
        // regions of 100 and then 512 bytes take 256 + 512 = 768; the other way round they take
        // 512 + 100 = 612. An empty span gives true with 0.
        foreach (ref readonly var region in regions)
        {
            if (TryAccumulateStagingBytes(target, region, ref total, out error)) continue;
            total = 0;
            return false;
        }
        return true;
    }

    /// <summary>The same for a texture that isn't a target yet.</summary>
    public static bool TryEstimateStagingBytes(in GpuUploadResourceDescription description, in GpuUploadSupportInfo support,
        ReadOnlySpan<GpuUploadRegion> regions, out ulong total, out GpuUploadError error)
    {
        (total, error) = (0, GpuUploadError.None);
        foreach (ref readonly var region in regions)
        {
            if (TryAccumulateStagingBytes(description, support, region, ref total, out error)) continue;
            total = 0;
            return false;
        }
        return true;
    }

    /// <summary>
    /// Halves with rounding down, but not below 1: size 10 gives 5, 2, 1, 1. C# uses only the low
    /// five bits of an int's shift count, so without the guard level 32 would return the full size.
    /// The level must not be negative.
    /// </summary>
    public static int MipSize(int size, int mipLevel) => mipLevel < 31 ? Math.Max(1, size >> mipLevel) : 1;

    static GpuUploadError FindSupport(GpuUploadTarget? target, GpuUploadAspect aspect, out GpuUploadSupportInfo support)
    {
        support = default;
        return target is null ? GpuUploadError.InvalidArgument
            : target.TryGetSupport(aspect, out support) ? GpuUploadError.None : GpuUploadError.UnsupportedFormat;
    }

    /// <summary>
    /// Goes from the general to the particular, and the first failed rule names the error. Later
    /// steps count on earlier ones: the mip level is checked before it is used for shifting, and
    /// extents are at least 1 before they are subtracted.
    /// </summary>
    static GpuUploadError CheckRegion(in GpuUploadResourceDescription d, in GpuUploadSupportInfo support, in GpuUploadRegion r)
    {
        if (d is not { Width: >= 1, Height: >= 1, MipCount: >= 1, SampleCount: >= 1 } || !IsDimensionShape(d)) return GpuUploadError.InvalidArgument;
        // The support must have been asked for this very format, dimension, kind and aspect; one
        // for another texture is refused even if it says Supported.
        if (!support.Supported || (support.Format, support.Dimension, support.ResourceKind, support.Aspect) != (d.Format, d.Dimension, d.ResourceKind, r.Aspect))
            return GpuUploadError.UnsupportedFormat;
        if (d.SampleCount != 1) return GpuUploadError.UnsupportedSampleCount;
        if (r.MipLevel >= d.MipCount || r is not { MipLevel: >= 0, DestinationX: >= 0, DestinationY: >= 0, DestinationZ: >= 0, BaseLayer: >= 0, SlotOffset: >= 0,
            SourceRowPitch: >= 0, SourceImagePitch: >= 0, SourceLayerPitch: >= 0, Width: >= 1, Height: >= 1, Depth: >= 1, LayerCount: >= 1 })
            return GpuUploadError.InvalidArgument;

        var (width, height, depth) = (MipSize(d.Width, r.MipLevel), MipSize(d.Height, r.MipLevel), MipSize(d.Depth, r.MipLevel));
        // Subtracting avoids the overflow that DestinationX + Width could have. A region wider
        // than its mip fails as well: for 20 texels in a mip of 16, offset 0 is greater than -4.
        if (r.DestinationX > width - r.Width || r.DestinationY > height - r.Height) return GpuUploadError.InvalidArgument;
        if (d.Dimension == GpuUploadDimension.Texture2D && r is not { DestinationZ: 0, Depth: 1, BaseLayer: 0, LayerCount: 1 }) return GpuUploadError.UnsupportedDimension;
        // A 3D texture is addressed by slices and must leave the layers at 0 and 1; the other
        // dimensions are addressed by layers and must leave the slices at 0 and 1.
        var isInside = d.Dimension == GpuUploadDimension.Texture3D
            ? r is { BaseLayer: 0, LayerCount: 1 } && r.DestinationZ <= depth - r.Depth
            : r is { DestinationZ: 0, Depth: 1 } && r.BaseLayer <= d.Layers - r.LayerCount;
        if (!isInside) return GpuUploadError.InvalidArgument;

        var blocks = support.Layout;
        var mayEndInBlock = (support.Flags & GpuUploadSupportFlags.EdgeRemainder) != 0;
        if (!IsBlockRangeValid(r.DestinationX, r.Width, width, blocks.BlockWidth, mayEndInBlock)
            || !IsBlockRangeValid(r.DestinationY, r.Height, height, blocks.BlockHeight, mayEndInBlock)
            || !IsBlockRangeValid(r.DestinationZ, r.Depth, depth, blocks.BlockDepth, mayEndInBlock))
            return GpuUploadError.InvalidLayout;
        // For these formats even a block-aligned part is refused: the region has to cover the mip
        // on all three axes.
        var needsWholeMip = (support.Flags & GpuUploadSupportFlags.WholeMipOnly) != 0 || (blocks.Features & GpuUploadFormatFeatures.Pvrtc) != 0;
        if (needsWholeMip && (r.Width, r.Height, r.Depth) != (width, height, depth)) return GpuUploadError.InvalidLayout;

        var needsPowersOfTwo = (support.Flags & GpuUploadSupportFlags.PowerOfTwo) != 0;
        var needsWholeBlocks = (support.Flags & GpuUploadSupportFlags.TopMipBlockMultiple) != 0;
        // The remainders are joined with |, so one that isn't 0 is enough. With 4x4 blocks a 10x8
        // texture leaves 2 and 0 and is refused. Both rules look at the top mip, whatever level
        // the region is on.
        return needsPowersOfTwo && !(int.IsPow2(d.Width) && int.IsPow2(d.Height))
            || needsWholeBlocks && (d.Width % blocks.BlockWidth | d.Height % blocks.BlockHeight | d.Depth % blocks.BlockDepth) != 0
            ? GpuUploadError.UnsupportedTexture : GpuUploadError.None;
    }

    /// <summary>
    /// A range starts on a block and normally ends on one. In a mip of 10 with blocks of 4, offset
    /// 8 with extent 2 passes only with mayEndInBlock, as it reaches the edge; offset 0 with extent
    /// 10 passes either way; offset 4 with extent 5 never does.
    /// </summary>
    static bool IsBlockRangeValid(int offset, int extent, int mipExtent, int block, bool mayEndInBlock) => offset % block == 0
        && (extent % block == 0 || (mayEndInBlock ? offset + extent == mipExtent : offset == 0 && extent == mipExtent));

    static GpuUploadError Measure(in GpuUploadRegion region, in GpuUploadSupportInfo support, out GpuUploadRegionLayout layout)
    {
        checked
        {
            layout = default;
            var blocks = support.Layout;
            // Counts are rounded up to whole blocks and raised to the format's minimum: 10 texels
            // in blocks of 4 make 3 columns, or more if the minimum is higher.
            var columns = Blocks(region.Width, blocks.BlockWidth, blocks.MinimumBlocksX);
            var rows = Blocks(region.Height, blocks.BlockHeight, blocks.MinimumBlocksY);
            var slices = Blocks(region.Depth, blocks.BlockDepth, blocks.MinimumBlocksZ);
            var layers = (ulong)region.LayerCount;

            var rowBytes = columns * (ulong)blocks.BytesPerBlock;
            // A pitch of 0 means tightly packed and is derived from the one below it, so a padded
            // row pitch carries on into the image and layer pitches.
            var rowPitch = region.SourceRowPitch == 0 ? rowBytes : (ulong)region.SourceRowPitch;
            var imagePitch = region.SourceImagePitch == 0 ? rowPitch * rows : (ulong)region.SourceImagePitch;
            var layerPitch = region.SourceLayerPitch == 0 ? imagePitch * slices : (ulong)region.SourceLayerPitch;
            // Smaller pitches would make rows, images or layers overlap in the source.
            if (rowPitch < rowBytes || imagePitch < rowPitch * rows || layerPitch < imagePitch * slices) return GpuUploadError.InvalidLayout;
            var isTight = rowPitch == rowBytes && imagePitch == rowPitch * rows && layerPitch == imagePitch * slices;
            // Pitches that are spelled out but equal the tight ones need no ExplicitPitches
            // support.
            if (!isTight && (support.Flags & GpuUploadSupportFlags.ExplicitPitches) == 0) return GpuUploadError.UnsupportedFeature;

            if (!TryAlignUp(rowBytes, support.StagingRowPitchAlignment, out var stagingRow)) return GpuUploadError.InvalidLayout;
            // Staging has its own pitches, whatever the source uses. For 3 rows of 24 bytes, a row
            // alignment of 256 and an offset alignment of 512, the stack is 768 and a layer's
            // pitch 1024.
            var stack = slices * rows * stagingRow;
            if (!TryAlignUp(stack, support.StagingOffsetAlignment, out var stagingLayer)) return GpuUploadError.InvalidLayout;
            // The last element carries no padding. Two layers of a 768-byte stack at a pitch of
            // 1024 take 768 + 1024 = 1792 staging bytes; two source rows of 24 bytes at a pitch of
            // 32 span 32 + 24 = 56.
            layout = new GpuUploadRegionLayout
            {
                BlockColumns = (int)columns,
                BlockRows = (int)rows,
                BlockSlices = (int)slices,
                RowBytes = rowBytes,
                SourceRowPitch = rowPitch,
                SourceImagePitch = imagePitch,
                SourceLayerPitch = layerPitch,
                SourceSpanBytes = (layers - 1) * layerPitch + (slices - 1) * imagePitch + (rows - 1) * rowPitch + rowBytes,
                PayloadBytes = layers * rowBytes * rows * slices,
                StagingRowPitch = stagingRow,
                StagingImagePitch = rows * stagingRow,
                StagingLayerPitch = stagingLayer,
                StagingBytes = stack + (layers - 1) * stagingLayer,
                RequiresPaddedRowRepack = !isTight && support.RequiresPaddedRowRepack,
            };
            return GpuUploadError.None;
        }

        static ulong Blocks(int extent, int block, int minimum) => (ulong)Math.Max(minimum, (extent + (long)block - 1) / block);
    }

    /// <summary>
    /// The total is aligned before the region is added, and stays untouched when either step would
    /// pass the range of ulong.
    /// </summary>
    static bool TryAppendStaging(in GpuUploadSupportInfo support, in GpuUploadRegionLayout layout, ref ulong total, out GpuUploadError error)
    {
        var fits = TryAlignUp(total, support.StagingOffsetAlignment, out var start) && start <= ulong.MaxValue - layout.StagingBytes;
        if (fits) total = start + layout.StagingBytes;
        error = fits ? GpuUploadError.None : GpuUploadError.InvalidLayout;
        return fits;
    }

    /// <summary>
    /// Works for alignments that aren't powers of two as well. With 256, 300 leaves a rest of 44
    /// and a gap of 212 and becomes 512, while 512 stays. False for an alignment of 0 or less, or
    /// when the result wouldn't fit.
    /// </summary>
    static bool TryAlignUp(ulong value, int alignment, out ulong aligned)
    {
        aligned = 0;
        if (alignment <= 0) return false;
        var rest = value % (ulong)alignment;
        var gap = rest == 0 ? 0 : (ulong)alignment - rest;
        if (value > ulong.MaxValue - gap) return false;
        aligned = value + gap;
        return true;
    }
}
