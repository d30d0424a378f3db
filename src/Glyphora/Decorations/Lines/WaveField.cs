using System.Numerics;

namespace Halvane;

/// <summary>
/// One period of a wavy line and a little more on both sides, as a glyph that no font has. A wavy line is a row of flat quads that show it.
/// The outline is 1 high.
/// </summary>
static class WaveField
{
    // In thicknesses of the line. Its middle swings by one of them, up and down.
    public const float Period = 8, BandHeight = 3;

    public const float PeriodWidth = Period / BandHeight;

    const float Flank = 0.42f, BoxPad = 0.02f, Rim = 0.5f;
    const int Stations = 14, TileSize = 128;

    static readonly (GlyphCurveCache.Segment[] Outline, float Width, float Start) shape = Build();

    public static float Aspect => shape.Width;

    /// <summary>Where in the box the crest is that a period begins with.</summary>
    public static float PeriodStart => shape.Start;

    public static long Key(int fontDataHash) => GlyphAtlas.MakeKey(GlyphAtlas.ShapeVarHash48(fontDataHash), 0);

    /// <summary>Each font has its own, as thick as its underscore: effects measure their reach by that.</summary>
    public static void Ensure(int fontDataHash, float thicknessDesign, float unitsPerEm)
    {
        if (!(thicknessDesign > 0 && unitsPerEm > 0)) return;
        var height = BandHeight * thicknessDesign;
        var width = height * Aspect;
        var atlas = GlyphAtlas.GetInstance(GlyphoraRenderMode.SDF);
        atlas.EnsureGlyph(
            GlyphAtlas.ShapeVarHash48(fontDataHash), 0, fontDataHash,
            new() { bboxMaxX = Aspect, bboxMaxY = 1, advanceX = Aspect, designWidth = (int)width, designHeight = (int)height },
            shape.Outline, TileSize, height / unitsPerEm, Aspect, Rim, new(width, height, 0, 0, width), 0, 0);
        // One that no text has shown of late must not lose its tile to another glyph of this frame.
        atlas.ProtectForBatch(Key(fontDataHash));
    }

    /// <summary>Along the upper edge, and back along the lower one.</summary>
    static (GlyphCurveCache.Segment[] Outline, float Width, float Start) Build()
    {
        List<(Vector2 From, Vector2 Control, Vector2 To)> curves = [];
        for (var i = 0; i < Stations; i++) Through(Edge(i, 1), Edge(i + 0.5f, 1), Edge(i + 1, 1));
        Through(Edge(Stations, 1), Edge(Stations, 0), Edge(Stations, -1));
        for (var i = Stations; i > 0; i--) Through(Edge(i, -1), Edge(i - 0.5f, -1), Edge(i - 1, -1));
        Through(Edge(0, -1), Edge(0, 0), Edge(0, 1));

        var (left, right) = (curves.Min(curve => curve.From.X), curves.Max(curve => curve.From.X));
        var shift = BoxPad - left;
        var outline = curves.Select(curve => new GlyphCurveCache.Segment
        {
            p0x = curve.From.X + shift, p0y = curve.From.Y, p1x = curve.Control.X + shift, p1y = curve.Control.Y, p2x = curve.To.X + shift, p2y = curve.To.Y,
            rasterFlags = GlyphCurveCache.Segment.FlagResolved,
        });
        return ([.. outline], right - left + 2 * BoxPad, shift);

        void Through(Vector2 from, Vector2 middle, Vector2 to) => curves.Add((from, 2 * middle - (from + to) / 2, to));
    }

    static Vector2 Edge(float station, int side)
    {
        const float Thickness = 1 / BandHeight, Frequency = MathF.Tau / PeriodWidth;
        var x = station * (PeriodWidth + 2 * Flank) / Stations - Flank;
        var (sin, cos) = MathF.SinCos(Frequency * x);
        return new Vector2(x, 0.5f + Thickness * cos) + side * Thickness / 2 * Vector2.Normalize(new(Thickness * Frequency * sin, 1));
    }
}
