using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Leagues;

/// <summary>
/// Kept for its name: the <see cref="WeeklyTournamentCounterWidget"/> counts without it.
/// A medal that flies in a curve to the counter, and then goes back to its pool.
/// </summary>
public sealed class WeeklyTournamentCounterFlyWidget : PoolableItem
{
    [Wired] internal Image m_image = null!;
    internal float m_startFlyDelay = 0.5f, m_flyTime = 0.25f, m_updateScoreDelay = 1, m_destroyDelay = 1;
    internal float m_controlPointPosition = 0.5f;
    internal int m_pointsCount = 20;
    internal Vector2 m_curveDeviationFactor = new(0.3f, 0);

    public void PlayFlyAnimation(UiRect fromPoint, UiRect toPoint, Action? updateScoreAction)
    {
        Tweens.Kill(this);
        (Node.Position, Node.LocalScale) = (fromPoint.Node.Position, Vector3.Zero);
        var way = CurveUtils.CreateCurve(fromPoint.Node.Position, toPoint.Node.Position, m_pointsCount, m_controlPointPosition, m_curveDeviationFactor);
        new Sequence(this)
            .Append(Node.ScaleTo(1, m_startFlyDelay).SetEase(TweenEase.OutBack))
            .Append(Node.MoveAlong(way, m_flyTime))
            .Append(Node.ScaleTo(0, 0.1f))
            .AppendPause(m_destroyDelay)
            .Insert(m_updateScoreDelay, () => updateScoreAction?.Invoke())
            .OnComplete(Dispose);
    }

    protected override void OnHide()
    {
        Tweens.Kill(this);
        base.OnHide();
    }
}

sealed class WeeklyTournamentCounterFlyTemplate : Template<WeeklyTournamentCounterFlyWidget>
{
    protected override Node Build(WeeklyTournamentCounterFlyWidget widget)
    {
        var medal = ContestKit.Picture("reward-medal", UiRect.Box(56, 56), out widget.m_image);
        medal.Add(widget);
        return medal;
    }
}
