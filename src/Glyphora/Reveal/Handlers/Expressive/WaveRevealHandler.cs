namespace Halvane;

[TypeGroup("Expressive", 6), TypeDescription("Ripples glyphs into place along a damped wave.")]
public sealed partial class WaveRevealHandler : RevealHandler
{
    [StateProperty] float amplitude = 12;
    [StateProperty] float cycles = 1.5f;

    /// <summary>Radians of the wave between a unit and the next.</summary>
    [StateProperty] float spread = 0.7f;

    public override void Apply(in RevealGlyphInfo info)
    {
        var wave = MathF.Sin(info.Progress * cycles * MathF.Tau + spread * info.ordinal);
        // Never below its place.
        ApplyOffset(info, 0, (1 - info.Progress) * amplitude * (wave * 0.45f + 0.55f));
        ApplyFade(info, info.Progress);
    }
}
