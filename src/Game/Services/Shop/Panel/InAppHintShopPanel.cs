/*
 * Fills the shop with product cards when it is shown, and reports its opening and closing to
 * analytics and the signal bus. Initialize comes first, since it supplies the data that the cards
 * need and readies the fixed widgets. ShowPanel then builds the cards, and HidePanel disposes the
 * fixed widgets. Each card is made by a template chosen from what its product gives.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

public sealed class InAppHintShopPanelData : UIPanelData
{
    /// <summary>The player came for one thing, and goes back once the free product is taken.</summary>
    public bool CloseShopAfterFreeCollect { get; init; }
    public bool RequestSkipItsInfoPopup { get; init; }
    public bool FromMenu { get; init; }

    /// <summary>What analytics are told of why the player came.</summary>
    public string ShopRequestPlacement { get; init; } = "";
}

/// <summary>A widget of the shop that can explain what it counts.</summary>
public interface IShopCounterPresenter
{
    void ShowInfoPopup();
}

/// <summary>The shop: a card for each product.</summary>
public sealed class InAppHintShopPanel : UiPanelAnimated<InAppHintShopPanelData>, IGameplayPauseElement, ILowTitle
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_closeBackButton = null!;
    [Wired] internal Node m_productContent = null!;
    internal UIWidget[] m_widgets = [];

    [Inject] Container Container { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] InAppShopProvider ShopProvider { get; set; } = null!;
    [Inject] INoAdsModule NoAdsModule { get; set; } = null!;
    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;
    [Inject] VipSubscriptionOfferProvider VipProvider { get; set; } = null!;

    public override void Initialize(UIPanelData? data)
    {
        // The code below reads Data without a null check, so a caller that passes nothing gets the
        // defaults.
        base.Initialize(data ?? new InAppHintShopPanelData());
        foreach (var widget in m_widgets) widget.Initialize();
        // Asked after the loop, so that the counter is initialized before it explains itself.
        // Without a counter nothing happens.
        if (Data!.RequestSkipItsInfoPopup) m_widgets.OfType<IShopCounterPresenter>().FirstOrDefault()?.ShowInfoPopup();
    }

    public override void ShowPanel(bool showInstant)
    {
        Analytics.CustomEvent("game_open_shop");
        SignalBus.Fire<ShopOpenSignal>();
        // The cards are in place before the base begins to show the panel.
        BuildItems();
        base.ShowPanel(showInstant);
        Subscribe(m_closeButton.EventButtonClick, _ => InvokeHidePanel());
        Subscribe(m_closeBackButton.EventButtonClick, _ => InvokeHidePanel());
    }

    public override void HidePanel(bool hideInstant)
    {
        Analytics.CustomEvent("game_close_shop");
        // These are the widgets that Initialize readied. The product cards are not among them.
        foreach (var widget in m_widgets) widget.Dispose();
        SignalBus.Fire(new ShopClosedSignal(Data?.FromMenu == true));
        base.HidePanel(hideInstant);
    }

    void BuildItems()
    {
        // The order of these calls is the order of the cards: subscription, no-ads offer, free
        // product, then the rest.
        if (VipProvider.IsOnSale) Add(new VipProductTemplate(), VipProvider.GetShopProduct());
        if (NoAdsModule.CanShowNoAdsWidgets) Add(NoAdsProvider.GetProduct());
        Add(ShopProvider.GetFreeProductData());
        var products = ShopProvider.GetShopProducts().ToList();
        foreach (var (index, product) in products.Index())
        {
            // FindIndex gives the first match, so the heading appears once, above the first
            // product with this reward. If the products at 2 and 3 have it, the heading goes in
            // before 2. With no match the result is -1, which no index equals.
            if (index == products.FindIndex(static other => other.Gives(RewardType.SkipIt)))
                m_productContent.Add(Kit.Text("skipit.info", 38, color: Kit.SoftInk, rect: UiRect.Box(100, 60)).OneLine());
            Add(product);
        }
    }

    void Add(InAppProductData product)
    {
        // Being free is tested first, so a free product gets the free card whatever it gives. Only
        // that card is told whether to close the shop afterwards.
        if (product.IsFree) Add(new FreeProductTemplate(), product).SetAutoCloseAfterFreeCollect(Data!.CloseShopAfterFreeCollect);
        else if (product.Gives(RewardType.NoAds)) Add(new NoAdsProductTemplate(), product);
        else Add(new PackProductTemplate(), product);
    }

    /// <summary>
    /// The card must exist under the content node before ShowWidget can give it its product. It is
    /// returned so that the caller can set it up further.
    /// </summary>
    T Add<T>(ITemplate<T> template, InAppProductData product) where T : IapBaseShopProductWidget
    {
        var widget = Container.Instantiate(template, m_productContent);
        widget.ShowWidget(product, Data!.ShopRequestPlacement);
        return widget;
    }
}
