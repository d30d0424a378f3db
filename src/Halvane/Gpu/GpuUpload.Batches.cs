/*
 * Builds upload batches in place, as the bytes that the plug-in reads. TryBeginBatch takes a
 * builder from the pool and returns a handle made of its index and a fresh generation;
 * TryAddRegions finds the builder through that handle, checks all regions and only then writes
 * targets and regions into its blob. ReleaseBatch drops a batch that is still being built, and
 * FreeBuilder puts the builder back. The pool and the generation counter are static and shared by
 * all batches, with no locking here.
 */
using System.Runtime.InteropServices;

namespace Halvane;

// Batches are filled in pooled builders, right in the form in which the plug-in takes them.
public static partial class GpuUpload
{
    /// <summary>
    /// The pool grows on demand up to this many builders, then new batches meet Backpressure.
    /// </summary>
    internal const int MaxBuilderCount = 64;
    const int BatchTargetCapacity = 4;

    static readonly List<BatchBuilder> builders = [];
    /// <summary>
    /// Indices into builders whose state is Free. An index must not be in here twice.
    /// </summary>
    static readonly Stack<int> freeBuilders = [];
    /// <summary>
    /// Raised before use, so 0 marks a default handle. CleanupSession leaves it alone, so handles
    /// from before match no builder made afterwards.
    /// </summary>
    static ulong handleGeneration;

    public static int MaxRegionsPerBatch => deviceInfo.MaxRegionsPerBatch;

    enum BuilderState : byte
    {
        Free,
        Building,
        Submitted,
        /// <summary>Lost with the session.</summary>
        Abandoned,
    }

    sealed class BatchBuilder(int index, int regionLimit)
    {
        public readonly int index = index, regionLimit = regionLimit;
        /// <summary>The head, then the targets, then the regions.</summary>
        public readonly byte[] blob = new byte[GpuUploadAbi.BatchSize + BatchTargetCapacity * GpuUploadAbi.TargetSize + regionLimit * GpuUploadAbi.RegionSize];
        public readonly GpuUploadTarget?[] targets = new GpuUploadTarget?[BatchTargetCapacity];
        /// <summary>
        /// The handle each target had when it joined, which shows later whether the target has been
        /// given another one.
        /// </summary>
        public readonly GpuUploadAbi.TargetHandle[] targetHandles = new GpuUploadAbi.TargetHandle[BatchTargetCapacity];
        /// <summary>Where each region's data ends in the slot.</summary>
        public readonly ulong[] regionEnds = new ulong[regionLimit];
        public BuilderState state;
        public ulong generation;
        public int targetCount, regionCount;
        public ulong stagingBytes;
        public nint routeKey;
        public ulong serial;
        public GpuUploadAbi.BatchFlags batchFlags;
        public bool closing, retireQueued, publicationMarkerAdded;
        public GpuUploadSequence? sequence;
        public uint sequenceOrdinal;

        /// <summary>
        /// Moves up by one TargetSize with each target that joins, so an offset or span taken
        /// earlier is out of date after Join.
        /// </summary>
        public int RegionTableOffset => GpuUploadAbi.BatchSize + GpuUploadAbi.TargetSize * targetCount;
        public int TotalBytes => RegionTableOffset + GpuUploadAbi.RegionSize * regionCount;
        /// <summary>
        /// Reaches to the end of the blob, past the regions in use; regionCount says how many
        /// entries count.
        /// </summary>
        public Span<GpuUploadAbi.Region> Regions => MemoryMarshal.Cast<byte, GpuUploadAbi.Region>(blob.AsSpan(RegionTableOffset));

        /// <summary>
        /// Leaves generation, blob and regionEnds as they are: with the counts at 0 the old bytes
        /// are no longer part of a batch. The targets are cleared so that the pool does not keep
        /// them alive.
        /// </summary>
        public void Reset(BuilderState next)
        {
            state = next;
            Array.Clear(targets);
            (targetCount, regionCount, stagingBytes, routeKey, serial, batchFlags) = (0, 0, 0, 0, 0, 0);
            (closing, retireQueued, publicationMarkerAdded, sequence, sequenceOrdinal) = (false, false, false, null, 0);
        }
    }

    public static bool TryBeginBatch(GpuUploadBatchOptions options, out GpuUploadBatch batch, out GpuUploadError error) =>
        TryBeginBatch(GpuUploadOverlapPolicy.ValidateNonOverlapping, options, out batch, out error);

