using Zarnock.Engine;

namespace Halvane;

[TypeGroup("Expressive", 4), TypeDescription("Glitches glyphs through chromatic jitter and shear.")]
public sealed partial class GlitchRevealHandler : RevealHandler
{
    static readonly Color32 Cyan = new(0, 255, 255), Magenta = new(255, 0, 255);

    [StateProperty] float amplitude = 7;
    [StateProperty] float shear = 0.3f;
    [StateProperty] float flicker = 0.7f;

    /// <summary>How many looks a glyph takes on its way.</summary>
    [StateProperty] float frequency = 12;

    public override void Apply(in RevealGlyphInfo info)
    {
        var (rest, roll) = (1 - info.Progress, (int)MathF.Floor(info.Progress * frequency));
        ApplyOffset(info, rest * amplitude * SignedChance(info, roll, 1), rest * amplitude * SignedChance(info, roll, 2) / 4);
        ApplySkewX(info, rest * shear * SignedChance(info, roll, 3), Center);
        ApplyTint(info, Chance(info, roll, 4) < 0.5f ? Cyan : Magenta, rest * 0.8f);
        ApplyFade(info, info.Progress + rest * flicker * SignedChance(info, roll, 5));
    }
}
