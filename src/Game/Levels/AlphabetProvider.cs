using Zarnock.Engine;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.Levels;

/// <summary>Which characters are letters of a language: these get a number and a cell to type into, all others are shown.</summary>
public static class AlphabetProvider
{
    // These are also known by name. For a language that comes, GetAlphabet is enough.
    public static string AlphabetEnglish => GetAlphabet(SystemLanguage.English);
    public static string AlphabetGerman => GetAlphabet(SystemLanguage.German);
    public static string AlphabetSpanish => GetAlphabet(SystemLanguage.Spanish);
    public static string AlphabetFrench => GetAlphabet(SystemLanguage.French);
    public static string AlphabetRussian => GetAlphabet(SystemLanguage.Russian);
    public static string AlphabetPortuguese => GetAlphabet(SystemLanguage.Portuguese);

    public const string AllSymbolsAlphabet = "#abcdefghijklmnopqrstuvwxyzüöäßóíúéáñABCDEFGHIJKLMNOPQRSTUVWXYZÜÖÄÓÍÚÉÁÑÀÂÆÇÉÈÊËÎÏÔŒÙÛÜŸ";
    public const string AlphabetLow = "abcdefghijklmnopqrstuvwxyzüöäßóíúéáñâêéèëÿùûüîôàïæçœабвгдеёжзийклмнопрстуфхцчшщъыьэюя";
    public const string Alphabet = "abcdefghijklmnopqrstuvwxyzüöäßóíúéáñABCDEFGHIJKLMNOPQRSTUVWXYZÜÖÄÓÍÚÉÁÑÀÂÆÇÉÈÊËÎÏÔŒÙÛÜŸ"
        + "абвгдеёжзийклмнопрстуфхцчшщъыьэюяАБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯ";

    public static IReadOnlyList<char> Punctuation { get; } = [.. ".,!?:;-—–…()[]{}<>\"'«»„“”‘’/\\|@#$%^&*_+=~`"];

    const int CachedSymbolsCount = 0x2100;
    const byte UnknownSymbolState = 0, SymbolInAlphabetState = 1, SymbolNotInAlphabetState = 2;

    /// <summary>What is known already of the first characters of Unicode: every letter of every level is asked for again and again.</summary>
    static readonly Dictionary<SystemLanguage, byte[]> SymbolStatesByLanguage = [];

    /// <summary>A letter of any language. The empty text of a hidden letter counts as one.</summary>
    public static bool Contains(string symbol) =>
        Alphabet.Contains(symbol, StringComparison.Ordinal) || Language.All.Any(language => language.Alphabet.Contains(symbol, StringComparison.OrdinalIgnoreCase));

    public static bool ContainsInLanguage(char symbol, SystemLanguage language) =>
        Find(language) is not null ? ContainsInAlphabet(symbol, language) : Unknown(language, false);

    public static bool ContainsInLanguage(char symbol, string language) =>
        FindLanguage(language) is { } found ? ContainsInAlphabet(symbol, found) : Unknown(language, false);

    public static bool HasAlphabet(SystemLanguage language) => Find(language) is not null;

    /// <summary>Empty for a language without an alphabet.</summary>
    public static string GetAlphabet(SystemLanguage language) => Find(language) ?? Unknown(language, "");

    public static string GetAlphabet(string language) => FindLanguage(language) is { } found ? GetAlphabet(found) : Unknown(language, "");

    public static int GetSymbolsCountInAlphabet(SystemLanguage language) => Find(language)?.Length ?? Unknown(language, 30);

    public static int GetSymbolsCountInAlphabet(string language) =>
        FindLanguage(language) is { } found ? GetSymbolsCountInAlphabet(found) : Unknown(language, 0);

    public static SystemLanguage GetSystemLanguageByString(string language) => FindLanguage(language) ?? Unknown(language, SystemLanguage.Unknown);

    static bool ContainsInAlphabet(char symbol, SystemLanguage language)
    {
        if (!SymbolStatesByLanguage.TryGetValue(language, out var states))
            SymbolStatesByLanguage[language] = states = new byte[CachedSymbolsCount];
        if (symbol < states.Length && states[symbol] != UnknownSymbolState) return states[symbol] == SymbolInAlphabetState;

        var contained = Find(language)!.Contains(symbol, StringComparison.OrdinalIgnoreCase);
        if (symbol < states.Length) states[symbol] = contained ? SymbolInAlphabetState : SymbolNotInAlphabetState;
        return contained;
    }

    static string? Find(SystemLanguage language) => Language.Find(language)?.Alphabet;

    static SystemLanguage? FindLanguage(string name) => Language.Find(name)?.Id;

    static T Unknown<T>(object language, T answer)
    {
        Log.Error($"Алфавит для языка {language} не найден");
        return answer;
    }
}
