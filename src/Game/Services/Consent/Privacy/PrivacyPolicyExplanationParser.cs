using System.Text.RegularExpressions;

namespace Zarnock.Game.Services;

public static partial class PrivacyPolicyExplanationParser
{
    const string Link = """<link\s*=\s*(?:"[^"]*"|[^">]*)\s*>(.*?)</link>""";

    /// <summary>The words of the two links, and those before, between and after them.</summary>
    public sealed record Result(string Start, string Url1Label, string Middle, string Url2Label, string Suffix)
    {
        public string Message => Start + Url1Label + Middle + Url2Label + Suffix;

        /// <summary>Where a link's words stand in the message, in code points as the text counts them.</summary>
        public (int Start, int End) RangeOf(PrivacyPolicyLink link)
        {
            var (before, label) = link == PrivacyPolicyLink.PrivacyPolicy ? (Start, Url1Label) : (Start + Url1Label + Middle, Url2Label);
            return (before.EnumerateRunes().Count(), (before + label).EnumerateRunes().Count());
        }
    }

    /// <summary>Null for a text with fewer than two links.</summary>
    public static Result? Parse(string text) => Explanation().Match(text) is { Success: true, Groups: var parts }
        ? new(parts[1].Value, parts[2].Value, parts[3].Value, parts[4].Value, parts[5].Value)
        : null;

    [GeneratedRegex($"^(.*?){Link}(.*?){Link}(.*)$", RegexOptions.Singleline)]
    private static partial Regex Explanation();
}
