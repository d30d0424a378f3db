/*
 * Gives the caller of the audio manager a handle on what it started: the command, its names, and
 * word of its end.
 */
namespace Zarnock.Game.App;

/// <summary>One sound or piece of music that was begun.</summary>
public sealed class SoundInfo(AudioCommand audioCommand, string soundName, string group)
{
    public event Action<SoundInfo>? Completed;

    public string Id { get; } = Guid.NewGuid().ToString();
    public AudioCommand AudioCommand { get; } = audioCommand;
    public string SoundName { get; } = soundName;
    public string Group { get; } = group;
    public bool IsCompleted { get; private set; }

    internal void OnCompleted()
    {
        // Set before the listeners are called, so they already see it as completed.
        IsCompleted = true;
        Completed?.Invoke(this);
    }
}
