using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;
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
    internal string m_colorInKey = "mistake_highlight_color";

    [Inject(Optional = true)] IPellorPaletteModule? PellorPaletteModule { get; set; }

    public abstract void PlayAnimation(float startDelay);

    protected override void OnDestroyed() => Tweens.Kill(this);

    private protected void PlayMistakeScale() => new Sequence(this)
        .Append(m_mistakeImage.Node.DOScale(m_mistakeScaleInParameters))
        .Append(m_mistakeImage.Node.DOScale(m_mistakeScaleOutParameters));

    private protected void PlayMistakeColor(bool fromClear)
    {
        var own = m_mistakeImage.Color;
        var lit = PellorPaletteModule?.GetCurrentVisualConfig()?.Find<ColorData>(m_colorInKey)?.Color ?? own;
        if (fromClear) m_mistakeImage.Color = own.WithAlpha(0);
        new Sequence(this)
            .Append(m_mistakeImage.DOColor(m_mistakeColorInParameters, lit))
            .Append(m_mistakeImage.DOColor(m_mistakeColorOutParameters, own));
    }
}

/// <summary>One more mistake is allowed: its mark grows between the others, which make room.</summary>
public sealed class PreLevelBoosterExtraErrorAnimation : BaseMistakeAnimation
{
    [Wired] internal UiRect m_scaleRoot = null!;
    internal TweenScaleParameters m_revealScaleInParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.3f, TweenEase.OutBack);

    public override void PlayAnimation(float startDelay) => Play(startDelay).Forget();

    async Task Play(float startDelay)
    {
        var layout = Node.FindAbove<ManualLayoutGroup>(inactive: true);
        m_scaleRoot.Node.LocalScale = Vector3.Zero;
        await Wait.Seconds(startDelay, DestroyToken);
        _ = m_scaleRoot.Node.DOScale(m_revealScaleInParameters).SetId(this).OnUpdate(() => layout?.Recalculate());
        PlayMistakeScale();
        PlayMistakeColor(fromClear: true);
    }
}

/// <summary>Mistakes show the right letter from now on: each mark gets a patch.</summary>
public sealed class PreLevelBoosterPatchesAnimation : BaseMistakeAnimation
{
    [Wired] internal Graphic m_preBoosterImage = null!;
    internal TweenScaleParameters m_itemScaleInParameters = new TweenScaleParameters { Scale = new(1.3f) }.Lasting(0.2f, TweenEase.OutQuad);
    internal TweenScaleParameters m_itemScaleOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.2f, TweenEase.InOutQuad);
    internal TweenFadeParameters m_itemFadeInParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.2f);
    internal TweenFadeParameters m_itemFadeOutParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.2f);

    public override void PlayAnimation(float startDelay)
    {
        PlayMistakeScale();
        PlayMistakeColor(fromClear: false);
        new Sequence(this)
            .Append(() =>
            {
                m_preBoosterImage.Enabled = true;
                m_preBoosterImage.Node.LocalScale = Vector3.Zero;
                m_preBoosterImage.Color = m_preBoosterImage.Color.WithAlpha(0);
            })
            .Append(m_preBoosterImage.Node.DOScale(m_itemScaleInParameters))
            .Join(m_preBoosterImage.DOFade(m_itemFadeInParameters))
            .Append(m_preBoosterImage.Node.DOScale(m_itemScaleOutParameters))
            .Join(m_preBoosterImage.DOFade(m_itemFadeOutParameters));
    }
}
