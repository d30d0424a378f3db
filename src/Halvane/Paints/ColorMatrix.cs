using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Makes each of red, green and blue from all three and an offset. Alpha stays.</summary>
public struct ColorMatrix(Vector4 red, Vector4 green, Vector4 blue) : IEquatable<ColorMatrix>
{
    public const float LumaR = 0.2126f, LumaG = 0.7152f, LumaB = 0.0722f;

    /// <summary>The shares of red, green and blue, then the offset.</summary>
    public Vector4 r = red, g = green, b = blue;

    public static ColorMatrix Identity => new(Vector4.UnitX, Vector4.UnitY, Vector4.UnitZ);

    public readonly bool IsIdentity => Equals(Identity);

    /// <summary>Does first the inner, then the outer.</summary>
    public static ColorMatrix Multiply(in ColorMatrix outer, in ColorMatrix inner)
    {
        return new ColorMatrix(Row(outer.r, inner), Row(outer.g, inner), Row(outer.b, inner));

        static Vector4 Row(Vector4 o, in ColorMatrix inner) => o.X * inner.r + o.Y * inner.g + o.Z * inner.b + new Vector4(0, 0, 0, o.W);
    }

    public static ColorMatrix Lerp(in ColorMatrix from, in ColorMatrix to, float t) =>
        new(from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t);

    /// <summary>Multiplies the colour by another one first.</summary>
    public readonly ColorMatrix Tinted(Color32 tint)
    {
        var factor = new Vector4(tint.R / 255f, tint.G / 255f, tint.B / 255f, 1);
        return new ColorMatrix(r * factor, g * factor, b * factor);
    }

    public readonly Color Transform(Color c) =>
        new(Math.Clamp(Channel(r, c.R, c.G, c.B), 0, 1), Math.Clamp(Channel(g, c.R, c.G, c.B), 0, 1), Math.Clamp(Channel(b, c.R, c.G, c.B), 0, 1), c.A);

    public readonly Color32 Transform(Color32 c)
    {
        return new Color32(ToByte(r, c), ToByte(g, c), ToByte(b, c), c.A);

        static byte ToByte(Vector4 row, Color32 c) =>
            (byte)Math.Clamp(Math.Round((double)Channel(row with { W = row.W * 255 }, c.R, c.G, c.B)), 0, 255);
    }

    /// <summary>By the numbers: what is no number equals nothing.</summary>
    public readonly bool Equals(ColorMatrix other) => r == other.r && g == other.g && b == other.b;
    public override readonly bool Equals(object? obj) => obj is ColorMatrix other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(r, g, b);
    public static bool operator ==(ColorMatrix a, ColorMatrix b) => a.Equals(b);
    public static bool operator !=(ColorMatrix a, ColorMatrix b) => !a.Equals(b);

    static float Channel(Vector4 row, float red, float green, float blue) => row.X * red + row.Y * green + row.Z * blue + row.W;
}
