/*
 * Runs the subscription page from showing the price to the store's answer. OnAwake wires the
 * buttons, and Show fills in the price and keeps the placement that later requests pass on. Buying
 * and restoring both go through AskStore, which checks the connection and blocks the two buttons.
 * A completed purchase ends the page, while a failed one makes it usable again.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>The page that sells the subscription, with all that has to be said beside it.</summary>
public sealed class SubscriptionLogicWindow : SubscriptionWindowBase
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_restoreButton = null!;
    [Wired] internal BaseSocialMediaButtonWidget m_privacyPolicyButton = null!, m_termOfUseButton = null!;
    [Wired] internal Glyphora m_paymentText = null!;
    [Wired] internal Node m_loadingImage = null!;
    [Wired] internal NotificationWidget m_notificationWidget = null!;

    string m_screenPlacement = "";

    string ProductId => Config.SubscriptionProductInfo.AndroidId;

    [Inject] InAppManager InAppManager { get; set; } = null!;
    [Inject] InAppPurchaseConfig Config { get; set; } = null!;
    [Inject] PrivacyPolicyConfig Links { get; set; } = null!;
    [Inject] RestorePurchasesService RestoreService { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;

    public override void Show(SubscriptionPanelData data)
    {
        m_screenPlacement = data.ScreenPlacement;
        var price = InAppManager.GetSubscriptionPrice();
        m_mainButton.SetText(Terms.Translate("subscription.price", price));
        // A notice from the store takes the place of the usual payment terms. Either text is given
        // the price.
        m_paymentText.SetText(Terms.Translate(InAppManager.StoreNotice ?? "subscription.payment", price));
        base.Show(data);
        Analytics.CustomEvent("subs_purchase_show", new() { ["screen_name"] = "game_open", ["product_id_1"] = ProductId });
    }

    protected override void OnAwake()
    {
        m_mainButton.AddListener(() => AskStore(Subscribe));
        // The placement is read at the click, so it is the one from the latest Show. The buttons
        // come back whether or not anything was restored, and after a success only once the popup
        // that tells of it is gone.
        m_restoreButton.AddListener(() => AskStore(() => RestoreService.RestorePurchases(_ => SetBusy(false), m_screenPlacement)));
        m_closeButton.AddListener(End);
        Link(m_privacyPolicyButton, Links.PrivacyPolicyUrl);
        Link(m_termOfUseButton, Links.TermsOfUseUrl);
    }

    static void Link(BaseSocialMediaButtonWidget button, string address)
    {
        button.m_url = address;
        // A link without an address is hidden.
        button.Node.ActiveSelf = address != "";
    }

    void AskStore(Action ask)
    {
        // When offline, the player gets a notice and the buttons stay usable, since nothing was
        // asked that could release them later.
        if (!NetworkExtension.CheckInternetConnection())
        {
            m_notificationWidget.Show(Terms.Translate("No internet connection"));
            return;
        }
        // Set before asking, so that an answer that comes at once can still release the buttons.
        SetBusy(true);
        ask();
    }

    /// <summary>The way out stays open: a purchase that waits for somebody's approval is answered much later.</summary>
    void SetBusy(bool isBusy) => m_mainButton.Interactable = m_restoreButton.Interactable = !isBusy;

    void Subscribe()
    {
        SetLoadingState(true);
        // Success goes straight to End. Only the failure callback has to undo both the loading
        // picture and the blocked buttons.
        InAppManager.TryPurchaseProduct(ProductId, m_screenPlacement, _ => End(), (_, _) =>
        {
            SetLoadingState(false);
            SetBusy(false);
        }).Forget();
    }

    /// <summary>
    /// The loading picture and the button's caption take turns, so that just one of them is active.
    /// </summary>
    void SetLoadingState(bool isLoading) => (m_loadingImage.ActiveSelf, m_mainButton.m_buttonText!.Node.ActiveSelf) = (isLoading, !isLoading);
}
