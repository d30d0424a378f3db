/*
 * Checks the audio manager of a started game: sounds, music with its fades, the switches and what
 * happens when a clip can't play. The constructor waits until the game is loaded, by which time
 * music is already playing, and several tests start from that. Time moves only through Host.Step,
 * so ends and fades come when a test steps far enough. Sounds go through the helper Play, which
 * counts in m_ended those that are over.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Sound;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.App;

public sealed class AudioManagerTests : IDisposable
{
    readonly StartedGame m_game = new();
    readonly IAudioManager m_audio;
    /// <summary>
    /// Goes up through onStop, both when a sound reaches its end and when it is stopped.
    /// </summary>
    int m_ended;

    public AudioManagerTests()
    {
        m_game.Until(() => m_game.IsLoaded);
        m_audio = m_game.Container.Resolve<IAudioManager>();
    }

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_sound_plays_to_its_end_or_until_it_is_stopped()
    {
        var won = Play("won")!;
        Assert.True(m_audio.IsPlayingSound("won"));
        m_game.Host.Step(3);
        Assert.Equal((true, 0), (m_audio.IsPlayingSound("won"), m_ended));
        m_game.Host.Step(1);
        // One more step lets the manager notice the end, free the source and call onStop.
        m_game.Host.Step();
        Assert.Equal((false, 1, true), (m_audio.IsPlayingSound("won"), m_ended, won.IsCompleted));

        Play("won");
        // What has ended shares its source with what plays now.
        won.AudioCommand.StopPlaying();
        won.AudioCommand.Pause();
        Assert.True(m_audio.IsPlayingSound("won"));
        m_audio.StopSound("won");
        m_game.Host.Step();
        Assert.Equal((null, 2), (m_audio.GetSourceSound("won"), m_ended));
    }

    [Fact]
    public void What_can_not_play_gives_nothing_and_costs_nothing()
    {
        Assert.Null(Play("unknown"));
        Assert.Null(Play(""));
        Assert.NotNull(Play("key", cooldown: 0.5f));
        // The cooldown given with "key" holds back "right" as well, until the half second below
        // has passed.
        Assert.Null(Play("right"));
        m_game.Host.Step(0.5);
        Assert.NotNull(Play("right"));

        // Its file is gone, or damaged.
        var config = GameSettings.Get<AudioDatabase>().GetSoundByName("won")!;
        config.AudioClip = new("lost");
        Assert.Null(Play("won"));
        Assert.Null(PlayDamaged(config));
        // Puts the clip back. That "won" plays again shows that the failures before left nothing
        // blocked.
        config.AudioClip = new("won");
        Assert.NotNull(Play("won"));
    }

    [Fact]
    public void Music_fades_in_and_is_never_replaced()
    {
        Assert.True(m_audio.IsPlayingMusic());
        // Other music is playing, so the request is refused.
        Assert.Null(m_game.Get(() => m_audio.PlayMusic("won")));
        m_game.Host.Step(1.5);
        // Halfway through the fade after 1.5 seconds, and at full volume after 3.5.
        Assert.InRange(m_audio.GetSourceMusic()!.Volume, 0.4f, 0.6f);
        m_game.Host.Step(2);
        m_game.Host.Step();
        Assert.Equal(1, m_audio.GetSourceMusic()!.Volume);

        // Paused music no longer stands in the way of a new request.
        m_audio.PauseMusic();
        Assert.NotNull(m_game.Get(() => m_audio.PlayMusic("won", fadeTime: 0)));
        Assert.Equal("won", m_audio.GetSourceMusic()!.Clip!.Name);
    }

    [Fact]
    public void A_fade_ends_with_its_music()
    {
        m_game.Host.Step(4);
        // Would take ten seconds to reach silence. If it outlived its music, it would pull down
        // the volume of the next, which must be 1 after a second.
        m_audio.ChangeVolumeMusic(0, fadeTime: 10);
        m_audio.StopMusic();
        m_game.Host.Step();
        Assert.NotNull(m_game.Get(() => m_audio.PlayMusic("won", fadeTime: 0)));
        m_game.Host.Step(1);
        Assert.Equal(1, m_audio.GetSourceMusic()!.Volume);
    }

    [Fact]
    public void Music_that_is_stopped_as_it_begins_anew_leaves_its_source_to_the_next()
    {
        m_audio.StopMusic();
        m_game.Host.Step();
        // The callback asks for other music in the moment when "evening" stops, so the source is
        // wanted again while it is being given up.
        Assert.NotNull(m_game.Get(() => m_audio.PlayMusic("evening", groupName: "night", onStop: _ => m_audio.PlayMusic("won", fadeTime: 0).Forget())));
        m_game.Host.Step(2);
        m_audio.PlayGroup("night");
        // Short, so that the stop falls just after the group has started its music anew.
        m_game.Host.Step(0.2);
        m_audio.StopMusic();
        m_game.Host.Step();
        Assert.NotEqual("evening", m_audio.GetSourceMusic()!.Clip?.Name);
    }

    [Fact]
    public void The_switches_last_and_a_pause_only_interrupts()
    {
        m_audio.MuteMusic();
        var sound = Play("won")!.AudioCommand.AudioSource;
        Assert.Equal((false, true), (sound.IsMuted, m_audio.GetSourceMusic()!.IsMuted));
        m_game.Host.SetPaused(true);
        Assert.True(sound.IsMuted);
        m_game.Host.SetPaused(false);
        // The end of the pause gives each source back its own switch: the sound is heard again,
        // the music stays muted.
        Assert.Equal((false, true, true, false), (sound.IsMuted, m_audio.GetSourceMusic()!.IsMuted, m_audio.IsSoundActive, m_audio.IsMusicActive));
        // -1 means that nothing is stored. Only the switch that was used is written, and the pause
        // writes neither.
        Assert.Equal((-1, 0), (Preferences.GetInt("AudioManager_IsSoundActive", -1), Preferences.GetInt("AudioManager_IsMusicActive", -1)));
    }

    [Fact]
    public void The_database_tells_true_lengths()
    {
        foreach (var name in AssetCatalog.Entries.Where(entry => entry.Kind == "sound").Select(entry => entry.Address))
            Assert.Equal(Resources.Load<AudioClip>(name)!.Length, m_audio.GetClipLength(name), 0.01f);
    }

    SoundInfo? PlayDamaged(AudioConfig config)
    {
        using var folder = new TestFolder(asRoot: false);
        // The catalog is valid and the file exists, but it holds text, so the failure comes from
        // reading the sound and not from finding it.
        File.WriteAllBytes(folder[AssetSource.CatalogFile], AssetSource.WriteCatalog([new() { Address = "damaged", Kind = "sound", File = "damaged" }]));
        File.WriteAllText(folder["damaged"], "no sound");
        var content = Folders.Content;
        Open(folder.Path);
        config.AudioClip = new("damaged");
        var sound = Play(config.AudioClipName);
        // The content folder is static, so the real one has to be opened again before the
        // temporary one is deleted at the end of the method.
        Open(content);
        return sound;

        static void Open(string folder)
        {
            Folders.Content = folder;
            AssetCatalog.OpenPack();
        }
    }

    SoundInfo? Play(string name, float cooldown = 0) => m_game.Get(() => m_audio.PlaySound(name, cooldown: cooldown, onStop: _ => m_ended++));
}
