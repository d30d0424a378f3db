using System.Numerics;

namespace Halvane;

[TypeGroup("Physical", 1), TypeDescription("Pops glyphs in with a configurable overshoot.")]
public sealed partial class PopRevealHandler : RevealHandler
{
    /// <summary>With 1.7 a glyph gets a tenth too large, with 0 not at all.</summary>
    [StateProperty] float overshoot = 1.7f;
    [StateProperty] Vector2 pivot = Center;

    public override void Apply(in RevealGlyphInfo info)
    {
        var early = info.Progress - 1;
        var scale = 1 + early * early * (overshoot + early * (overshoot + 1));
        ApplyScale(info, scale, scale, pivot);
        ApplyFade(info, info.Progress);
    }
}
