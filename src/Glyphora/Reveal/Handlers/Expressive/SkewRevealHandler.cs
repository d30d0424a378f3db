namespace Halvane;

[TypeGroup("Expressive", 7), TypeDescription("Skews glyphs into place from a selected pivot.")]
public sealed partial class SkewRevealHandler : GeometricRevealHandler
{
    [StateProperty] float angle = 34;

    public SkewRevealHandler() => Pivot = BottomCenter;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        ApplySkewX(info, MathF.Tan(float.DegreesToRadians(angle * (1 - eased))));
        ApplyFade(info, eased);
    }
}
