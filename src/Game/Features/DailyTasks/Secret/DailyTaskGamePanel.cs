/*
 * Fits the secret level into the shared game and win screens: the panels supply the mode, the way
 * back to EndlessMenuPanel and the count of attempts, and their base classes decide when these are
 * used. The templates join the game panel to its installer and give it a title without a number.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The screen of the secret level.</summary>
public sealed class DailyTaskGamePanel : BaseGamePanel
{
    [Inject] DailyTaskStorageModel StorageModel { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    protected override string BannerPlacement => "Banner_daily_task";

    protected override ELevelMode GetLevelMode() => ELevelMode.DailyTask;

    protected override void ShowMenu() => PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();

    protected override void IncreaseAttemptsCount()
    {
        // The same level adds 1 and another level starts at 1: after 2 tries at level A a third
        // gives 3, and a first try at B gives 1. The right side is read before either field is
        // written, so the comparison sees the old LevelId. CurrentData must be set by then.
        var (storage, levelId) = (StorageModel.Data, CurrentData!.GetLevelId());
        (storage.AttemptsCount, storage.LevelId) = (storage.LevelId == levelId ? storage.AttemptsCount + 1 : 1, levelId);
        StorageModel.Save();
    }

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        UIManager.HidePanel<DailyTaskGamePanel>();
    }
}

public sealed class DailyTaskWinPanel : CustomModeWinPanel
{
    public override ELevelMode LevelMode => ELevelMode.DailyTask;

    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    protected override void ShowMenuScreen() => PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();

    protected override void HideGamePanel() => UIManager.HidePanel<DailyTaskGamePanel>();
}

/// <summary>A secret has no number.</summary>
public sealed class DailyTaskQuoteProgressWidget : BaseQuoteProgressWidget
{
    public override void InitializeProgress(BaseLevelData levelData) => m_progressText.SetText(Terms.Translate("Secret"));
}

sealed class DailyTaskGamePanelTemplate : GamePanelTemplate<DailyTaskGamePanel, DailyTaskGamePlayInstaller>
{
    protected override Node Title() => Title(new DailyTaskQuoteProgressWidget());
}

sealed class DailyTaskWinPanelTemplate : WinPanelTemplate<DailyTaskWinPanel>;
