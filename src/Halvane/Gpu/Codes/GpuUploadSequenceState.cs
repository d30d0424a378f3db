/*
 * Lists the states of an upload sequence; a default value reads as Invalid.
 */
namespace Halvane;

public enum GpuUploadSequenceState
{
    Invalid,
    Open,
    Sealed,
    Failed,
    Aborted,
    Complete,
}
