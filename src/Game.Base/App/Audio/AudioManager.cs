/*
 * Runs the sounds and music in play, from taking a pooled source to giving it back. PlaySound and
 * PlayMusic check the request, make a command and pass it to Play, which lists it in m_sounds
 * until it completes. Stopping, pausing, groups and muting work through that list, while
 * m_currentMusic points to the one piece of music that is current. Whether a source is muted
 * follows from the saved switches and from the pause of the game, and is worked out anew when
 * either changes.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Sound;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

public sealed class AudioManager : Component, IAudioManager
{
    const string IsSoundActiveKey = "AudioManager_IsSoundActive", IsMusicActiveKey = "AudioManager_IsMusicActive";

    [Wired] internal PoolSources m_poolSources = null!;
    internal bool m_muteOnPause = true;

    /// <summary>
    /// Holds music as well as sounds, from before a command is executed until it completes, so one
    /// that is still loading can be found and stopped too.
    /// </summary>
    readonly List<SoundInfo> m_sounds = [];
    PlayMusicCommand? m_currentMusic;
    /// <summary>
    /// Seconds left in which PlaySound refuses new sounds; music isn't held back by it.
    /// </summary>
    float m_cooldown;
    bool m_isPaused;

    [Inject] GameHost Host { get; set; } = null!;
    [Inject] IAudioDatabase AudioDatabase { get; set; } = null!;
    [Inject] PlaySoundCommand.Factory Sounds { get; set; } = null!;
    [Inject] PlayMusicCommand.Factory Music { get; set; } = null!;
    [Inject] ChangeVolumeCommand.Factory Volumes { get; set; } = null!;

    /// <summary>A sound asked for silence after it.</summary>
    public bool IsCooldown => m_cooldown > 0;

    public bool IsSoundActive
    {
        // A pause hides the switch without changing what is saved: with 1 saved this is false
        // during the pause and true again after it. With nothing saved, sounds are on.
        get => !m_isPaused && Preferences.GetInt(IsSoundActiveKey, 1) == 1;
        set
        {
            Preferences.SetInt(IsSoundActiveKey, value ? 1 : 0);
            Mute();
        }
    }

    public bool IsMusicActive
    {
        get => !m_isPaused && Preferences.GetInt(IsMusicActiveKey, 1) == 1;
        set
        {
            Preferences.SetInt(IsMusicActiveKey, value ? 1 : 0);
            Mute();
        }
    }

    public async Task<SoundInfo?> PlaySound(string soundName, float pitch = 1, float cooldown = 0, string groupName = "", Action<SoundInfo>? onStop = null)
    {
        if (IsCooldown) return Refuse("Can't play sound because cooldown in progress");
        if (soundName == "") return Refuse("Can't play sound with empty name");
        if (AudioDatabase.GetSoundByName(soundName) is not { } config) return Refuse($"Can't find audio config with sound name {soundName}");
        // Set only once the name is known, so a refused request silences nobody. It counts from
        // the request, not from when the clip is loaded.
        if (cooldown > 0) m_cooldown = cooldown;
        return await Play(Sounds.Create(TakeSource(IsSoundActive), config, pitch), soundName, groupName, onStop);
    }

    public async Task<SoundInfo?> PlayMusic(string musicName, float fadeTime = 1, string groupName = "", Action<SoundInfo>? onStop = null)
    {
        if (musicName == "") return Refuse("Can't play music with empty name");
        if (IsPlayingMusic()) return Refuse($"Can't start play music because music with clip name {m_currentMusic!.AudioConfig.AudioClipName} already playing");
        // Music that is current but not playing, such as a piece that is still loading, has to
        // give way, or it would begin beside the new one.
        m_currentMusic?.StopPlaying();
        if (AudioDatabase.GetSoundByName(musicName) is not { } config) return Refuse($"Can't find audio config with music name {musicName}");
        // Made current before it is loaded, so that StopMusic and a further PlayMusic can reach it
        // during loading.
        m_currentMusic = Music.Create(TakeSource(IsMusicActive), config, fadeTime);
        return await Play(m_currentMusic, musicName, groupName, onStop);
    }

    /// <summary>
    /// Here and in the next methods a name without a listed sound does nothing, or gives false or
    /// null.
    /// </summary>
    public void StopSound(string soundName) => Find(soundName)?.StopPlaying();
    public void PauseSound(string nameSound) => Find(nameSound)?.Pause();
    public void ResumeSound(string nameSound) => Find(nameSound)?.Resume();
    public bool IsPlayingSound(string soundName) => Find(soundName)?.AudioSource.IsPlaying ?? false;
    public AudioSource? GetSourceSound(string soundName) => Find(soundName)?.AudioSource;

    public void StopMusic() => m_currentMusic?.StopPlaying();
    public void PauseMusic() => m_currentMusic?.Pause();
    public void ResumeMusic() => m_currentMusic?.Resume();
    public bool IsPlayingMusic() => m_currentMusic?.AudioSource.IsPlaying ?? false;
    public AudioSource? GetSourceMusic() => m_currentMusic?.AudioSource;

    public void ChangeVolumeMusic(float targetVolume, float fadeTime = 0)
    {
        if (m_currentMusic is not null) ChangeVolume(m_currentMusic, targetVolume, fadeTime);
    }

    public void MuteSounds() => IsSoundActive = false;
    public void MuteMusic() => IsMusicActive = false;
    public void UnMuteSounds() => IsSoundActive = true;
    public void UnMuteMusic() => IsMusicActive = true;

    public void StopGroup(string nameGroup) => ForGroup(nameGroup, static sound => sound.StopPlaying());
    public void PlayGroup(string nameGroup) => ForGroup(nameGroup, static sound => sound.Execute().Forget());
    public void PauseGroup(string nameGroup) => ForGroup(nameGroup, static sound => sound.Pause());
    public void ResumePlayGroup(string nameGroup) => ForGroup(nameGroup, static sound => sound.Resume());
    public void ChangeVolumeGroup(string nameGroup, float volume, float fadeTime = 0) => ForGroup(nameGroup, sound => ChangeVolume(sound, volume, fadeTime));

    public float GetClipLength(string clipName) => AudioDatabase.GetClipLength(clipName);

    protected override void OnAwake()
    {
        // The host tells of each pause; OnDestroyed takes the handler off again, so that it
        // doesn't call a destroyed manager.
        if (m_muteOnPause) Host.PauseChanged.Add(OnPauseChanged);
    }

    protected override void OnUpdate()
    {
        // May fall below zero, which IsCooldown takes as over: 0.5 with frames of 0.2 seconds goes
        // to 0.3, 0.1 and -0.1, and the third frame ends it.
        if (IsCooldown) m_cooldown -= Host.Time.Delta;
    }

    protected override void OnDestroyed() => Host.PauseChanged.Remove(OnPauseChanged);

    /// <summary>
    /// Follows a command from its start to its end. The caller gets the SoundInfo as soon as the
    /// sound begins, while the command runs on by itself.
    /// </summary>
    async Task<SoundInfo?> Play(AudioCommand command, string name, string group, Action<SoundInfo>? onStop)
    {
        var info = new SoundInfo(command, name, group);
        if (onStop is not null) info.Completed += onStop;
        // Subscribed and listed before Execute, since a command may complete at once and
        // OnCompleted must then find everything in place.
        command.Completed += OnCompleted;
        m_sounds.Add(info);
        command.Execute().Forget();
        // Completion has to end the wait as well: a command whose clip can't be loaded never sets
        // IsStartPlay.
        await Wait.Until(() => command.IsStartPlay || command.IsCompleted);
        return command.IsStartPlay ? info : null;

        void OnCompleted(AbstractCommand _, bool isSuccess)
        {
            command.Completed -= OnCompleted;
            m_sounds.Remove(info);
            // Old music may complete after PlayMusic has put a new piece in its place; the
            // comparison keeps it from clearing that one.
            if (m_currentMusic == command) m_currentMusic = null;
            // A source that was destroyed with its node must not get into the pool.
            if (Exists(command.AudioSource)) m_poolSources.Return(command.AudioSource);
            // Comes last, so that a listener can start the next sound or music right away: the
            // list, the current music and the source are free by now. A sound that never began
            // tells nobody that it ended.
            if (command.IsStartPlay) info.OnCompleted();
        }
    }

    AudioSource TakeSource(bool isActive)
    {
        var source = m_poolSources.Take();
        // A source from the pool still has the mute state of its last sound, so it is set each
        // time.
        source.IsMuted = !isActive;
        return source;
    }

    /// <summary>
    /// Takes the first match in order of start: when a sound plays twice under one name, the older
    /// is found. Music is found by its name too.
    /// </summary>
    AudioCommand? Find(string name) => m_sounds.Find(sound => sound.AudioCommand.AudioConfig.AudioClipName == name)?.AudioCommand;

    void ForGroup(string name, Action<AudioCommand> action)
    {
        // FindAll gives a list of its own, because an action such as stopping can complete a
        // command, and OnCompleted then removes it from m_sounds during the loop.
        foreach (var sound in m_sounds.FindAll(sound => sound.Group == name)) action(sound.AudioCommand);
    }

    /// <summary>
    /// The play token ends the fade with the sound. Otherwise it would go on changing the volume of
    /// a source that another sound has taken from the pool.
    /// </summary>
    void ChangeVolume(AudioCommand sound, float volume, float fadeTime) => Volumes.Create(sound.AudioSource, volume, fadeTime).Execute(sound.PlayToken).Forget();

    void OnPauseChanged(bool isPaused)
    {
        m_isPaused = isPaused;
        Mute();
    }

    void Mute()
    {
        // Goes over every listed sound, so one call serves both switches and the pause; the kind
        // of command decides which switch counts.
        foreach (var sound in m_sounds) sound.AudioCommand.AudioSource.IsMuted = !(sound.AudioCommand is PlayMusicCommand ? IsMusicActive : IsSoundActive);
    }

    static SoundInfo? Refuse(string reason)
    {
        Log.Warning(reason);
        return null;
    }
}
