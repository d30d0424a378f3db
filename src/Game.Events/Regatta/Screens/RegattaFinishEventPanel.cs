using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Regatta;

/// <summary>The end of a race. A winner has a chest to open, and the race lasts until they have; for all others it ends at once.</summary>
public sealed class RegattaFinishEventPanel : BaseEventFinishPanel
{
    const string FreeRewardPlacement = "regatta_free_reward", ExtraRewardPlacement = "regatta_additional_reward";

    [Wired] internal Node m_loseRoot = null!, m_winRoot = null!;
    [Wired] internal Glyphora m_resultText = null!, m_noteText = null!;
    [Wired] internal UIButtonWidget m_openAdsRewardsButton = null!;
    [Wired] internal Image m_extraRewardIcon = null!;
    [Wired] internal ChestEventAnimationController m_chest = null!;

    /// <summary>What is in the chest, and the same as it comes out.</summary>
    [Wired] internal RewardWidget m_tooltip = null!, m_rewardWidget = null!;

    /// <summary>Null unless there is a chest that is still shut.</summary>
    List<RewardData>? m_rewardData;
    bool m_isOpening;

    [Inject] RegattaDataModel Model { get; set; } = null!;
    [Inject] RegattaProvider Provider { get; set; } = null!;
    [Inject] RegattaController Controller { get; set; } = null!;
    [Inject] RegattaAnalytics RegattaAnalytics { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] GetItemAnalyticsService ItemAnalytics { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;

    protected override void InitializePanel()
    {
        var place = Provider.IsPlayerWinning() && Events.IsEventStartedById(Model.Data.CurrentRegattaId) ? Model.User!.Position : int.MaxValue;
        var hasWon = place <= Provider.GetCountWinningPlaces();
        (m_winRoot.ActiveSelf, m_loseRoot.ActiveSelf, m_openAdsRewardsButton.Node.ActiveSelf) = (hasWon, !hasWon, false);
        RegattaAnalytics.SendTournamentEvent(hasWon ? TournamentReports.Win : TournamentReports.Lose);
        if (hasWon) ActivateWinState(place);
        else ActivateLoseState();
    }

    protected override void OnCloseClick()
    {
        if (m_rewardData is not null) OpenChest(extra: null);
        else if (!m_isOpening) base.OnCloseClick();
    }

    void ActivateLoseState()
    {
        m_resultText.SetText(Terms.Translate("regatta.lost"));
        m_noteText.SetText(Terms.Translate(Provider.IsRegattaCompleted() ? "regatta.lost_note" : "event.time_is_up"));
        FinishEvent(sendCompletedEvent: true);
    }

    void ActivateWinState(int place)
    {
        var settings = Provider.GetRemoteData();
        m_rewardData = Provider.GetRewards(place);
        m_resultText.SetText(ContestKit.NameOfPlace(place));
        m_noteText.Node.ActiveSelf = false;
        m_okButton.SetText(Terms.Translate("reward.open"));
        m_chest.Wear(RegattaKit.Prize(place));
        m_chest.PlayCompletedAnimation();
        m_tooltip.Node.ActiveSelf = !settings.SegmentReward;
        m_tooltip.SpawnRewards(m_rewardData);
        m_tooltip.ShowAllRewards();
        if (settings.ExtraReward is { } extra) OfferExtraReward(extra);
    }

    void OfferExtraReward(RewardData extra)
    {
        m_openAdsRewardsButton.Node.ActiveSelf = true;
        m_openAdsRewardsButton.SetText(Terms.Translate("regatta.open_with_more", extra.Value));
        m_extraRewardIcon.Sprite = Resources.Load<Sprite>(RewardModuleConfig.IconOf(extra.RewardType));
        OnClick(m_openAdsRewardsButton, () => Ads.RewardedAdsModule.Watch(ExtraRewardPlacement, () => OpenChest(extra)).Forget());
        Analytics.SendOfferShowPopupEvent(ExtraRewardPlacement, "rewarded", "main", 0, "");
        Analytics.SendRewardedRequestEvent(ExtraRewardPlacement);
    }

    /// <summary>The rewards are the player's, and the race is over, before the lid moves.</summary>
    void OpenChest(RewardData? extra)
    {
        if (m_rewardData is not { } rewards || IsDestroyed) return;

        (m_rewardData, m_isOpening) = (null, true);
        foreach (var button in (UIButtonWidget[])[m_okButton, m_closeButton, m_openAdsRewardsButton]) button.Retire();
        m_tooltip.Node.Vanish();
        m_rewardWidget.GrantUnseen(extra is null ? rewards : Add(rewards, extra));
        ItemAnalytics.SendGetItemAnalyticsEvent(rewards, "free", FreeRewardPlacement, "");
        if (extra is not null) ItemAnalytics.SendGetItemAnalyticsEvent(extra, ECostType.Ad, ExtraRewardPlacement);

        Controller.RecordWin();
        FinishEvent(sendCompletedEvent: true);
        m_chest.PlayOpenAnimation(() => m_rewardWidget.PlayRewardAnimation(OnRewardsArrived));
    }

    void OnRewardsArrived()
    {
        if (Provider.CanRestartRegatta()) Panels.ForceShow(Provider.GetUnlockRegattaPopupStackData());
        base.OnCloseClick();
    }

    /// <summary>More of what is in the chest, or something else beside it.</summary>
    static IEnumerable<RewardData> Add(List<RewardData> rewards, RewardData extra)
    {
        var same = rewards.Find(reward => (reward.RewardType, reward.RewardId) == (extra.RewardType, extra.RewardId));
        return same is null ? [.. rewards, extra]
            : rewards.Select(reward => reward != same ? reward : new() { RewardType = same.RewardType, RewardId = same.RewardId, Value = same.Value + extra.Value });
    }
}
