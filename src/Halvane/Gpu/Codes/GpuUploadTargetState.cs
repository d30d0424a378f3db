namespace Halvane;

public enum GpuUploadTargetState
{
    Invalid,
    Active,
    /// <summary>Uploads into it are still under way.</summary>
    Closing,
    Retired,
    /// <summary>The graphics device was replaced.</summary>
    Stale,
}
