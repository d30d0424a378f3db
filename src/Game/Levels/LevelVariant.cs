using Newtonsoft.Json;
using Zarnock.Engine.Platform;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Levels;

/// <summary>
/// One language's version of a level: the saying, and the same text with "#" for each letter to find. Marks in that text, written as tags,
/// bring the board's mechanics. A level of several stages has a list of texts instead.
/// </summary>
public sealed class LevelVariant
{
    public const string MultiDigitCipherTag = LevelTags.Ciphers;
    public const string UseZerosTag = LevelTags.UseZeros;
    public const char TagMarker = '<';
    public const char EncryptedSymbol = '#';

    /// <summary>The tags of masks that were kept: those come without them.</summary>
    readonly Dictionary<string, List<TagParseData>> m_keptTags = [];

    [JsonProperty("id")] public string Id { get; set; } = "";
    [JsonProperty("analytics_id")] public string AnalyticsId { get; set; } = "";
    [JsonProperty("keyboard_language")] public SystemLanguage KeyboardLanguage { get; set; } = SystemLanguage.English;
    [JsonProperty("quote_original")] public string LevelTextOriginal { get; set; } = "";
    [JsonProperty("quote_encrypted")] public string LevelTextEncrypted { get; set; } = "";
    [JsonProperty("author")] public string Author { get; set; } = "";
    [JsonProperty("author_add")] public string AuthorAdditionalInfo { get; set; } = "";
    [JsonProperty("moves_count")] public int MovesCount { get; set; } = 20;
    [JsonProperty("difficulty")] public ELevelDifficulty Difficulty { get; set; }

    /// <summary>The share of players who passed the level; 0 when nobody counted.</summary>
    [JsonProperty("passed_level")] public float PassedLevel { get; set; }
    [JsonProperty("passed_level_first_try")] public float PassedLevelFirstTry { get; set; }

    /// <summary>Other masks of the same saying.</summary>
    [JsonProperty("alternative_level_encrypted")]
    public Dictionary<LevelSegmentationCodeType, string> AlternativeLevelTextEncrypted { get; set; } = [];

    [JsonProperty("segment_difficulty")] public LevelSegmentationCodeType CurrentCodeType { get; set; } = LevelSegmentationCodeType.Unknown;
    [JsonProperty("there_is_default_level")] public bool IsDefaultLevel { get; set; }
    [JsonProperty("sub_levels_list")] public List<SublevelData> SublevelList { get; set; } = [];

    [JsonIgnore] public int CurrentSubLevelIndex { get; set; }
    [JsonIgnore] public int MaxSubLevelsCount { get; private set; }

    /// <summary>As the player counts, from 1. A solved level stands at its last.</summary>
    [JsonIgnore] public int StageNumber => Math.Min(CurrentSubLevelIndex + 1, GetSublevelText()?.LevelTextEncrypted.Count ?? 1);

    /// <summary>What is played now, without tags.</summary>
    [JsonIgnore] public string CurrentTextOriginal { get; private set; } = "";
    [JsonIgnore] public string CurrentTextEncrypted { get; private set; } = "";

    /// <summary>A level without a mask of its own has the first that it offers.</summary>
    internal string DefaultMask => LevelTextEncrypted != "" ? LevelTextEncrypted : AlternativeLevelTextEncrypted.Values.FirstOrDefault("");

    /// <summary>The tags of each stage that was played.</summary>
    [JsonIgnore] public Dictionary<int, List<TagParseData>> TagDataDictionary { get; } = [];

    public static string RemoveTags(string text) => text.Contains(TagMarker) ? TagParseUtils.RemoveTagsInTest(text) : text;

    /// <summary>Makes the current stage ready to be played. Every start of a level or stage calls it.</summary>
    public void ParseLevel()
    {
        ParseText();
        CurrentTextEncrypted = ParseTags(CurrentTextEncrypted);
    }

    /// <summary>Chooses the texts of the current stage and mask.</summary>
    public void ParseText()
    {
        if (GetSublevelText() is { } stages)
        {
            CurrentTextEncrypted = stages.LevelTextEncrypted[CurrentSubLevelIndex];
            CurrentTextOriginal = stages.LevelTextOriginal[CurrentSubLevelIndex];
            MaxSubLevelsCount = stages.LevelTextEncrypted.Count;
            return;
        }
        CurrentTextEncrypted = AlternativeLevelTextEncrypted.GetValueOrDefault(CurrentCodeType, DefaultMask);
        CurrentTextOriginal = LevelTextOriginal;
        MaxSubLevelsCount = 1;
    }

    /// <summary>Puts the mask under which the current stage was begun in place of the present one.</summary>
    public void KeepMask(string mask, List<TagParseData> tags)
    {
        if (GetSublevelText() is { } stages) stages.LevelTextEncrypted[CurrentSubLevelIndex] = mask;
        else if (AlternativeLevelTextEncrypted.ContainsKey(CurrentCodeType)) AlternativeLevelTextEncrypted[CurrentCodeType] = mask;
        else LevelTextEncrypted = mask;
        (CurrentTextEncrypted, TagDataDictionary[CurrentSubLevelIndex], m_keptTags[mask]) = (mask, tags, tags);
    }

