namespace Halvane;

[TypeGroup("Expressive", 8), TypeDescription("Throws every glyph in through a different deterministic transformation.")]
public sealed partial class ChaosRevealHandler : GeometricRevealHandler
{
    [StateProperty] float distance = 26;
    [StateProperty] float angle = 220;

    /// <summary>How strong the flash of colour is, from 0 to 1.</summary>
    [StateProperty] float color = 0.65f;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        var rest = 1 - eased;
        ApplyPolarOffset(info, rest * distance * float.Lerp(0.45f, 1, Chance(info, 41)), Chance(info, 37) * MathF.Tau);
        ApplyRotation(info, rest * angle * SignedChance(info, 43));
        Grow(info, float.Lerp(0.08f, 0.65f, Chance(info, 47)), eased);
        ApplyTint(info, new(Channel(info, 53), Channel(info, 59), Channel(info, 61)), rest * color);
        ApplyFade(info, eased);

        static byte Channel(in RevealGlyphInfo info, int use) => (byte)MathF.Round(255 * Chance(info, use));
    }
}
