namespace Halvane;

/// <summary>
/// Brings texels from memory to the graphics card: the operations behind <see cref="GpuUpload"/>, each called through
/// <see cref="GpuUploadAbi"/> alone. Events run where the commands of the frame run, in the order in which they were issued.
/// </summary>
interface IHalvaneGpu
{
    GpuUploadError GetDeviceInfo(int requestedMajor, ref GpuUploadAbi.DeviceInfo info);
    GpuUploadError Reacquire(nint engineInterfaces);
    nint GetInterfaces();

    Action<int, nint>? GetUploadEvent();
    Action<int, nint>? GetBoundaryEvent();
    Action<int, nint>? GetRetireEvent();
    Action<int, nint>? GetPollEvent();

    GpuUploadError QuerySupport(in GpuUploadAbi.SupportQuery query, ref GpuUploadAbi.SupportInfo info);

    GpuUploadError RegisterTarget(in GpuUploadAbi.TargetRegistration registration, out GpuUploadAbi.TargetHandle handle);
    /// <summary>Describes a target anew after its texture changed. The new handle has the next generation.</summary>
    GpuUploadError RefreshTarget(GpuUploadAbi.TargetHandle handle, in GpuUploadAbi.TargetRegistration registration, out GpuUploadAbi.TargetHandle refreshed);
    GpuUploadError UnregisterTarget(GpuUploadAbi.TargetHandle handle);
    GpuUploadError GetTargetStatus(GpuUploadAbi.TargetHandle handle, ref GpuUploadAbi.TargetStatus status);

    /// <summary>Lends memory for texels: until it is released, or until the upload that consumed it has run.</summary>
    GpuUploadError AcquireSlot(int minBytes, out uint slotId, out uint slotGeneration, out Memory<byte> mapped);
    GpuUploadError ReleaseSlot(uint slotId, uint slotGeneration);

    /// <summary>Admits a batch, which must stay as it is until the submission has retired, or writes into its head why not.</summary>
    GpuUploadError CreateSubmission(Memory<byte> batch, out nint eventData, out ulong serial);
    GpuUploadError GetSubmissionStatus(ulong serial, ref GpuUploadAbi.SubmissionStatus status);
    GpuUploadError CloseSubmission(nint eventData);

    GpuUploadError CreateSequence(in GpuUploadAbi.SequenceDesc descriptor, out ulong serial);
    GpuUploadError SealSequence(ulong serial, int expectedBatchCount);
    GpuUploadError AbortSequence(ulong serial);
    GpuUploadError GetSequenceStatus(ulong serial, ref GpuUploadAbi.SequenceStatus status);
    GpuUploadError CloseSequence(ulong serial);

    GpuUploadError GetStats(ref GpuUploadAbi.Stats stats);
    /// <summary>Drops everything and says which device it was on.</summary>
    GpuUploadError AbandonSession(out ulong graphicsDeviceEpoch);
}
