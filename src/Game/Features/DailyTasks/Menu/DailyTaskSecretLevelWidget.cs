using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>What stands in place of the tasks when all are done: the way into the secret level, or, once that is solved, a pill that leaves the menu its calm.</summary>
public sealed class DailyTaskSecretLevelWidget : UiComponent
{
    [Wired] internal Node m_playRoot = null!, m_completedRoot = null!, m_key = null!;
    [Wired] internal CanvasGroup m_playGroup = null!;
    [Wired] internal Glyphora m_nextTasksText = null!;
    [Wired] internal DailyTaskModeWidget m_dailyTaskModeWidget = null!;

    [Inject] IDailyTaskModule Module { get; set; } = null!;
    [Inject] SaveLevelsController LevelsController { get; set; } = null!;

    public void ShowWidget()
    {
        m_completedRoot.ActiveSelf = LevelsController.IsLevelCompleted(Module.GetBonusLevelId());
        m_playRoot.ActiveSelf = !m_completedRoot.ActiveSelf;
        (m_key.LocalScale, m_key.LocalRotation, m_playGroup.Alpha) = (Vector3.One, Quaternion.Identity, 1);
        m_dailyTaskModeWidget.ShowWidget();
        ShowTimeLeft(Module.ResetCooldown.CurrentValue);
    }

    /// <summary>Until there are tasks again.</summary>
    public void ShowTimeLeft(float seconds) =>
        m_nextTasksText.SetTimerText(Terms.Translate("tasks.next", TimeConverterUtil.ConvertToString(TimeSpan.FromSeconds(seconds))));

    public void SetInteractable(bool isInteractable) => m_dailyTaskModeWidget.SetInteractable(isInteractable);

    /// <summary>The key comes and turns.</summary>
    public Tween PlayUnlockAnimation()
    {
        (m_key.LocalScale, m_playGroup.Alpha) = (Vector3.Zero, 0);
        return new Sequence()
            .Append(m_key.DOScale(Kit.PopIn()))
            .Append(m_key.LocalRotateTo(new(0, 0, -360), 0.5f, RotateMode.AddInLocal).SetEase(TweenEase.InOutQuad))
            .Join(m_playGroup.FadeTo(1, 0.5f));
    }
}
