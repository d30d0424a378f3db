using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Gifts;

/// <param name="rewardCount">Hints.</param>
public sealed class FerrowispGiftRewardPanelData(int rewardCount) : UIPanelData
{
    public int RewardCount => rewardCount;
}

/// <summary>The gift at the end of a stretch. It lets the menu show the last step first.</summary>
public sealed class FerrowispGiftRewardPanel : UiPanelAnimated<FerrowispGiftRewardPanelData>
{
    [Wired] internal RewardGiftWidget m_rewardGiftWidget = null!;
    [Wired] internal Node m_root = null!;
    internal float m_showDelay = 1;

    [Inject] IFerrowispGiftCore Core { get; set; } = null!;
    [Inject] FerrowispGiftStorageModel Storage { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] GetItemAnalyticsService ItemAnalytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant) => Blocker.BlockDuring(ShowLater(showInstant)).Forget();

    async Task ShowLater(bool showInstant)
    {
        // It may have been asked for twice.
        var isDue = Storage.Data.IsNeedShowGift;
        if (isDue) await Wait.Seconds(m_showDelay, DestroyToken);
        m_root.ActiveSelf = isDue;
        base.ShowPanel(showInstant);
        if (isDue) Subscribe(m_rewardGiftWidget.EventOpenRequested, _ => Open().Forget());
        else InvokeHidePanel(hideInstant: true);
    }

    /// <summary>The hints are given in the same moment in which the gift is forgotten.</summary>
    async Task Open()
    {
        var (rewards, hints) = (m_rewardGiftWidget.RewardWidget, new RewardData { RewardType = RewardType.Hint, Value = Data!.RewardCount });
        rewards.SpawnRewards([hints]);
        rewards.GrantRewards();
        Core.Claim();
        ItemAnalytics.SendGetItemAnalyticsEvent(hints, "free", "gift_on_curve");
        await m_rewardGiftWidget.PlayOpenAnimation();
        await rewards.PlayRewardAnimation();
        SignalBus.TryFire(new FerrowispGiftClaimedSignal());
        InvokeHidePanel();
    }
}

sealed class FerrowispGiftRewardPanelTemplate : Template<FerrowispGiftRewardPanel>
{
    protected override Node Build(FerrowispGiftRewardPanel panel)
    {
        var gift = RewardTemplates.Gift("reward.gift", out panel.m_rewardGiftWidget);
        (panel.m_layerOrder, panel.m_defaultButton) = (RewardLayers.Rewards, panel.m_rewardGiftWidget.m_openButton);
        panel.m_root = new("Root", active: false, rect: UiRect.Fill()) { Kit.Dim(out _, Kit.DimWithoutCard), gift };
        return new Node("FerrowispGiftRewardPanel", rect: UiRect.Fill()) { panel, new CanvasGroup(), panel.m_root }.Animate(panel, new UIAnimationAlpha(Kit.ArriveTime));
    }
}
