using System.Text.RegularExpressions;
using Zarnock.Game.Board;

namespace Zarnock.Tools.Content;

/// <summary>
/// Finds rows of a board that may say something else by themselves: "MY WIFE HANGS" comes before the tablecloth that she hangs out. No list can tell, since
/// the same words mean no harm elsewhere. So this is a hint, and knows only where most of them end: between somebody and the rest of what happens.
/// </summary>
static partial class LoneRows
{
    const string Who = "(aunt|boy|bride|brother|child|daughter|father|girl|granny|grandson|husband|lady|man|mother|sailor|sister|son|uncle|vicar|widow|wife)";

    /// <summary>How many columns a row has in the usual size, and with large letters or numbers of three digits.</summary>
    static readonly int[] s_widths = [14, 12];

    public static IEnumerable<string> FindIn(string text) =>
        s_widths.SelectMany(width => DefaultFieldGenerator.CalculateRows(text.Split(' '), width, [])).Select(row => string.Join(' ', row))
            .Where(row => Ending().IsMatch(row)).Select(row => row.ToUpperInvariant()).Distinct();

    [GeneratedRegex($@"\b((beat|blew|cut|cuts|had|hit|sold) (me|him|her|((my|his|her|the) )?{Who})|(took|held) (my|his|her) {Who}"
        + $@"|{Who} (has |had )?(blew|came|come|comes|cut|cuts|hang|hangs|hung)( (me|him|his|her|my))?)$", RegexOptions.IgnoreCase)]
    private static partial Regex Ending();
}
