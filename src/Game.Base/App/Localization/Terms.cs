using System.Collections.Immutable;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.App;

/// <summary>
/// All texts of the game in its languages, from the tables under <c>content/translations</c>. Languages go by their English names.
/// </summary>
public static partial class Terms
{
    /// <summary>The preference that tells the language while the saves are still closed.</summary>
    public const string SavedLanguageKey = "saved_localization_language";

    const string Fallback = "English";

    static readonly Dictionary<(string Term, string Language), string> s_texts = [];

    /// <summary>Those that stand before the others for a time, by whose they are.</summary>
    static readonly Dictionary<string, Dictionary<(string Term, string Language), string>> s_passingTexts = [];

    /// <summary>The English ones that came with the program: the game fills in as many places as they have.</summary>
    static readonly Dictionary<string, string> s_shippedTexts = [];

    /// <summary>Those with several forms in some language.</summary>
    static readonly HashSet<string> s_countedTerms = [];

    /// <summary>Those that were shown so.</summary>
    static readonly HashSet<string> s_unfinished = [];
    static readonly List<string> s_languages = [];
    static string s_language = Fallback;
    static Hook s_changed = new();
    static GameHost? s_host;

    static Terms() => AssetReaders.Add<Table>("translations", (entry, content) =>
    {
        var table = new Table(CsvFile.Read(Encoding.UTF8.GetString(content)));
        return () => table;
    });

    /// <summary>Another language, or other texts: whoever shows some asks for them anew.</summary>
    public static Hook Changed
    {
        get
        {
            Load();
            return s_changed;
        }
    }

    /// <summary>Those that any table knows, in their order.</summary>
    public static IReadOnlyList<string> Languages
    {
        get
        {
            Load();
            return s_languages;
        }
    }

    public static string CurrentLanguage
    {
        get
        {
            Load();
            return s_language;
        }
        set
        {
            Load();
            if (s_language == value) return;
            s_language = value;
            s_changed.Run();
        }
    }

    public static bool Has(string term)
    {
        Load();
        return FindIn(s_language, term) is not null || FindIn(Fallback, term) is not null;
    }

    /// <summary>The text of a term without places, in English where the language has none; null for an unknown term.</summary>
    public static string? Find(string term, string? language = null)
    {
        var text = FindFormat(term, language, number: null);
        if (text?.Contains('{') == true) ReportUnfinished(term);
        return text;
    }

    /// <summary>
    /// The text of a term, or the term itself, with its places {0}, {1} … filled in. Of a text with several forms, "{0} hint|{0} hints", it is the one
    /// that suits the first number.
    /// </summary>
    public static string Translate(string term, params ReadOnlySpan<object?> values)
    {
        if (values.IsEmpty) return Find(term) ?? term;
        var text = FindFormat(term, null, Grammar.FindNumber(values)) ?? term;
        try
        {
            return string.Format(Grammar.NumbersOf(s_language), text, values);
        }
        catch (FormatException)
        {
            // It still says something by itself, and the screen around it must not be lost.
            ReportUnfinished(term);
            return text;
        }
    }

    /// <summary>
    /// The text of a term, or the term itself, for who fills in the places by himself: a number may stand out among them. It chooses the form all the same.
    /// </summary>
    public static string GetFormat(string term, int? number = null) => FindFormat(term, null, number) ?? term;

    /// <summary>Takes the language that the player chose, or else that of the device. Where there is neither, it stays as it is.</summary>
    public static void ChooseLanguage(string chosen)
    {
        if (Array.Find([chosen, Device.Current.Language.ToString()], Languages.Contains) is { } language) CurrentLanguage = language;
    }

    /// <summary>How numbers are written in the current language.</summary>
    public static NumberFormatInfo Numbers => Grammar.NumbersOf(CurrentLanguage);

    /// <summary>The days of a week, from the one on which it begins in the current language.</summary>
    public static ImmutableArray<DayOfWeek> Week => Grammar.WeekOf(CurrentLanguage);

    /// <summary>A number and its unit, which most languages set apart: "3h" or "3 h". No line breaks between them.</summary>
    public static string WithUnit(object number, string unit) => string.Format(Numbers, "{0}{1}", number, Translate(unit).Replace(' ', Grammar.NoBreakSpace));

