/*
 * Plays music on a source with a fade at both ends of the change, each done by a
 * ChangeVolumeCommand that this command awaits. AudioCommand loads the clip before and waits for
 * the end after.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Sound;

namespace Zarnock.Game.App;

/// <summary>Fades out what the source plays and the new music in.</summary>
public sealed class PlayMusicCommand(AudioSource audioSource, AudioConfig audioConfig, float fadeTime, ChangeVolumeCommand.Factory volumes)
    : AudioCommand(audioSource, audioConfig)
{
    protected override async Task Play(AudioClip clip, CancellationToken token)
    {
        // An idle source starts from silence, whatever volume its last sound left.
        if (!AudioSource.IsPlaying) AudioSource.Volume = 0;
        else if (!await volumes.Create(AudioSource, 0, fadeTime).Execute(token)) return;
        AudioSource.Clip = clip;
        (AudioSource.Pitch, AudioSource.IsLooping) = (1, AudioConfig.Loop);
        AudioSource.Play();
        // Awaited, so AudioCommand looks for the end of the music only after the fade.
        await volumes.Create(AudioSource, AudioConfig.Volume, fadeTime).Execute(token);
    }

    public sealed class Factory : Factory<AudioSource, AudioConfig, float, PlayMusicCommand>;
}
