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
