using System.Numerics;

namespace Halvane;

[TypeGroup("Essentials", 2), TypeDescription("Scales glyphs in from a configurable size and pivot.")]
public sealed partial class ScaleRevealHandler : GeometricRevealHandler
{
    [StateProperty] Vector2 startScale;
    [StateProperty] bool fade = true;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        ApplyScale(info, Settle(startScale.X, eased), Settle(startScale.Y, eased));
        if (fade) ApplyFade(info, eased);
    }
}
