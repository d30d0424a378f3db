using Zarnock.Engine;

namespace Halvane;

[TypeGroup("Essentials", 5), TypeDescription("Introduces glyphs through a coloured flash.")]
public sealed partial class TintRevealHandler : EasedRevealHandler
{
    [StateProperty] Color32 startTint = new(64, 224, 255);
    [StateProperty] float startOpacity = 0.15f;

    public TintRevealHandler() => Easing = Ease.Of(EasingType.Linear);

    public override void Apply(in RevealGlyphInfo info)
    {
        var eased = Progress(info);
        ApplyTint(info, startTint, 1 - eased);
        ApplyFade(info, Settle(startOpacity, eased));
    }
}
