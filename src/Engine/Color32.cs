using System.Runtime.InteropServices;

namespace Zarnock.Engine;

/// <summary>A colour of four bytes, red first in memory.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Color32(byte R, byte G, byte B, byte A = 255)
{
    public static explicit operator Color32(Color c) => new(ToByte(c.R), ToByte(c.G), ToByte(c.B), ToByte(c.A));

    /// <summary>The weight is not limited to 0 to 1, the result is to what a colour can hold.</summary>
    public static Color32 Lerp(Color32 a, Color32 b, float t)
    {
        return new(Mix(a.R, b.R), Mix(a.G, b.G), Mix(a.B, b.B), Mix(a.A, b.A));

        byte Mix(int from, int to) => (byte)Math.Clamp(MathF.Round(from + (to - from) * t), 0, 255);
    }

    /// <summary>White changes nothing.</summary>
    public static Color32 Multiply(Color32 a, Color32 b)
    {
        return new(Times(a.R, b.R), Times(a.G, b.G), Times(a.B, b.B), Times(a.A, b.A));

        static byte Times(int first, int second) => (byte)((first * second + 127) / 255);
    }

    static byte ToByte(float value) => (byte)MathF.Round(Math.Clamp(value, 0, 1) * 255);
}
