using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>A line for each booster of the session, under its time.</summary>
public sealed class SessionBoosterPopupWidget : UiComponent
{
    [Wired] internal CountdownText m_timer = null!;

    [Inject] SessionBoosterCore Core { get; set; } = null!;
    [Inject] SessionBoosterDataProvider Provider { get; set; } = null!;

    /// <param name="isRunning">False shows all the time that the session will have.</param>
    public void Initialize(bool isRunning)
    {
        m_timer.TimeLeft = isRunning ? Provider.GetDurationToEnd : Provider.GetDuration;
        foreach (var config in Core.GetActivatedBoostersConfigs()) Node.Add(SessionBoosterTemplates.Description(config));
    }
}
