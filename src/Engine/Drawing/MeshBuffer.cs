using System.Numerics;

namespace Zarnock.Engine.Drawing;

/// <summary>Bytes of a mesh, and which of them the graphics card has not seen yet, in blocks: changes far apart send only themselves.</summary>
struct MeshBuffer
{
    const int BlockBits = 11;
    /// <summary>Buffers above this size shrink again: a single shower of sparks would otherwise keep a megabyte for the whole evening.</summary>
    const int WorthShrinking = 64 << 10;

    byte[]? m_bytes;
    // One bit for each block.
    ulong[]? m_dirty;

    public int Length { get; private set; }

    /// <summary>Grows with each change.</summary>
    public int Version { get; private set; }

    /// <summary>Everything is new to the card.</summary>
    public bool IsAllDirty { get; private set; }

    public readonly ReadOnlySpan<byte> Bytes => m_bytes.AsSpan(0, Length);

    public void Resize(int length)
    {
        var room = m_bytes?.Length ?? 0;
        if (room < length || room > WorthShrinking && length > 0 && room / 4 > length)
        {
            m_bytes = new byte[room < length ? Math.Max(length, room * 3 / 2) : length];
            m_dirty = new ulong[(m_bytes.Length >> BlockBits + 6) + 1];
        }
        Length = length;
        Version++;
        MarkDirty();
    }

    /// <summary>Gives back the room of an empty buffer.</summary>
    public void Trim()
    {
        if (Length == 0) (m_bytes, m_dirty) = (null, null);
    }

    public Span<byte> Edit(int start, int length)
    {
        if (start < 0 || length < 0 || start + length > Length)
            throw new ArgumentOutOfRangeException(nameof(start), $"Bytes {start} to {start + length} of a buffer of {Length}.");
        Version++;
        if (length == Length) MarkDirty();
        else if (length > 0 && !IsAllDirty)
            for (var block = start >> BlockBits; block <= start + length - 1 >> BlockBits; block++) m_dirty![block >> 6] |= 1ul << block;
        return m_bytes.AsSpan(start, length);
    }

    /// <summary>The next run of changed bytes, which then counts as sent.</summary>
    public readonly bool TryTakeDirty(out int start, out int length)
    {
        (start, length) = (0, 0);
        for (var word = 0; word < (m_dirty?.Length ?? 0); word++)
        {
            var bits = m_dirty![word];
            if (bits == 0) continue;
            var first = BitOperations.TrailingZeroCount(bits);
            var count = BitOperations.TrailingZeroCount(~(bits >> first));
            // A run that reaches the end of a word goes on as a run of its own.
            m_dirty[word] = count + first >= 64 ? bits & (1ul << first) - 1 : bits & ~((1ul << count) - 1 << first);
            start = (word << 6) + first << BlockBits;
            length = Math.Min(count << BlockBits, Length - start);
            if (length > 0) return true;
        }
        return false;
    }

    public void MarkClean()
    {
        IsAllDirty = false;
        m_dirty.AsSpan().Clear();
    }

    public void MarkDirty()
    {
        IsAllDirty = Length > 0;
        m_dirty.AsSpan().Clear();
    }
}
