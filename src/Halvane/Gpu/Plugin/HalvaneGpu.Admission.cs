/*
 * Decides whether a batch may become a submission, before CreateSubmission takes its slot or
 * leases its targets. Check goes from the device and layout through the slot, targets and regions
 * to the sequence and overlaps, and stops at the first error. The order matters: the tables are
 * only cut out of the batch once the layout holds, and only regions that fit their textures are
 * compared for overlaps. The target records and the sequence it found go back to the caller.
 */
using System.Runtime.InteropServices;
using static Halvane.GpuUploadAbi;

namespace Halvane;

// What a batch must pass before anything of it happens.
partial class HalvaneGpu
{
    readonly record struct Verdict(GpuUploadError Error, GpuUploadAdmissionStage Stage = GpuUploadAdmissionStage.None, int FailedRegion = -1);

    /// <summary>
    /// The span points into the batch and trusts the offsets in its header, so before the layout
    /// test the slicing could throw.
    /// </summary>
    static Span<Target> Targets(Span<byte> batch)
    {
        ref readonly var header = ref MemoryMarshal.AsRef<Batch>(batch);
        return MemoryMarshal.Cast<byte, Target>(batch[header.targetTableOffset..])[..header.targetCount];
    }

    static Span<Region> Regions(Span<byte> batch)
    {
        ref readonly var header = ref MemoryMarshal.AsRef<Batch>(batch);
        return MemoryMarshal.Cast<byte, Region>(batch[header.regionTableOffset..])[..header.regionCount];
    }

    Verdict Check(Span<byte> batch, in Batch header, out Sequence? sequence, out TargetRecord[] joined)
    {
        (sequence, joined) = (null, []);
        // Reading Epoch first forgets the submissions of a lost device, so they don't count
        // against the limit on the next line.
        if (header.graphicsDeviceEpoch != Epoch) return new(GpuUploadError.DeviceLost, GpuUploadAdmissionStage.Backend);
        // A finished submission counts too, until its final status is read or the device is lost.
        if (submissions.Count >= MaxSubmissions) return new(GpuUploadError.Backpressure, GpuUploadAdmissionStage.Backend);
        if (header.magic != Magic || header.abiMajor != Major || header.abiMinor != Minor) return new(GpuUploadError.AbiMismatch, GpuUploadAdmissionStage.Layout);
        // The tables follow the header without gaps and fill the batch: with 2 targets, the
        // regions start at BatchSize + 2 * TargetSize. The long keeps a huge targetCount from
        // wrapping round to a matching offset.
        if (header.totalBytes != batch.Length || header.targetCount < 1 || header.regionCount is < 1 or > MaxRegions || header.targetTableOffset != BatchSize
            || header.regionTableOffset != BatchSize + (long)TargetSize * header.targetCount
            || header.totalBytes != header.regionTableOffset + RegionSize * header.regionCount)
            return new(GpuUploadError.InvalidLayout, GpuUploadAdmissionStage.Layout);

        // Only looked up here, so that a refused batch leaves its slot with the caller.
        if (!slots.TryGetValue(header.slotId, out var memory)) return new(GpuUploadError.SlotNotFound, GpuUploadAdmissionStage.Slot);
        if (header.writtenBytes < 0 || header.writtenBytes > memory.Length) return new(GpuUploadError.SourceOutOfRange, GpuUploadAdmissionStage.Slot);

        joined = new TargetRecord[header.targetCount];
        for (var i = 0; i < joined.Length; i++)
        {
            ref readonly var target = ref Targets(batch)[i];
            var error = Find(new TargetHandle { token = target.token, generation = target.generation }, out joined[i]!);
            if (error == GpuUploadError.None && joined[i].isClosed) error = GpuUploadError.TargetClosing;
            if (error != GpuUploadError.None) return new(error, GpuUploadAdmissionStage.Target);
        }

        var regions = Regions(batch);
        for (var i = 0; i < regions.Length; i++)
        {
            var error = Check(regions[i], joined, header.writtenBytes);
            if (error != GpuUploadError.None) return new(error, GpuUploadAdmissionStage.Region, i);
            if (i < regions.Length - 1 && regions[i].flags != 0) return new(GpuUploadError.InvalidLayout, GpuUploadAdmissionStage.Marker, i);
        }
        // Serial 0 means no sequence. Otherwise the ordinal must equal the number of batches
        // already admitted, so the first has 0.
        if (header.sequenceSerial != 0)
        {
            var error = FindOpenSequence(header.sequenceSerial, header.sequenceOrdinal, out sequence);
            if (error != GpuUploadError.None) return new(error, GpuUploadAdmissionStage.Marker);
        }
        // Either flag skips the comparison of pairs. Upload copies in table order, so of two
        // overlapping regions the later is written last.
        if ((header.flags & (BatchFlags.AssumeNonOverlapping | BatchFlags.OrderedOverlaps)) == 0 && FindOverlap(regions) is >= 0 and var overlap)
            return new(GpuUploadError.InvalidLayout, GpuUploadAdmissionStage.Overlap, overlap);
        return default;
    }

