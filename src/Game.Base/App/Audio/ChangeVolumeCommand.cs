/*
 * Fades a source frame by frame, for music that begins or gives way and for volume changes the
 * manager is asked for. The start volume is read when the command runs, not when it is made.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Sound;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>Moves the volume of a source evenly to another, within so many seconds of game time.</summary>
public sealed class ChangeVolumeCommand(GameTime time, AudioSource audioSource, float targetVolume, float fadeTime) : AbstractCommand
{
    protected override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        var start = audioSource.Volume;
        // From 0 to 1 in 2 seconds, with frames of 0.5, it sets 0.25, 0.5, 0.75 and 1. A fade time
        // of 0 skips the loop and sets the target at once.
        for (var elapsed = 0f; elapsed < fadeTime;)
        {
            token.ThrowIfCancellationRequested();
            elapsed += time.Delta;
            audioSource.Volume = float.Lerp(start, targetVolume, Math.Min(elapsed / fadeTime, 1));
            await Wait.NextFrame(token);
        }
        audioSource.Volume = targetVolume;
        return true;
    }

    public sealed class Factory : Factory<AudioSource, float, float, ChangeVolumeCommand>;
}
