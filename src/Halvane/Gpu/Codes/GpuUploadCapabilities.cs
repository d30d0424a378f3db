/*
 * Lists features as bits to test singly, as MultiTarget is before a batch takes a second target.
 */
namespace Halvane;

[Flags]
public enum GpuUploadCapabilities
{
    None = 0,
    CommandBuffer = 1,
    Immediate = 2,
    SubmissionBoundary = 4,
    MultiTarget = 16,
    ExplicitMips = 32,
    GpuCompletion = 64,
    TargetRefresh = 128,
    CompletionPoll = 256,
}
