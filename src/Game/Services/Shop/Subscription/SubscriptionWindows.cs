/*
 * Holds the pages of the offer, from the base that fades them in and out to the one that talks to
 * the store. The panel calls Show, a button leads to End, and EventHide tells the panel to call
 * Hide and go on. The selling page sends both purchase and restore through AskStore, which checks
 * the connection and locks the two buttons until an answer comes. The picture's animation and the
 * page's own notice are small components beside them.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>A page of the subscription's offer.</summary>
public abstract class SubscriptionWindowBase : UiComponent
{
    /// <summary>For a player who doesn't go on, its button stirs once after so many seconds.</summary>
    const float TutorialDelay = 3;

    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal UIButtonWidget m_mainButton = null!;
    internal Color m_pageColor;
    internal bool m_showPages;

    /// <summary>The player is done with it.</summary>
    public event Action? EventHide;

    public virtual void Show(SubscriptionPanelData data)
    {
        (Node.ActiveSelf, m_canvasGroup.Alpha) = (true, 0);
        // Alpha was set to 0 above because this sequence starts with a pause, in which the page
        // would otherwise be seen in full. If the player leaves before the button stirs, Hide
        // kills the rest.
        new Sequence(this).AppendPause(Kit.ArriveTime / 2).Append(m_canvasGroup.FadeTo(1, Kit.ArriveTime))
            .AppendPause(TutorialDelay).Append(m_mainButton.Node.PunchScale(new(0.04f), 0.5f, 2, 0));
    }

    public void Hide()
    {
        // Stops a fade-in or a stir that is still under way, which would work against the fade-out
        // below.
        Tweens.Kill(this);
        m_canvasGroup.BlocksRaycasts = false;
        new Sequence(this).Append(m_canvasGroup.FadeTo(0, Kit.ArriveTime / 2)).Append(() => Node.ActiveSelf = false);
    }

    /// <summary>
    /// Does nothing when nobody listens. That matters for a purchase answered after the player has
    /// closed the page: the panel has taken its handler off by then.
    /// </summary>
    protected void End() => EventHide?.Invoke();

    protected override void OnDestroyed() => Tweens.Kill(this);
}

public sealed class SubscriptionInfoWindow : SubscriptionWindowBase
{
    protected override void OnAwake() => m_mainButton.AddListener(End);
}

/// <summary>The page that sells the subscription, with all that has to be said beside it.</summary>
public sealed class SubscriptionLogicWindow : SubscriptionWindowBase
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_restoreButton = null!;
    [Wired] internal BaseSocialMediaButtonWidget m_privacyPolicyButton = null!, m_termOfUseButton = null!;
    [Wired] internal Glyphora m_paymentText = null!;
    [Wired] internal Node m_loadingImage = null!;
    [Wired] internal NotificationWidget m_notificationWidget = null!;

    /// <summary>
    /// Kept from Show, because the button handlers run later and pass it on with a purchase or a
    /// restore.
    /// </summary>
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
        // A store notice, when there is one, is used as the term in place of the usual payment
        // text. Both are given the price.
        m_paymentText.SetText(Terms.Translate(InAppManager.StoreNotice ?? "subscription.payment", price));
        base.Show(data);
        Analytics.CustomEvent("subs_purchase_show", new() { ["screen_name"] = "game_open", ["product_id_1"] = ProductId });
    }

    protected override void OnAwake()
    {
        m_mainButton.AddListener(() => AskStore(Subscribe));
        // The callback ignores its argument, so the buttons come back whatever the restore
        // reports, and the page stays open.
        m_restoreButton.AddListener(() => AskStore(() => RestoreService.RestorePurchases(_ => SetBusy(false), m_screenPlacement)));
        m_closeButton.AddListener(End);
        Link(m_privacyPolicyButton, Links.PrivacyPolicyUrl);
        Link(m_termOfUseButton, Links.TermsOfUseUrl);
    }

    /// <summary>
    /// Without an address the button would lead nowhere, so it is hidden.
    /// </summary>
    static void Link(BaseSocialMediaButtonWidget button, string address)
    {
        button.m_url = address;
        button.Node.ActiveSelf = address != "";
    }

    /// <summary>
    /// Runs the request only with a connection. Offline, the buttons stay usable and the player
    /// sees a notice, so another try is possible at once. Whoever passes a request here has to end
    /// the busy state in its answer or leave the page.
    /// </summary>
    void AskStore(Action ask)
    {
        if (!NetworkExtension.CheckInternetConnection())
        {
            m_notificationWidget.Show(Terms.Translate("No internet connection"));
            return;
        }
        SetBusy(true);
        ask();
    }

    /// <summary>The way out stays open: a purchase that waits for somebody's approval is answered much later.</summary>
    void SetBusy(bool isBusy) => m_mainButton.Interactable = m_restoreButton.Interactable = !isBusy;

    /// <summary>
    /// The first callback leaves the page through End. The second puts label and buttons back for
    /// another try. The task itself isn't awaited, as both outcomes arrive by callback.
    /// </summary>
    void Subscribe()
    {
        SetLoadingState(true);
        InAppManager.TryPurchaseProduct(ProductId, m_screenPlacement, _ => End(), (_, _) =>
        {
            SetLoadingState(false);
            SetBusy(false);
        }).Forget();
    }

    /// <summary>
    /// Label and spinner share one place on the button, so exactly one of them is active.
    /// </summary>
    void SetLoadingState(bool isLoading) => (m_loadingImage.ActiveSelf, m_mainButton.m_buttonText!.Node.ActiveSelf) = (isLoading, !isLoading);
}

/// <summary>The picture of a page. It hops and shakes itself, rests, and does so again.</summary>
public sealed class SubscriptionPreview : UiComponent
{
    const float RepeatDelay = 3;

    /// <summary>
    /// The shake takes 4 * 0.175 = 0.7 seconds, as long as the hop, and its even number of turns
    /// ends at the angle it began with. The first pause is part of the loop, so the rest between
    /// two hops is RepeatDelay and ArriveTime together.
    /// </summary>
    protected override void OnEnabled() => new Sequence(this).AppendPause(Kit.ArriveTime)
        .Append(Node.PunchScale(new(0.12f), 0.7f, 2, 0)).Join(Node.LocalRotateTo(new(0, 0, 8), 0.175f).SetLoops(4, LoopKind.BackAndForth))
        .AppendPause(RepeatDelay).SetLoops(-1);

    /// <summary>
    /// The sequence repeats without end, so it has to be stopped here. OnEnabled makes a new one.
    /// </summary>
    protected override void OnDisabled() => Tweens.Kill(this);
}

/// <summary>A short notice of the page itself: the game's own would lie below the loading screen.</summary>
public sealed class NotificationWidget : UiComponent
{
    const float ShowDuration = 2;

    [Wired] internal Glyphora m_text = null!;

    /// <summary>Not while one is shown.</summary>
    public void Show(string text)
    {
        // The node's own state tells whether a notice is up. A second text within the two seconds
        // is dropped, so no earlier timer can cut a later notice short.
        if (Node.ActiveSelf) return;
        m_text.SetText(text);
        Node.ActiveSelf = true;
        Tween.After(ShowDuration, () => Node.ActiveSelf = false).SetTarget(this);
    }
}
