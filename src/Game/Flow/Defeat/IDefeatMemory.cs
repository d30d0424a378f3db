namespace Zarnock.Game.Flow;

/// <summary>Notes that a level was lost, and takes something for it at the next start. Any number may be bound.</summary>
public interface IDefeatMemory
{
    /// <summary>The player has not decided yet what is to become of the level, and will be asked again.</summary>
    void Forget();
}
