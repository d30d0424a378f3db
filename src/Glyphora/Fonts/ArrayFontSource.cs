namespace Halvane;

/// <summary>A font file in an array, which is used as it is and must not change.</summary>
public sealed class ArrayFontSource : FontSource
{
    static long nextIdentity;

    readonly byte[] data;
    readonly ArrayFontBacking backing;

    public ArrayFontSource(byte[] data)
    {
        ArgumentNullException.ThrowIfNull(data);
        if (data.Length == 0) throw new ArgumentException("Font data is empty.", nameof(data));
        this.data = data;
        backing = new ArrayFontBacking(data);
        Identity = $"array:{Interlocked.Increment(ref nextIdentity):X16}";
    }

    public override string Identity { get; }
    public override int Length => data.Length;
    public override long OwnedByteCount => data.Length;
    public override FontBackingLease Open() => backing.Open();
}
