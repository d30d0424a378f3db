namespace Halvane;

[TypeGroup("Expressive", 5), TypeDescription("Rains glyphs down with per-glyph wind and tilt.")]
public sealed partial class RainRevealHandler : GeometricRevealHandler
{
    [StateProperty] float height = 38;
    [StateProperty] float wind = 9;

    /// <summary>At most, either way.</summary>
    [StateProperty] float angle = 18;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        var rest = 1 - eased;
        var gust = MathF.Sin((eased + Chance(info, 29)) * MathF.Tau);
        ApplyOffset(info, rest * wind * gust, rest * height * float.Lerp(0.7f, 1.3f, Chance(info, 23)));
        ApplyRotation(info, rest * angle * SignedChance(info, 31));
        ApplyFade(info, eased);
    }
}
