using System.Collections.Immutable;
using System.Globalization;

namespace Zarnock.Engine.Platform;

/// <summary>
/// A language of the game, and all that the code knows of it. Its texts, keys and levels are content, which calls it by its English name.
/// </summary>
/// <param name="Code">Two letters, by which systems and services know it.</param>
/// <param name="LongCode">Three letters, for reports.</param>
/// <param name="Alphabet">Its letters, in the order of the keyboard's rows: these get a number and a cell to type into.</param>
public sealed record Language(SystemLanguage Id, string Code, string LongCode, string Alphabet)
{
    static readonly NumberFormatInfo
        s_points = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = "." },
        s_spaces = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = "\u00a0" };

    /// <summary>A new one goes to the end: the tables of rivals have their columns in this order.</summary>
    public static ImmutableArray<Language> All { get; } =
    [
        new(SystemLanguage.English, "en", "eng", "qwertyuiopasdfghjklzxcvbnm"),
        new(SystemLanguage.German, "de", "deu", "qwertzuiopüasdfghjklöäyxcvbnmß") { Numbers = s_points, FirstDay = DayOfWeek.Monday },
        new(SystemLanguage.Spanish, "es", "spa", "qweértyuúioasdfghjklíóázxcvbnñmp") { Numbers = s_points, FirstDay = DayOfWeek.Monday },
        new(SystemLanguage.French, "fr", "fra", "âêéèëÿùûüîôàazertyuiïoqsdfghjklmpæwxcçvbnœ")
        {
            Numbers = s_spaces, FirstDay = DayOfWeek.Monday, FormOf = static number => number < 2 ? 0 : 1,
        },
        new(SystemLanguage.Russian, "ru", "rus", "йцукенгшщзхфывапролджэячсмитьъбю")
        {
            Numbers = s_spaces, FirstDay = DayOfWeek.Monday, Forms = 3,
            // 1, 21 and 101 letters are one "буква"; 2 to 4, 22 to 24 … are "буквы"; and the rest, with 11 to 14, "букв".
            FormOf = static number => (number % 10, number % 100) switch
            {
                (_, >= 11 and <= 14) => 2,
                (1, _) => 0,
                (>= 2 and <= 4, _) => 1,
                _ => 2,
            },
        },
        new(SystemLanguage.Portuguese, "pt", "por", "áâãàçéêíóôõúabcdefghijklmnopqrstuvwxyz") { Numbers = s_spaces },
    ];

    public static Language English => All[0];

    public string Name => Id.ToString();

    /// <summary>How it writes numbers.</summary>
    public NumberFormatInfo Numbers { get; init; } = NumberFormatInfo.InvariantInfo;

    /// <summary>The first day of its week.</summary>
    public DayOfWeek FirstDay { get; init; } = DayOfWeek.Sunday;

    /// <summary>How many forms a text with a number has, as in "{0} hint|{0} hints".</summary>
    public int Forms { get; init; } = 2;

    /// <summary>Which of the forms suits a number.</summary>
    public Func<int, int> FormOf { get; init; } = static number => number == 1 ? 0 : 1;

    /// <summary>Null for a language that the game doesn't know. Asked for each letter of a level, and so without a query.</summary>
    public static Language? Find(SystemLanguage id)
    {
        foreach (var language in All)
            if (language.Id == id) return language;
        return null;
    }

    /// <summary>By its English name.</summary>
    public static Language? Find(string name) => All.FirstOrDefault(language => language.Name == name);

    public static Language? FindByCode(string? code) => All.FirstOrDefault(language => language.Code == code);
}
