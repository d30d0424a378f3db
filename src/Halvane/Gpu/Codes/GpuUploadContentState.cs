namespace Halvane;

/// <summary>What an upload did to its textures.</summary>
public enum GpuUploadContentState
{
    Unchanged,
    Changed,
    MayHaveChanged,
}
