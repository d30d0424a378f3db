/*
 * Plays the growth of a total: the pill slides in, points fly to it and raise the number, and
 * later it slides out. SetRewardInfo has to come before PlayShowAnimation, since it sets the sums
 * and puts the pill outside. The end of the show is reported by callback, from which the panel
 * starts PlayHideAnimation. The tweens run under this widget as their id, so each new animation
 * and the destruction stop what is still running.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>The total of one currency, at the left edge of the screen.</summary>
public sealed class CurrencyRewardWidget : UiComponent
{
    /// <summary>
    /// Both have the same height, so the pill moves 360 straight sideways.
    /// </summary>
    static readonly Vector2 s_outside = new(-320, 600), s_inside = new(40, 600);

    [Wired] internal UiRect m_moveRoot = null!;
    [Wired] internal ResultPopupProgressFlyWidget m_progressFlyItemsWidget = null!;
    [Wired] internal Node m_itemFlyPoint = null!;
    [Wired] internal Glyphora m_currentCounterText = null!;
    internal float m_progressStartDelay = 0.25f;

    /// <summary>
    /// m_lastCounterValue is the total now on display and moves on with each step; the other two
    /// stay fixed during an animation.
    /// </summary>
    int m_lastCounterValue, m_addValue, m_resultValue;

    public void SetFlyItemsStartPosition(Vector3 position) => m_progressFlyItemsWidget.Node.Position = position;

    public void SetRewardInfo(int lastValue, int addValue, bool showAddValue)
    {
        (m_addValue, m_resultValue) = (addValue, lastValue + addValue);
        ShowTotal(lastValue);
        m_progressFlyItemsWidget.SetActiveAdditionCounter(showAddValue);
        m_progressFlyItemsWidget.UpdateCounter(addValue);
        m_progressFlyItemsWidget.Prepare();
        // The slide in names only its end, so the start has to be set here.
        m_moveRoot.AnchoredPosition = s_outside;
    }

    public void PlayShowAnimation(Action? onCompleted)
    {
        Tweens.Kill(this);
        new Sequence(this)
            .Append(m_moveRoot.MoveTo(s_inside, Kit.ArriveTime).SetEase(TweenEase.OutCubic)).Join(m_progressFlyItemsWidget.ShowAnimation())
            .AppendPause(m_progressStartDelay)
            .Append(m_progressFlyItemsWidget.TransferAnimation(m_itemFlyPoint, OnFlyStepCompleted)).Join(m_moveRoot.Node.ScaleTo(1.1f, 0.2f))
            .Append(() => ShowTotal(m_resultValue))
            .Append(m_moveRoot.Node.ScaleTo(1, 0.3f))
            .OnComplete(() => onCompleted?.Invoke());
    }

    public void PlayHideAnimation(Action? onCompleted)
    {
        Tweens.Kill(this);
        m_moveRoot.MoveTo(s_outside, 0.2f).SetEase(TweenEase.InQuad).SetId(this).OnComplete(() => onCompleted?.Invoke());
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// The division drops the remainder. With a total of 100, 10 to add and 3 items, the steps lead
    /// to 103, 106 and 109; the sequence then sets 110 itself. Math.Min keeps a step from passing
    /// the result.
    /// </summary>
    void OnFlyStepCompleted() => ShowTotal(Math.Min(m_lastCounterValue + m_addValue / m_progressFlyItemsWidget.ItemsCount, m_resultValue));

    /// <summary>
    /// Keeps the full number, so that the next step adds to it and not to the shortened text.
    /// </summary>
    void ShowTotal(int total) => m_currentCounterText.SetText((m_lastCounterValue = total).ToShortString(cutZeros: true));
}
