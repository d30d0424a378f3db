using System.Runtime.InteropServices;

namespace Zarnock.Engine.Sound;

/// <summary>A recorded sound. It is played from the 16 bits a sample that it has in its file; music is left there.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>The sample that stands for 1.</summary>
    public const float FullScale = short.MaxValue;

    ReadOnlyMemory<byte> m_samples;
    StreamedSamples? m_streamed;

    /// <param name="samples">From −1 to 1, the channels side by side.</param>
    public AudioClip(string name, float[] samples, int channels = 1, int rate = AudioMixer.Rate) : this(name, Quantize(samples), channels, rate) { }

    internal AudioClip(string name, ReadOnlyMemory<byte> samples, int channels, int rate) : base(name)
    {
        if (channels is not (1 or 2)) throw new ArgumentOutOfRangeException(nameof(channels));
        (m_samples, Channels, Rate) = (samples, channels, rate);
        SampleCount = Samples.Length / channels;
    }

    public int Channels { get; }

    /// <summary>Samples a second.</summary>
    public int Rate { get; }

    /// <summary>Samples of one channel.</summary>
    public int SampleCount { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)SampleCount / Rate;

    /// <summary>The channels side by side.</summary>
    public ReadOnlySpan<short> Samples => m_streamed is null ? MemoryMarshal.Cast<byte, short>(m_samples.Span) : m_streamed.ReadAll();

    internal short SampleAt(int index) => m_streamed is null ? Samples[index] : m_streamed[index];

    /// <summary>Lets go of the content that the clip was read from, and reads its file while it plays. Before it is first played.</summary>
    internal void StreamFrom(string path)
    {
        if (!MemoryMarshal.TryGetArray(m_samples, out var place)) return;
        m_streamed = new(File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete), place.Offset, SampleCount * Channels);
        m_samples = default;
    }

    static ReadOnlyMemory<byte> Quantize(float[] samples)
    {
        var bytes = new byte[samples.Length * sizeof(short)];
        var whole = MemoryMarshal.Cast<byte, short>(bytes.AsSpan());
        for (var i = 0; i < samples.Length; i++) whole[i] = (short)MathF.Round(Math.Clamp(samples[i], -1, 1) * FullScale);
        return bytes;
    }
}
