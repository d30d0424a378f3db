using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Shows the goal that was reached before, and turns it into the new one.</summary>
public sealed class AchievementFinisherItemWidget : FinisherItemWidget
{
    [Wired] internal Glyphora m_goalText = null!;
    internal float m_changeProgressDelay = 0.7f;

    public override void UpdateWidget(FinisherAbstractItemConfig item)
    {
        base.UpdateWidget(item);
        if (item is not FinisherAchievementItemConfig { ReachedGoals: [.., var reached] goals }) return;
        m_goalText.SetText(AchievementWidget.Shorten(goals[Math.Max(goals.Count - 2, 0)]));
        new Sequence(this).AppendPause(m_changeProgressDelay)
            .Append(m_goalText.Node.ScaleTo(1.3f, 0.12f))
            .Append(() => m_goalText.SetText(AchievementWidget.Shorten(reached)))
            .Append(m_goalText.Node.ScaleTo(1, 0.2f));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
