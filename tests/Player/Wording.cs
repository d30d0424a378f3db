using System.Text.RegularExpressions;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Ui;
using Zarnock.Testing;

namespace Zarnock.Player;

/// <summary>What is wrong with the words of a text, whatever it looks like: every text that a played game shows passes through here.</summary>
static partial class Wording
{
    /// <summary>All that the game can say, by language. Numbers and markup don't count, nor do capitals.</summary>
    static readonly Lazy<Dictionary<string, HashSet<string>>> s_phrases = new(ReadPhrases);

    /// <summary>All texts of a language beside the English ones. The longest are tried first: "{0} of {1}" fits many.</summary>
    static readonly Dictionary<string, List<(Regex Text, string English)>> s_translations = [];

    /// <summary>Beside those of the game itself, some events have tables of their own.</summary>
    static IEnumerable<List<CsvFile.Row>> Tables =>
        from file in Directory.GetFiles(SourceFile.Beside("../../content"), "*.csv", SearchOption.AllDirectories)
        let rows = CsvFile.Read(File.ReadAllText(file))
        where rows[0].Values[0] == "Key"
        select rows;

    /// <summary>The same for a text where it stands: on a board, the words are those of a saying.</summary>
    public static IEnumerable<string> FindFaults(Glyphora text) => text.Node.FindAbove<WordController>() is null ? FindFaults(text.RawText.ToString()) : [];

    /// <summary>Each completes a sentence that begins with the text: "still has a place to fill in".</summary>
    public static IEnumerable<string> FindFaults(string text)
    {
        var (words, own) = (Simplify(text), s_phrases.Value[Terms.CurrentLanguage]);
        if (words.Contains('|')) yield return "has a bar between two forms";
        if (words.AsSpan().ContainsAny('{', '}')) yield return "still has a place to fill in";
        if (Key.IsMatch(text) || (Terms.Has(text) && !own.Contains(words))) yield return "is the key of a text, and not the text";
        else if (own.Contains(words)) yield break;
        else if (words.Count(char.IsLetter) > 2 && s_phrases.Value.FirstOrDefault(language => language.Value.Contains(words)).Key is { } other) yield return $"is {other}";
    }

    /// <summary>What a text of the present language says to an English player. One that isn't in the tables stays as it is; of several, it is the shortest.</summary>
    public static string InEnglish(string text)
    {
        if (!s_translations.TryGetValue(Terms.CurrentLanguage, out var texts)) s_translations[Terms.CurrentLanguage] = texts = [.. ReadTranslations(Terms.CurrentLanguage)];
        foreach (var (pattern, english) in texts)
        {
            if (pattern.Match(text) is not { Success: true } match) continue;
            string[] values = [.. Enumerable.Range(0, 10).Select(place => match.Groups[$"value{place}"].Value).Select(value => value == text ? value : InEnglish(value))];
            return string.Format(Grammar.ChooseForm(english, "English", int.TryParse(values[0], out var number) ? number : 1), values);
        }
        // Two texts may be told one after the other.
        foreach (var end in SentenceEnd.Matches(text).Reverse())
            if (InEnglish(text[..end.Index]) is var first && first != text[..end.Index]) return $"{first} {InEnglish(text[(end.Index + 1)..])}";
        return WithEnglishNumbers(text);
    }

    /// <summary>"11 h 59 min" as "11h 59m", and "1,2 Tsd." as "1.2K".</summary>
    static string WithEnglishNumbers(string text)
    {
        foreach (var unit in (ReadOnlySpan<string>)["days", "hours", "minutes", "seconds", "percent", "suffix_k", "suffix_m", "IQ"])
            text = Regex.Replace(text, $@"(?<=\d ?){Regex.Escape(Terms.Find(unit)!.Replace(Grammar.NoBreakSpace, ' '))}(?!\w)", Terms.Find(unit, "English")!);
        return Terms.Numbers.NumberDecimalSeparator == "," ? DecimalComma.Replace(text, ".") : text;
    }

    static IEnumerable<(Regex Text, string English)> ReadTranslations(string language) =>
        from rows in Tables
        let column = Array.IndexOf(rows[0].Values, language)
        from row in rows.Skip(1)
        where column > 1 && row.Values.Length > column
        from form in Grammar.Typeset(row.Values[column]).Replace(Grammar.NoBreakSpace, ' ').Split('|')
        where form.Any(char.IsLetter)
        orderby Place.Replace(form, "").Length descending, row.Values[1].Length
        let pattern = Place.Replace(Regex.Escape(form).Replace(@"\{", "{"), $"(?<value$1>(?:(?!{SentenceEnd}).)+)")
        select (new Regex($"^{pattern}$"), Grammar.Typeset(row.Values[1]).Replace(Grammar.NoBreakSpace, ' '));

    static Dictionary<string, HashSet<string>> ReadPhrases()
    {
        // The sayings are English, and so is who says them.
        var (phrases, shared) = (new Dictionary<string, HashSet<string>>(), Townsperson.All.Select(static person => Simplify($"The {person.Name}")).ToHashSet());
        foreach (var rows in Tables)
        {
            for (var i = 1; i < rows[0].Values.Length; i++)
            {
                if (!phrases.TryGetValue(rows[0].Values[i], out var known)) phrases[rows[0].Values[i]] = known = [];
                // What a language lacks is said in English.
                foreach (var (_, values) in rows.Skip(1))
                    known.UnionWith((values.ElementAtOrDefault(i) is { Length: > 0 } text ? text : values[1]).Split('|').Select(Simplify));
            }
            // The question whether to change the language is put in both.
            shared.UnionWith(rows.Where(static row => row.Values[0] == "language.confirm").SelectMany(static row => row.Values).Select(Simplify));
        }
        foreach (var known in phrases.Values) known.UnionWith(shared);
        return phrases;
    }

    static string Simplify(string text) => Number.Replace(Markup.Replace(text, ""), "#").Replace('\u00a0', ' ').Replace('\u2019', '\'').Trim().ToUpperInvariant();

    [GeneratedRegex("<[^<>]*>")]
    private static partial Regex Markup { get; }

    [GeneratedRegex(@"\{\d\}|\d+")]
    private static partial Regex Number { get; }

    /// <summary>Not as in "8. Februar".</summary>
    [GeneratedRegex(@"(?<=\p{L}[.!?]) ")]
    private static partial Regex SentenceEnd { get; }

    [GeneratedRegex(@"(?<=\d),(?=\d)")]
    private static partial Regex DecimalComma { get; }

    [GeneratedRegex(@"\{(\d)[^{}]*\}")]
    private static partial Regex Place { get; }

    [GeneratedRegex(@"^[a-z]\w*(\.[a-z]\w*)+$")]
    private static partial Regex Key { get; }
}
