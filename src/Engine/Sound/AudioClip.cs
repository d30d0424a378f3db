namespace Zarnock.Engine.Sound;

/// <summary>A recorded sound.</summary>
/// <param name="samples">From −1 to 1, the channels side by side.</param>
public sealed class AudioClip(string name, float[] samples, int channels = 1, int rate = AudioMixer.Rate) : EngineObject(name)
{
    public int Channels { get; } = channels is 1 or 2 ? channels : throw new ArgumentOutOfRangeException(nameof(channels));

    /// <summary>Samples a second.</summary>
    public int Rate { get; } = rate;

    /// <summary>Samples of one channel.</summary>
    public int SampleCount { get; } = samples.Length / channels;

    /// <summary>Seconds.</summary>
    public float Length => (float)SampleCount / Rate;

    public ReadOnlySpan<float> Samples => samples;
}
