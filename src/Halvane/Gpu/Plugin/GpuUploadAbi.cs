/*
 * Wraps each plug-in call so that callers see only error codes the contract knows. Calls that hand
 * out nothing to be released go through ParseError, while those that create or lend something also
 * pass through Doubt, which compares the answer with the error: success must bring usable values
 * and failure must bring zeros. ContractMatches is worked out once, when the class is initialised,
 * and tells whether the structures have the expected layout; the calls themselves don't look at
 * it. All calls go to the shared Plugin, so replacing it redirects every later call.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// The contract with the upload plug-in and the only way to it. Each call sets the sizes of its structures and doubts the answer: one that
/// contradicts itself is an <see cref="GpuUploadError.AbiMismatch"/>, and a contract violation where the plug-in may now hold something.
/// </summary>
static partial class GpuUploadAbi
{
    public const uint Magic = 0x36475648; // "HVG6"
    public const uint ContractFingerprint = 0x43365648; // "HV6C"
    public const int Major = 6, Minor = 0;
    public const int UploadEvent = 0, BoundaryEvent = 1, RetireEvent = 2, PollEvent = 3, EventCount = 4;
    public const int FormatCount = 143, DimensionCount = 6;

    /// <summary>
    /// Each size is the offset of the last field plus its width, for example 72 + 8 = 80 for
    /// SequenceStatus. ContractMatches compares offsets and field counts but not these totals, so
    /// they have to be kept in step by hand.
    /// </summary>
    public const int BatchSize = 96, SequenceDescSize = 24, TargetSize = 48, RegionSize = 64, DeviceInfoSize = 64, TargetRegistrationSize = 64,
        SupportQuerySize = 48, SupportInfoSize = 64, TargetHandleSize = 16, TargetStatusSize = 32, SubmissionStatusSize = 48, SequenceStatusSize = 80,
        StatsSize = 120;

    /// <summary>Whether every field of the structures lies where the contract says.</summary>
    public static readonly bool ContractMatches =
        LayoutMatches<Batch>(0, 4, 6, 8, 12, 16, 24, 32, 40, 44, 48, 52, 56, 60, 64, 68, 72, 76, 80, 84, 88, 92)
        && LayoutMatches<SequenceDesc>(0, 4, 8, 16, 20)
        && LayoutMatches<Target>(0, 8, 12, 16, 20, 24, 28, 32, 36, 40, 44)
        && LayoutMatches<Region>(0, 4, 8, 12, 16, 20, 24, 28, 32, 36, 40, 44, 48, 52, 56, 60)
        && LayoutMatches<DeviceInfo>(0, 4, 6, 8, 12, 16, 20, 24, 32, 36, 40, 48, 52, 56, 60)
        && LayoutMatches<TargetRegistration>(0, 4, 8, 16, 24, 28, 32, 36, 40, 44, 48, 52, 56, 60)
        && LayoutMatches<SupportQuery>(0, 4, 8, 12, 16, 20, 24, 28, 32, 36, 40, 44)
        && LayoutMatches<SupportInfo>(0, 4, 8, 12, 16, 20, 24, 28, 32, 36, 40, 44, 48, 52, 56, 60)
        && LayoutMatches<TargetHandle>(0, 8, 12)
        && LayoutMatches<TargetStatus>(0, 4, 8, 12, 16, 24, 28)
        && LayoutMatches<SubmissionStatus>(0, 4, 8, 12, 16, 20, 24, 28, 32, 40)
        && LayoutMatches<SequenceStatus>(0, 4, 8, 12, 16, 20, 24, 28, 32, 36, 40, 44, 48, 52, 56, 60, 64, 72)
        && LayoutMatches<Stats>(0, 4, 8, 16, 24, 32, 40, 48, 56, 64, 72, 80, 88, 96, 104, 112);

    /// <summary>Who does the work. Tests put one here that lies.</summary>
    public static IHalvaneGpu Plugin { get; set; } = new HalvaneGpu();

    /// <summary>
    /// Only the returned code is checked. What the plug-in wrote into the structure is left for the
    /// caller to judge.
    /// </summary>
    public static GpuUploadError GetDeviceInfo(ref DeviceInfo info)
    {
        info.structSize = DeviceInfoSize;
        return ParseError(Plugin.GetDeviceInfo(Major, ref info));
    }

    public static GpuUploadError QuerySupport(ref SupportQuery query, ref SupportInfo info)
    {
        (query.structSize, info.structSize) = (SupportQuerySize, SupportInfoSize);
        return ParseError(Plugin.QuerySupport(query, ref info));
    }

    /// <summary>
    /// The registration is read-only here, so its structSize goes out as the caller set it. On a
    /// violation the handle still holds what the plug-in wrote, so look at the error before using
    /// it.
    /// </summary>
    public static GpuUploadError RegisterTarget(in TargetRegistration registration, out TargetHandle handle, out bool contractViolation)
    {
        var error = Plugin.RegisterTarget(registration, out handle);
        return Doubt(error, error == GpuUploadError.None ? handle.IsValid : handle.IsZero, out contractViolation);
    }

    /// <summary>The handle stays as it is unless the target was refreshed.</summary>
    public static GpuUploadError RefreshTarget(in TargetRegistration registration, ref TargetHandle handle, out bool contractViolation)
    {
        var error = Plugin.RefreshTarget(handle, registration, out var refreshed);
        // A refresh must keep the token and raise the generation by exactly one: after generation
        // 3 only 4 is accepted. A generation that wraps round to 0 fails IsValid and is refused
        // too.
        var next = handle with { generation = handle.generation + 1 };
        error = Doubt(error, error == GpuUploadError.None ? refreshed.IsValid && refreshed == next : refreshed.IsZero, out contractViolation);
        if (error == GpuUploadError.None) handle = refreshed;
        return error;
    }

    public static GpuUploadError UnregisterTarget(TargetHandle handle) => ParseError(Plugin.UnregisterTarget(handle));

    public static GpuUploadError GetTargetStatus(TargetHandle handle, ref TargetStatus status)
    {
        status.structSize = TargetStatusSize;
        return ParseError(Plugin.GetTargetStatus(handle, ref status));
    }

    public static GpuUploadError AcquireSlot(int minBytes, out uint slotId, out uint slotGeneration, out Memory<byte> mapped, out bool contractViolation)
    {
        var error = Plugin.AcquireSlot(minBytes, out slotId, out slotGeneration, out mapped);
        // A slot id of 0 is allowed on success, so it's the generation that tells a real slot from
        // none. The memory may be longer than asked for, but never empty, even when minBytes is 0.
        var fits = error == GpuUploadError.None
            ? slotGeneration != 0 && !mapped.IsEmpty && mapped.Length >= minBytes
            : slotId == 0 && slotGeneration == 0 && mapped.IsEmpty;
        return Doubt(error, fits, out contractViolation);
    }

    public static GpuUploadError ReleaseSlot(uint slotId, uint slotGeneration) => ParseError(Plugin.ReleaseSlot(slotId, slotGeneration));

    public static GpuUploadError CreateSubmission(Memory<byte> batch, out nint eventData, out ulong serial, out bool contractViolation)
    {
        var error = Plugin.CreateSubmission(batch, out eventData, out serial);
        // The event data and the serial come as a pair. One without the other is a violation
        // whatever the error says, since the plug-in may have kept half a submission.
        var fits = error == GpuUploadError.None ? eventData != 0 && serial != 0 : eventData == 0 && serial == 0;
        return Doubt(error, fits, out contractViolation);
    }

    public static GpuUploadError GetSubmissionStatus(ulong serial, ref SubmissionStatus status)
    {
        status.structSize = SubmissionStatusSize;
        return ParseError(Plugin.GetSubmissionStatus(serial, ref status));
    }

    /// <summary>
    /// Closing takes the event data from CreateSubmission, while the status is asked for by serial,
    /// so a caller has to keep both.
    /// </summary>
    public static GpuUploadError CloseSubmission(nint eventData) => ParseError(Plugin.CloseSubmission(eventData));

    public static GpuUploadError CreateSequence(ref SequenceDesc descriptor, out ulong serial, out bool contractViolation)
    {
        descriptor.structSize = SequenceDescSize;
        var error = Plugin.CreateSequence(descriptor, out serial);
        // Reads as (error is None) == (serial isn't 0): success needs a serial and failure must
        // not bring one.
        error = Doubt(error, error == GpuUploadError.None == (serial != 0), out contractViolation);
        // Callers get no serial from an answer that contradicts itself. The flag still tells them
        // that the plug-in may hold a sequence.
        if (contractViolation) serial = 0;
        return error;
    }

    public static GpuUploadError SealSequence(ulong serial, int expectedBatchCount) => ParseError(Plugin.SealSequence(serial, expectedBatchCount));
    public static GpuUploadError AbortSequence(ulong serial) => ParseError(Plugin.AbortSequence(serial));
    public static GpuUploadError CloseSequence(ulong serial) => ParseError(Plugin.CloseSequence(serial));

    public static GpuUploadError GetSequenceStatus(ulong serial, ref SequenceStatus status)
    {
        status.structSize = SequenceStatusSize;
        return ParseError(Plugin.GetSequenceStatus(serial, ref status));
    }

    public static GpuUploadError GetStats(ref Stats stats)
    {
        stats.structSize = StatsSize;
        return ParseError(Plugin.GetStats(ref stats));
    }

    public static GpuUploadError AbandonSession(out ulong graphicsDeviceEpoch)
    {
        var error = Plugin.AbandonSession(out graphicsDeviceEpoch);
        // The violation isn't passed on separately here. The caller sees AbiMismatch and an epoch
        // of 0.
        error = Doubt(error, error == GpuUploadError.None == (graphicsDeviceEpoch != 0), out var contractViolation);
        if (contractViolation) graphicsDeviceEpoch = 0;
        return error;
    }

    public static GpuUploadError Reacquire(nint engineInterfaces) => ParseError(Plugin.Reacquire(engineInterfaces));

    /// <summary>A code that the contract doesn't know is a mismatch.</summary>
    public static GpuUploadError ParseError(GpuUploadError value) => IsKnown(value) ? value : GpuUploadError.AbiMismatch;

    /// <summary>
    /// Works as a range, so a code added after SlotBusy counts as unknown until this bound is
    /// moved.
    /// </summary>
    public static bool IsKnown(GpuUploadError value) => value is >= GpuUploadError.None and <= GpuUploadError.SlotBusy;

    internal static bool OffsetMatches<[DynamicallyAccessedMembers(DynamicallyAccessedMemberTypes.PublicFields)] T>(string field, int offset)
    {
        try
        {
            return Marshal.OffsetOf<T>(field) == offset;
        }
        catch (ArgumentException)
        {
            // Marshal.OffsetOf throws this when the type has no such field or no layout it can
            // marshal. Either way the contract isn't met, and an exception here would otherwise
            // break the initialisation of the whole class.
            return false;
        }
    }

    /// <summary>
    /// A violation replaces the plug-in's own error. None with an unusable handle becomes
    /// AbiMismatch with the flag set, while Backpressure with everything zero stays Backpressure
    /// with the flag clear. An unknown code is a violation even when the values fit.
    /// </summary>
    static GpuUploadError Doubt(GpuUploadError error, bool answerFits, out bool contractViolation)
    {
        contractViolation = !answerFits || !IsKnown(error);
        return contractViolation ? GpuUploadError.AbiMismatch : error;
    }

    static bool LayoutMatches<[DynamicallyAccessedMembers(DynamicallyAccessedMemberTypes.PublicFields)] T>(params int[] offsets)
    {
        var fields = typeof(T).GetFields();
        // The count is compared first, so every field has an offset at its own index. For
        // TargetHandle the three fields token, generation and reserved are matched with 0, 8 and
        // 12; its properties don't count.
        return fields.Length == offsets.Length && Array.TrueForAll(fields, field => OffsetMatches<T>(field.Name, offsets[Array.IndexOf(fields, field)]));
    }
}
