namespace Halvane;

/// <summary>How texels of a format must be laid out for an upload.</summary>
[Flags]
public enum GpuUploadSupportFlags
{
    None = 0,
    Regional = 1,
    WholeMipOnly = 2,
    /// <summary>A region may end within a block at the texture's far edges.</summary>
    EdgeRemainder = 4,
    /// <summary>Rows may lie apart.</summary>
    ExplicitPitches = 8,
    PowerOfTwo = 16,
    /// <summary>The texture must measure whole blocks.</summary>
    TopMipBlockMultiple = 32,
    PaddedRowRepack = 64,
}
