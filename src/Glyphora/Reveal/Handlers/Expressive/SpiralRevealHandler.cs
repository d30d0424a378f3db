namespace Halvane;

[TypeGroup("Expressive", 1), TypeDescription("Spirals glyphs into place while scaling and rotating them.")]
public sealed partial class SpiralRevealHandler : GeometricRevealHandler
{
    [StateProperty] float radius = 24;
    [StateProperty] float turns = 0.8f;

    /// <summary>Radians of the orbit between a unit and the next.</summary>
    [StateProperty] float spread = 0.65f;
    [StateProperty] float startScale = 0.2f;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        var rest = 1 - eased;
        var orbit = rest * turns * MathF.Tau;
        ApplyPolarOffset(info, rest * radius, orbit + spread * info.ordinal);
        ApplyRotation(info, float.RadiansToDegrees(orbit));
        Grow(info, startScale, eased);
        ApplyFade(info, eased);
    }
}