    /// <summary>A new batch; <see cref="GpuUploadError.Backpressure"/> while too many are under way.</summary>
    public static bool TryBeginBatch(GpuUploadOverlapPolicy policy, GpuUploadBatchOptions options, out GpuUploadBatch batch, out GpuUploadError error)
    {
        batch = default;
        error = GpuUploadError.InvalidArgument;
        if (policy is < 0 or > GpuUploadOverlapPolicy.OrderedOverlaps || options is < 0 or > GpuUploadBatchOptions.ObserveSharedGlErrors) return false;
        if (admittedSincePump >= MaxBuilderCount) Pump();
        if (!TryBegin(out error)) return false;

        if (freeBuilders.Count == 0)
        {
            // Only an empty free list makes the pool grow, so freed builders and their arrays are
            // used first.
            if (builders.Count == MaxBuilderCount)
            {
                error = GpuUploadError.Backpressure;
                return false;
            }
            // Pushed before the Add, so it is the place that the new builder is about to take:
            // with 3 builders, both the pushed index and the builder's own are 3.
            freeBuilders.Push(builders.Count);
            builders.Add(new BatchBuilder(builders.Count, deviceInfo.MaxRegionsPerBatch));
        }
        var builder = builders[freeBuilders.Pop()];
        builder.Reset(BuilderState.Building);
        // Makes every older handle to this builder fail in Find.
        builder.generation = ++handleGeneration;
        // The number of the policy goes straight into the flags, so the values of both enums have
        // to agree.
        builder.batchFlags = (GpuUploadAbi.BatchFlags)policy;
        if (options == GpuUploadBatchOptions.ObserveSharedGlErrors) builder.batchFlags |= GpuUploadAbi.BatchFlags.ObserveSharedGlErrors;
        batch = new GpuUploadBatch { builder = builder.index, generation = builder.generation };
        return true;
    }

    public static bool TryAddRegion(GpuUploadBatch batch, GpuUploadTarget? target, in GpuUploadRegion region, out GpuUploadError error) =>
        TryAddRegions(batch, target, new ReadOnlySpan<GpuUploadRegion>(in region), out error);

    /// <summary>Adds all regions or none. <see cref="GpuUploadError.Backpressure"/> means that the batch is full.</summary>
    public static bool TryAddRegions(GpuUploadBatch batch, GpuUploadTarget? target, ReadOnlySpan<GpuUploadRegion> regions, out GpuUploadError error)
    {
        error = CanAdmitNewWork ? AddRegions(FindBuilding(batch), target, regions) : AdmissionError;
        return error == GpuUploadError.None;
    }

    public static bool IsBatchBuilding(GpuUploadBatch batch) => FindBuilding(batch) is not null;

    /// <summary>Drops a batch that was not submitted.</summary>
    public static void ReleaseBatch(GpuUploadBatch batch)
    {
        // A batch already submitted is not in the Building state, so releasing it does nothing.
        if (FindBuilding(batch) is { } builder) FreeBuilder(builder);
    }

    static BatchBuilder? FindBuilding(GpuUploadBatch batch) => Find(batch.builder, batch.generation, BuilderState.Building);

    /// <summary>
    /// A handle counts only if index, generation and state all match. The cast to uint turns a
    /// negative index into a huge one, so one comparison covers both ends.
    /// </summary>
    static BatchBuilder? Find(int index, ulong generation, BuilderState state) =>
        generation != 0 && (uint)index < (uint)builders.Count && builders[index] is var builder && builder.generation == generation && builder.state == state
            ? builder : null;