    /// <summary>
    /// Adds a table, such as one from a server. Its texts replace those of the same terms, but for such as have places that the game can't
    /// fill in. False when there were some.
    /// </summary>
    /// <param name="owner">The texts stand before all others until <see cref="TakeBack"/>, or until the owner has new ones.</param>
    /// <exception cref="FormatException">It is no table.</exception>
    public static bool Import(string csv, string? owner = null)
    {
        Load();
        var (table, unfit) = (new Table(CsvFile.Read(csv)), new List<string>());
        Add(table, owner is null ? s_texts : s_passingTexts[owner] = [], unfit);
        if (unfit.Count > 0) Log.Warning($"{unfit.Count} texts of a table can't be used, the first for \"{unfit[0]}\".");
        s_changed.Run();
        return unfit.Count == 0;
    }

    /// <summary>Gives the game its own words again. What is on the screen keeps those that it has.</summary>
    public static void TakeBack(string owner) => s_passingTexts.Remove(owner);

    static string? FindFormat(string term, string? language, int? number)
    {
        Load();
        language ??= s_language;
        if ((FindIn(language, term) ?? FindIn(Fallback, term)) is not { } text) return null;
        // In any language: who never plays in French learns of it, too.
        if (number is null && s_countedTerms.Contains(term)) ReportUnfinished(term);
        return Grammar.ChooseForm(text, language, number);
    }

    static void ReportUnfinished(string term)
    {
        if (s_unfinished.Add(term)) Log.Error($"\"{term}\" was asked for without the values of its places, or without the number that chooses its form.");
    }

    static string? FindIn(string language, string term)
    {
        foreach (var texts in s_passingTexts.Values)
            if (texts.TryGetValue((term, language), out var text)) return text;
        return s_texts.GetValueOrDefault((term, language));
    }

    static void Load()
    {
        if (s_host == GameHost.Current) return;
        s_host = GameHost.Current;
        (s_language, s_changed) = (Fallback, new Hook());
        s_texts.Clear();
        s_passingTexts.Clear();
        s_shippedTexts.Clear();
        s_countedTerms.Clear();
        s_unfinished.Clear();
        s_languages.Clear();
        foreach (var entry in AssetCatalog.Entries.Where(entry => entry.Kind == "translations").ToArray())
            if (Resources.Load<Table>(entry.Address) is { } table) Add(table, s_texts);
    }

    /// <summary>A place of a text that says more than its number: how wide it is, or how it is written.</summary>
    [GeneratedRegex(@"\{[^{}]*[^{}0-9][^{}]*\}")]
    private static partial Regex FormattedPlace { get; }

    /// <summary>
    /// Whether the game can fill in a text from outside. Only what the shipped one does may be done with a value: "{0:D999999999}" would be a text of a
    /// billion digits. Where there is no shipped one, what nobody could fill in is shown as it is.
    /// </summary>
    static bool Fits(string text, string? shipped)
    {
        var places = CountPlaces(text);
        if (shipped is null && places == int.MaxValue) return true;
        if (shipped is not null && places > CountPlaces(shipped)) return false;
        return FormattedPlace.Matches(text).All(place => shipped?.Contains(place.Value, StringComparison.Ordinal) == true);
    }

    /// <summary>How many values a text takes; more than there can be when nobody could tell.</summary>
    static int CountPlaces(string text)
    {
        if (!text.AsSpan().ContainsAny('{', '}')) return 0;
        try
        {
            return CompositeFormat.Parse(text).MinimumArgumentCount;
        }
        catch (FormatException)
        {
            return int.MaxValue;
        }
    }

    /// <param name="unfit">Gets the terms whose texts are left out. Without it, all are taken: they came with the program.</param>
    static void Add(Table table, Dictionary<(string Term, string Language), string> texts, List<string>? unfit = null)
    {
        if (table.Rows.Count == 0) return;
        var languages = table.Rows[0].Values;
        s_languages.AddRange(languages.Skip(1).Except(s_languages));
        foreach (var (_, values) in table.Rows.Skip(1))
        {
            var shipped = s_shippedTexts.GetValueOrDefault(values[0]);
            for (var i = 1; i < Math.Min(values.Length, languages.Length); i++)
            {
                if (values[i] == "") continue;
                if (unfit is null || Fits(values[i], shipped)) texts[(values[0], languages[i])] = Grammar.Typeset(values[i]);
                else unfit?.Add(values[0]);
            }
            if (values.Skip(1).Any(static text => text.Contains('|'))) s_countedTerms.Add(values[0]);
            if (unfit is null && texts.TryGetValue((values[0], Fallback), out var english)) s_shippedTexts[values[0]] = english;
        }
    }

    sealed record Table(List<CsvFile.Row> Rows);
}
