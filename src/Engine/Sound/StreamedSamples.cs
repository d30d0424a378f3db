using Microsoft.Win32.SafeHandles;

namespace Zarnock.Engine.Sound;

/// <summary>The samples of a long sound, which stay in their file. Only the mixer reads them as they play, and it holds its lock meanwhile.</summary>
/// <param name="ends">Where the first block begins, then where each ends.</param>
sealed class StreamedSamples(string path, int[] ends, int channels, int count)
{
    /// <summary>Two, because a voice listens to both sides of its position.</summary>
    public const int KeptBlocks = 2;

    readonly SafeFileHandle m_file = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
    readonly int m_blockLength = SoundFile.BlockLength * channels;
    byte[] m_packed = [];
    Block m_recent = new(), m_earlier = new();

    public void Read(int first, Span<short> samples)
    {
        while (samples.Length > 0)
        {
            var (number, place) = Math.DivRem(first, m_blockLength);
            if (m_recent.Number != number) (m_recent, m_earlier) = (m_earlier, m_recent);
            if (m_recent.Number != number)
            {
                if (m_recent.Samples.Length == 0) m_recent.Samples = new short[m_blockLength];
                m_recent.Number = number;
                Unpack(number, m_recent.Samples);
            }
            var part = samples[..Math.Min(samples.Length, m_blockLength - place)];
            m_recent.Samples.AsSpan(place, part.Length).CopyTo(part);
            samples = samples[part.Length..];
            first += part.Length;
        }
    }

    public short[] ReadAll()
    {
        var samples = new short[count * channels];
        for (var i = 0; i < ends.Length - 1; i++) Unpack(i, samples.AsSpan(i * m_blockLength));
        return samples;
    }

    /// <summary>What can't be read is silence: the thread of the sound device must go on.</summary>
    void Unpack(int number, Span<short> samples)
    {
        var length = ends[number + 1] - ends[number];
        if (m_packed.Length < length) m_packed = new byte[length];
        var packed = m_packed.AsSpan(0, length);
        packed.Clear();
        try
        {
            for (var rest = packed; rest.Length > 0 && RandomAccess.Read(m_file, rest, ends[number + 1] - rest.Length) is > 0 and var read;) rest = rest[read..];
        }
        catch (IOException e)
        {
            Log.Warning($"A sound can't be read: {e.Message}");
        }
        SoundFile.Unpack(packed, samples[..Math.Min(m_blockLength, (count - number * SoundFile.BlockLength) * channels)], channels);
    }

    sealed class Block
    {
        public int Number { get; set; } = -1;
        public short[] Samples { get; set; } = [];
    }
}
