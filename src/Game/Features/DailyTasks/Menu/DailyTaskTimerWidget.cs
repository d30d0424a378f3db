using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The time that today's tasks have left.</summary>
public sealed class DailyTaskTimerWidget : UiComponent
{
    [Wired] internal Glyphora m_timerText = null!;

    public void Show(float seconds) => m_timerText.SetTimerText(TimeSpan.FromSeconds(seconds));
}

/// <summary>Which of the day's tiers it is.</summary>
public sealed class DailyTaskPartWidget : UiComponent
{
    [Wired] internal Glyphora m_partText = null!;

    [Inject] DailyTaskProvider Provider { get; set; } = null!;

    public void UpdatePart() => m_partText.SetText(Terms.Translate("tasks.part", $"{Provider.GetCurrentTier()}/{DailyTaskProvider.MaxTier}"));

    public Tween PlayBounceAnimation() => new Sequence().Append(m_partText.Node.ScaleTo(1.2f, 0.15f).SetEase(TweenEase.OutQuad)).Append(m_partText.Node.ScaleTo(1, 0.2f));
}

/// <summary>A tap on the locked tasks rattles their lock.</summary>
public sealed class DailyTaskLockedStateWidget : UiComponent
{
    [Wired] internal Button m_targetButton = null!;
    [Wired] internal LockAnimation m_lockAnimation = null!;

    protected override void OnAwake() => m_targetButton.Clicked += () => m_lockAnimation.PlayLockedAnimation();
}
