/*
 * Turns a projection and bounds into a frame, and then points into paint coordinates. BuildFrame
 * measures the bounds along the turned axes, the gradient and texture variants adjust the half
 * sizes to keep proportions, and Coord applies the result to each point. Kinds must be resolved
 * before they get here, while a fit of Inherit acts as Stretch.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Lays paints over bounds. In paint coordinates the bounds, turned by the projection, go from 0 to 1.</summary>
public static class PaintProjectionMath
{
    const float Smallest = 1e-6f;

    public static PaintFrame BuildFrame(in PaintProjection projection, Rect bounds)
    {
        // Inherit ends up here too, as it has no shape to draw.
        if (projection.kind is not (PaintProjectionKind.Linear or PaintProjectionKind.Radial or PaintProjectionKind.Angular or PaintProjectionKind.Pattern))
            throw new ArgumentOutOfRangeException(nameof(projection), projection.kind, "Unknown paint projection kind.");
        var (sin, cos) = MathF.SinCos(projection.angle * 0.017453292f);
        var (halfWidth, halfHeight) = (bounds.Width / 2, bounds.Height / 2);
        // Also true for what is no number.
        var scale = projection.scale > Smallest ? projection.scale : 1;
        // The half sizes are those of the box around the bounds along the turned axes: 200 by 100
        // at 90 degrees gives about 50 for U and 100 for V. Dividing by a scale of 2 halves them,
        // so coordinates run twice as fast.
        return new PaintFrame
        {
            centerX = bounds.X + halfWidth,
            centerY = bounds.Y + halfHeight,
            cosA = cos,
            sinA = sin,
            halfU = Extent(halfWidth * cos, halfHeight * sin) / scale,
            halfV = Extent(halfWidth * sin, halfHeight * cos) / scale,
            offsetX = projection.offset.X,
            offsetY = projection.offset.Y,
        };

        // Bounds without size, or with one that is no number, get 1, so that Coord has something
        // to divide by.
        static float Extent(float a, float b) => MathF.Abs(a) + MathF.Abs(b) is > Smallest and var extent ? extent : 1;
    }

    /// <summary>A linear gradient always goes from end to end; the others are round unless stretched.</summary>
    public static PaintFrame BuildGradientFrame(in PaintProjection projection, Rect bounds)
    {
        var frame = BuildFrame(projection, bounds);
        // An aspect of 1 makes both half sizes equal, which is what keeps circles round.
        if (projection.kind != PaintProjectionKind.Linear) ApplyFit(ref frame, projection.fit, 1);
        return frame;
    }

    public static PaintFrame BuildTextureFrame(in PaintProjection projection, Rect bounds, int textureWidth, int textureHeight)
    {
        var frame = BuildFrame(projection, bounds);
        ApplyTextureFit(ref frame, projection.fit, textureWidth, textureHeight);
        return frame;
    }

    public static void ApplyTextureFit(ref PaintFrame frame, PaintFit fit, int textureWidth, int textureHeight)
    {
        // Returns before the size checks, so a stretched texture may have any size.
        if (fit is PaintFit.Inherit or PaintFit.Stretch) return;
        if (textureWidth < 1)
            throw new ArgumentOutOfRangeException(nameof(textureWidth), textureWidth, "Texture width must be positive for aspect-preserving projection.");
        if (textureHeight < 1)
            throw new ArgumentOutOfRangeException(nameof(textureHeight), textureHeight, "Texture height must be positive for aspect-preserving projection.");
        ApplyFit(ref frame, fit, (float)textureWidth / textureHeight);
    }

    /// <param name="frame">The frame to change.</param>
    /// <param name="fit">How the source keeps its proportions.</param>
    /// <param name="sourceAspect">Width over height.</param>
    public static void ApplyFit(ref PaintFrame frame, PaintFit fit, float sourceAspect)
    {
        if (fit is PaintFit.Inherit or PaintFit.Stretch) return;
        if (fit is not (PaintFit.Contain or PaintFit.Cover or PaintFit.Tile)) throw new ArgumentOutOfRangeException(nameof(fit), fit, "Unknown paint fit.");
        // Written as a negation so that NaN is refused as well.
        if (!(sourceAspect > 0) || float.IsInfinity(sourceAspect))
            throw new ArgumentOutOfRangeException(nameof(sourceAspect), sourceAspect, "The source aspect must be positive and finite.");
        // How much wider the frame is than the source. Half sizes 100 and 50 with aspect 1 give 2:
        // Contain shrinks U to 50, Cover grows V to 100. Below 1 the axes swap roles, so Contain
        // only shrinks and Cover only grows.
        var ratio = frame.halfU / frame.halfV / sourceAspect;
        // Tile keeps U and derives V from it, so one tile spans the frame's U extent whatever its
        // height.
        if (fit == PaintFit.Tile) frame.halfV = frame.halfU / sourceAspect;
        else if (ratio > 1 == (fit == PaintFit.Contain)) frame.halfU /= ratio;
        else frame.halfV *= ratio;
    }

    /// <summary>The paint coordinate of a point, which lies in the same space as the bounds.</summary>
    public static Vector2 Coord(in PaintFrame frame, float x, float y)
    {
        var (dx, dy) = (x - frame.centerX, y - frame.centerY);
        // Turns the point back onto the paint's axes. The centre lands on 0.5, and an offset of
        // 0.25 makes it read 0.25, which moves the paint towards the positive side.
        return new Vector2((dx * frame.cosA + dy * frame.sinA) / (2 * frame.halfU) + 0.5f - frame.offsetX,
            (dy * frame.cosA - dx * frame.sinA) / (2 * frame.halfV) + 0.5f - frame.offsetY);
    }
}
