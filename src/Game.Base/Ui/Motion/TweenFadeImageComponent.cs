/*
 * Fades one graphic to 1 or to 0, unless set otherwise, from the alpha it has; the component is
 * the id by which its end kills the tweens.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Motion;

public sealed class TweenFadeImageComponent : TweenBaseComponent
{
    [Wired] internal Graphic m_targetImage = null!;
    internal TweenFadeParameters m_fadeInParameters = new() { Alpha = 1 }, m_fadeOutParameters = new();

    public Graphic TargetImage => m_targetImage;

    public override Tween PlayIn() => m_targetImage.DOFade(m_fadeInParameters).SetId(this);

    public override Tween PlayOut() => m_targetImage.DOFade(m_fadeOutParameters).SetId(this);
}
