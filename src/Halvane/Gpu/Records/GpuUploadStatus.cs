/*
 * Turns the plug-in's report on one submission into an immutable snapshot, with three flag bits as
 * booleans. IsTerminal needs both states to have left Pending: while State is done but GpuState is
 * still Pending, there is more to come.
 */
namespace Halvane;

/// <summary>How far a submission is.</summary>
public readonly record struct GpuUploadStatus(GpuUploadSubmissionState State, GpuUploadGpuState GpuState, GpuUploadContentState ContentState,
    GpuUploadError Error, int FailedRegion, uint BackendDetail, bool SourceConsumed, bool CloseRequested, bool RetireObserved)
{
    internal GpuUploadStatus(in GpuUploadAbi.SubmissionStatus status) : this(status.state, status.gpuState, status.contentState, status.resultCode,
        status.failedRegion, status.backendDetail, (status.flags & GpuUploadAbi.StatusFlags.SourceConsumed) != 0,
        (status.flags & GpuUploadAbi.StatusFlags.CloseRequested) != 0, (status.flags & GpuUploadAbi.StatusFlags.RetireObserved) != 0)
    { }

    /// <summary>Nothing more will happen.</summary>
    internal bool IsTerminal => State != GpuUploadSubmissionState.Pending && GpuState != GpuUploadGpuState.Pending;
}
