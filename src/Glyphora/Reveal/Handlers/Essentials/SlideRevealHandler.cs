using System.Numerics;

namespace Halvane;

[TypeGroup("Essentials", 3), TypeDescription("Slides glyphs into place from any direction.")]
public sealed partial class SlideRevealHandler : EasedRevealHandler
{
    [StateProperty] Vector2 offset = new(0, -12);
    [StateProperty] bool fade = true;

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        ApplyOffset(info, offset.X * (1 - eased), offset.Y * (1 - eased));
        if (fade) ApplyFade(info, eased);
    }
}
