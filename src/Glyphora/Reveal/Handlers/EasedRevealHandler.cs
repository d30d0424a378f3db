namespace Halvane;

/// <summary>A handler that follows a curve.</summary>
public abstract partial class EasedRevealHandler : RevealHandler
{
    [StateProperty] Ease easing = Ease.Of(EasingType.CubicOut);

    /// <summary>Beyond 0 to 1 where the curve overshoots.</summary>
    protected float Progress(in RevealGlyphInfo info) => easing.Evaluate(info.Progress);
}
