/*
 * Turns the plug-in's report on a sequence into an immutable snapshot: the constructor copies the
 * states and numbers and splits the flag bits into booleans. It doesn't change as the batches go
 * on, so a caller asks GpuUploadSequence.TryGetStatus for a new one. Two snapshots are equal when
 * all their values are, which shows whether anything reported has moved.
 */
namespace Halvane;

/// <summary>How far the batches of a sequence are.</summary>
public readonly record struct GpuUploadSequenceStatus
{
    /// <summary>
    /// The tuples assign by position, and many neighbours are ints, so both sides must keep the
    /// same order; a swapped pair would still compile.
    /// </summary>
    internal GpuUploadSequenceStatus(in GpuUploadAbi.SequenceStatus status)
    {
        (State, GpuState, ContentState, PublicationState) = (status.state, status.gpuState, status.contentState, status.publicationState);
        (Error, FailedBatch, FailedRegion, BackendDetail) = (status.resultCode, status.failedBatch, status.failedRegion, status.backendDetail);
        (ExpectedBatchCount, AdmittedBatchCount, SourceConsumedBatchCount) =
            (status.expectedBatchCount, status.admittedBatchCount, status.sourceConsumedBatchCount);
        (EncodedBatchCount, GpuTerminalBatchCount, RetiredBatchCount) = (status.encodedBatchCount, status.gpuTerminalBatchCount, status.retiredBatchCount);
        // Bits without a property here are dropped.
        CloseRequested = (status.flags & GpuUploadAbi.SequenceStatusFlags.CloseRequested) != 0;
        TargetLeasesReleased = (status.flags & GpuUploadAbi.SequenceStatusFlags.TargetLeasesReleased) != 0;
    }

    public GpuUploadSequenceState State { get; }
    public GpuUploadGpuState GpuState { get; }
    public GpuUploadContentState ContentState { get; }
    public GpuUploadPublicationState PublicationState { get; }
    public GpuUploadError Error { get; }
    public int FailedBatch { get; }
    public int FailedRegion { get; }
    public uint BackendDetail { get; }
    public int ExpectedBatchCount { get; }
    public int AdmittedBatchCount { get; }
    public int SourceConsumedBatchCount { get; }
    public int EncodedBatchCount { get; }
    public int GpuTerminalBatchCount { get; }
    public int RetiredBatchCount { get; }
    public bool CloseRequested { get; }
    public bool TargetLeasesReleased { get; }
}
