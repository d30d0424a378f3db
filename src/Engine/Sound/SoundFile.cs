using System.Buffers.Binary;

namespace Zarnock.Engine.Sound;

/// <summary>
/// Sounds in a fifth of their room, without loss: of each sample only how far it lies off the straight line through the two before it, in as
/// many bits as its neighbours need. Blocks stand for themselves, so that music can be unpacked while it plays.
/// </summary>
public static class SoundFile
{
    /// <summary>Samples of each channel.</summary>
    internal const int BlockLength = 1 << 13;

    /// <summary>How many samples share a width.</summary>
    const int GroupLength = 1 << 8;
    const int HeaderSize = 16;
    /// <summary>Bits that hold any difference.</summary>
    const int FullWidth = 20;
    /// <summary>A difference so many times as large as its neighbours is written in full.</summary>
    const int LongestRun = 24;

    static ReadOnlySpan<byte> Mark => "SND1"u8;

    public static byte[] Write(AudioClip clip)
    {
        var samples = clip.Samples;
        var blocks = BlocksOf(clip.SampleCount);
        var file = new BitWriter();
        file.Write(Mark);
        file.Write([clip.Channels, clip.Rate, clip.SampleCount]);
        var ends = new int[blocks];
        file.Write(ends);
        for (var block = 0; block < blocks; block++)
        {
            var rest = samples[(block * BlockLength * clip.Channels)..];
            Pack(rest[..Math.Min(rest.Length, BlockLength * clip.Channels)], clip.Channels, file);
            ends[block] = file.EndByte();
        }
        return file.ToArray(ends, HeaderSize);
    }

    /// <param name="path">Where the file lies: of a long sound only its place is kept, and it is read while it plays.</param>
    /// <exception cref="InvalidDataException">The file holds something else, or ends too early.</exception>
    public static AudioClip Read(string name, ReadOnlySpan<byte> content, string? path = null)
    {
        if (content.Length < HeaderSize || !content.StartsWith(Mark)) throw new InvalidDataException($"\"{name}\" is no sound.");
        int channels = Int(content, 4), rate = Int(content, 8), count = Int(content, 12);
        if (channels is not (1 or 2) || rate <= 0 || count < 0) throw new InvalidDataException($"\"{name}\" is damaged.");
        var blocks = BlocksOf(count);
        if ((content.Length - HeaderSize) / sizeof(int) < blocks) throw new InvalidDataException($"\"{name}\" ends too early.");
        var ends = new int[blocks + 1];
        ends[0] = HeaderSize + blocks * sizeof(int);
        for (var i = 0; i < blocks; i++)
        {
            ends[i + 1] = Int(content, HeaderSize + i * sizeof(int));
            if (ends[i + 1] < ends[i] || ends[i + 1] > content.Length) throw new InvalidDataException($"\"{name}\" ends too early.");
        }
        if (path is not null && blocks > StreamedSamples.KeptBlocks) return new AudioClip(name, new StreamedSamples(path, ends, channels, count), channels, rate, count);

        var samples = new short[count * channels];
        for (var i = 0; i < blocks; i++)
        {
            var rest = samples.AsSpan(i * BlockLength * channels);
            Unpack(content[ends[i]..ends[i + 1]], rest[..Math.Min(rest.Length, BlockLength * channels)], channels);
        }
        return new AudioClip(name, samples, channels, rate);

        static int Int(ReadOnlySpan<byte> content, int offset) => BinaryPrimitives.ReadInt32LittleEndian(content[offset..]);
    }

    /// <summary>Whatever the bytes are, there are samples afterwards: what is missing is silence.</summary>
    internal static void Unpack(ReadOnlySpan<byte> packed, Span<short> samples, int channels)
    {
        var bits = new BitReader(packed);
        for (var channel = 0; channel < channels; channel++)
        {
            var (width, last, step) = (0, 0, 0);
            for (int i = channel, n = 0; i < samples.Length; i += channels, n++)
            {
                if (n % GroupLength == 0) width = bits.Read(5);
                var run = bits.ReadRun(LongestRun);
                var difference = run == LongestRun ? bits.Read(FullWidth) : run << width | bits.Read(width);
                step += difference >> 1 ^ -(difference & 1);
                last += step;
                // The right channel tells only where it is not as the left.
                samples[i] = (short)(channel == 0 ? last : last + samples[i - 1]);
            }
        }
    }

