using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The card turns the colour of its new tier and says so; behind that its tasks are changed.</summary>
public sealed class DailyTaskUpdateAnimation : Component
{
    [Wired] internal Node m_scaleRoot = null!;
    [Wired] internal Graphic m_fadeImage = null!;
    [Wired] internal CanvasGroup m_fadeGroup = null!;
    internal float m_startDelay = 1, m_bounceTime = 0.2f, m_readTime = 0.5f;

    public void Reset() => m_fadeGroup.Alpha = 0;

    public Tween PlayUpdateTaskAnimation(Color tierColor, Action onClearTasks)
    {
        m_fadeImage.Color = tierColor;
        return new Sequence()
            .AppendPause(m_startDelay)
            .Append(m_fadeGroup.FadeTo(1, m_bounceTime))
            .Join(m_scaleRoot.ScaleTo(1.03f, m_bounceTime).SetEase(TweenEase.OutQuad))
            .Append(onClearTasks)
            .Append(m_scaleRoot.ScaleTo(1, m_bounceTime))
            .AppendPause(m_readTime)
            .Append(m_fadeGroup.FadeTo(0, m_bounceTime));
    }
}
