using Zarnock.Engine.Composition;
using Zarnock.Game.Events;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Screens;

/// <summary>The result of a level that belongs to an event.</summary>
public sealed class ThematicsEventWinPanel : CustomModeWinPanel
{
    public override ELevelMode LevelMode => ELevelMode.ThematicEvent;

    [Inject] ThematicsRemoteEventLevelsLoader LevelsLoader { get; set; } = null!;
    [Inject] EventPanelShowProcessor EventPanelShowProcessor { get; set; } = null!;
    [Inject] ThematicsEventController ThematicsEventController { get; set; } = null!;
    [Inject] IStatisticsThematicsEventCompletedListener ThematicsEventCompletedListener { get; set; } = null!;

    protected override void Prepare()
    {
        base.Prepare();
        LevelsLoader.TryLoadNextBundle();
    }

    protected override void UpdateStatistics() => ThematicsEventCompletedListener.ThematicsLevelCompleted(GetStatistics(LevelTimerController.CanSaveTimer()));

    protected override void ShowMenuScreen() =>
        EventPanelShowProcessor.ShowEventPanel(ThematicsEventController.GetCurrentThematicsEventName(), ThematicsEventController.GetCurrentThematicsEventId());

    protected override void HideGamePanel() => UIManager.HidePanel<ThematicsEventGamePanel>();
}

sealed class ThematicsEventWinPanelTemplate : WinPanelTemplate<ThematicsEventWinPanel>
{
    protected override BaseQuoteProgressWidget LevelName() => new ThematicsEventProgressWidget();
}
