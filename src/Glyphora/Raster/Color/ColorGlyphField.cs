namespace Halvane;

/// <summary>
/// How far an effect reaches beyond a colour glyph, in one byte for each character: 0 for no effect, then steps from 0 to half an em.
/// </summary>
static class ColorGlyphField
{
    const float Step = 0.0019685039f;
    const float MaxExtent = 0.5f;

    public static byte Encode(float extentEm) => extentEm <= 0 ? (byte)1 : (byte)(MathF.Ceiling(Math.Min(extentEm, MaxExtent) / Step) + 1);

    public static float Decode(byte code) => code == 0 ? 0 : (code - 1) * Step;

    /// <summary>Raises the codes of some characters to what an effect needs.</summary>
    public static void Request(Span<byte> codes, int start, int end, float extentEm)
    {
        start = Math.Max(start, 0);
        end = Math.Min(end, codes.Length);
        if (start >= end) return;
        var wanted = Encode(extentEm);
        foreach (ref var code in codes[start..end]) code = Math.Max(code, wanted);
    }

    /// <summary>How much room a glyph's silhouette needs in its tile.</summary>
    public static byte TierFor(byte code, float glyphH)
    {
        if (glyphH < 1e-6f) return 0;
        var extent = Math.Min(Decode(code), MaxExtent) / glyphH;
        return extent <= 0.02f ? (byte)0 : GlyphAtlas.PadTierForExtent(extent + GlyphAtlas.TierSeamMarginNorm, glyphH);
    }
}
