using System.Numerics;

namespace Halvane;

[TypeGroup("Physical", 3), TypeDescription("Swings glyphs upright from either bottom corner.")]
public sealed partial class DominoRevealHandler : EasedRevealHandler
{
    [StateProperty] float angle = 82;
    [StateProperty] bool fromRight;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        ApplyRotation(info, (1 - eased) * (fromRight ? -angle : angle), fromRight ? Vector2.UnitX : Vector2.Zero);
        ApplyFade(info, eased);
    }
}
