/*
 * Turns a string or a span into a Color32, and reports failure by returning false with the colour
 * left at default. TryParse looks only at the first character: '#' leads to TryParseHex, anything
 * else to TryParseNamed. Spaces are not trimmed, so " red" fails.
 */
using System.Buffers;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Reads colours as markup writes them: "#" with 3, 6 or 8 digits, or a name.</summary>
public static class ColorParsing
{
    static readonly (string Name, Color32 Color)[] namedColors =
    [
        ("white", new(255, 255, 255)), ("black", new(0, 0, 0)), ("red", new(255, 0, 0)), ("green", new(0, 128, 0)),
        ("blue", new(0, 0, 255)), ("yellow", new(255, 255, 0)), ("cyan", new(0, 255, 255)), ("magenta", new(255, 0, 255)),
        ("orange", new(255, 165, 0)), ("purple", new(128, 0, 128)), ("gray", new(128, 128, 128)), ("grey", new(128, 128, 128)),
        ("lime", new(0, 255, 0)), ("brown", new(165, 42, 42)), ("pink", new(255, 192, 203)), ("navy", new(0, 0, 128)),
        ("teal", new(0, 128, 128)), ("olive", new(128, 128, 0)), ("maroon", new(128, 0, 0)), ("silver", new(192, 192, 192)),
        ("gold", new(255, 215, 0)),
    ];

    /// <summary>
    /// Null becomes an empty span, which equals no name, so the result is false.
    /// </summary>
    public static bool TryParse(string? text, out Color32 color) => TryParse(text.AsSpan(), out color);

    public static bool TryParse(scoped ReadOnlySpan<char> text, out Color32 color) =>
        text.StartsWith('#') ? TryParseHex(text, out color) : TryParseNamed(text, out color);

    public static bool TryParseHex(scoped ReadOnlySpan<char> text, out Color32 color)
    {
        color = default;
        var digits = text.TrimStart('#');
        // TrimStart takes off a whole run of '#', so only text that begins with exactly one
        // passes: "##fff" and "fff" both fail.
        if (digits.Length != text.Length - 1) return false;
        Span<char> doubled = stackalloc char[6];
        if (digits.Length == 3)
        {
            // Writes each digit twice: "#f80" becomes "ff8800".
            for (var i = 0; i < doubled.Length; i++) doubled[i] = digits[i / 2];
            digits = doubled;
        }

        // Alpha starts at 255 and stays there with 6 digits, as only three bytes are then written.
        Span<byte> bytes = [0, 0, 0, 255];
        if (digits.Length is not (6 or 8) || Convert.FromHexString(digits, bytes, out _, out _) != OperationStatus.Done) return false;
        color = new(bytes[0], bytes[1], bytes[2], bytes[3]);
        return true;
    }

    public static bool TryParseNamed(scoped ReadOnlySpan<char> text, out Color32 color)
    {
        foreach (var (name, named) in namedColors)
        {
            if (!text.Equals(name, StringComparison.OrdinalIgnoreCase)) continue;
            color = named;
            return true;
        }
        color = default;
        return false;
    }
}
