namespace Halvane;

/// <summary>What one pass over a piece of text finds out.</summary>
public record struct TextScanResult
{
    /// <summary>The length in UTF-16.</summary>
    public int chars;
    public int codepoints;

    /// <summary>Paragraph separators; CR LF counts once.</summary>
    public int separators;
    public TextBlockFlags flags;

    /// <summary>-1 for an empty text, as the first one.</summary>
    public int lastCodepoint = -1;
    public int firstCodepoint = -1;

    public TextScanResult() { }

    /// <summary>The result for two texts one after the other.</summary>
    public static TextScanResult Combine(in TextScanResult a, in TextScanResult b)
    {
        if (a.codepoints == 0) return b;
        if (b.codepoints == 0) return a;
        var joined = new TextScanResult
        {
            chars = a.chars + b.chars,
            codepoints = a.codepoints + b.codepoints,
            separators = a.separators + b.separators,
            flags = a.flags | b.flags,
            firstCodepoint = a.firstCodepoint,
            lastCodepoint = b.lastCodepoint,
        };
        if (a.lastCodepoint == '\r' && b.firstCodepoint == '\n') joined.separators--;
        else if (TextScan.IsPair(a.lastCodepoint, b.firstCodepoint))
        {
            var pair = char.ConvertToUtf32((char)a.lastCodepoint, (char)b.firstCodepoint);
            joined.codepoints--;
            if (a.codepoints == 1) joined.firstCodepoint = pair;
            if (b.codepoints == 1) joined.lastCodepoint = pair;
        }
        return joined;
    }
}
