/*
 * Holds the two popups of the pass, one that sells it and one that hands out the day's hints, each
 * with the template that builds it. The templates create the nodes and set the panels' wired
 * fields, and ShowPanel fills them from the provider's settings. Both panels write to the same
 * storage model: the offer when it was last shown, the gift when it was last taken. Buying leads
 * from the first to the second through the signals that OnPurchased fires.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <param name="analyticsPlacement">Where the offer came from.</param>
public sealed class VipSubscriptionOfferPanelData(string analyticsPlacement) : UIPanelData
{
    public string AnalyticsPlacement => analyticsPlacement;
}

/// <summary>Sells the pass.</summary>
public sealed class VipSubscriptionOfferPanel : UiPanelAnimated<VipSubscriptionOfferPanelData>, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_buyButton = null!;
    [Wired] internal Glyphora m_daysCountText = null!, m_descriptionText = null!, m_hintsCountText = null!;
    [Wired] internal Node m_hintRoot = null!;

    [Inject] VipSubscriptionOfferProvider Provider { get; set; } = null!;
    [Inject] VipSubscriptionOfferAnalytics Analytics { get; set; } = null!;
    [Inject] VipSubscriptionOfferStorageModel StorageModel { get; set; } = null!;
    [Inject] VipSubscriptionOffer Offer { get; set; } = null!;
    [Inject] InAppManager InAppManager { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        // Read at each showing and not kept, so changed settings appear the next time the panel
        // opens.
        var settings = Provider.Settings;
        m_buyButton.SetText(InAppManager.GetPrice(Provider.GetShopProduct()));
        m_daysCountText.SetText(Terms.Translate("N days", settings.DaysDuration));
        m_descriptionText.SetText(Terms.Translate(settings.DescriptionKey ?? "vip.about", settings.DaysDuration));
        // The most a holder can collect: 3 hints a day for 7 days read as 21.
        m_hintsCountText.SetText(Terms.Translate("Up to N Hints", settings.RewardHintCount * settings.DaysDuration));
        // The whole row goes, picture and all, when the pass brings no hints.
        m_hintRoot.ActiveSelf = settings.RewardHintCount > 0;
        StorageModel.Data.LastShowedTimestamp = TimeExtensions.GetNowTimestamp();
        // Saved at the showing itself, so the time is kept even if the game is closed with the
        // offer open.
        StorageModel.Save();
        base.ShowPanel(showInstant);
        Subscribe(m_closeButton.EventButtonClick, _ => InvokeHidePanel());
        Subscribe(m_buyButton.EventButtonClick, _ => OnPurchaseProduct());
    }

    /// <summary>
    /// Returns at once, and the answer comes through the callback. The parameters add the type and
    /// duration of the pass to the purchase's analytics.
    /// </summary>
    void OnPurchaseProduct() => InAppManager.TryPurchaseProduct(Provider.ProductId, Data?.AnalyticsPlacement ?? "", _ =>
    {
        // Hiding comes first, because OnPurchased asks the popup queue to update and the gift may
        // follow from it.
        InvokeHidePanel();
        Offer.OnPurchased();
    }, analyticsParams: Analytics.GetInAppPurchaseParameters()).Forget();
}

sealed class VipSubscriptionOfferPanelTemplate : Template<VipSubscriptionOfferPanel>
{
    /// <summary>
    /// Each out argument hands a control to the panel while the tree is built. m_hintRoot keeps the
    /// whole second benefit, so ShowPanel can hide its picture together with its text.
    /// </summary>
    protected override Node Build(VipSubscriptionOfferPanel panel) => Kit.BadgePopup(panel, ShopKit.Badge("pass"),
        Kit.Title("vip.name"),
        Kit.Text("", 48, out panel.m_daysCountText, FontWeight.Bold, Kit.Plum, UiRect.Box(100, 60)),
        Benefit("quiet", out panel.m_descriptionText),
        panel.m_hintRoot = Benefit("hints-basket", out panel.m_hintsCountText),
        Kit.SecondButton("", out _).With(out panel.m_buyButton).Priced(),
        ShopKit.NotNow(out panel.m_closeButton));

    static Node Benefit(string picture, out Glyphora text) => Kit.Box(UiRect.Box(100, 170), Kit.Paper, Kit.CardCorner,
        ShopKit.Picture(picture, UiRect.Box(120, 120, 30, anchor: Anchor.Left)),
        Kit.Text("", 40, out text, FontWeight.SemiBold, rect: UiRect.Fill(left: 180, right: 30), alignment: HorizontalAlignment.Left));
}

/// <summary>Hands a pass holder the day's hints.</summary>
public sealed class VipSubscriptionOfferRewardPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_claimButton = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;

    [Inject] VipSubscriptionOfferProvider Provider { get; set; } = null!;
    [Inject] VipSubscriptionOfferStorageModel StorageModel { get; set; } = null!;
    [Inject] TimeController TimeController { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        // A single reward, its amount taken from the same setting that the offer multiplies by the
        // days.
        m_rewardWidget.SpawnRewards([new() { RewardType = RewardType.Hint, Value = Provider.Settings.RewardHintCount }]);
        m_rewardWidget.ShowAllRewards();
        base.ShowPanel(showInstant);
        Subscribe(m_claimButton.EventButtonClick, _ => OnClaimButtonClick());
        // It was queued twice, and the first has given it.
        if (!Provider.IsRewardAvailableForReceive) InvokeHidePanel(hideInstant: true);
    }

    void OnClaimButtonClick()
    {
        // One press is enough: a second during the animation would store the time and start the
        // animation again.
        m_claimButton.Interactable = false;
        // The time is saved before the animation, so a game closed in the middle of it has the
        // gift on record as taken. The panel hides only when the animation is over.
        StorageModel.Data.LastReceiveRewardTimestamp = TimeController.GetCurrentTimestamp();
        StorageModel.Save();
        m_rewardWidget.PlayRewardAnimation(() => InvokeHidePanel());
    }
}

sealed class VipSubscriptionOfferRewardPanelTemplate : Template<VipSubscriptionOfferRewardPanel>
{
    protected override Node Build(VipSubscriptionOfferRewardPanel panel)
    {
        // There is no button to close it. The way on is to take the gift, which the back key does
        // too.
        var root = Kit.BadgePopup(panel, ShopKit.Badge("pass"),
            Kit.Title("vip.gift"),
            RewardTemplates.Row(UiRect.Box(100, 220), out panel.m_rewardWidget),
            Kit.MainButton("shop.take", out _).With(out panel.m_claimButton).PressedByBackKey());
        // Over the shop, in which the pass may just have been bought.
        panel.m_layerOrder = Kit.PopupOrder + 3;
        return root;
    }
}
