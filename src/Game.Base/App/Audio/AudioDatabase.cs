using Zarnock.Engine.Sound;

namespace Zarnock.Game.App;

/// <summary>What is known of each sound and each piece of music.</summary>
public interface IAudioDatabase
{
    /// <summary>Null for an unknown name.</summary>
    AudioConfig? GetSoundByName(string soundName);

    /// <summary>Seconds; 0 for an unknown name.</summary>
    float GetClipLength(string soundName);
}

public sealed class AudioDatabase : IAudioDatabase
{
    readonly AudioConfig[] m_audioClips = [];

    public AudioConfig? GetSoundByName(string soundName) => Array.Find(m_audioClips, entry => entry.AudioClipName == soundName);
    public float GetClipLength(string soundName) => GetSoundByName(soundName)?.Length ?? 0;
}

/// <summary>How a sound is played, under the name by which the game calls it.</summary>
public sealed class AudioConfig
{
    public string AudioClipName = "";
    public AssetReference<AudioClip> AudioClip = new();

    /// <summary>From 0 to 1.</summary>
    public float Volume = 1;

    /// <summary>Plays until it is stopped.</summary>
    public bool Loop;

    /// <summary>Seconds, for those who plan by it without loading the sound.</summary>
    public float Length;
}
