using Zarnock.Engine.Drawing;
using static Halvane.GpuUploadAbi;
using StagingPool = System.Buffers.ArrayPool<byte>;

namespace Halvane;

/// <summary>
/// The upload plug-in over the Engine's graphics card. A submission is admitted, runs at its upload event, is done when the card has passed the
/// fence behind it, and is forgotten once its last status was read.
/// </summary>
sealed partial class HalvaneGpu : IHalvaneGpu
{
    const int MaxSubmissions = 64, MaxRegions = 256, SlotBytes = 1 << 20;
    /// <summary>The largest tile of a colour font takes 21.3 MB with its mip levels.</summary>
    const int MaxStagingBytes = 24 << 20;
    const GpuUploadCapabilities Capabilities = GpuUploadCapabilities.CommandBuffer | GpuUploadCapabilities.Immediate
        | GpuUploadCapabilities.SubmissionBoundary | GpuUploadCapabilities.MultiTarget | GpuUploadCapabilities.ExplicitMips
        | GpuUploadCapabilities.GpuCompletion | GpuUploadCapabilities.TargetRefresh | GpuUploadCapabilities.CompletionPoll;

    readonly Dictionary<ulong, TargetRecord> targets = [];
    readonly Dictionary<ulong, Submission> submissions = [];
    readonly Dictionary<uint, byte[]> slots = [];
    /// <summary>In the order of their fences.</summary>
    readonly Queue<Submission> inFlight = [];
    readonly Action<int, nint> upload, boundary, retire, poll;

    Gpu? device;
    int deviceEpoch;
    ulong epoch;
    // Everything that has a number takes the next one, so that a number tells whether it belongs to a device that is gone.
    ulong lastId, lastLostId;
    uint lastSlotId;
    Stats counters;

    public HalvaneGpu() => (upload, boundary, retire, poll) = (Upload, (_, _) => Gpu.Current.Flush(), Retire, (_, _) => PassFences());

    public static GpuRenderer Renderer => Gpu.Current is RecordingGpu ? GpuRenderer.Recording : GpuRenderer.OpenGL;

    /// <summary>Grows with each new device, and everything kept for the old one is forgotten.</summary>
    ulong Epoch
    {
        get
        {
            if (device == Gpu.Current && deviceEpoch == Gpu.Current.Epoch) return epoch;
            (device, deviceEpoch, lastLostId) = (Gpu.Current, Gpu.Current.Epoch, lastId);
            Forget();
            return ++epoch;
        }
    }

    public GpuUploadError GetDeviceInfo(int requestedMajor, ref DeviceInfo info)
    {
        if (requestedMajor != Major) return GpuUploadError.AbiMismatch;
        info = new DeviceInfo
        {
            structSize = DeviceInfoSize,
            abiMajor = Major,
            abiMinor = Minor,
            renderer = Renderer,
            flags = Capabilities,
            eventCount = EventCount,
            graphicsDeviceEpoch = Epoch,
            formatCount = FormatCount,
            dimensionCount = DimensionCount,
            maxStagingBytes = MaxStagingBytes,
            maxConcurrentSubmissions = MaxSubmissions,
            contractFingerprint = ContractFingerprint,
            slotBytes = SlotBytes,
            maxRegionsPerSubmission = MaxRegions,
        };
        return GpuUploadError.None;
    }

    public GpuUploadError Reacquire(nint engineInterfaces) => GpuUploadError.None;
    public nint GetInterfaces() => 1;

    public Action<int, nint> GetUploadEvent() => upload;
    public Action<int, nint> GetBoundaryEvent() => boundary;
    public Action<int, nint> GetRetireEvent() => retire;
    public Action<int, nint> GetPollEvent() => poll;

    public GpuUploadError QuerySupport(in SupportQuery query, ref SupportInfo info)
    {
        if (!GpuUpload.TryGetFormatLayout(query.format, query.aspect, out var layout)) return GpuUploadError.UnsupportedFormat;
        var isSupported = GpuUpload.IsEngineFormat(query.format) && query.dimension is GpuUploadDimension.Texture2D or GpuUploadDimension.Texture2DArray
            && query.sampleCount == 1 && Math.Max(query.width, query.height) <= Gpu.Current.Limits.MaxTextureSize && query.layers <= Gpu.Current.Limits.MaxArrayLayers;
        info = new SupportInfo
        {
            structSize = SupportInfoSize,
            blockWidth = layout.BlockWidth,
            blockHeight = layout.BlockHeight,
            blockDepth = layout.BlockDepth,
            bytesPerBlock = layout.BytesPerBlock,
            minimumBlocksX = layout.MinimumBlocksX,
            minimumBlocksY = layout.MinimumBlocksY,
            minimumBlocksZ = layout.MinimumBlocksZ,
        };
        if (!isSupported) return GpuUploadError.None;
        info.supported = 1;
        info.supportedAspects = GpuUploadAspectMask.Color;
        info.flags = GpuUploadSupportFlags.Regional | GpuUploadSupportFlags.ExplicitPitches;
        info.stagingRowPitchAlignment = info.stagingOffsetAlignment = 1;
        return GpuUploadError.None;
    }

    public GpuUploadError AcquireSlot(int minBytes, out uint slotId, out uint slotGeneration, out Memory<byte> mapped)
    {
        (slotId, slotGeneration, mapped) = (0, 0, default);
        if (minBytes is < 1 or > MaxStagingBytes) return GpuUploadError.InvalidArgument;
        var memory = StagingPool.Shared.Rent(minBytes);
        slots[++lastSlotId] = memory;
        (slotId, slotGeneration, mapped) = (lastSlotId, 1, memory);
        return GpuUploadError.None;
    }

    public GpuUploadError ReleaseSlot(uint slotId, uint slotGeneration)
    {
        if (!slots.Remove(slotId, out var memory)) return GpuUploadError.SlotNotFound;
        StagingPool.Shared.Return(memory);
        return GpuUploadError.None;
    }

    public GpuUploadError GetStats(ref Stats stats)
    {
        stats = counters;
        stats.structSize = StatsSize;
        stats.graphicsDeviceEpoch = Epoch;
        PassFences();
        stats.poolNodes = MaxSubmissions;
        stats.poolNodesInFlight = (ulong)inFlight.Count;
        stats.poolNodesFree = (ulong)(MaxSubmissions - submissions.Count);
        stats.poolStagingInFlightBytes = (ulong)submissions.Values.Sum(static submission => submission.memory?.LongLength ?? 0);
        stats.poolStagingCapacityBytes = stats.poolStagingInFlightBytes + (ulong)slots.Values.Sum(static memory => memory.LongLength);
        return GpuUploadError.None;
    }

    public GpuUploadError AbandonSession(out ulong graphicsDeviceEpoch)
    {
        // That of the session, whether or not its device is still there.
        graphicsDeviceEpoch = epoch == 0 ? Epoch : epoch;
        if (device == Gpu.Current)
            foreach (var submission in inFlight) submission.fence!.Dispose();
        Forget();
        return GpuUploadError.None;
    }

    /// <summary>Slots stay: who holds one may still be writing into it.</summary>
    void Forget()
    {
        targets.Clear();
        submissions.Clear();
        sequences.Clear();
        inFlight.Clear();
    }

    /// <summary>Nothing is known under this number: is the device gone, or was it never true?</summary>
    GpuUploadError Unknown(ulong id, GpuUploadError error) => id != 0 && id <= lastLostId ? GpuUploadError.DeviceLost : error;
}
