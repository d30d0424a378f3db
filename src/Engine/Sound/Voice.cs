namespace Zarnock.Engine.Sound;

/// <summary>One sound as the mixer plays it. Only touched while <see cref="AudioMixer.Lock"/> is held.</summary>
sealed class Voice
{
    /// <summary>How much of a change of volume each sample makes up for: most of it within 5 ms.</summary>
    const float VolumeFollow = 0.01f;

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
        Listen(clip);
        return (LastLeft, LastRight);
    }

    /// <summary>Adds the sound to pairs of left and right samples, and tells how many it filled before it ended.</summary>
    public int Mix(Span<float> stereo)
    {
        if (Clip is not { SampleCount: > 0 } clip) return 0;
        var step = (double)Pitch * clip.Rate / AudioMixer.Rate;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            if (Position >= clip.SampleCount)
            {
                if (!IsLooping)
                {
                    Position = clip.SampleCount;
                    return i;
                }
                Position %= clip.SampleCount;
            }
            m_heardVolume += (Volume - m_heardVolume) * VolumeFollow;
            Listen(clip);
            stereo[i] += LastLeft;
            stereo[i + 1] += LastRight;
            Position += step;
        }
        return stereo.Length;
    }

    void Listen(AudioClip clip)
    {
        LastLeft = Sample(clip, 0) * m_heardVolume;
        LastRight = clip.Channels == 1 ? LastLeft : Sample(clip, 1) * m_heardVolume;
    }

    /// <summary>A smooth curve through the four samples around the position.</summary>
    float Sample(AudioClip clip, int channel)
    {
        var index = (int)Position;
        var t = (float)(Position - index);
        var b = At(clip, index, channel);
        if (t == 0) return b;
        float a = At(clip, index - 1, channel), c = At(clip, index + 1, channel), d = At(clip, index + 2, channel);
        return b + t * 0.5f * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

    float At(AudioClip clip, int index, int channel)
    {
        var count = clip.SampleCount;
        index = IsLooping ? (index + count) % count : Math.Clamp(index, 0, count - 1);
        return clip.SampleAt(index * clip.Channels + channel) / AudioClip.FullScale;
    }
}
