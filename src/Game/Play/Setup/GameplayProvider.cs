using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

/// <summary>Counts what a level asks of the player.</summary>
public sealed class GameplayProvider(EndlessStorageModel endlessStorageModel)
{
    /// <summary>Up to this level of the campaign, long words too are made of cells.</summary>
    const int LastLevelWithoutLongWords = 2;

    /// <summary>How many letters are hidden at first.</summary>
    public int GetEncryptedCharactersCount(BaseLevelData levelData)
    {
        var hasLongWords = endlessStorageModel.CurrentLevelNumber > LastLevelWithoutLongWords;
        return levelData.GetSymbolsList().Index().Count(symbol =>
            symbol.Item is { Index: not -1, Encrypted: true } && !(hasLongWords && levelData.IsSymbolInLongWord(symbol.Index)));
    }
}
