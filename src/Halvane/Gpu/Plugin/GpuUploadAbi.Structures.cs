/*
 * Lays out the memory that GpuUploadAbi exchanges with the plug-in: a batch with its targets and
 * regions, the descriptors and queries that go out, and the handles, statuses and counters that
 * come back. C# keeps the fields of these structs in declaration order, so moving, adding or
 * resizing one shifts those after it. ContractMatches compares the field offsets with fixed lists,
 * and the size constants beside it give the total lengths. A change here therefore has to be made
 * in both of those places and in the plug-in.
 */
namespace Halvane;

// What goes to and from the plug-in. The places of the fields are fixed.
static partial class GpuUploadAbi
{
    /// <summary>Head of a batch: the targets follow it, then the regions.</summary>
    internal struct Batch
    {
        /// <summary>
        /// The head takes 96 bytes, a target 48 and a region 64. With one target and three regions
        /// packed without gaps, the target table begins at 96, the region table at 144, and the
        /// whole batch takes 336 bytes.
        /// </summary>
        public uint magic;
        public ushort abiMajor, abiMinor;
        public int totalBytes;
        public BatchFlags flags;
        /// <summary>
        /// These begin at byte 16, a multiple of 8, so no hidden padding comes before them. The two
        /// ushorts above share four bytes to make that work.
        /// </summary>
        public ulong serial, graphicsDeviceEpoch, sequenceSerial;
        public uint sequenceOrdinal, slotId, slotGeneration;
        public int writtenBytes, targetTableOffset, targetCount, regionTableOffset, regionCount;
        // The plug-in's verdict, written when it refuses the batch.
        public GpuUploadError resultCode;
        public int failedRegion;
        public GpuUploadAdmissionStage admissionStage;
        public uint backendDetail;
        public GpuUploadSubmissionState state;
        public uint reserved0;
    }

    internal struct SequenceDesc
    {
        public int structSize;
        public GpuUploadSequenceOptions flags;
        public ulong graphicsDeviceEpoch;
        /// <summary>
        /// Two reserved fields fill bytes 16 to 24, so the tail is named rather than left as
        /// padding.
        /// </summary>
        public uint reserved0, reserved1;
    }

    internal struct Target
    {
        public ulong token;
        public uint generation;
        public int width, height, depth, layers, mipCount;
        public GpuUploadFormat format;
        public GpuUploadDimension dimension;
        public int sampleCount;
        public TargetFlags flags;
    }

    internal struct Region
    {
        public int targetIndex, mipLevel;
        public GpuUploadAspect aspect;
        public int destinationX, destinationY, destinationZ, width, height, depth, baseLayer, layerCount;
        // Pitches of 0 mean that everything follows right after what came before.
        public int slotOffset, sourceRowPitch, sourceImagePitch, sourceLayerPitch;
        /// <summary>
        /// The flags enums declared below have int as their underlying type, so each takes four
        /// bytes. A smaller underlying type would change the layout.
        /// </summary>
        public RegionFlags flags;
    }

    internal struct DeviceInfo
    {
        public int structSize;
        public ushort abiMajor, abiMinor;
        public GpuRenderer renderer;
        public GpuUploadCapabilities flags;
        public int eventBase, eventCount;
        public ulong graphicsDeviceEpoch;
        public int formatCount, dimensionCount;
        public ulong maxStagingBytes;
        public int maxConcurrentSubmissions;
        public uint contractFingerprint;
        public int slotBytes, maxRegionsPerSubmission;
    }

    internal struct TargetRegistration
    {
        public int structSize;
        public TargetFlags flags;
        /// <summary>
        /// A native resource travels as a ulong, which takes eight bytes whatever the pointer size
        /// of the process.
        /// </summary>
        public ulong graphicsDeviceEpoch, nativeResource;
        public int width, height, depth, layers, mipCount;
        public GpuUploadFormat format;
        public GpuUploadDimension dimension;
        public int sampleCount;
        public GpuUploadResourceKind resourceKind;
        public uint reserved1;
    }

    /// <summary>Sizes of 0 ask about the format alone.</summary>
    internal struct SupportQuery
    {
        public int structSize;
        public GpuUploadFormat format;
        public GpuUploadDimension dimension;
        public GpuUploadResourceKind resourceKind;
        public GpuUploadAspect aspect;
        public int width, height, depth, layers, mipCount, sampleCount;
        public uint reserved;
    }

