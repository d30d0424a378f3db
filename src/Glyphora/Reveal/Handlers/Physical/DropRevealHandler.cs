namespace Halvane;

[TypeGroup("Physical", 2), TypeDescription("Drops glyphs from above and bounces them onto the baseline.")]
public sealed partial class DropRevealHandler : RevealHandler
{
    const float Landing = 0.65f;

    [StateProperty] float height = 28;
    [StateProperty] float angle = 12;

    /// <summary>By how much of its size the glyph flattens as it lands.</summary>
    [StateProperty] float squash = 0.18f;

    public override void Apply(in RevealGlyphInfo info)
    {
        var progress = info.Progress;
        ApplyOffset(info, 0, height * (1 - Ease.Of(EasingType.BounceOut).Evaluate(progress)));
        ApplyRotation(info, (1 - progress) * angle, BottomCenter);
        var flat = squash * MathF.Sin(Math.Clamp((progress - Landing) / (1 - Landing), 0, 1) * MathF.PI);
        ApplyScale(info, 1 + flat, 1 - flat, BottomCenter);
        ApplyFade(info, progress);
    }
}
