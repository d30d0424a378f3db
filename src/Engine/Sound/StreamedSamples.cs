using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Zarnock.Engine.Sound;

/// <summary>The samples of a long sound, which stay in their file. Only the mixer asks for them one by one, and it holds its lock meanwhile.</summary>
sealed class StreamedSamples(SafeFileHandle file, long start, int count)
{
    const int BlockLength = 1 << 15;

    // Two, because a voice listens to both sides of its position.
    Block m_recent = new(), m_earlier = new();

    public short this[int index]
    {
        get
        {
            var (number, place) = Math.DivRem(index, BlockLength);
            if (m_recent.Number != number) (m_recent, m_earlier) = (m_earlier, m_recent);
            if (m_recent.Number != number)
            {
                m_recent.Number = number;
                Read(number * BlockLength, m_recent.Samples);
            }
            return m_recent.Samples[place];
        }
    }

    public short[] ReadAll()
    {
        var samples = new short[count];
        Read(0, samples);
        return samples;
    }

    /// <summary>What can't be read is silence: the thread of the sound device must go on.</summary>
    void Read(int first, Span<short> samples)
    {
        var rest = MemoryMarshal.AsBytes(samples);
        try
        {
            for (var offset = start + (long)first * sizeof(short); rest.Length > 0 && RandomAccess.Read(file, rest, offset) is > 0 and var length; offset += length)
                rest = rest[length..];
        }
        catch (IOException e)
        {
            Log.Warning($"A sound can't be read: {e.Message}");
        }
        rest.Clear();
    }

    sealed class Block
    {
        public int Number { get; set; } = -1;
        public short[] Samples { get; } = new short[BlockLength];
    }
}
