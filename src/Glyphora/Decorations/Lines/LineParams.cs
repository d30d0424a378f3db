namespace Halvane;

/// <summary>The line on one range. Without a paint or a blend it has the text's, without a thickness the font's.</summary>
readonly record struct LineParams(
    PlacedPaint? Paint, LineStyle Style, UnitValue? Thickness, float OffsetEm, bool SkipInk, LayerBlend? Blend, bool Overlay);
