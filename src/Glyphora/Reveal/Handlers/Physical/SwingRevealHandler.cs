namespace Halvane;

[TypeGroup("Physical", 6), TypeDescription("Swings glyphs from their top edge with damped motion.")]
public sealed partial class SwingRevealHandler : RevealHandler
{
    [StateProperty] float angle = 55;

    /// <summary>There and back is one.</summary>
    [StateProperty] float oscillations = 1.25f;

    public override void Apply(in RevealGlyphInfo info)
    {
        ApplyRotation(info, (1 - info.Progress) * angle * MathF.Cos(info.Progress * oscillations * MathF.Tau), new(0.5f, 1));
        ApplyFade(info, info.Progress);
    }
}
