using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The time that today's tasks have left.</summary>
public sealed class DailyTaskTimerWidget : UiComponent
{
    [Wired] internal Glyphora m_timerText = null!;

    public void Show(float seconds) => m_timerText.SetTimerText(TimeSpan.FromSeconds(seconds));
}

/// <summary>A tap on the locked tasks rattles their lock.</summary>
public sealed class DailyTaskLockedStateWidget : UiComponent
{
    [Wired] internal Button m_targetButton = null!;
    [Wired] internal LockAnimation m_lockAnimation = null!;

    protected override void OnAwake() => m_targetButton.Clicked += () => m_lockAnimation.PlayLockedAnimation();
}