    internal struct SupportInfo
    {
        public int structSize;
        /// <summary>
        /// Has to stay a four-byte integer. A bool takes one byte in managed memory but four in
        /// default marshalling, which is what Marshal.OffsetOf reports, so the layout check
        /// wouldn't see the difference.
        /// </summary>
        public uint supported;
        public GpuUploadSupportFlags flags;
        public GpuUploadAspectMask supportedAspects;
        public int blockWidth, blockHeight, blockDepth, bytesPerBlock, minimumBlocksX, minimumBlocksY, minimumBlocksZ;
        public int stagingRowPitchAlignment, stagingOffsetAlignment;
        public uint reserved0, reserved1, reserved2;
    }

    /// <summary>
    /// Being a record struct, it compares by value over all three fields. IsZero and the check in
    /// RefreshTarget rely on that.
    /// </summary>
    internal record struct TargetHandle
    {
        public ulong token;
        public uint generation, reserved;

        /// <summary>
        /// IsZero and IsValid aren't opposites: a token with generation 0 is neither, and so fits
        /// neither a success nor a failure.
        /// </summary>
        public readonly bool IsZero => this == default;
        public readonly bool IsValid => token != 0 && generation != 0 && reserved == 0;
    }

    internal struct TargetStatus
    {
        public int structSize;
        public GpuUploadTargetState state;
        public uint generation;
        public int outstandingLeases;
        public ulong graphicsDeviceEpoch;
        public GpuUploadError error;
        public uint backendDetail;
    }

    internal struct SubmissionStatus
    {
        public int structSize;
        public GpuUploadSubmissionState state;
        public GpuUploadGpuState gpuState;
        public GpuUploadContentState contentState;
        /// <summary>
        /// GetSubmissionStatus checks only the code that the call returns. This one arrives as the
        /// plug-in wrote it.
        /// </summary>
        public GpuUploadError resultCode;
        public int failedRegion;
        public uint backendDetail;
        public StatusFlags flags;
        public ulong serial, graphicsDeviceEpoch;
    }

    internal struct SequenceStatus
    {
        public int structSize;
        public GpuUploadSequenceState state;
        public GpuUploadGpuState gpuState;
        public GpuUploadContentState contentState;
        public GpuUploadPublicationState publicationState;
        public GpuUploadError resultCode;
        public int failedBatch, failedRegion;
        public uint backendDetail;
        public SequenceStatusFlags flags;
        public int expectedBatchCount, admittedBatchCount, sourceConsumedBatchCount, encodedBatchCount, gpuTerminalBatchCount, retiredBatchCount;
        public ulong serial, graphicsDeviceEpoch;
    }

    internal struct Stats
    {
        public int structSize;
        public uint reserved;
        public ulong graphicsDeviceEpoch;
        public ulong submissionsAccepted, submissionsRejected, submissionsEncoded, duplicateCallbacks, staleCallbacks, backpressureCount, encodedPayloadBytes;
        public ulong poolNodes, poolNodesFree, poolNodesInFlight;
        public ulong poolStagingCapacityBytes, poolStagingFreeBytes, poolStagingInFlightBytes;
    }

    /// <summary>The low two bits are a <see cref="GpuUploadOverlapPolicy"/>.</summary>
    [Flags]
    internal enum BatchFlags
    {
        /// <summary>
        /// The first three are values of one two-bit choice, not separate flags. This one is 0, so
        /// it has to be recognised by masking the low two bits and comparing; a HasFlag test would
        /// always succeed.
        /// </summary>
        ValidateNonOverlapping = 0,
        AssumeNonOverlapping = 1,
        OrderedOverlaps = 2,
        ObserveSharedGlErrors = 4,
    }

    [Flags]
    internal enum RegionFlags
    {
        PublicationMarker = 1,
    }

    [Flags]
    internal enum TargetFlags
    {
        CpuReadable = 1,
        Memoryless = 2,
        Streaming = 4,
        DynamicSize = 8,
        DepthStencil = 16,
    }

    [Flags]
    internal enum StatusFlags
    {
        SourceConsumed = 1,
        CloseRequested = 2,
        RetireObserved = 4,
    }

    [Flags]
    internal enum SequenceStatusFlags
    {
        CloseRequested = 1,
        TargetLeasesReleased = 2,
    }
}
