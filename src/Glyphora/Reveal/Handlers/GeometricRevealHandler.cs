using System.Numerics;

namespace Halvane;

/// <summary>A handler that scales, turns or shears around a chosen point of the glyph.</summary>
public abstract partial class GeometricRevealHandler : EasedRevealHandler
{
    [StateProperty, VectorDragField] Vector2 pivot = Center;

    protected Vector2 PivotPoint(in RevealGlyphInfo info) => ResolvePivot(info, pivot);
    protected void ApplyScale(in RevealGlyphInfo info, float x, float y) => ApplyScale(info, x, y, pivot);
    protected void ApplyRotation(in RevealGlyphInfo info, float degrees) => ApplyRotation(info, degrees, pivot);
    protected void ApplySkewX(in RevealGlyphInfo info, float shear) => ApplySkewX(info, shear, pivot);

    private protected void Grow(in RevealGlyphInfo info, float startScale, float progress) =>
        ApplyScale(info, Settle(startScale, progress), Settle(startScale, progress));
}
