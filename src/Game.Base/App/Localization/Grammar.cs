using System.Collections.Immutable;
using System.Globalization;

namespace Zarnock.Game.App;

/// <summary>
/// What numbers do in each language: to the words beside them, to their own looks, and to the days of a week. Languages that are not named here
/// follow English.
/// </summary>
public static class Grammar
{
    public const char NoBreakSpace = '\u00a0';

    static readonly NumberFormatInfo
        s_points = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = "." },
        s_spaces = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = $"{NoBreakSpace}" };

    static readonly ImmutableArray<DayOfWeek>
        s_fromSunday = [.. Enum.GetValues<DayOfWeek>()],
        s_fromMonday = [.. s_fromSunday[1..], DayOfWeek.Sunday];

    /// <summary>The days in the order in which a calendar has them.</summary>
    public static ImmutableArray<DayOfWeek> WeekOf(string language) => language is "French" or "German" or "Russian" or "Spanish" ? s_fromMonday : s_fromSunday;

    /// <summary>How many forms a text with a number has.</summary>
    public static int CountForms(string language) => language == "Russian" ? 3 : 2;

    public static NumberFormatInfo NumbersOf(string language) => language switch
    {
        "German" or "Spanish" => s_points,
        "French" or "Portuguese" or "Russian" => s_spaces,
        _ => NumberFormatInfo.InvariantInfo,
    };

    /// <summary>One of the forms between the bars of "{0} hint|{0} hints", by the first whole number among the values; without any, the last.</summary>
    public static string ChooseForm(string text, string language, ReadOnlySpan<object?> values)
    {
        if (!text.Contains('|')) return text;
        var forms = text.Split('|');
        foreach (var value in values)
            if (value is int number) return forms[Math.Min(FormOf(Math.Abs(number), language), forms.Length - 1)];
        return forms[^1];
    }

    /// <summary>What a keyboard leaves out: apostrophes are curled, and no line ends before a percent sign.</summary>
    public static string Typeset(string text) => text.Replace('\'', '\u2019').Replace(" %", $"{NoBreakSpace}%");

    static int FormOf(int number, string language) => language switch
    {
        "French" => number < 2 ? 0 : 1,
        // 1, 21 and 101 letters are one "буква"; 2 to 4, 22 to 24 … are "буквы"; and the rest, with 11 to 14, "букв".
        "Russian" => (number % 10, number % 100) switch
        {
            (_, >= 11 and <= 14) => 2,
            (1, _) => 0,
            (>= 2 and <= 4, _) => 1,
            _ => 2,
        },
        _ => number == 1 ? 0 : 1,
    };
}
