namespace Halvane;

[TypeGroup("Physical", 5), TypeDescription("Stretches glyphs into their final proportions.")]
public sealed partial class StretchRevealHandler : GeometricRevealHandler
{
    [StateProperty] float startWidth = 0.35f;
    [StateProperty] float startHeight = 1.65f;

    public StretchRevealHandler() => Pivot = BottomCenter;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        ApplyScale(info, Settle(startWidth, eased), Settle(startHeight, eased));
        ApplyFade(info, eased);
    }
}
