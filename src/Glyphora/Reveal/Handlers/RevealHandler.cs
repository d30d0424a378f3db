using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// How a glyph comes, and played backwards how it goes. One handler may serve many texts on many threads at once, so it keeps nothing between
/// calls. Pivots, lengths and angles are those of <see cref="GlyphHandle"/>.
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

    protected static Vector2 ResolvePivot(in RevealGlyphInfo info, Vector2 pivot) => info.Glyph.At(pivot);
    protected static void ApplyOffset(in RevealGlyphInfo info, float x, float y) => info.Glyph.Move(x, y);
    protected static void ApplyScale(in RevealGlyphInfo info, float x, float y, Vector2 pivot) => info.Glyph.Scale(x, y, pivot);
    protected static void ApplyRotation(in RevealGlyphInfo info, float degrees, Vector2 pivot) => info.Glyph.Turn(degrees, pivot);
    protected static void ApplySkewX(in RevealGlyphInfo info, float shear, Vector2 pivot) => info.Glyph.Lean(shear, pivot);
    protected static void ApplyFade(in RevealGlyphInfo info, float opacity) => info.Glyph.Fade(opacity);
    protected static void ApplyTint(in RevealGlyphInfo info, Color32 tint, float amount) => info.Glyph.Tint(tint, amount);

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
}
