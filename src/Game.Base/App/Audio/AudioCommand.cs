/*
 * Carries a sound from loading to its end, whatever kind it is. ExecuteInternal loads the clip,
 * then hands it to Play, which each derived command defines, and waits until the source has ended.
 * StopPlaying is the common exit: it frees the source's clip and cancels m_playCts, which both
 * ends that wait and tells holders of PlayToken to let go of the source.
 */
using Zarnock.Engine;
using Zarnock.Engine.Sound;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>Plays a sound on a source until it ends or is stopped.</summary>
public abstract class AudioCommand(AudioSource audioSource, AudioConfig audioConfig) : AbstractCommand
{
    /// <summary>
    /// Cancelled by StopPlaying alone; the token given to ExecuteInternal is a separate way to end
    /// the command.
    /// </summary>
    readonly CancellationTokenSource m_playCts = new();

    public AudioSource AudioSource { get; } = audioSource;
    public AudioConfig AudioConfig { get; } = audioConfig;

    /// <summary>Cancelled when the sound ends: its source then plays another.</summary>
    public CancellationToken PlayToken => m_playCts.Token;

    /// <summary>The sound is loaded and begins.</summary>
    public bool IsStartPlay { get; private set; }

    // Once it has ended, its source plays for others.
    public virtual void Pause()
    {
        if (!IsCompleted) AudioSource.Pause();
    }

    public virtual void Resume()
    {
        if (!IsCompleted) AudioSource.Resume();
    }

    public virtual void StopPlaying()
    {
        if (IsCompleted) return;
        AudioSource.Stop();
        AudioSource.Clip = null;
        m_playCts.Cancel();
    }

    protected override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        // A clip that can't be loaded ends the command with false and IsStartPlay still unset, by
        // which the audio manager knows that nothing began.
        if (await LoadAsync(token) is not { } clip) return false;
        using var playing = CancellationTokenSource.CreateLinkedTokenSource(m_playCts.Token, token);
        // Loading heeds only the outer token, so a StopPlaying that came meanwhile is noticed
        // here, before the source is touched.
        playing.Token.ThrowIfCancellationRequested();
        await PlayUntilFinishedAsync(clip, playing.Token);
        return true;
    }

    protected abstract Task Play(AudioClip clip, CancellationToken token);

    async Task<AudioClip?> LoadAsync(CancellationToken token)
    {
        try
        {
            return await AudioConfig.AudioClip.TryLoad(token);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Write(new(LogSeverity.Error, $"The sound \"{AudioConfig.AudioClipName}\" can't be loaded: {e.Message}", e));
            return null;
        }
    }

    async Task PlayUntilFinishedAsync(AudioClip clip, CancellationToken token)
    {
        IsStartPlay = true;
        await Play(clip, token);
        // A looping sound never satisfies the second condition: only cancellation or the loss of
        // its source ends it.
        await Wait.Until(() => !EngineObject.Exists(AudioSource) || AudioSource.HasEnded && !AudioConfig.Loop, token);
        if (EngineObject.Exists(AudioSource)) StopPlaying();
        else Log.Warning("Audio Source was destroyed. Stopping audio command");
    }
}
