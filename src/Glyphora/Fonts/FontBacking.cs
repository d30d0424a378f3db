namespace Halvane;

/// <summary>Holds the bytes of a font in one place while anybody has a lease on them.</summary>
public abstract class FontBacking
{
    readonly Lock gate = new();
    nint pointer;
    int length;
    int leases;

    /// <summary>Called for the first lease.</summary>
    protected abstract void OpenCore(out nint pointer, out int length);

    /// <summary>Called after the last lease, and after an <see cref="OpenCore"/> that failed.</summary>
    protected abstract void CloseCore();

    public FontBackingLease Open()
    {
        lock (gate)
        {
            if (leases == 0) OpenBytes();
            leases++;
            return new FontBackingLease(this, pointer, length);
        }
    }

    void OpenBytes()
    {
        try
        {
            OpenCore(out pointer, out length);
        }
        catch
        {
            CloseBytes();
            throw;
        }
        if (pointer != 0 && length > 0) return;
        CloseBytes();
        throw new InvalidOperationException("Font backing did not provide readable data.");
    }

    void CloseBytes()
    {
        CloseCore();
        (pointer, length) = (0, 0);
    }

    internal void Release()
    {
        lock (gate)
            if (--leases == 0) CloseBytes();
    }
}
