namespace Halvane;

[TypeGroup("Physical", 4), TypeDescription("Flips glyphs open horizontally or vertically.")]
public sealed partial class FlipRevealHandler : GeometricRevealHandler
{
    [StateProperty] RevealFlipAxis axis;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Math.Clamp(Progress(info), 0, 1);
        var open = MathF.Sin(eased * MathF.PI / 2);
        ApplyScale(info, axis == RevealFlipAxis.Horizontal ? open : 1, axis == RevealFlipAxis.Vertical ? open : 1);
        ApplyFade(info, eased);
    }
}
