/*
 * Pops a patch onto a mistake's mark. The base class's scale and colour effects are started first,
 * then a sequence hides the patch, swells it to 1.3 times its size in 0.2 seconds while it fades
 * in, and settles it at its full size in another 0.2.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Flow;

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
        // Each Append begins a step, and Join runs along with it. The reset is itself the first
        // step, so the tweens after it start from zero size.
        new Sequence(this)
            .Append(() =>
            {
                m_preBoosterImage.Enabled = true;
                m_preBoosterImage.Node.LocalScale = Vector3.Zero;
                // Only alpha changes; the image keeps its tint.
                m_preBoosterImage.Color = m_preBoosterImage.Color.WithAlpha(0);
            })
            .Append(m_preBoosterImage.Node.DOScale(m_itemScaleInParameters))
            .Join(m_preBoosterImage.DOFade(m_itemFadeInParameters))
            .Append(m_preBoosterImage.Node.DOScale(m_itemScaleOutParameters))
            .Join(m_preBoosterImage.DOFade(m_itemFadeOutParameters));
    }
}