    /// <summary>
    /// All checks come before Join and the writes to the blob, which is what makes the call all or
    /// nothing. A refusal may leave new values in regionEnds, but only past regionCount, where
    /// nothing counts yet.
    /// </summary>
    static GpuUploadError AddRegions(BatchBuilder? builder, GpuUploadTarget? target, ReadOnlySpan<GpuUploadRegion> regions)
    {
        if (builder is null || target is null) return GpuUploadError.InvalidArgument;
        // The marker has to stay the last region, so nothing may follow it.
        if (builder.publicationMarkerAdded) return GpuUploadError.InvalidLayout;
        if (target.State == GpuUploadTargetState.Stale || target.epoch != deviceInfo.GraphicsDeviceEpoch) return GpuUploadError.TargetStale;
        if (target.closeRequested || target.State != GpuUploadTargetState.Active) return GpuUploadError.TargetClosing;
        // Compares with the room left instead of adding the counts: with a limit of 256 and 250 in
        // use, 7 regions are refused and 6 pass.
        if (regions.Length > builder.regionLimit - builder.regionCount) return GpuUploadError.Backpressure;

        // Summed in a local and stored at the end, so a region that fails halfway does not raise
        // the builder's total.
        var stagingBytes = builder.stagingBytes;
        for (var i = 0; i < regions.Length; i++)
        {
            // Describe narrows the offset to int, so larger ones must stop here.
            if (regions[i].SlotOffset > int.MaxValue) return GpuUploadError.SourceOutOfRange;
            var error = FindSupport(target, regions[i].Aspect, out var support);
            if (error != GpuUploadError.None || !TryGetRegionLayout(target.Info, support, regions[i], out var layout, out error)
                || !TryAppendStaging(support, layout, ref stagingBytes, out error))
                return error;
            // A region at offset 256 whose data spans 1024 bytes ends at 1280.
            builder.regionEnds[builder.regionCount + i] = (ulong)regions[i].SlotOffset + layout.SourceSpanBytes;
        }

        var targetIndex = Array.IndexOf(builder.targets, target);
        // The same target with another handle was registered anew after joining; the entry in the
        // blob still names the old one.
        if (targetIndex >= 0 && builder.targetHandles[targetIndex] != target.handle) return GpuUploadError.TargetStale;
        if (targetIndex < 0 && builder.targetCount > 0 && !Has(GpuUploadCapabilities.MultiTarget)) return GpuUploadError.UnsupportedFeature;
        // Either a fifth target or too many staging bytes means full. The && binds first, so the
        // byte limit holds for targets that have already joined too.
        if (targetIndex < 0 && builder.targetCount == BatchTargetCapacity || stagingBytes > deviceInfo.MaxStagingBytes) return GpuUploadError.Backpressure;

        if (targetIndex < 0) targetIndex = Join(builder, target);
        // Read after Join, which may have moved the table.
        var table = builder.Regions;
        foreach (ref readonly var region in regions) table[builder.regionCount++] = Describe(region, targetIndex);
        builder.stagingBytes = stagingBytes;
        return GpuUploadError.None;
    }

    /// <summary>
    /// Appends a target to the blob and returns its index, which regions use to refer to it.
    /// </summary>
    static int Join(BatchBuilder builder, GpuUploadTarget target)
    {
        // start is read before the count goes up and is where the regions begin now. With 1 target
        // and 3 regions, those 3 move up by one TargetSize and the new target fills the gap.
        // CopyTo copes with the overlap.
        var (start, index) = (builder.RegionTableOffset, builder.targetCount++);
        // The targets lie before the regions.
        builder.blob.AsSpan(start, builder.regionCount * GpuUploadAbi.RegionSize).CopyTo(builder.blob.AsSpan(builder.RegionTableOffset));
        (builder.targets[index], builder.targetHandles[index]) = (target, target.handle);
        MemoryMarshal.Write(builder.blob.AsSpan(start), new GpuUploadAbi.Target
        {
            token = target.handle.token,
            generation = target.handle.generation,
            width = target.Info.Width,
            height = target.Info.Height,
            depth = target.Info.Depth,
            layers = target.Info.Layers,
            mipCount = target.Info.MipCount,
            format = target.Info.Format,
            dimension = target.Info.Dimension,
            sampleCount = target.Info.SampleCount,
            flags = target.abiFlags,
        });
        return index;
    }

    static GpuUploadAbi.Region Describe(in GpuUploadRegion region, int targetIndex) => new()
    {
        targetIndex = targetIndex,
        mipLevel = region.MipLevel,
        aspect = region.Aspect,
        destinationX = region.DestinationX,
        destinationY = region.DestinationY,
        destinationZ = region.DestinationZ,
        width = region.Width,
        height = region.Height,
        depth = region.Depth,
        baseLayer = region.BaseLayer,
        layerCount = region.LayerCount,
        slotOffset = (int)region.SlotOffset,
        sourceRowPitch = region.SourceRowPitch,
        sourceImagePitch = region.SourceImagePitch,
        sourceLayerPitch = region.SourceLayerPitch,
    };

    static void FreeBuilder(BatchBuilder builder)
    {
        // A second call would push the index again, and two batches would then share one builder.
        if (builder.state == BuilderState.Free) return;
        submittedBuilders.Remove(builder);
        // Needs the serial, which Reset sets to 0.
        DetachHistory(builder.serial);
        builder.Reset(BuilderState.Free);
        freeBuilders.Push(builder.index);
    }

    /// <summary>
    /// Drops the builders instead of pooling them, since their arrays are sized by the region limit
    /// of the device they were made for.
    /// </summary>
    static void CleanupSession()
    {
        builders.Clear();
        freeBuilders.Clear();
        submittedBuilders.Clear();
        acquiredSlots.Clear();
        history.Clear();
    }
}
