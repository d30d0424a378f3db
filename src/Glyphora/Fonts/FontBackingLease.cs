namespace Halvane;

/// <summary>Keeps a font's bytes valid and in place until it is disposed.</summary>
public sealed class FontBackingLease : IDisposable
{
    readonly nint pointer;
    readonly int length;
    FontBacking? owner;

    internal FontBackingLease(FontBacking owner, nint pointer, int length) => (this.owner, this.pointer, this.length) = (owner, pointer, length);

    ~FontBackingLease() => Release();

    /// <summary>0 once disposed.</summary>
    public nint Pointer => owner is null ? 0 : pointer;
    public int Length => owner is null ? 0 : length;

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// For an owner with a finalizer of its own: it disposes the lease there, after whatever reads the bytes. Finalizers run in no
    /// particular order, so the lease's own could pull the bytes from under it.
    /// </summary>
    internal void LeaveToOwner() => GC.SuppressFinalize(this);

    void Release() => Interlocked.Exchange(ref owner, null)?.Release();
}
