/*
 * Lists the states and outcomes of a submission; a default value reads as Invalid.
 */
namespace Halvane;

public enum GpuUploadSubmissionState
{
    Invalid,
    Pending,
    Encoded,
    Rejected,
    BackendFailed,
    DeviceLost,
    Cancelled,
    Retired,
}
