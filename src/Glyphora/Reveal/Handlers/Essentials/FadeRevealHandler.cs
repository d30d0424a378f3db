namespace Halvane;

[TypeGroup("Essentials", 1), TypeDescription("Fades each glyph into its authored colour.")]
public sealed partial class FadeRevealHandler : EasedRevealHandler
{
    [StateProperty] float startOpacity;

    public override void Apply(in RevealGlyphInfo info) => ApplyFade(info, Settle(startOpacity, Progress(info)));
}