    static GpuUploadError Check(in Region region, TargetRecord[] targets, int writtenBytes)
    {
        if ((uint)region.targetIndex >= (uint)targets.Length) return GpuUploadError.InvalidLayout;
        var texture = targets[region.targetIndex].texture;
        if (region.aspect != GpuUploadAspect.Color || region.destinationZ != 0 || region.depth != 1) return GpuUploadError.UnsupportedFeature;
        // Subtracting avoids the overflow of destinationX + width: 16 texels in a level 64 wide
        // may start at 48 at most. mipLevel is tested before it is used to ask for a size.
        if ((uint)region.mipLevel >= (uint)texture.Mips || Math.Min(region.destinationX, region.destinationY) < 0 || region.baseLayer < 0
            || Math.Min(region.width, region.height) < 1 || region.layerCount < 1
            || region.destinationX > texture.MipWidth(region.mipLevel) - region.width || region.destinationY > texture.MipHeight(region.mipLevel) - region.height
            || region.baseLayer > texture.Layers - region.layerCount)
            return GpuUploadError.InvalidArgument;
        var tight = (long)region.width * Zarnock.Engine.Drawing.TextureFormats.BytesPerTexel(texture.Format);
        var rowPitch = region.sourceRowPitch == 0 ? tight : region.sourceRowPitch;
        var layerPitch = LayerPitch(region, rowPitch);
        if (rowPitch < tight || layerPitch < rowPitch * region.height) return GpuUploadError.InvalidLayout;
        // The last row needs no padding: with slotOffset 8, 2 layers of 3 rows, tight 16 and
        // rowPitch 20, the layer pitch is 60 and end is 8 + 60 + 40 + 16 = 124.
        var end = region.slotOffset + (region.layerCount - 1) * layerPitch + (region.height - 1) * rowPitch + tight;
        return region.slotOffset >= 0 && end <= writtenBytes ? GpuUploadError.None : GpuUploadError.SourceOutOfRange;
    }

    /// <summary>
    /// Check and Copy share this, so that the bytes measured are the bytes read.
    /// </summary>
    static long LayerPitch(in Region region, long rowPitch) =>
        region.sourceLayerPitch != 0 ? region.sourceLayerPitch : region.sourceImagePitch != 0 ? region.sourceImagePitch : rowPitch * region.height;

    static int FindOverlap(ReadOnlySpan<Region> regions)
    {
        for (var i = 1; i < regions.Length; i++)
            for (var j = 0; j < i; j++)
                if (Overlap(regions[i], regions[j])) return i;
        return -1;
    }

    /// <summary>
    /// Touching edges don't overlap: x from 0 to 16 and from 16 to 32 fail at 16 &lt; 16.
    /// </summary>
    static bool Overlap(in Region a, in Region b) => a.targetIndex == b.targetIndex && a.mipLevel == b.mipLevel
        && a.baseLayer < b.baseLayer + b.layerCount && b.baseLayer < a.baseLayer + a.layerCount
        && a.destinationX < b.destinationX + b.width && b.destinationX < a.destinationX + a.width
        && a.destinationY < b.destinationY + b.height && b.destinationY < a.destinationY + a.height;
}
