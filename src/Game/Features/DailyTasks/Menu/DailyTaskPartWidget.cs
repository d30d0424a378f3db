/*
 * Writes the current tier against the day's number of tiers, as in 1/3 if there were three, and
 * can make that text bounce.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Which of the day's tiers it is.</summary>
public sealed class DailyTaskPartWidget : UiComponent
{
    [Wired] internal Glyphora m_partText = null!;

    [Inject] DailyTaskProvider Provider { get; set; } = null!;

    public void UpdatePart()
    {
        m_partText.SetText(Terms.Translate("tasks.part", $"{Provider.GetCurrentTier()}/{DailyTaskProvider.MaxTier}"));
        // Clears what a bounce that was cut short may have left, up to 1.2 times the size.
        m_partText.Node.LocalScale = Vector3.One;
    }

    public Tween PlayBounceAnimation() => new Sequence().Append(m_partText.Node.ScaleTo(1.2f, 0.15f).SetEase(TweenEase.OutQuad)).Append(m_partText.Node.ScaleTo(1, 0.2f));
}
