/*
 * Covers the card with a tier's colour, lets the caller change the tasks behind it, then fades the
 * cover and brings the texts back to their own colours. Reset must run before
 * PlayUpdateTaskAnimation, which reads the colours that Reset keeps.
 */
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
    /// <summary>They take the tier's colour for a moment.</summary>
    internal Graphic[] m_targetTexts = [];
    internal float m_startDelay = 1, m_bounceTime = 0.2f, m_readTime = 0.5f, m_colorTime = 0.4f;

    Color[]? m_textColors;

    public void Reset()
    {
        m_fadeGroup.Alpha = 0;
        // Taken once, so a Reset after an interrupted run gives back the first colours and not
        // half-tinted ones.
        m_textColors ??= Array.ConvertAll(m_targetTexts, static text => text.Color);
        foreach (var (index, text) in m_targetTexts.Index()) text.Color = m_textColors[index];
    }

    public Tween PlayUpdateTaskAnimation(Color tierColor, Action onClearTasks)
    {
        m_fadeImage.Color = tierColor;
        // With the default times the cover is full at 1.2 s, when onClearTasks runs, and gone at
        // 2.1 s, when the texts begin their 0.4 s way back.
        return new Sequence()
            .AppendPause(m_startDelay)
            .Append(m_fadeGroup.FadeTo(1, m_bounceTime))
            .Join(m_scaleRoot.ScaleTo(1.03f, m_bounceTime).SetEase(TweenEase.OutQuad))
            .Append(onClearTasks)
            .Append(m_scaleRoot.ScaleTo(1, m_bounceTime))
            .AppendPause(m_readTime)
            .Append(() => Array.ForEach(m_targetTexts, text => text.Color = tierColor))
            .Append(m_fadeGroup.FadeTo(0, m_bounceTime))
            .Append(m_targetTexts.Index().Aggregate(new Sequence(), (sequence, text) => sequence.Insert(0, text.Item.ColorTo(m_textColors![text.Index], m_colorTime))));
    }
}
