/*
 * Decides from a font's own outlines whether they sit on a coarse grid, and sizes tiles for such
 * glyphs. Detect gathers the end points of straight segments and the advances, gives up when too
 * many segments are curved, and tries grid sizes with OnGrid. A font without any outlines is
 * judged by its bitmap strikes instead. StrikeIndexFor and Place then work with the size found.
 */
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>Finds out whether a font is drawn on a coarse grid of squares, and places its glyphs on whole texels.</summary>
static unsafe class PixelGrid
{
    const int MinPixelsPerEm = 4;
    const int MaxPixelsPerEm = 128;
    const int MinSampleCoordinates = 32;
    const int MaxProbeGlyphs = 1024;
    const int MaxCurves = 2048;
    const int MaxContours = 256;
    /// <summary>
    /// A share of one grid step, not font units.
    /// </summary>
    const float GridTolerance = 0.15f;
    const float OutlierFraction = 0.02f;
    const int CurveVerdictSegments = 256;

    /// <summary>How many squares make an em; 0 for an ordinary font.</summary>
    public static int Detect(FontSource source, int faceIndex, int unitsPerEm)
    {
        if (!FT.Initialize()) return 0;
        using var face = FreeTypeFace.TryCreate(source, faceIndex);
        return face is null ? 0 : Detect(face.Pointer, unitsPerEm);
    }

    public static int Detect(nint face, int unitsPerEm)
    {
        if (face == 0 || unitsPerEm < 1) return 0;
        var info = FT.GetFaceInfo(face);
        var coordinates = new List<float>();
        // Eight floats a curve, 64 KB in all, kept off the stack and freed in the finally block on
        // early returns too.
        var curves = (float*)NativeMemory.Alloc(MaxCurves, 8 * sizeof(float));
        var types = stackalloc int[MaxCurves];
        var contours = stackalloc int[MaxContours];
        int total = 0, curved = 0;
        try
        {
            for (var glyph = 1; glyph < Math.Min(info.numGlyphs, MaxProbeGlyphs); glyph++)
            {
                // Glyphs that fail or have no curves are passed over, and their advances don't
                // count either.
                if (FT.OutlineDecompose(
                        face, (uint)glyph, curves, types, out var count, MaxCurves, contours, out _, MaxContours,
                        out _, out _, out var advance, out _, out _) != 0 || count == 0) continue;
                for (var i = 0; i < count; i++)
                {
                    var curve = curves + i * 8;
                    if (IsStraight(curve)) coordinates.AddRange([curve[0], curve[1], curve[4], curve[5]]);
                    else curved++;
                }
                coordinates.Add(advance);
                total += count;
                // An ordinary font is settled early: at 300 segments, 7 curved ones are over the 2
                // percent limit and end the search.
                if (total >= CurveVerdictSegments && curved > total * OutlierFraction) return 0;
            }
        }
        finally
        {
            NativeMemory.Free(curves);
        }

        if (total == 0) return SmallestStrikePpem(face, info.numFixedSizes);
        if (coordinates.Count < MinSampleCoordinates || curved > total * OutlierFraction) return 0;
        // Runs from coarse to fine because multiples fit too: at 1000 units an em, a grid of 8 has
        // steps of 125, and its coordinates would also pass for 16 with steps of 62.5.
        for (var ppem = MinPixelsPerEm; ppem <= MaxPixelsPerEm; ppem++)
            if (OnGrid(CollectionsMarshal.AsSpan(coordinates), (float)unitsPerEm / ppem)) return ppem;
        return 0;
    }

    /// <summary>
    /// A straight line has its control point midway between its ends, give or take half a unit on
    /// each axis.
    /// </summary>
    static bool IsStraight(float* curve) =>
        MathF.Abs(curve[2] - (curve[0] + curve[4]) / 2) <= 0.5f && MathF.Abs(curve[3] - (curve[1] + curve[5]) / 2) <= 0.5f;

    public static bool OnGrid(ReadOnlySpan<float> coordinates, float step)
    {
        // The count is cut to a whole number, so 120 coordinates may have 2 strays and fewer than
        // 50 none. With a step of 125 the leeway is 18.75: 140 passes as 125, but 150 is a stray.
        var (allowed, off) = ((int)(coordinates.Length * OutlierFraction), 0);
        foreach (var coordinate in coordinates)
            if (MathF.Abs(coordinate - MathF.Round(coordinate / step) * step) > step * GridTolerance && ++off > allowed) return false;
        return true;
    }

    static int SmallestStrikePpem(nint face, int strikeCount)
    {
        var smallest = 0;
        // Sizes outside 1 to 128 are skipped; 0 remains when no strike qualifies.
        for (var i = 0; i < strikeCount; i++)
            if (FT.GetFixedSizePpem(face, i) is >= 1 and <= MaxPixelsPerEm and var ppem && (smallest == 0 || ppem < smallest)) smallest = ppem;
        return smallest;
    }

    /// <summary>The bitmap strike of a size; -1 without one.</summary>
    public static int StrikeIndexFor(nint face, int pixelsPerEm)
    {
        if (face == 0 || pixelsPerEm <= 0) return -1;
        for (var i = 0; i < FT.GetFaceInfo(face).numFixedSizes; i++)
            if (FT.GetFixedSizePpem(face, i) == pixelsPerEm) return i;
        return -1;
    }

    /// <summary>The grid that a glyph's box covers, the rim around it for effects, and the tile that holds both.</summary>
    public static void Place(
        float boxWidthUnits, float boxHeightUnits, float unitsPerPixel, int pixelsPerEm,
        out int gridWidth, out int gridHeight, out int gridRim, out int tileSize)
    {
        // A box of 625 by 875 units at 125 a pixel makes 5 by 7 squares. With 8 pixels an em the
        // rim is 4, so a tile for 7 + 2 · 4 = 15 is asked for.
        gridWidth = Math.Max(1, (int)MathF.Round(boxWidthUnits / unitsPerPixel));
        gridHeight = Math.Max(1, (int)MathF.Round(boxHeightUnits / unitsPerPixel));
        gridRim = (pixelsPerEm + 1) / 2;
        var side = Math.Max(gridWidth, gridHeight);
        // When the sum is over the largest tile, the rim gives way and not the glyph, down to 1.
        if (GlyphAtlas.LargestTileSize < side + 2 * gridRim) gridRim = Math.Max(1, (GlyphAtlas.LargestTileSize - side) / 2);
        tileSize = GlyphAtlas.ClassifyPixelTileSize(side + 2 * gridRim);
    }
}
