using Zarnock.Engine.Sound;

namespace Zarnock.Game.App;

/// <summary>Plays sounds and music by their names in the audio database.</summary>
public interface IAudioManager
{
    /// <summary>The player's switch for sounds, kept from one start to the next.</summary>
    bool IsSoundActive { get; set; }
    bool IsMusicActive { get; set; }

    /// <summary>
    /// Begins a sound. The task ends when it has begun, with null when it can't: unknown, or silenced by the <paramref name="cooldown"/> that
    /// another sound asked for, in seconds. <paramref name="onStop"/> is called once, when the sound ends.
    /// </summary>
    Task<SoundInfo?> PlaySound(string soundName, float pitch = 1, float cooldown = 0, string groupName = "", Action<SoundInfo>? onStop = null);

    void StopSound(string soundName);
    void PauseSound(string nameSound);
    void ResumeSound(string nameSound);
    bool IsPlayingSound(string soundName);
    AudioSource? GetSourceSound(string soundName);

    /// <summary>Fades music in. Music that plays must be stopped first.</summary>
    Task<SoundInfo?> PlayMusic(string musicName, float fadeTime = 1, string groupName = "", Action<SoundInfo>? onStop = null);

    void StopMusic();
    void PauseMusic();
    void ResumeMusic();
    void ChangeVolumeMusic(float targetVolume, float fadeTime = 0);
    bool IsPlayingMusic();
    AudioSource? GetSourceMusic();

    void MuteSounds();
    void MuteMusic();
    void UnMuteSounds();
    void UnMuteMusic();

    void StopGroup(string nameGroup);
    void PlayGroup(string nameGroup);
    void PauseGroup(string nameGroup);
    void ResumePlayGroup(string nameGroup);
    void ChangeVolumeGroup(string nameGroup, float volume, float fadeTime = 0);

    /// <summary>Seconds; 0 for an unknown name.</summary>
    float GetClipLength(string clipName);
}
