using Zarnock.Engine;

namespace Zarnock.Game.Levels;

/// <summary>
/// Gives each letter of a text one number, in the order in which they first appear. The numbers are drawn from the text's length, so that a
/// level never changes.
/// </summary>
public abstract class BaseCipherGenerator
{
    protected const int NoIndex = -1;
    const int MaxDraws = 1000;

    readonly Dictionary<string, int> m_symbolInfoDictionary;
    readonly HashSet<int> m_usedIndexes;
    int m_maxIndex;

    protected BaseCipherGenerator(BaseLevelData levelData, IReadOnlyDictionary<string, int>? preRecordedDictionary)
    {
        Level = levelData;
        Variant = levelData.GetCurrentLevelVariant() ?? throw new InvalidOperationException($"The level \"{levelData.GetLevelId()}\" has no text.");
        Random = new RandomSource(Variant.CurrentTextOriginal.Length);
        m_symbolInfoDictionary = preRecordedDictionary is null ? [] : new(preRecordedDictionary);
        m_usedIndexes = [.. m_symbolInfoDictionary.Values];
        m_maxIndex = AlphabetProvider.GetSymbolsCountInAlphabet(Variant.KeyboardLanguage);
    }

    protected BaseLevelData Level { get; }
    protected LevelVariant Variant { get; }
    protected RandomSource Random { get; }

    public List<EncryptedSymbolData> GenerateCipher()
    {
        var symbols = new List<EncryptedSymbolData>();
        foreach (var (position, character) in Variant.CurrentTextOriginal.Index())
        {
            if (character == ' ') continue;
            var symbol = char.ToLowerInvariant(character).ToString();
            if (!AlphabetProvider.ContainsInLanguage(character, Variant.KeyboardLanguage))
            {
                symbols.Add(new(symbol, NoIndex, encrypted: false));
                continue;
            }
            if (!m_symbolInfoDictionary.TryGetValue(symbol, out var index))
                m_symbolInfoDictionary[symbol] = index = GenerateIndex(symbol);
            symbols.Add(new(symbol, index, Level.IsSymbolEncrypted(position)));
        }
        return symbols;
    }

    /// <summary>The number of a letter that has none yet.</summary>
    protected abstract int GenerateIndex(string symbol);

    /// <summary>A number from 1 to the size of the alphabet, and beyond it only when all of these are taken.</summary>
    protected int GenerateUniqueIndex()
    {
        for (var draw = 0; draw < MaxDraws; draw++)
        {
            var index = Random.Range(1, m_maxIndex + 1);
            if (MarkUsed(index)) return index;
        }
        Log.Error($"Generate Unique Index failed! max symbols = {m_maxIndex}, current unique symbols = {m_usedIndexes.Count}");
        var free = m_usedIndexes.Max() + 1;
        MarkUsed(free);
        return free;
    }

    /// <summary>False when another letter has the number.</summary>
    protected bool MarkUsed(int index)
    {
        if (!m_usedIndexes.Add(index)) return false;
        if (m_usedIndexes.Count >= m_maxIndex) m_maxIndex++;
        return true;
    }
}
