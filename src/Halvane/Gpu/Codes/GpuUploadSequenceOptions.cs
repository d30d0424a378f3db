namespace Halvane;

[Flags]
public enum GpuUploadSequenceOptions
{
    None = 0,
    /// <summary>The sequence ends with a batch whose single region is marked.</summary>
    PublicationMarker = 1,
}
