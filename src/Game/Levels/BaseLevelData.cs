using System.Globalization;
using Newtonsoft.Json;
using Zarnock.Engine.Platform;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Levels;

/// <summary>A level of any source, and what the game asks of it. All answers are about the variant and the stage that are played.</summary>
public abstract class BaseLevelData
{
    const int LongWordLength = 4;

    /// <summary>The symbols that were last made for each keyboard language.</summary>
    [JsonIgnore] public Dictionary<SystemLanguage, List<EncryptedSymbolData>> SymbolDatas { get; } = [];

    /// <summary>How many digits the largest number has.</summary>
    [JsonIgnore] public int MaxCipherLength { get; private set; }

    public abstract string GetLevelId();
    public abstract string GetAnalyticsLevelId();

    /// <summary>Null when there is none that the player can read.</summary>
    public abstract LevelVariant? GetCurrentLevelVariant();

    public void ParseLevel() => GetCurrentLevelVariant()?.ParseLevel();
    public void ParseTags() => GetCurrentLevelVariant()?.ParseTags();

    /// <summary>The symbols of the board, one for each character but spaces: a symbol's place is the index of its cell.</summary>
    /// <param name="preRecordedDictionary">Letters, in lower case, that must have a certain number.</param>
    /// <param name="forceUpdate">Makes them afresh. Every new board does.</param>
    public List<EncryptedSymbolData> GetSymbolsList(IReadOnlyDictionary<string, int>? preRecordedDictionary = null, bool forceUpdate = false)
    {
        var language = Variant.KeyboardLanguage;
        if (!forceUpdate && SymbolDatas.GetValueOrDefault(language) is { Count: > 0 } known) return known;
        var symbols = CipherGenerator.GenerateCellCipher(this, preRecordedDictionary);
        MaxCipherLength = symbols.Select(symbol => symbol.Index).DefaultIfEmpty().Max().ToString(CultureInfo.InvariantCulture).Length;
        return SymbolDatas[language] = symbols;
    }

    public List<TagParseData> GetTagDataList() => GetCurrentLevelVariant()?.GetTagDataList() ?? [];
    public bool HasTag(string tag) => FindTag(tag) is not null;

    /// <summary>Null without such a tag.</summary>
    public Dictionary<string, string>? GetTagParameters(string tag) => FindTag(tag)?.Parameters;

    public bool UseMultibitCiphers() => HasTag(LevelVariant.MultiDigitCipherTag);
    public bool UseCipherZeros() => UseMultibitCiphers() && HasTag(LevelVariant.UseZerosTag);

    public int GetEncryptedSymbolsCount() => Variant.GetEncryptedSymbolsCount();
    public int GetWordsCount() => Variant.GetWordsCount();
    public bool IsSymbolEncrypted(int position) => Variant.CurrentTextEncrypted[position] == LevelVariant.EncryptedSymbol;
    public string[] GetWords() => Variant.CurrentTextEncrypted.Split(' ');

    /// <summary>A word that is shown whole and takes room. Those are drawn as one text.</summary>
    public static bool IsLongWord(string word) => word.Length >= LongWordLength && !word.Contains(LevelVariant.EncryptedSymbol);

    public bool IsSymbolInLongWord(int cellIndex)
    {
        foreach (var word in GetWords())
        {
            if (cellIndex < word.Length) return cellIndex >= 0 && IsLongWord(word);
            cellIndex -= word.Length;
        }
        return false;
    }

    public List<string> GetAllLongWords() => [.. GetWords().Where(IsLongWord)];
    public List<string> GetAllLongWordsSymbols() => [.. GetAllLongWords().SelectMany(word => word).Select(symbol => symbol.ToString())];

    public string GetEncryptedTextWithoutPunctuation()
    {
        var variant = Variant;
        return string.Concat(variant.CurrentTextEncrypted.Where(symbol => AlphabetProvider.ContainsInLanguage(symbol, variant.KeyboardLanguage)));
    }

    public static int GetMaxSymbols(SystemLanguage language) => language switch
    {
        SystemLanguage.English => 27,
        SystemLanguage.French => 31,
        SystemLanguage.German or SystemLanguage.Spanish => 28,
        SystemLanguage.Russian => 33,
        _ => 26,
    };

    LevelVariant Variant => GetCurrentLevelVariant() ?? throw new InvalidOperationException($"The level \"{GetLevelId()}\" has no text that can be played.");

    TagParseData? FindTag(string tag) => GetTagDataList().Find(data => data.Tag == tag);
}
