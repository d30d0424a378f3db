using Zarnock.Game.Meta;

namespace Zarnock.Game.Screens;

/// <summary>The result of a day's level.</summary>
public sealed class MonthlyEventWinPanel : CustomModeWinPanel
{
    public override ELevelMode LevelMode => ELevelMode.MonthlyEvent;

    protected override void ShowMenuScreen() => UIManager.ShowPanel<MonthlyEventPanel>(new MonthlyEventPanelData(EMonthlyOpenState.Result));

    protected override void HideGamePanel() => UIManager.HidePanel<MonthlyGamePanel>();
}

sealed class MonthlyEventWinPanelTemplate : WinPanelTemplate<MonthlyEventWinPanel>;
