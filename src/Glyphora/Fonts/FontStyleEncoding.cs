namespace Halvane;

/// <summary>A requested weight and bold mode in 16 bits, and how well a face's weight serves it.</summary>
public static class FontStyleEncoding
{
    /// <summary>How much synthetic bold widens a stroke, in em.</summary>
    public const float EmboldenRatio = 1f / 24;

    public const ushort BoldModeMask = 0xC000;
    public const ushort BoldWeightMask = 0x03FF;
    public const ushort BoldModeFake = 0x8000;
    public const ushort BoldModeRealOnly = 0x4000;

    public const byte ItalicAuto = 1;
    public const byte ItalicRealOnly = 2;
    public const byte ItalicFakeUsesFontSlant = 255;

    public static ushort EncodeCssWeight(int cssWeight, ushort mode) => (ushort)(mode | Math.Clamp(cssWeight, 1, 1000));

    public static int DecodeCssWeight(ushort encoded) => encoded & BoldWeightMask;

    /// <summary>
    /// The order in which CSS takes the next best weight, lower first: lighter ones below 400, heavier ones above 500, and between them
    /// first up to 500, then lighter, then heavier.
    /// </summary>
    public static int CssWeightMatchScore(int actual, int target)
    {
        if (target < 400) return actual <= target ? target - actual : actual - target + 2000;
        if (target > 500) return actual >= target ? actual - target : target - actual + 2000;
        if (actual > 500) return actual + 3500;
        return actual >= target ? actual - target : target - actual + 2000;
    }
}
