using Zarnock.Engine.Composition;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Screens;

/// <summary>The result of a day's level. It stays in the month as solved.</summary>
public sealed class MonthlyEventWinPanel : CustomModeWinPanel
{
    public override ELevelMode LevelMode => ELevelMode.MonthlyEvent;

    [Inject] IStatisticsMonthlyBundleCompletedListener StatisticsMonthlyBundleCompletedListener { get; set; } = null!;
    [Inject] MonthlyEventBundleCompletedProvider MonthlyEventBundleCompletedProvider { get; set; } = null!;
    [Inject] EventCurrencyController EventCurrencyController { get; set; } = null!;

    protected override void Prepare()
    {
        if (SaveLevelsController.GetSaveLevelData(LevelData.GetLevelId()) is { } save)
        {
            (save.Progress, save.NeedCompletedAnimation) = (1, true);
            SaveLevelsController.SaveLevelData(save);
        }
        EventCurrencyController.AddThematicCurrency(LevelData.GetLevelId());
        base.Prepare();
    }

    protected override void UpdateStatistics()
    {
        StatisticsLevelCompletedListener.LevelCompleted(GetStatistics(saveTimer: true));
        if (MonthlyEventBundleCompletedProvider.IsBundleCompleted(User.Data.LevelsData.CurrentLevelsBundle.Value, overrideSave: false))
            StatisticsMonthlyBundleCompletedListener.MonthlyBundleCompleted();
    }

    protected override void ShowMenuScreen() => UIManager.ShowPanel<MonthlyEventPanel>(new MonthlyEventPanelData(EMonthlyOpenState.Result));

    protected override void HideGamePanel() => UIManager.HidePanel<MonthlyGamePanel>();
}

sealed class MonthlyEventWinPanelTemplate : WinPanelTemplate<MonthlyEventWinPanel>
{
    protected override BaseQuoteProgressWidget LevelName() => new MonthlyQuoteProgressWidget();
}
