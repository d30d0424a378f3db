namespace Halvane;

[TypeGroup("Essentials", 4), TypeDescription("Spins glyphs into place with optional scale and fade.")]
public sealed partial class SpinRevealHandler : GeometricRevealHandler
{
    [StateProperty] float angle = 180;
    [StateProperty] float startScale = 0.35f;
    [StateProperty] bool fade = true;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        Grow(info, startScale, eased);
        ApplyRotation(info, (1 - eased) * angle);
        if (fade) ApplyFade(info, eased);
    }
}
