/*
 * Closes a level of the calendar: marks the day in the level saves, keeps the counts of revives
 * and won days in the monthly storage, and moves the player's own data on. ReportCompletion writes
 * the day into its save before it asks whether the month is complete. The revive count of a level
 * grows with each ReviveGame and lasts until CompleteLevel removes it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>Counts the days that are won, and the revives that they took.</summary>
public sealed class MonthlyEndGameController : BaseEndgameController
{
    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly User m_user = null!;
    [Inject] readonly MonthlyStorageModel m_storageModel = null!;
    [Inject] readonly SaveLevelsController m_saveLevelsController = null!;
    [Inject] readonly MonthlyEventBundleCompletedProvider m_bundleCompletedProvider = null!;
    [Inject] readonly IStatisticsMonthlyBundleCompletedListener m_monthlyBundleCompletedListener = null!;

    MonthlyStorage Storage => m_storageModel.Data;

    public override void ReportCompletion(StatisticsLevelCompletedData data)
    {
        // The month may be full by this very day.
        if (m_saveLevelsController.GetSaveLevelData(LevelId) is { } save)
        {
            (save.Progress, save.NeedCompletedAnimation) = (1, true);
            // Must come before the check below, which asks the same controller about the levels of
            // the month; otherwise the last day could still count as open.
            m_saveLevelsController.SaveLevelData(save);
        }
        base.ReportCompletion(data with { SaveTimer = true });
        // With overrideSave false the month is only reported, not added to the completed bundles.
        if (m_bundleCompletedProvider.IsBundleCompleted(m_user.Data.LevelsData.CurrentLevelsBundle.Value, overrideSave: false))
            m_monthlyBundleCompletedListener.MonthlyBundleCompleted();
    }

    public override void CompleteLevel()
    {
        // Without this, the next revive of the level would count on from the old number.
        Storage.RevivesCountDictionary.Remove(LevelId);
        Storage.AllCompletedLevelsCount++;
        m_storageModel.Save();

        m_user.Data.AddCurrentLevelIndexToCompleted();
        m_user.Data.CurrentSubLevel.Value = 0;
        m_user.Data.LevelsData.Current.CustomAttemptsCount = 0;
        // The user and the monthly storage are separate models, so each needs its own Save.
        m_user.Save();
    }

    public override void ReviveGame()
    {
        base.ReviveGame();
        // A missing key reads as 0: the first revive stores 1, the second 2.
        Storage.RevivesCountDictionary[LevelId] = Storage.RevivesCountDictionary.GetValueOrDefault(LevelId) + 1;
        m_storageModel.Save();
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => m_uiManager.ShowPanel<MonthlyEventWinPanel>(data);
}
