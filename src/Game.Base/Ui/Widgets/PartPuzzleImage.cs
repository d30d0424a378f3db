using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A piece that hides a part of a picture: it fills from below as the score rises, and goes once it is full.</summary>
public sealed class PartPuzzleImage : UiComponent
{
    [Wired] internal CanvasGroup m_group = null!;
    /// <summary>Lies over the piece, and grows upwards.</summary>
    [Wired] internal Image m_fill = null!;
    [Wired] internal Glyphora m_scoreText = null!;
    internal float m_progressDuration = 0.25f, m_fillDelay = 0.25f, m_fillDuration = 0.25f;

    public int Value { get; private set; }
    public float Progress { get; private set; }

    public void Init(PositionMarkData mark)
    {
        Value = mark.Value;
        m_scoreText.SetText(mark.Value.ToString());
        (m_fill.Type, m_fill.FillMethod) = (ImageType.Filled, FillMethod.Vertical);
    }

    /// <summary>From 0 to 1.</summary>
    public void SetProgress(float value)
    {
        Progress = m_fill.FillAmount = value;
        m_group.Alpha = value >= 1 ? 0 : 1;
    }

    public Sequence PlayProgressAnimation(float value)
    {
        Progress = value;
        Tweens.Kill(this);
        var sequence = new Sequence(this).Append(m_fill.FillTo(value, m_progressDuration).SetEase(TweenEase.Linear));
        if (value >= 1) sequence.AppendPause(m_fillDelay).Append(m_group.FadeTo(0, m_fillDuration).SetEase(TweenEase.Linear));
        return sequence;
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
