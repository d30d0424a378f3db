using System.Collections.Immutable;
using System.Globalization;
using System.Text.RegularExpressions;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.App;

/// <summary>
/// What numbers do in each language: to the words beside them, to their own looks, and to the days of a week. A language that the game doesn't know
/// follows English.
/// </summary>
public static partial class Grammar
{
    public const char NoBreakSpace = '\u00a0';

    /// <summary>The days in the order in which a calendar has them.</summary>
    public static ImmutableArray<DayOfWeek> WeekOf(string language)
    {
        var first = (int)Of(language).FirstDay;
        return [.. Enumerable.Range(first, 7).Select(static day => (DayOfWeek)(day % 7))];
    }

    /// <summary>How many forms a text with a number has.</summary>
    public static int CountForms(string language) => Of(language).Forms;

    public static NumberFormatInfo NumbersOf(string language) => Of(language).Numbers;

    /// <summary>One of the forms between the bars of "{0} hint|{0} hints"; without a number, the last.</summary>
    public static string ChooseForm(string text, string language, int? number)
    {
        if (!text.Contains('|')) return text;
        var forms = text.Split('|');
        return forms[Math.Min(number is { } count ? Of(language).FormOf(count) : forms.Length, forms.Length - 1)];
    }

    /// <summary>The first whole number among values, without its sign: it chooses the form.</summary>
    public static int? FindNumber(ReadOnlySpan<object?> values)
    {
        foreach (var value in values)
            if (value is IConvertible number && number.GetTypeCode() is >= TypeCode.SByte and <= TypeCode.Decimal) return (int)Math.Abs(number.ToDouble(null));
        return null;
    }

    /// <summary>
    /// What a keyboard leaves out: apostrophes are curled, no line begins with a percent sign or a dash, or with a number that ends its clause, a place in an
    /// order stays on one line, no "I" that begins a sentence ends a line, and a text of several lines doesn't leave a short word alone on the last one.
    /// </summary>
    public static string Typeset(string text)
    {
        // The forms of a text with a number are texts by themselves.
        if (text.Contains('|')) return string.Join('|', text.Split('|').Select(Typeset));
        const int OneLine = 24, ShortWord = 8;
        text = text.Replace('\'', '\u2019').Replace(" %", $"{NoBreakSpace}%").Replace(" —", $"{NoBreakSpace}—");
        if (text.Contains('{')) text = BesideNumber.Replace(text, $"{NoBreakSpace}");
        text = ShortBeginning.Replace(text, $"$1{NoBreakSpace}");
        var space = text.LastIndexOf(' ');
        return space < OneLine || text.Length - space - 1 > ShortWord || text.IndexOf('}', space) > 0 ? text
            : $"{text.AsSpan(0, space)}{NoBreakSpace}{text.AsSpan(space + 1)}";
    }

    /// <summary>"You ended the week at number {0}, and stay", "en el puesto {0} y sigues", "à la {0}e place": one would be lost on another line.</summary>
    [GeneratedRegex(@" (?=\{\d\}[.,;])|(?<=Platz|puesto) (?=\{\d\})|(?<=\{\d\}[.\u2011]?(\p{L}{1,2}|º)) ")]
    private static partial Regex BesideNumber { get; }

    /// <summary>"like an earlobe. I use my wife's": a longer word could cost the line its size.</summary>
    [GeneratedRegex(@"([.?!…][""”’»]? \p{L}) ")]
    private static partial Regex ShortBeginning { get; }

    static Language Of(string language) => Language.Find(language) ?? Language.English;
}
