namespace Halvane;

public sealed partial class Glyphora
{
    /// <summary>Whether one language tag is the other, or a closer description of it, as "zh-Hans" is of "zh".</summary>
    public static bool LanguageMatches(string? a, string? b)
    {
        if (string.IsNullOrEmpty(a) || string.IsNullOrEmpty(b)) return false;
        var (longer, shorter) = a.Length >= b.Length ? (a, b) : (b, a);
        return longer.StartsWith(shorter, StringComparison.OrdinalIgnoreCase) && (longer.Length == shorter.Length || longer[shorter.Length] == '-');
    }
}
