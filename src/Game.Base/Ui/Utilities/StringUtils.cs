namespace Zarnock.Game.Ui.Utilities;

public static class StringUtils
{
    /// <summary>The text without any of the characters of another.</summary>
    public static string RemoveSymbols(this string text, string removeSymbols) => string.Concat(text.Where(symbol => !removeSymbols.Contains(symbol)));
}
