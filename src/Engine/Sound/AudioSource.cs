using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Sound;

/// <summary>Plays one sound at a time. It falls silent with its node.</summary>
public sealed class AudioSource : Component
{
    readonly Voice m_voice = new();
    float m_volume = 1;
    bool m_isMuted, m_isPaused;

    /// <summary>Another sound ends the one that plays.</summary>
    public AudioClip? Clip
    {
        get => m_voice.Clip;
        set
        {
            if (m_voice.Clip == value) return;
            Stop();
            lock (AudioMixer.Lock) m_voice.Clip = value;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get => m_volume;
        set
        {
            m_volume = Math.Clamp(value, 0, 1);
            SetHeardVolume();
        }
    }

    /// <summary>A muted sound goes on unheard.</summary>
    public bool IsMuted
    {
        get => m_isMuted;
        set
        {
            m_isMuted = value;
            SetHeardVolume();
        }
    }

    /// <summary>The speed: 2 is twice as fast and an octave higher.</summary>
    public float Pitch
    {
        get => m_voice.Pitch;
        set
        {
            lock (AudioMixer.Lock) m_voice.Pitch = Math.Max(value, 0);
        }
    }

    public bool IsLooping
    {
        get => m_voice.IsLooping;
        set
        {
            lock (AudioMixer.Lock) m_voice.IsLooping = value;
        }
    }

    /// <summary>Neither paused, stopped nor ended.</summary>
    public bool IsPlaying => Read(static voice => voice.IsPlaying);

    /// <summary>The sound has played to its end; the position stays there until it plays again.</summary>
    public bool HasEnded => Read(static voice => voice.HasEnded);

    /// <summary>Where the sound is, in samples of the clip.</summary>
    public int PositionInSamples
    {
        get => Read(static voice => (int)voice.Position);
        set
        {
            lock (AudioMixer.Lock)
            {
                m_voice.Position = Math.Clamp(value, 0, Clip?.SampleCount ?? 0);
                m_voice.HasEnded = false;
                if (m_voice.IsPlaying) AudioMixer.SetPlaying(m_voice, true);
            }
        }
    }

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play()
    {
        if (Clip is null || !IsActiveAndEnabled) return;
        m_isPaused = false;
        lock (AudioMixer.Lock)
        {
            m_voice.Position = 0;
            AudioMixer.SetPlaying(m_voice, true);
        }
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        m_isPaused = true;
        AudioMixer.SetPlaying(m_voice, false);
    }

    /// <summary>Goes on after a pause, and does nothing otherwise.</summary>
    public void Resume()
    {
        if (!m_isPaused) return;
        m_isPaused = false;
        AudioMixer.SetPlaying(m_voice, true);
    }

    public void Stop()
    {
        m_isPaused = false;
        AudioMixer.SetPlaying(m_voice, false);
        lock (AudioMixer.Lock) (m_voice.Position, m_voice.HasEnded) = (0, false);
    }

    protected override void OnDisabled() => Stop();

    void SetHeardVolume()
    {
        lock (AudioMixer.Lock) m_voice.Volume = m_isMuted ? 0 : m_volume;
    }

    T Read<T>(Func<Voice, T> read)
    {
        lock (AudioMixer.Lock) return read(m_voice);
    }
}
