using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Something that lies over a screen to explain it. The last call decides whether it comes or goes.</summary>
public abstract class BaseTutorialWidget : UiComponent
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal float m_showDuration = 0.15f, m_hideDuration = 0.15f;

    Tween? m_animationSequence;

    public bool IsShow { get; private set; }

    public virtual Tween Show()
    {
        IsShow = true;
        return Fade(1, m_showDuration);
    }

    public virtual Tween Hide()
    {
        IsShow = false;
        return Fade(0, m_hideDuration);
    }

    /// <summary>Goes for a moment, so that what it shows can change unseen.</summary>
    public virtual void FadeTransition(bool immediate, Action? middleCallback)
    {
        m_animationSequence?.Kill();
        if (immediate)
        {
            middleCallback?.Invoke();
            return;
        }
        var sequence = new Sequence(this).Append(m_canvasGroup.FadeTo(0, m_hideDuration));
        if (middleCallback is not null) sequence.Append(middleCallback);
        m_animationSequence = sequence.Append(m_canvasGroup.FadeTo(1, m_showDuration));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    protected Tween Fade(float alpha, float duration)
    {
        m_animationSequence?.Kill();
        return m_animationSequence = m_canvasGroup.FadeTo(alpha, duration).SetId(this);
    }
}
