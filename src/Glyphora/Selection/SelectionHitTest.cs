using Zarnock.Engine;

namespace Halvane;

/// <summary>Finds places of a text.</summary>
[Unfinished("finds only the line of a code point")]
static class SelectionHitTest
{
    /// <summary>The line that holds a code point, the last one for the end of the text, or -1 without lines.</summary>
    /// <param name="codepoint">The code point.</param>
    /// <param name="lines">The lines.</param>
    /// <param name="upstream">Prefers the line that ends there to the one that begins there.</param>
    public static int FindLineAtCodepoint(int codepoint, ReadOnlySpan<TextLine> lines, bool upstream = false)
    {
        var (low, high, found) = (0, lines.Length - 1, lines.Length - 1);
        while (low <= high)
        {
            var middle = (low + high) / 2;
            if (lines[middle].range.Contains(codepoint))
            {
                found = middle;
                break;
            }
            if (codepoint >= lines[middle].range.start) low = middle + 1;
            else high = middle - 1;
        }
        return upstream && found > 0 && lines[found].range.start == codepoint ? found - 1 : found;
    }
}