    /// <summary>Takes the tags out of the level's own text.</summary>
    public void ParseTags() => LevelTextEncrypted = ParseTags(LevelTextEncrypted);

    /// <summary>Also before the level is played: the menu asks, and whatever would come between two levels.</summary>
    public List<TagParseData> GetTagDataList()
    {
        // Its own text keeps the tags, for another mask may be chosen yet.
        if (TagDataDictionary.Count == 0) ParseLevel();
        return TagDataDictionary.GetValueOrDefault(CurrentSubLevelIndex) ?? [];
    }

    public bool IsComplexLevel() => SublevelList.Count > 0;

    /// <summary>What the player is told: more than one stage is never called easy.</summary>
    [JsonIgnore] public ELevelDifficulty ToldDifficulty => Difficulty == ELevelDifficulty.Easy && IsComplexLevel() ? ELevelDifficulty.Hard : Difficulty;

    public void IncreaseSublevelIndex()
    {
        if (IsComplexLevel()) CurrentSubLevelIndex++;
    }

    public void SetSegmentationCode(LevelSegmentationCodeType code)
    {
        // Another mask has tags of its own.
        if (code != CurrentCodeType) TagDataDictionary.Clear();
        CurrentCodeType = code;
        ParseText();
    }

    public List<LevelSegmentationCodeType> GetSegmentationCodeTypes() =>
        IsComplexLevel() ? [.. SublevelList.Select(list => list.LevelSegmentationCodeType)] : [.. AlternativeLevelTextEncrypted.Keys];

    public List<string> GetQuoteTextList() => GetSublevelText()?.LevelTextOriginal ?? [CurrentTextOriginal];

    /// <summary>The masks of all stages, without tags.</summary>
    public List<string> GetEncryptedQuoteTextList() =>
        GetSublevelText() is { } stages ? [.. stages.LevelTextEncrypted.Select(RemoveTags)] : [CurrentTextEncrypted];

    public int GetCurrentEncryptedSymbolsCount() => CurrentTextEncrypted.Count(symbol => symbol == EncryptedSymbol);

    public int GetEncryptedSymbolsCount() => GetEncryptedQuoteTextList().Sum(text => text.Count(symbol => symbol == EncryptedSymbol));

    /// <summary>Pieces without a letter, such as a lone dash, are no words. Neither is a single letter that is hidden.</summary>
    public int GetWordCount(string text) => text.Split(' ').Count(word =>
        word.Length > 1 || word.Length == 1 && AlphabetProvider.ContainsInLanguage(word[0], KeyboardLanguage));

    public int GetWordsCount() => IsComplexLevel() ? GetQuoteTextList().Sum(GetWordCount) : GetWordCount(CurrentTextEncrypted);

    /// <summary>The lengths of the words that have a letter to find.</summary>
    public static List<int> GetCurrentWordsWithEncryptedCharacters(string text) =>
        [.. text.Split(' ').Where(word => word.Contains(EncryptedSymbol)).Select(word => word.Length)];

    public List<int> GetCurrentWordsWithEncryptedCharacters() => [.. GetEncryptedQuoteTextList().SelectMany(GetCurrentWordsWithEncryptedCharacters)];

    /// <summary>Gives the text without its tags, and keeps them the first time that the stage is read.</summary>
    string ParseTags(string text)
    {
        if (TagDataDictionary.ContainsKey(CurrentSubLevelIndex)) return RemoveTags(text);
        var plain = text;
        TagDataDictionary[CurrentSubLevelIndex] = text.Contains(TagMarker) ? TagParseUtils.ParseTags(text, out plain) : m_keptTags.GetValueOrDefault(text) ?? [];
        return plain;
    }

    /// <summary>Null for a level of one stage.</summary>
    SublevelText? GetSublevelText() =>
        (SublevelList.Find(list => list.LevelSegmentationCodeType == CurrentCodeType) ?? SublevelList.FirstOrDefault())?.SublevelText;

    /// <summary>The stages of a level for one kind of mask.</summary>
    public sealed class SublevelData
    {
        [JsonProperty("sub_code_type")] public LevelSegmentationCodeType LevelSegmentationCodeType { get; set; }
        [JsonProperty("sub_level_text")] public SublevelText SublevelText { get; set; } = new();
    }

    /// <summary>The texts of the stages, one each.</summary>
    public sealed class SublevelText
    {
        [JsonProperty("sub_quote_original")] public List<string> LevelTextOriginal { get; set; } = [];
        [JsonProperty("sub_quote_encrypted")] public List<string> LevelTextEncrypted { get; set; } = [];
    }
}