    static void Pack(ReadOnlySpan<short> samples, int channels, BitWriter bits)
    {
        Span<int> differences = stackalloc int[GroupLength];
        for (var channel = 0; channel < channels; channel++)
        {
            var (last, step) = (0, 0);
            for (var i = channel; i < samples.Length;)
            {
                var count = 0;
                for (; count < GroupLength && i < samples.Length; i += channels, count++)
                {
                    var sample = channel == 0 ? samples[i] : samples[i] - samples[i - 1];
                    var difference = sample - last - step;
                    (last, step) = (sample, sample - last);
                    // The sign goes to the end, so that what is small has few bits.
                    differences[count] = difference << 1 ^ difference >> 31;
                }
                Pack(differences[..count], bits);
            }
        }
    }

    static void Pack(ReadOnlySpan<int> differences, BitWriter bits)
    {
        var (width, least) = (0, long.MaxValue);
        for (var tried = 0; tried < FullWidth; tried++)
        {
            var length = 0L;
            foreach (var difference in differences) length += difference >> tried is var run && run < LongestRun ? run + 1 + tried : LongestRun + FullWidth;
            if (length < least) (width, least) = (tried, length);
        }
        bits.Write(width, 5);
        foreach (var difference in differences)
        {
            var run = difference >> width;
            if (run < LongestRun)
            {
                bits.Write(((1 << run) - 1) << 1, run + 1);
                bits.Write(difference & (1 << width) - 1, width);
            }
            else
            {
                bits.Write((1 << LongestRun) - 1, LongestRun);
                bits.Write(difference, FullWidth);
            }
        }
    }

    static int BlocksOf(int count) => (int)(((long)count + BlockLength - 1) / BlockLength);

    /// <summary>After the end there are zeros.</summary>
    ref struct BitReader(ReadOnlySpan<byte> bytes)
    {
        readonly ReadOnlySpan<byte> m_bytes = bytes;
        int m_position;

        public int Read(int width)
        {
            if (width == 0) return 0;
            var value = (int)(Ahead >> 64 - width);
            m_position += width;
            return value;
        }

        /// <summary>Ones up to a zero, or to the given most.</summary>
        public int ReadRun(int most)
        {
            var run = Math.Min((int)ulong.LeadingZeroCount(~Ahead), most);
            m_position += run < most ? run + 1 : run;
            return run;
        }

        /// <summary>The next 57 bits or more, from the top.</summary>
        readonly ulong Ahead
        {
            get
            {
                var start = m_position >> 3;
                if (start <= m_bytes.Length - 8) return BinaryPrimitives.ReadUInt64BigEndian(m_bytes[start..]) << (m_position & 7);
                var ahead = 0ul;
                for (var i = 0; i < 8; i++) ahead = ahead << 8 | (start + i < m_bytes.Length ? m_bytes[start + i] : 0u);
                return ahead << (m_position & 7);
            }
        }
    }

    sealed class BitWriter
    {
        readonly List<byte> m_bytes = [];
        ulong m_bits;
        int m_count;

        public void Write(ReadOnlySpan<byte> bytes) => m_bytes.AddRange(bytes);

        public void Write(ReadOnlySpan<int> numbers)
        {
            Span<byte> bytes = stackalloc byte[sizeof(int)];
            foreach (var number in numbers)
            {
                BinaryPrimitives.WriteInt32LittleEndian(bytes, number);
                m_bytes.AddRange(bytes);
            }
        }

        public void Write(int value, int width)
        {
            m_bits = m_bits << width | (uint)value;
            for (m_count += width; m_count >= 8; m_count -= 8) m_bytes.Add((byte)(m_bits >> m_count - 8));
        }

        /// <summary>Fills up the last byte, and tells where the next begins.</summary>
        public int EndByte()
        {
            if (m_count > 0) Write(0, 8 - m_count);
            return m_bytes.Count;
        }

        public byte[] ToArray(ReadOnlySpan<int> numbers, int at)
        {
            var bytes = m_bytes.ToArray();
            for (var i = 0; i < numbers.Length; i++) BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(at + i * sizeof(int)), numbers[i]);
            return bytes;
        }
    }
}
