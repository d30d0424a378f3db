using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Hands the player rewards as a gift, which waits until it is opened: also for the next start of the game.</summary>
public sealed class RewardModuleController(UIManager uiManager, RewardModuleStorageModel rewardModuleStorageModel)
{
    /// <summary>A gift waits to be opened.</summary>
    public bool HasRewards => Pending.Count > 0;

    List<RewardData> Pending => rewardModuleStorageModel.Data.RewardDataList;

    /// <summary>What is still in an earlier gift goes into the same box.</summary>
    /// <param name="endCallback">Called when the gift has left the screen.</param>
    public void ShowRewards(IEnumerable<RewardData> rewards, Action? endCallback = null)
    {
        Keep(rewards);
        uiManager.EventPanelHide += OnPanelHidden;
        ShowGift();

        void OnPanelHidden(AbstractUiPanel panel)
        {
            if (panel is not RewardPanel) return;
            uiManager.EventPanelHide -= OnPanelHidden;
            endCallback?.Invoke();
        }
    }

    /// <summary>Puts rewards into the gift without showing it: the next visit of the menu does.</summary>
    public void Keep(IEnumerable<RewardData> rewards)
    {
        Pending.AddRange(rewards);
        rewardModuleStorageModel.Save();
    }

    public void CheckRewards()
    {
        if (Pending.Count > 0) ShowGift();
    }

    void ShowGift() => uiManager.ShowPanel<RewardPanel>();
}
