namespace Halvane;

[TypeGroup("Expressive", 2), TypeDescription("Bursts glyphs inward from different radial directions.")]
public sealed partial class BurstRevealHandler : GeometricRevealHandler
{
    [StateProperty] float distance = 22;

    /// <summary>At most, either way.</summary>
    [StateProperty] float angle = 90;
    [StateProperty] float startScale = 0.15f;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        var rest = 1 - eased;
        ApplyPolarOffset(info, rest * distance, Chance(info, 17) * MathF.Tau);
        ApplyRotation(info, rest * angle * SignedChance(info, 19));
        Grow(info, startScale, eased);
        ApplyFade(info, eased);
    }
}
