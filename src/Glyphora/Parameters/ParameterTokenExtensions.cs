namespace Halvane;

/// <summary>Reads single tokens as words.</summary>
public static class ParameterTokenExtensions
{
    public static bool IsPrefixOf(this ReadOnlySpan<char> token, string word) =>
        !token.IsEmpty && word.AsSpan().StartsWith(token, StringComparison.OrdinalIgnoreCase);

    /// <summary>Any beginning of a word will do: "y" is "yes", "of" is "off", and "o" is "on".</summary>
    public static bool TryParseBool(this ReadOnlySpan<char> token, out bool value)
    {
        value = token.IsPrefixOf("true") || token.IsPrefixOf("yes") || token.IsPrefixOf("on") || token.IsPrefixOf("1");
        return value || token.IsPrefixOf("false") || token.IsPrefixOf("no") || token.IsPrefixOf("off") || token.IsPrefixOf("0");
    }

    public static bool AsBool(this ReadOnlySpan<char> token, bool @default) => token.TryParseBool(out var value) ? value : @default;

    /// <summary>Finds a name written out, or the only one that begins with a letter.</summary>
    public static bool TryMatchEnum(this ReadOnlySpan<char> token, IReadOnlyList<string> names, out int index)
    {
        var initial = -1;
        if (token.Length == 1 && char.IsAscii(char.ToLowerInvariant(token[0])))
        {
            for (var i = 0; i < names.Count; i++)
            {
                if (names[i].Length == 0 || char.ToLowerInvariant(names[i][0]) != char.ToLowerInvariant(token[0])) continue;
                initial = initial == -1 ? i : -2;
            }
        }
        return token.TryMatchEnum(names, initial, out index);
    }

    /// <param name="token">The token.</param>
    /// <param name="names">The names.</param>
    /// <param name="uniqueInitialIndex">The only name with the token's letter; negative for none or several.</param>
    /// <param name="index">The name found, or -1.</param>
    public static bool TryMatchEnum(this ReadOnlySpan<char> token, IReadOnlyList<string> names, int uniqueInitialIndex, out int index)
    {
        for (index = 0; index < names.Count; index++)
            if (token.Equals(names[index], StringComparison.OrdinalIgnoreCase)) return true;
        index = token.Length == 1 && uniqueInitialIndex >= 0 ? uniqueInitialIndex : -1;
        return index >= 0;
    }
}
