using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskGamePlayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, DailyTaskEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, DailyTaskSaveController>();
        Container.Bind(typeof(DailyTaskGamePlayInitializer), [typeof(DailyTaskGamePlayInitializer), typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}

public sealed class DailyTaskGamePlayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.DailyTask;
}

/// <summary>A secret that is solved is remembered as such: by that the menu knows that the day is done.</summary>
public sealed class DailyTaskSaveController : BaseSaveController
{
    [Inject] readonly SaveLevelsController m_saveLevelsController = null!;

    protected override void OnClearSave(LevelSaveClearSignal signal)
    {
        if (signal.IsWin) m_saveLevelsController.SaveCompletedLevel(LevelId);
        else base.OnClearSave(signal);
    }
}

public sealed class DailyTaskEndGameController : BaseEndgameController
{
    /// <summary>Where the player's record keeps the mode.</summary>
    const string BundleId = "daily_task_bundle";

    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly DailyTaskStorageModel m_storageModel = null!;
    [Inject] readonly User m_user = null!;
    [Inject] readonly DailyTaskProvider m_provider = null!;
    [Inject] readonly RewardModuleController m_gifts = null!;

    public override void CompleteLevel()
    {
        m_user.Data.LevelsData.CompleteLevel(BundleId, ++m_storageModel.Data.LevelsCompleted);
        m_storageModel.Save();
        m_user.Save();
        if (m_provider.GetRemoteData().SecretHints is > 0 and var hints) m_gifts.Keep([new() { RewardType = RewardType.Hint, Value = hints }]);
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => m_uiManager.ShowPanel<DailyTaskWinPanel>(data);
}

/// <summary>The day's secret has been told, and not for nothing.</summary>
public sealed class FinisherSecretItemConfig : FinisherAbstractItemConfig
{
    [Inject] readonly LevelModeProvider m_levelMode = null!;
    [Inject] readonly DailyTaskProvider m_provider = null!;

    public override bool IsAvailable() => m_levelMode.GetCurrentLevelMode() == ELevelMode.DailyTask && m_provider.GetRemoteData().SecretHints > 0;
}
