namespace Halvane;

// A glyph's key: 48 bits for its font and variation, 16 for its index.
partial class GlyphAtlas
{
    const long HighGlyphBitsMix = 0x9E3779B97F4B;
    const long HashMask = 0xFFFF_FFFF_FFFF;
    const ulong FnvBasis = 0xCBF29CE484222325;
    const ulong FnvPrime = 0x100000001B3;

    public static long MakeKey(long varHash48, uint glyphIndex) =>
        (varHash48 ^ (glyphIndex >> 16) * HighGlyphBitsMix) << 16 | glyphIndex & 0xFFFF;

    /// <summary>The hash of a font as it is, without a variation.</summary>
    public static long DefaultVarHash(int fontDataHash) => fontDataHash & HashMask;

    public static long ComputeVarHash48(int fontDataHash, params ReadOnlySpan<float> axisValues)
    {
        if (axisValues.IsEmpty) return DefaultVarHash(fontDataHash);
        var hash = ((ulong)(long)fontDataHash ^ FnvBasis) * FnvPrime;
        foreach (var value in axisValues) hash = (hash ^ (ulong)(long)BitConverter.SingleToInt32Bits(value)) * FnvPrime;
        return (long)hash & HashMask;
    }

    /// <summary>The hash for the silhouettes that a colour font's glyphs get for effects.</summary>
    public static long FieldVarHash48(int fontDataHash) => ComputeVarHash48(fontDataHash, float.PositiveInfinity);

    /// <summary>The hash for generated shapes.</summary>
    public static long ShapeVarHash48(int fontDataHash) => ComputeVarHash48(fontDataHash, float.NegativeInfinity);
}
