namespace Zarnock.Game.Levels;

/// <summary>Numbers every letter, also those that are never hidden.</summary>
public sealed class DefaultCipherGenerator(BaseLevelData levelData, IReadOnlyDictionary<string, int>? preRecordedDictionary)
    : BaseCipherGenerator(levelData, preRecordedDictionary)
{
    protected override int GenerateIndex(string symbol) => GenerateUniqueIndex();
}
