/*
 * Gives its subclasses two effects for a mark: a short growth and a flash of colour. The scale
 * sequence belongs to this component and is killed with it. The colour sequence belongs to the
 * image, so that several animations on one mark can find and finish each other's.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow;

/// <summary>What a booster does to a mark when it begins to work.</summary>
public abstract class BaseMistakeAnimation : UiComponent
{
    [Wired] internal Graphic m_mistakeImage = null!;
    internal TweenScaleParameters m_mistakeScaleInParameters = new TweenScaleParameters { Scale = new(1.25f) }.Lasting(0.18f, TweenEase.OutQuad);
    internal TweenScaleParameters m_mistakeScaleOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.2f, TweenEase.InOutQuad);
    internal TweenColorParameters m_mistakeColorInParameters = new TweenColorParameters().Lasting(0.18f);
    internal TweenColorParameters m_mistakeColorOutParameters = new TweenColorParameters().Lasting(0.3f);
    /// <summary>The palette's colour in which the mark lights up.</summary>
    internal string m_colorInKey = "accent_color";

    [Inject(Optional = true)] IPellorPaletteModule? PellorPaletteModule { get; set; }

    public abstract void PlayAnimation(float startDelay);

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// Grows to 1.25 in 0.18 seconds, then takes 0.2 to reach 1. It ends at 1 whatever scale the
    /// mark had before.
    /// </summary>
    private protected void PlayMistakeScale() => new Sequence(this)
        .Append(m_mistakeImage.Node.DOScale(m_mistakeScaleInParameters))
        .Append(m_mistakeImage.Node.DOScale(m_mistakeScaleOutParameters));

    private protected void PlayMistakeColor(bool fromClear)
    {
        // Another booster may be lighting up the same mark, whose own colour comes after that.
        Tweens.Kill(m_mistakeImage, complete: true);
        // Read only after the kill has completed the other flash. Read sooner, it could be a
        // half-lit colour, and the mark would keep that for good.
        var own = m_mistakeImage.Color;
        // Without a palette, a config or this key, the mark lights up in its own colour.
        var lit = PellorPaletteModule?.GetCurrentVisualConfig()?.Find<ColorData>(m_colorInKey)?.Color ?? own;
        if (fromClear) m_mistakeImage.Color = own.WithAlpha(0);
        new Sequence(m_mistakeImage)
            .Append(m_mistakeImage.DOColor(m_mistakeColorInParameters, lit))
            .Append(m_mistakeImage.DOColor(m_mistakeColorOutParameters, own));
    }
}
