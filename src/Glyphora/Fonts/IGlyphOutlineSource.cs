namespace Halvane;

/// <summary>Supplies the outlines of a font that has no readable file.</summary>
unsafe interface IGlyphOutlineSource : IDisposable
{
    FaceInfo FaceInfo { get; }

    /// <summary>The object to keep, which is then disposed once more.</summary>
    IGlyphOutlineSource? Retain();

    nint RentFace(int[]? axisTags, int[]? coordinates);
    void ReturnFace(nint face);

    /// <summary>As <see cref="FT.OutlineDecompose"/>.</summary>
    int Decompose(
        nint face, uint glyph, float* curves, int* types, out int curveCount, int maxCurves, int* contours, out int contourCount, int maxContours,
        out int bearingX, out int bearingY, out int advanceX, out int width, out int height);
}
