using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>A whole font file in native memory. Two sources of one identity serve the same bytes.</summary>
public abstract class FontSource
{
    public abstract string Identity { get; }
    public abstract int Length { get; }

    /// <summary>Bytes of managed memory that the source itself keeps alive.</summary>
    public abstract long OwnedByteCount { get; }

    /// <summary>The bytes stay valid and in place until the lease is disposed.</summary>
    public abstract FontBackingLease Open();

    public byte[] CopyBytes()
    {
        using var lease = Open();
        var bytes = new byte[lease.Length];
        Marshal.Copy(lease.Pointer, bytes, 0, bytes.Length);
        return bytes;
    }

    public int ComputeLegacyHash()
    {
        using var lease = Open();
        return GlyphoraFont.ComputeFontDataHash(lease.Pointer, lease.Length);
    }
}
