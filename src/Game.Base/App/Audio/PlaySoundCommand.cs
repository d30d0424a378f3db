/*
 * Starts a sound at full configured volume, without a fade.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Sound;

namespace Zarnock.Game.App;

public sealed class PlaySoundCommand(AudioSource audioSource, AudioConfig audioConfig, float pitch) : AudioCommand(audioSource, audioConfig)
{
    /// <summary>
    /// Sets every property it relies on, since a pooled source keeps those of its last sound. It
    /// returns once the sound has begun; waiting for the end is left to AudioCommand.
    /// </summary>
    protected override Task Play(AudioClip clip, CancellationToken token)
    {
        AudioSource.Clip = clip;
        (AudioSource.Pitch, AudioSource.Volume, AudioSource.IsLooping) = (pitch, AudioConfig.Volume, AudioConfig.Loop);
        AudioSource.Play();
        return Task.CompletedTask;
    }

    public sealed class Factory : Factory<AudioSource, AudioConfig, float, PlaySoundCommand>;
}
