namespace Halvane;

/// <summary>A face of the rasteriser over a font's bytes, closed exactly once. It belongs to one thread at a time.</summary>
sealed class FreeTypeFace : IDisposable
{
    readonly FontBackingLease backing;
    nint pointer;

    FreeTypeFace(FontBackingLease backing, nint pointer)
    {
        (this.backing, this.pointer) = (backing, pointer);
        backing.LeaveToOwner();
    }

    ~FreeTypeFace() => Close();

    /// <summary>0 once closed.</summary>
    public nint Pointer => pointer;

    /// <summary>The whole font file, while the face is open.</summary>
    public ReadOnlySpan<byte> Data => SystemFontFaces.Data(backing);

    /// <summary>Null when the source holds no such face.</summary>
    public static FreeTypeFace? TryCreate(FontSource? source, int faceIndex)
    {
        if (source is null) return null;
        var lease = source.Open();
        try
        {
            if (FT.LoadFace(lease.Pointer, lease.Length, faceIndex) is var face and not 0) return new FreeTypeFace(lease, face);
        }
        catch
        {
            lease.Dispose();
            throw;
        }
        lease.Dispose();
        return null;
    }

    public void Dispose()
    {
        Close();
        GC.SuppressFinalize(this);
    }

    void Close()
    {
        var face = Interlocked.Exchange(ref pointer, 0);
        if (face == 0) return;
        if (FT.IsInitialized) FT.UnloadFace(face);
        backing.Dispose();
    }
}
