/*
 * Keeps a colour as floats and reads it from hex text. Hex relies on TryHex and throws where that
 * returns false; TryHex gathers the digits in one uint, red in the top byte, and converts them
 * through Color32. Arithmetic doesn't clamp, so channels may leave 0 to 1 until a cast to Color32
 * limits them.
 */
using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Zarnock.Engine;

/// <summary>A colour of four floats, not premultiplied, in the gamma space that everything is drawn in.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Reads "RGB", "RGBA", "RRGGBB" or "RRGGBBAA", with or without a leading "#".</summary>
    public static Color Hex(string text) => TryHex(text, out var color) ? color : throw new FormatException($"\"{text}\" is not a colour.");

    public static bool TryHex(scoped ReadOnlySpan<char> text, out Color color)
    {
        // After a failure the result is opaque white.
        color = White;
        text = text.Trim().TrimStart('#');
        Span<char> wide = stackalloc char[8];
        if (text.Length is 3 or 4)
        {
            // Each digit is doubled, so "F80" becomes "FF8800".
            for (var i = 0; i < text.Length; i++)
                wide[2 * i] = wide[2 * i + 1] = text[i];
            text = wide[..(text.Length * 2)];
        }
        // Only hex digits pass: a sign, an inner space or "0x" fails.
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits))
            return false;
        // Without alpha digits the colour is opaque: FF8800 becomes FF8800FF.
        if (text.Length == 6)
            bits = bits << 8 | 0xFF;
        color = new Color32((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
        return true;
    }

    public readonly Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>Unclamped: t may lie outside 0 to 1.</summary>
    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static implicit operator Vector4(Color c) => new(c.R, c.G, c.B, c.A);

    /// <summary>
    /// 128 becomes about 0.502, and the cast back rounds to 128 again.
    /// </summary>
    public static implicit operator Color(Color32 c) => new(c.R / 255f, c.G / 255f, c.B / 255f, c.A / 255f);
}
