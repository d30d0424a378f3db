namespace Halvane;

/// <summary>Numbers that look random but are the same each time, and a smooth curve through them.</summary>
public static class HashNoise
{
    public static uint Hash(uint x)
    {
        x = (x ^ x >> 16) * 0x7FEB352D;
        x = (x ^ x >> 15) * 0x846CA68B;
        return x ^ x >> 16;
    }

    /// <summary>From 0 to 1.</summary>
    public static float Hash01(int a, int b, int c) =>
        Hash(unchecked((uint)a * 0x9E3779B9 ^ (uint)b * 0x85EBCA6B ^ (uint)c * 0xC2B2AE35)) * (1 / 4294967296f);

    /// <summary>From −1 to 1.</summary>
    public static float HashSigned(int a, int b, int c) => Hash01(a, b, c) * 2 - 1;

    /// <summary>From −1 to 1, without corners. Each seed gives a curve of its own.</summary>
    public static float ValueSigned(float t, int seed)
    {
        var whole = (int)MathF.Floor(t);
        var f = t - whole;
        var (before, after) = (HashSigned(whole, seed, 0), HashSigned(whole + 1, seed, 0));
        return before + Math.Clamp(f * f * (3 - 2 * f), 0, 1) * (after - before);
    }
}
