/*
 * Records a won secret level in the player's data and in the feature's own storage, hands out the
 * configured hints and opens this mode's win panel.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.DailyTasks;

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
        // The count is raised first and its new value passed on: with 4 done before, 5 is
        // recorded. Both stores change here, so both are saved below.
        m_user.Data.LevelsData.CompleteLevel(BundleId, ++m_storageModel.Data.LevelsCompleted);
        m_storageModel.Save();
        m_user.Save();
        // Zero hints bring no gift.
        if (m_provider.GetRemoteData().SecretHints is > 0 and var hints) m_gifts.Keep([new() { RewardType = RewardType.Hint, Value = hints }]);
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => m_uiManager.ShowPanel<DailyTaskWinPanel>(data);
}
