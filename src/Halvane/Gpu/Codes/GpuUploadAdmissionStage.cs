namespace Halvane;

/// <summary>The check that a refused batch failed.</summary>
public enum GpuUploadAdmissionStage
{
    None,
    Layout,
    Slot,
    Target,
    Region,
    Marker,
    Overlap,
    Backend,
}
