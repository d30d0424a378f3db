namespace Halvane;

/// <summary>
/// Replaces the overlapping contours of a glyph by the outline of their union: edges inside the glyph would pull its distance field to zero in
/// the middle of a stroke. Where the geometry defies it, the glyph keeps its contours.
/// </summary>
static class ContourUnionBurst
{
    public const int MaxSegs = 2048;
    public const int MaxPieces = 4096;
    public const int MaxContours = 256;

    [ThreadStatic] static UnionWorkspace? workspace;

    /// <summary>
    /// Works on the segments from <paramref name="segStart"/> to the end of the buffer. False when the contours may still overlap.
    /// </summary>
    public static bool TryResolve(ref PooledBuffer<GlyphCurveCache.Segment> output, int segStart, List<int> contourEnds)
    {
        var count = output.count - segStart;
        if (count is < 1 or > MaxSegs || contourEnds.Count is < 1 or > MaxContours) return false;
        workspace ??= new UnionWorkspace();
        var outcome = workspace.Resolve(output.Span[segStart..], contourEnds);
        if (outcome != UnionOutcome.OkChanged) return outcome == UnionOutcome.OkUnchanged;

        output.SetCount(segStart + workspace.OutputCount);
        workspace.WriteOutput(output.Span[segStart..], contourEnds);
        return true;
    }
}
