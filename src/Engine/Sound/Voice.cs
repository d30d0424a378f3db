namespace Zarnock.Engine.Sound;

/// <summary>One sound as the mixer plays it. Only touched while <see cref="AudioMixer.Lock"/> is held.</summary>
sealed class Voice
{
    /// <summary>How much of a change of volume each sample makes up for: most of it within 5 ms.</summary>
    const float VolumeFollow = 0.01f;

    /// <summary>Samples that a place between two of them is worked out from.</summary>
    const int Neighbours = 4;
    const int WindowLength = 1024;

    /// <summary>The samples of each channel around the position of the voice that is being mixed.</summary>
    static readonly short[] s_window = new short[(WindowLength + Neighbours) * 2];

    float m_heardVolume;

    public AudioClip? Clip;

    /// <summary>In samples of the clip.</summary>
    public double Position;
    public float Volume = 1, Pitch = 1;
    public bool IsLooping, IsPlaying, HasEnded;

    /// <summary>The last samples that were mixed.</summary>
    public float LastLeft, LastRight;

    /// <summary>Takes up the sound where it stands, at its volume, and tells what will be heard first.</summary>
    public (float Left, float Right) Begin()
    {
        m_heardVolume = Volume;
        if (Clip is not { SampleCount: > 0 } clip) return default;
        Position = Math.Min(Position, clip.SampleCount - 1);
        clip.Read((int)Position - 1, s_window.AsSpan(0, Neighbours * clip.Channels), IsLooping);
        Listen(clip, Position - (int)Position + 1);
        return (LastLeft, LastRight);
    }

    /// <summary>Adds the sound to pairs of left and right samples, and tells how many it filled before it ended.</summary>
    public int Mix(Span<float> stereo)
    {
        if (Clip is not { SampleCount: > 0 } clip) return 0;
        var step = StepIn(clip);
        for (var i = 0; i < stereo.Length;)
        {
            if (!IsWithin(clip)) return i;
            // So many samples are mixed at once as the window has neighbours for.
            var count = (int)Math.Clamp(Math.Ceiling(Math.Min(clip.SampleCount - Position, WindowLength - Neighbours) / step), 1, (stereo.Length - i) / 2);
            var first = (int)Position - 1;
            clip.Read(first, s_window.AsSpan(0, ((int)((count - 1) * step) + Neighbours + 1) * clip.Channels), IsLooping);
            for (; count > 0; count--, i += 2, Position += step)
            {
                m_heardVolume += (Volume - m_heardVolume) * VolumeFollow;
                Listen(clip, Position - first);
                stereo[i] += LastLeft;
                stereo[i + 1] += LastRight;
            }
        }
        return stereo.Length;
    }

    /// <summary>Moves on by so many mixed samples that nobody hears. False when the sound ended before.</summary>
    public bool Skip(int samples)
    {
        if (Clip is not { SampleCount: > 0 } clip) return false;
        Position += samples * StepIn(clip);
        return IsWithin(clip);
    }

    double StepIn(AudioClip clip) => (double)Pitch * clip.Rate / AudioMixer.Rate;

    /// <summary>Begins anew after the end of a sound that goes on for ever.</summary>
    bool IsWithin(AudioClip clip)
    {
        if (Position < clip.SampleCount) return true;
        Position = IsLooping ? Position % clip.SampleCount : clip.SampleCount;
        return IsLooping;
    }

    void Listen(AudioClip clip, double place)
    {
        var index = (int)place;
        var t = (float)(place - index);
        LastLeft = Sample(clip.Channels, index * clip.Channels, t) * m_heardVolume;
        LastRight = clip.Channels == 1 ? LastLeft : Sample(2, index * 2 + 1, t) * m_heardVolume;
    }

    /// <summary>A smooth curve through the four samples around the place.</summary>
    static float Sample(int channels, int index, float t)
    {
        float a = s_window[index - channels], b = s_window[index], c = s_window[index + channels], d = s_window[index + 2 * channels];
        return (b + t * 0.5f * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)))) / AudioClip.FullScale;
    }
}
