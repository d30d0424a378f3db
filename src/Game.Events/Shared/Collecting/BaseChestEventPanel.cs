using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Shared;

/// <summary>An event in which tokens fill a chest. A full one waits until the player opens it.</summary>
public abstract class BaseChestEventPanel : BaseCurrencyEventPanel
{
    [Wired] internal ChestEventAnimationController m_chestEventAnimationController = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    internal EventsPaletteBindersContainer m_style = new();

    protected BaseChestEventPanel() => m_okTextKey = "reward.open";

    protected abstract List<RewardData> GetRewards();

    internal Node BuildChest()
    {
        var chest = (m_chestEventAnimationController = new()).Build(RewardTemplates.Chain(UiRect.Box(0, 0), out m_rewardWidget));
        chest.Add(m_style);
        return chest;
    }

    protected override void InitializePanelElements()
    {
        base.InitializePanelElements();
        m_style.InitializeFor(EventName);
    }

    /// <summary>Where the set that it was to hold is gone from the settings, it holds the next.</summary>
    protected override RewardEventItemConfig? GetRewardConfig() =>
        base.GetRewardConfig() ?? (Rewards.TryGetRewardForEvent(EventName, "", out var id) ? Rewards.GetReward(EventName, id) : null);

    protected override void SetCompletedState()
    {
        base.SetCompletedState();
        // The only way out is to open it, and Escape does so.
        m_closeButton.Node.ActiveSelf = false;
        m_playButton.Node.Add(new BackKey(m_playButton.m_targetButton));
        m_chestEventAnimationController.PlayCompletedAnimation();
    }

    protected override void OnPlayClicked()
    {
        if (IsCompletedState) OnOpenClicked();
        else base.OnPlayClicked();
    }

    /// <summary>The rewards are the player's in the moment in which the event ends.</summary>
    void OnOpenClicked()
    {
        m_playButton.Retire();
        m_progressBarWidget.HideWidget(immediate: false);
        var rewards = GetRewards();
        m_rewardWidget.GrantUnseen(rewards);
        FinishEvent(sendCompletedEvent: true);
        ItemAnalytics.SendGetItemAnalyticsEvent(rewards, "free", GetAnalyticsPlacement(), "");
        m_chestEventAnimationController.PlayOpenAnimation(() => m_rewardWidget.PlayRewardAnimation(OnCloseButtonClicked));
    }
}
