namespace Halvane;

/// <summary>Why an upload, or a step of one, failed.</summary>
public enum GpuUploadError
{
    None,
    NotInitialized,
    AbiMismatch,
    UnsupportedBackend,
    UnsupportedFeature,
    InvalidArgument,
    InvalidLayout,
    UnsupportedTexture,
    UnsupportedDimension,
    UnsupportedFormat,
    UnsupportedSampleCount,
    TargetNotFound,
    TargetStale,
    TargetBusy,
    TargetClosing,
    SourceOutOfRange,
    /// <summary>Too much is under way: submit, or wait for the card, and try again.</summary>
    Backpressure,
    DeviceLost,
    BackendFailed,
    ContextLost,
    StateRestoreFailed,
    OutOfMemory,
    SubmissionNotFound,
    SubmissionClosing,
    InternalError,
    SequenceNotFound,
    SequenceClosing,
    SequenceOrder,
    SlotNotFound,
    SlotBusy,
}
