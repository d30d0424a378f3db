using System.Numerics;

namespace Halvane;

/// <summary>Which part of a glyph's distance field a layer shows. Distances count in halves of an em.</summary>
/// <param name="Mode">What the distances mean.</param>
/// <param name="P0">How far the outline grows; half the width of a stroke; how far an inner shadow moves to the right, in em.</param>
/// <param name="P1">Where a stroke lies, from -1 inside to 1 outside; how far an inner shadow moves up, in em.</param>
/// <param name="Softness">How far the edge fades to each side.</param>
/// <param name="Corner">See <see cref="HalvaneCore.PackGlyphCoverage"/>.</param>
readonly record struct LayerCoverage(CoverageMode Mode, float P0 = 0, float P1 = 0, float Softness = 0, float Corner = 0)
{
    /// <summary>Just the glyph: its vertices need not say so.</summary>
    public bool IsPlain => Mode == CoverageMode.Fill && P0 == 0 && Softness == 0;

    /// <summary>How far beyond the outline something is drawn.</summary>
    public float Outward => Mode switch
    {
        >= CoverageMode.InnerShadow => 0,
        CoverageMode.Stroke => (P1 + 1) * P0 + Softness,
        _ => P0 + Softness,
    };

    public Vector4 Channel => new(HalvaneCore.PackGlyphCoverage((int)Mode, Corner), P0, P1, Softness);
}
