/*
 * Runs the chest event from its panel to its end. ChestEventPanel leaves play to the base until
 * the chest is full; then the same button opens it, grants the rewards, finishes the event and
 * starts the animations. The templates build the chest and hand its controller, reward widget and
 * palette containers to the panels, which initialize the palettes with the event's name.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <summary>The event in which tokens fill a chest. A full one waits until the player opens it.</summary>
public class ChestEventPanel : BaseCurrencyEventPanel
{
    [Wired] internal ChestEventAnimationController m_chestEventAnimationController = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    internal EventsPaletteBindersContainer[] m_bindersContainers = [];

    public ChestEventPanel() => m_okTextKey = "reward.open";

    [Inject(Optional = true)] IAlbumChestRewardProvider? AlbumRewards { get; set; }

    /// <summary>What it holds on top while an album is collected.</summary>
    protected virtual RewardData? AlbumPack => AlbumRewards?.GetAlbumRewardForChest();

    /// <summary>
    /// Gives a new list at each call, empty where no set is found, so OnOpenClicked can add the
    /// pack without changing the settings.
    /// </summary>
    protected virtual List<RewardData> GetRewards() => [.. GetRewardConfig()?.Rewards ?? []];

    protected override void OpenInfoPopup()
    {
        if (AlbumPack is null) base.OpenInfoPopup();
        else UIManager.ShowPanel<ChestAlbumEventTutorialPanel>(CreateTutorialPanelData());
    }

    protected override void InitializePanelElements()
    {
        base.InitializePanelElements();
        foreach (var container in m_bindersContainers) container.InitializeFor(EventName);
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
        // The one button has two meanings, and only the completed state tells them apart.
        if (IsCompletedState) OnOpenClicked();
        else base.OnPlayClicked();
    }

    /// <summary>The rewards are the player's in the moment in which the event ends.</summary>
    void OnOpenClicked()
    {
        // Switched off before anything is granted, so that a second tap cannot open the chest
        // again.
        m_playButton.Interactable = false;
        m_progressBarWidget.HideWidget(immediate: false);
        var rewards = GetRewards();
        // Added before the list is used, because both the reward widget and the analytics read it.
        if (AlbumPack is { } pack) rewards.Add(pack);
        m_rewardWidget.SpawnRewards(rewards);
        // The rewards exist from here on but stay out of sight until the chest has opened.
        m_rewardWidget.HideAllRewards();
        m_rewardWidget.GrantRewards();
        // Granting and finishing do not wait for the animations, which only show what has already
        // happened.
        FinishEvent(sendCompletedEvent: true);
        ItemAnalytics.SendGetItemAnalyticsEvent(rewards, "free", GetAnalyticsPlacement(), "");
        // The steps are chained by callbacks: the chest opens, then the rewards play, and then the
        // panel closes.
        m_chestEventAnimationController.PlayOpenAnimation(() => m_rewardWidget.PlayRewardAnimation(OnCloseButtonClicked));
    }
}

public sealed class ChestEventFinishPanel : BaseEventFinishPanel
{
    internal EventsPaletteBindersContainer[] m_eventsPaletteBindersContainers = [];

    protected override void InitializePanel()
    {
        foreach (var container in m_eventsPaletteBindersContainers) container.InitializeFor(EventName);
        base.InitializePanel();
    }
}

sealed class ChestEventPanelTemplate : CurrencyEventPanelTemplate<ChestEventPanel>
{
    protected override Node Prize(ChestEventPanel panel)
    {
        // Has to come first, since Chest creates the controller to whose node the album widget is
        // added.
        var chest = Chest(panel);
        panel.m_chestEventAnimationController.Node.Add(new ChestAlbumRewardWidget().Build(UiRect.Box(196, 140, 230, -190)));
        return chest;
    }

    /// <summary>
    /// Makes the controller and builds it around the chain of rewards, which also sets
    /// m_rewardWidget. The palette container goes both into the panel's array and onto the chest,
    /// so that initializing the one in the array colours this chest.
    /// </summary>
    public static Node Chest(ChestEventPanel panel)
    {
        var chest = (panel.m_chestEventAnimationController = new()).Build(RewardTemplates.Chain(UiRect.Box(0, 0), out panel.m_rewardWidget));
        panel.m_bindersContainers = [new()];
        chest.Add(panel.m_bindersContainers[0]);
        return chest;
    }
}

sealed class ChestEventFinishPanelTemplate : Template<ChestEventFinishPanel>
{
    protected override Node Build(ChestEventFinishPanel panel)
    {
        var chest = new ChestEventAnimationController().Build();
        panel.m_eventsPaletteBindersContainers = [new()];
        chest.Add(panel.m_eventsPaletteBindersContainers[0]);
        return EventKit.TimeIsUp(panel, chest);
    }
}
