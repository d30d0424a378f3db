/*
 * Converts font units to text sizes and evens out letter heights between fonts. SetNormalization
 * stores a target ratio, from which GetNormalizationScale derives a factor for each font, and
 * MetricScale multiplies it into the raw scale. The line, cap height, x-height and typographic
 * metrics instead read the primary font at its raw scale, through Primary.
 */
using System.Runtime.CompilerServices;

namespace Halvane;

partial class GlyphoraFontProvider
{
    FontNormalizeMetric normalizeMetric;
    float normalizeTargetRatio;
    bool normalizeTargetExplicit;

    /// <summary>Brings all fonts to one letter height: the given one, in em, or that of the primary font.</summary>
    public void SetNormalization(FontNormalizeMetric metric, float target)
    {
        normalizeMetric = metric;
        // Zero turns normalization off, so returning early below leaves every scale at 1.
        normalizeTargetRatio = 0;
        if (metric == FontNormalizeMetric.None || primaryFont is null) return;
        normalizeTargetExplicit = target > 0;
        // NormalizeRatio reads normalizeMetric, which therefore has to be set first. The ratio is
        // taken from the primary font of this moment.
        normalizeTargetRatio = target > 0 ? target : NormalizeRatio(primaryFont);
    }

    /// <summary>The letter height in em; 0 when the font doesn't say.</summary>
    public float NormalizeRatio(GlyphoraFont.Core font)
    {
        var height = normalizeMetric == FontNormalizeMetric.CapHeight ? font.faceInfoField.capLine : font.faceInfoField.meanLine;
        // A height of 500 in an em of 1000 gives 0.5. The cast keeps the division from being done
        // in integers.
        return height < 1 ? 0 : (float)height / font.UnitsPerEm;
    }

    public float GetNormalizationScale(GlyphoraFont.Core? font)
    {
        // Without an explicit target the primary font is itself the measure and stays at 1; with
        // one it is scaled too. The negated comparison also turns away NaN.
        if (normalizeMetric == FontNormalizeMetric.None || font is null || !(normalizeTargetRatio > 0) || !font.ParticipatesInNormalization
            || !normalizeTargetExplicit && font == primaryFont) return 1;
        // A target of 0.5 and a font at 0.4 give 1.25. A font without a usable height stays at 1.
        return NormalizeRatio(font) is var ratio and > 0 ? normalizeTargetRatio / ratio : 1;
    }

    public float GetNormalizationScale(int fontId) => GetNormalizationScale(GetFont(fontId));

    /// <summary>From font units to a size.</summary>
    public float MetricScale(GlyphoraFont.Core? font, float fontSize) => font is null ? 0 : RawScale(font, fontSize) * GetNormalizationScale(font);
    public float MetricScale(int fontId, float fontSize) => MetricScale(GetFont(fontId), fontSize);

    static float RawScale(GlyphoraFont.Core font, float fontSize) => font.FontScale * fontSize / font.UnitsPerEm;

    public void GetLineMetrics(float size, out float ascender, out float descender, out float lineHeight)
    {
        var (face, scale) = Primary(size);
        ascender = scale * face.ascentLine;
        descender = scale * face.descentLine;
        lineHeight = scale * face.lineHeight;
        // Descenders are negative, so 16 and -4 give a height of 20 and a line of 24.
        if (!(lineHeight > 0)) lineHeight = (ascender - descender) * 1.2f;
    }

    public float GetCapHeight(float size) => Primary(size) is var (face, scale) && face.capLine < 1 ? 0 : scale * face.capLine;
    public float GetXHeight(float size) => Primary(size) is var (face, scale) && face.meanLine < 1 ? 0 : scale * face.meanLine;

    public void GetTypoMetrics(float size, out float ascent, out float descent)
    {
        var (face, scale) = Primary(size);
        // Ascent and descent fall back separately, so one may come from the typographic values and
        // the other from the line values.
        ascent = scale * (face.typoAscent >= 1 ? face.typoAscent : face.ascentLine);
        descent = scale * (face.typoDescent < 0 ? face.typoDescent : face.descentLine);
    }

    /// <summary>
    /// Without a primary font this gives the default pair, whose scale is 0.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    (FaceInfo Face, float Scale) Primary(float size) => primaryFont is { } font ? (font.faceInfoField, RawScale(font, size)) : default;
}
