using System.Text.RegularExpressions;

namespace Zarnock.Game.App;

public static partial class StringUtils
{
    const float C_THOUSAND = 1_000, C_MILLION = 1_000_000;

    /// <summary>"1.50K", "2.35M".</summary>
    public static string ToFormatedValue(this long value) =>
        value / C_MILLION >= 1 ? $"{value / C_MILLION:0.00}M" : value / C_THOUSAND >= 1 ? $"{value / C_THOUSAND:0.00}K" : $"{value}";

    public static string ReplaceSubstr(this string text, int startIndex, int endIndex, string newText) => $"{text[..startIndex]}{newText}{text[endIndex..]}";

    public static string RemoveSuffix(this string text, string suffix, StringComparison comparison = StringComparison.Ordinal) =>
        text.EndsWith(suffix, comparison) ? text[..^suffix.Length] : text;

    public static string RemovePrefix(this string text, string prefix, StringComparison comparison = StringComparison.Ordinal) =>
        text.StartsWith(prefix, comparison) ? text[prefix.Length..] : text;

    /// <summary>"MainMenuPanel" becomes "main-menu-panel".</summary>
    public static string PascalToKebabCase(this string text) => WordStart().Replace(text, "-$1").Trim().ToLowerInvariant();

    [GeneratedRegex("(?<!^)([A-Z][a-z]|(?<=[a-z])[A-Z])")]
    private static partial Regex WordStart();
}
