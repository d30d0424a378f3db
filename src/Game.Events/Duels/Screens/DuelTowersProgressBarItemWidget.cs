/*
 * Shows the points of one side as a number and a bar, and its win label at the end. Build serves
 * both sides, with the sign of side deciding place and direction. Score tweens run under the bar
 * as their id and the label under the widget, so a new score does not stop the label.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Duels;

/// <summary>The points of one side.</summary>
public sealed class DuelTowersProgressBarItemWidget : UiComponent
{
    [Wired] internal Glyphora m_pointsCountText = null!;
    [Wired] internal Slider m_progressBar = null!;
    [Wired] internal Node m_winLabel = null!;
    [Wired] internal GlareShaderWidget m_glareWidget = null!;

    /// <summary>One point before the end. The last one is seen to be missing.</summary>
    internal float m_defaultMaxFillAmount = 0.92f;

    internal float m_updateScoreAnimationDuration = 0.15f, m_winLabelStartDelay = 0.916f;

    /// <param name="side">-1 is the left one.</param>
    public Node Build(int side, Color color)
    {
        const float Width = 330;
        var bar = Kit.Progress(UiRect.Box(Width, 26, 0, -28), out m_progressBar, color);
        // Side 1 gives a scale of -1 and flips the right bar, so the two fill in opposite
        // directions.
        bar.LocalScale = new(-side, 1, 1);
        bar.Add(GlareShaderWidget.Once(corner: 13, out m_glareWidget));
        // The centre is 330 / 2 + 40 = 205 from the middle, which leaves 80 between the two bars.
        return new("Side", rect: UiRect.Box(Width, 120, side * (Width / 2 + 40)))
        {
            this,
            bar,
            Kit.Text("0", 46, out m_pointsCountText, FontWeight.ExtraBold, rect: UiRect.Box(110, 60, side * -104, 22)).OneLine(),
            (m_winLabel = DuelKit.WinLabel(UiRect.Box(200, 48, side * 60, 22))),
        };
    }

    public void SetScore(int score, int maxScore, bool immediate)
    {
        // A tween still running would go on writing over the new value.
        Tweens.Kill(m_progressBar);
        m_pointsCountText.SetText($"{score}");
        // With a maximum of 10, 5 points give 5 / 9 * 0.92 = 0.51, 9 give 0.92 and 10 give 1. A
        // maximum below 1 gives 0, a negative score counts as 0, and a maximum of 1 is divided by
        // 1, not by 0.
        var fill = maxScore < 1 ? 0 : score >= maxScore ? 1 : Math.Max(score, 0) / Math.Max(maxScore - 1f, 1) * m_defaultMaxFillAmount;
        if (immediate) m_progressBar.Value = fill;
        else m_progressBar.ValueTo(fill, m_updateScoreAnimationDuration).SetId(m_progressBar);
    }

    public void ResetWinLabel()
    {
        // A label still waiting for its pause would otherwise pop in after it was shrunk.
        Tweens.Kill(this);
        m_winLabel.Shrunk();
    }

    public void PlayWinAnimation()
    {
        m_glareWidget.PlayOneShot();
        new Sequence(this).AppendPause(m_winLabelStartDelay).Append(m_winLabel.DOScale(Kit.PopIn()));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
