using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// How a glyph comes, and played backwards how it goes. One handler may serve many texts on many threads at once, so it keeps nothing between
/// calls. Pivots are fractions of the glyph's box as it stands, from its bottom left corner; lengths are pixels with y upwards; angles are
/// degrees against the clock.
/// </summary>
[StateHierarchy, StateSource, TypeMenuSuffix("RevealHandler")]
public abstract partial class RevealHandler
{
    private protected static readonly Vector2 Center = new(0.5f), BottomCenter = new(0.5f, 0);

    /// <summary>Seconds for one glyph. With 0 it comes at once.</summary>
    [NumberStateProperty(Min = 0)] float duration = 0.25f;

    /// <summary>What the effect is meant for. It plays for other units too, with a warning.</summary>
    public virtual TextUnits SupportedUnits => TextUnits.All;

    /// <summary>Changes the corners and colours of the glyph at hand.</summary>
    public abstract void Apply(in RevealGlyphInfo info);

    protected static Vector2 ResolvePivot(in RevealGlyphInfo info, Vector2 pivot)
    {
        var face = Face(info);
        return Vector3.Lerp(Vector3.Lerp(face[0], face[3], pivot.X), Vector3.Lerp(face[1], face[2], pivot.X), pivot.Y).AsVector2();
    }

    protected static void ApplyOffset(in RevealGlyphInfo info, float x, float y) => info.generator.OffsetQuad(info.generator.faceBaseIdx, x, y);

    protected static void ApplyScale(in RevealGlyphInfo info, float x, float y, Vector2 pivot)
    {
        var point = ResolvePivot(info, pivot);
        Glyphora.Glyph.Scale(Face(info), 0, point.X, point.Y, x, y);
    }

    protected static void ApplyRotation(in RevealGlyphInfo info, float degrees, Vector2 pivot) => info.generator.TurnFace(ResolvePivot(info, pivot), degrees);

    /// <summary>With a shear of 1 the glyph leans to the right by 45 degrees.</summary>
    protected static void ApplySkewX(in RevealGlyphInfo info, float shear, Vector2 pivot)
    {
        var level = ResolvePivot(info, pivot).Y;
        foreach (ref var corner in Face(info)) corner.X += (corner.Y - level) * shear;
    }

    protected static void ApplyFade(in RevealGlyphInfo info, float opacity)
    {
        foreach (ref var color in Colors(info)) color.A = (byte)MathF.Round(Math.Clamp(opacity, 0, 1) * color.A);
    }

    /// <summary>Multiplies the colours by a tint, or with an amount below 1 by one that is so much nearer to white.</summary>
    protected static void ApplyTint(in RevealGlyphInfo info, Color32 tint, float amount)
    {
        foreach (ref var color in Colors(info)) color = new(Tint(color.R, tint.R), Tint(color.G, tint.G), Tint(color.B, tint.B), Tint(color.A, tint.A));

        byte Tint(byte channel, byte by) => (byte)(channel * (int)(255 + (by - 255) * Math.Clamp(amount, 0, 1)) / 255);
    }

    /// <summary>On the way from a factor to 1.</summary>
    private protected static float Settle(float start, float progress) => start + progress * (1 - start);

    // Chance that is the same for all glyphs of a unit, and in each mesh. Each use has a number of its own.
    private protected static float Chance(in RevealGlyphInfo info, int use, int part = 0) => HashNoise.Hash01(info.ordinal, use, part);
    private protected static float SignedChance(in RevealGlyphInfo info, int use, int part = 0) => HashNoise.HashSigned(info.ordinal, use, part);

    private protected static void ApplyPolarOffset(in RevealGlyphInfo info, float distance, float radians)
    {
        var (sin, cos) = MathF.SinCos(radians);
        ApplyOffset(info, distance * cos, distance * sin);
    }

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    static Span<Vector3> Face(in RevealGlyphInfo info) => info.generator.Vertices.AsSpan(info.generator.faceBaseIdx, 4);

    static Span<Color32> Colors(in RevealGlyphInfo info) => info.generator.Colors.AsSpan(info.generator.faceBaseIdx, 4);
}
