namespace Zarnock.Game.Levels;

/// <summary>Reads which words the picture of a level stands for: <c>&lt;pic w=paper_boat&gt;</c>.</summary>
public static class PictureCluesWordDataProvider
{
    /// <summary>Empty for a level without a picture.</summary>
    public static string GetPhrase(BaseLevelData? levelData) => levelData?.GetTagParameters(LevelTags.Picture)?.GetValueOrDefault("w")?.Replace('_', ' ') ?? "";

    /// <summary>In lower case.</summary>
    public static string[] GetPictureWords(BaseLevelData levelData) => GetPhrase(levelData).ToLowerInvariant().Split(' ');

    /// <summary>Each letter with its number; none at all if the saying lacks one of them.</summary>
    public static List<EncryptedSymbolData> GetPictureCluesSymbolsList(BaseLevelData? levelData)
    {
        var symbols = new List<EncryptedSymbolData>();
        foreach (var letter in GetPhrase(levelData).Replace(" ", ""))
        {
            if (levelData!.GetSymbolsList().Find(symbol => symbol.Symbol.Equals($"{letter}", StringComparison.InvariantCultureIgnoreCase)) is not { } found) return [];
            symbols.Add(new(found.Symbol, found.Index, found.Index != -1));
        }
        return symbols;
    }

    public static int GetPictureCluesCharactersCount(BaseLevelData? levelData) => GetPictureCluesSymbolsList(levelData).Count;
}
