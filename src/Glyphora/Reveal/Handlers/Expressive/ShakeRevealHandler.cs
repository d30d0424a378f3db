namespace Halvane;

[TypeGroup("Expressive", 3), TypeDescription("Shakes glyphs into place with deterministic jitter.")]
public sealed partial class ShakeRevealHandler : RevealHandler
{
    [StateProperty] float amplitude = 7;
    [StateProperty] float angle = 16;

    /// <summary>How many places a glyph takes on its way.</summary>
    [StateProperty] float frequency = 8;

    public override void Apply(in RevealGlyphInfo info)
    {
        var (rest, roll) = (1 - info.Progress, (int)MathF.Floor(info.Progress * frequency));
        ApplyOffset(info, rest * amplitude * SignedChance(info, roll, 1), rest * amplitude * SignedChance(info, roll, 2));
        ApplyRotation(info, rest * angle * SignedChance(info, roll, 3), Center);
        ApplyFade(info, info.Progress);
    }
}
