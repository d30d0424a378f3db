namespace Zarnock.Engine.Sound;

/// <summary>A recorded sound. It has 16 bits a sample; music is left in its file.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>The sample that stands for 1.</summary>
    public const float FullScale = short.MaxValue;

    readonly short[] m_samples = [];
    readonly StreamedSamples? m_streamed;

    /// <param name="samples">From −1 to 1, the channels side by side.</param>
    public AudioClip(string name, float[] samples, int channels = 1, int rate = AudioMixer.Rate)
        : this(name, Array.ConvertAll(samples, static s => (short)MathF.Round(Math.Clamp(s, -1, 1) * FullScale)), channels, rate) { }

    internal AudioClip(string name, short[] samples, int channels, int rate) : this(name, null, channels, rate, samples.Length / Math.Max(channels, 1)) => m_samples = samples;

    internal AudioClip(string name, StreamedSamples? streamed, int channels, int rate, int sampleCount) : base(name)
    {
        if (channels is not (1 or 2)) throw new ArgumentOutOfRangeException(nameof(channels));
        (m_streamed, Channels, Rate, SampleCount) = (streamed, channels, rate, sampleCount);
    }

    public int Channels { get; }

    /// <summary>Samples a second.</summary>
    public int Rate { get; }

    /// <summary>Samples of one channel.</summary>
    public int SampleCount { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)SampleCount / Rate;

    /// <summary>The channels side by side.</summary>
    public ReadOnlySpan<short> Samples => m_streamed is null ? m_samples : m_streamed.ReadAll();

    /// <summary>Reads from a sample on. Beyond the ends, a sound that goes on for ever is there again, and another stands still.</summary>
    internal void Read(int first, Span<short> samples, bool isLooping)
    {
        while (samples.Length > 0)
        {
            var from = isLooping ? (first % SampleCount + SampleCount) % SampleCount : Math.Clamp(first, 0, SampleCount - 1);
            var count = Math.Min(samples.Length / Channels, from == first || isLooping ? SampleCount - from : 1);
            var part = samples[..(count * Channels)];
            if (m_streamed is null) m_samples.AsSpan(from * Channels, part.Length).CopyTo(part);
            else m_streamed.Read(from * Channels, part);
            samples = samples[part.Length..];
            first += count;
        }
    }
}
