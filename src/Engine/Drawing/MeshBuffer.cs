namespace Zarnock.Engine.Drawing;

/// <summary>Bytes of a mesh, and which of them the graphics card has not seen yet.</summary>
struct MeshBuffer
{
    byte[]? m_bytes;

    public int Length { get; private set; }
    public int DirtyStart { get; private set; }
    public int DirtyEnd { get; private set; }

    public readonly ReadOnlySpan<byte> Bytes => m_bytes.AsSpan(0, Length);

    public void Resize(int length)
    {
        if (m_bytes is null || m_bytes.Length < length) m_bytes = new byte[Math.Max(length, (m_bytes?.Length ?? 0) * 3 / 2)];
        Length = length;
        (DirtyStart, DirtyEnd) = (0, length);
    }

    public Span<byte> Edit(int start, int length)
    {
        if (start < 0 || length < 0 || start + length > Length)
            throw new ArgumentOutOfRangeException(nameof(start), $"Bytes {start} to {start + length} of a buffer of {Length}.");
        if (length > 0)
        {
            var isClean = DirtyStart >= DirtyEnd;
            DirtyStart = isClean ? start : Math.Min(DirtyStart, start);
            DirtyEnd = isClean ? start + length : Math.Max(DirtyEnd, start + length);
        }
        return m_bytes.AsSpan(start, length);
    }

    public void MarkClean() => (DirtyStart, DirtyEnd) = (0, 0);

    public void MarkDirty() => (DirtyStart, DirtyEnd) = (0, Length);
}
