/*
 * Shows the popup that sells the no-ads offer. ShowPanel fills in duration, free help and price
 * from the current settings, then subscribes the two buttons. Buying goes through NoAdsOffer.Buy,
 * which reports back so that the popup can close, while the template builds the nodes and hands
 * the wired fields to the panel.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

public sealed class NoAdsPopupPanelData(string analyticsPlacement) : UIPanelData
{
    public string AnalyticsPlacement => analyticsPlacement;
}

/// <summary>Offers an end of advertisements, for good or for some days.</summary>
public sealed class NoAdsPopupPanel : StackablePanelWithData<NoAdsPopupPanelData>, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_buyButton = null!;
    [Wired] internal Glyphora m_adsTypeText = null!, m_aboutText = null!;

    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;
    [Inject] NoAdsRemoteConfig Config { get; set; } = null!;
    [Inject] NoAdsOffer Offer { get; set; } = null!;
    [Inject] InAppManager InAppManager { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        // Texts are set at each showing, since the language, the remote product and its price may
        // differ from the last time.
        m_adsTypeText.SetText(NoAdsProvider.GetDurationText());
        m_aboutText.SetText(Terms.Translate("no_ads.about", Config.FreeHelpPerDay));
        m_buyButton.SetText(InAppManager.GetPrice(NoAdsProvider.GetProduct()));
        base.ShowPanel(showInstant);
        Subscribe(m_closeButton.EventButtonClick, _ => Close());
        // Close is handed over as the callback for a completed purchase, so after a failed one the
        // popup stays and the player can try again. Without panel data the placement is an empty
        // string.
        Subscribe(m_buyButton.EventButtonClick, _ => Offer.Buy(Data?.AnalyticsPlacement ?? "", Close));
    }

    void Close() => OnClosePanel(EStackablePanelCloseAction.Close);
}

/// <summary>
/// The duration and message are built without words, because ShowPanel writes them before the panel
/// appears.
/// </summary>
sealed class NoAdsPopupPanelTemplate : Template<NoAdsPopupPanel>
{
    protected override Node Build(NoAdsPopupPanel panel) => Kit.BadgePopup(panel, ShopKit.Badge("quiet"),
    [
        Kit.Title("shop.no_ads"),
        Kit.Text("", 48, out panel.m_adsTypeText, FontWeight.Bold, Kit.Teal, UiRect.Box(100, 60)),
        Kit.Message(out panel.m_aboutText, size: 40),
        .. ShopKit.PriceButton(out panel.m_buyButton),
        ShopKit.NotNow(out panel.m_closeButton),
    ]);
}
