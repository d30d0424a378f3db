using Zarnock.Engine;

namespace Zarnock.Game.Flow;

/// <summary>Knows in which levels letters are hidden again when the level is begun anew.</summary>
[Unfinished("nothing is hidden again")]
public sealed class RemoveLetterAfterRestartDataProvider
{
    public bool IsNeedRemoveCharactersOnLevel(string levelId, int subLevelIndex) => false;

    /// <summary>The player has not seen yet how they are hidden.</summary>
    public bool IsNeedPlayAnimation(string levelId, int subLevelIndex) => false;
}
