/*
 * Runs the life of a popup that offers several ways to pay. ShowPanel creates the buttons through
 * overridable hooks, reports the offer, sizes the container and starts the animation, and
 * HidePanel takes the same things down. Subclasses fill PurchaseButtonWidgets in
 * InitializePurchaseButtons and give the reward in OnApplyPurchasedReward. Closing goes through
 * ClosePanelWithResult or OnCloseButtonClick, which both end in OnClosePanel, so a subclass that
 * must report a result overrides those two.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

public class BasePurchasePopupPanelData : UIPanelData;

/// <summary>A popup that sells something of which the player has run out, with a button for each way to pay.</summary>
public abstract class BasePurchasePopupPanel<T> : UiPanelAnimated<T> where T : BasePurchasePopupPanelData
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    [Wired] internal UiRect m_buttonsContainer = null!;
    /// <summary>
    /// Container sizes for exactly one active button and for every other number, zero included.
    /// UpdateVisual picks between them.
    /// </summary>
    internal Vector2 m_oneButtonSizeDelta, m_twoButtonSizeDelta;

    /// <summary>Lets the player see spent coins go.</summary>
    internal float m_hideDelayAfterPurchase = 0.35f;
    internal string m_offerShowPopupPlacement = "booster_buy_popup";

    protected List<BasePurchaseButtonWidget> PurchaseButtonWidgets { get; } = [];
    protected virtual ERewardedShowPlacement RewardedShowPlacement => ERewardedShowPlacement.None;

    /// <summary>It follows a lost level.</summary>
    protected virtual bool IsFailPopup => false;

    [Inject] protected PurchaseModuleResourcesFactory ResourcesFactory { get; private set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_closeButton.AddListener(OnCloseButtonClick);
        m_closeButton.ShowWidget();
        // Must come before the next two calls: the analytics event looks for an ad button in the
        // list, and UpdateVisual counts its active buttons.
        InitializePurchaseButtons();
        SendOfferShowPopupAnalyticsEvent(IsFailPopup);
        UpdateVisual();
        base.ShowPanel(showInstant);
        // Not awaited, so ShowPanel returns while the counters wait for the animation to end.
        ShowCountersOnArrival().Forget();
    }

    public override void HidePanel(bool hideInstant)
    {
        HideCounterPanels();
        m_closeButton.RemoveListener(OnCloseButtonClick);
        m_closeButton.HideWidget();
        // Pairs with InitializePurchaseButtons. Without it the list would still hold the old
        // buttons at the next showing, and they would be counted again.
        DeInitializePurchaseButtons();
        base.HidePanel(hideInstant);
    }

    protected virtual string GetRewardedAdCooldownId() => "";
    protected virtual string GetAnalyticsPlacement() => "";
    protected virtual string GetAnalyticsReason() => "";

    protected virtual void SendOfferShowPopupAnalyticsEvent(bool isFail)
    {
        // The event is about rewarded offers, so a popup without an ad button sends nothing.
        if (!PurchaseButtonWidgets.Exists(button => button.GetCostType() == ECostType.Ad)) return;
        var screen = GameStateProvider.CurrentState == EGameState.MenuPanel ? "main" : "level";
        Analytics.SendOfferShowPopupEvent(m_offerShowPopupPlacement, "rewarded", screen, payerSegment: 0, offers: "", isFail);
    }

    protected virtual void UpdateVisual() =>
        m_buttonsContainer.SizeDelta = PurchaseButtonWidgets.Count(button => button.IsActive) == 1 ? m_oneButtonSizeDelta : m_twoButtonSizeDelta;

    protected virtual void ShowCounterPanels() { }
    protected virtual void HideCounterPanels() { }

    protected virtual bool CanCreatePurchaseButton(ECostType costType) => ResourcesFactory.CanCreatePurchaseButton(costType);

    /// <summary>Null for a way to pay that is not offered.</summary>
    protected virtual BasePurchaseButtonWidget? CreatePurchaseButton(ECostType costType) =>
        ResourcesFactory.CanCreatePurchaseButton(costType) ? AddPurchaseButton(ResourcesFactory.CreatePurchaseButton(costType)) : null;

    /// <summary>
    /// Puts the button in the container and in the list together. The list is what locking,
    /// counting and cleaning up go through, so a button made in another way should be added here as
    /// well. Null passes through and adds nothing.
    /// </summary>
    protected BasePurchaseButtonWidget? AddPurchaseButton(BasePurchaseButtonWidget? button)
    {
        if (button is null) return null;
        m_buttonsContainer.Node.Add(button.Node);
        PurchaseButtonWidgets.Add(button);
        return button;
    }

    protected virtual void InitializePurchaseButtons() { }
    /// <summary>
    /// An override that needs the buttons must finish with them before calling this.
    /// </summary>
    protected virtual void DeInitializePurchaseButtons() => PurchaseButtonWidgets.Clear();

    /// <summary>
    /// Includes the close button, so a locked popup cannot be dismissed by it either.
    /// </summary>
    protected virtual void SetPurchaseButtonsInteractable(bool isInteractable)
    {
        m_closeButton.Interactable = isInteractable;
        foreach (var button in PurchaseButtonWidgets) button.Interactable = isInteractable;
    }

    /// <summary>It is paid for: give it.</summary>
    protected virtual void OnApplyPurchasedReward(int count, ECostType costType) { }

    protected virtual async Task ClosePanelWithResultAndTimer(bool result, int count, ECostType costType)
    {
        SetPurchaseButtonsInteractable(false);
        // Only EndlessSoft waits, 0.35 seconds by default. Other cost types close the popup at
        // once.
        if (costType == ECostType.EndlessSoft) await Wait.Seconds(m_hideDelayAfterPurchase, DestroyToken);
        ClosePanelWithResult(result, count, costType);
    }

    /// <summary>
    /// The result is unused here. Overrides pass it to the opener and then call this to hide the
    /// popup.
    /// </summary>
    protected virtual void ClosePanelWithResult(bool result, int count, ECostType costType) => OnClosePanel();
    protected virtual void OnCloseButtonClick() => OnClosePanel();
    protected virtual void OnClosePanel() => InvokeHidePanel();

    async Task ShowCountersOnArrival()
    {
        // Waits for the showing animation to finish or be cut short.
        await Wait.Until(() => State != PanelState.Showing, DestroyToken);
        // A popup closed while still appearing is no longer in the Show state, so its counters
        // stay away.
        if (State == PanelState.Show) ShowCounterPanels();
    }
}
