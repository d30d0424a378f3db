namespace Halvane;

/// <summary>How far the graphics card has come with an upload.</summary>
public enum GpuUploadGpuState
{
    Unsupported,
    Pending,
    Complete,
    Failed,
}
