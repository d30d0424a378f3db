using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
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
    [Wired] internal Glyphora m_noticeText = null!;
    internal UIWidget[] m_widgets = [];

    [Inject] Container Container { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] InAppManager InAppManager { get; set; } = null!;
    [Inject] InAppShopProvider ShopProvider { get; set; } = null!;
    [Inject] INoAdsModule NoAdsModule { get; set; } = null!;
    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;
    [Inject] VipSubscriptionOfferProvider VipProvider { get; set; } = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data ?? new InAppHintShopPanelData());
        foreach (var widget in m_widgets) widget.Initialize();
        if (Data!.RequestSkipItsInfoPopup) m_widgets.OfType<IShopCounterPresenter>().FirstOrDefault()?.ShowInfoPopup();
    }

    public override void ShowPanel(bool showInstant)
    {
        Analytics.CustomEvent("game_open_shop");
        SignalBus.Fire<ShopOpenSignal>();
        m_noticeText.SetText(InAppManager.StoreNotice is { } notice ? Terms.Translate(notice) : "");
        BuildItems();
        base.ShowPanel(showInstant);
        Subscribe(m_closeButton.EventButtonClick, _ => InvokeHidePanel());
        Subscribe(m_closeBackButton.EventButtonClick, _ => InvokeHidePanel());
    }

    public override void HidePanel(bool hideInstant)
    {
        Analytics.CustomEvent("game_close_shop");
        foreach (var widget in m_widgets) widget.Dispose();
        SignalBus.Fire(new ShopClosedSignal(Data?.FromMenu == true));
        base.HidePanel(hideInstant);
    }

    void BuildItems()
    {
        if (VipProvider.IsOnSale) Add(new VipProductTemplate(), VipProvider.GetShopProduct());
        if (NoAdsModule.CanShowNoAdsWidgets) Add(NoAdsProvider.GetProduct());
        Add(ShopProvider.GetFreeProductData());
        foreach (var product in ShopProvider.GetShopProducts()) Add(product);
    }

    void Add(InAppProductData product)
    {
        if (product.IsFree) Add(new FreeProductTemplate(), product).SetAutoCloseAfterFreeCollect(Data!.CloseShopAfterFreeCollect);
        else if (product.Gives(RewardType.NoAds)) Add(new NoAdsProductTemplate(), product);
        else Add(new PackProductTemplate(), product);
    }

    T Add<T>(ITemplate<T> template, InAppProductData product) where T : IapBaseShopProductWidget
    {
        var widget = Container.Instantiate(template, m_productContent);
        widget.ShowWidget(product, Data!.ShopRequestPlacement);
        return widget;
    }
}

sealed class InAppHintShopPanelTemplate : Template<InAppHintShopPanel>
{
    protected override Node Build(InAppHintShopPanel panel)
    {
        // Popups send the player here, and wait below.
        (panel.m_layerOrder, panel.m_panelAnimation) = (Kit.PopupOrder + 2, new UIAnimationAlpha(Kit.ArriveTime));
        panel.m_productContent = new("Products", rect: UiRect.Row(0))
        {
            new ColumnLayout { Spacing = 28, Padding = new(60, 50, 60, 30), ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
        };
        var restore = Kit.TextButton("shop.restore", out _, UiRect.Box(700, 90, 0, 70, Anchor.Bottom));
        restore.Add(new RestorePurchasesButton());
        var skipIts = SkipItsCounterWidget.Create(UiRect.Box(SkipItsCounterWidget.Width, 96, -40, -60, Anchor.TopRight), SkipItPlacementType.Default, shopRequestPlacement: null, priority: 0, out var counter);
        counter.m_infoPopupRoot.Rect!.AnchoredPosition = new(SkipItsCounterWidget.Width - SkipItsCounterWidget.InfoWidth, -14);
        panel.m_widgets = [counter];
        return new("InAppHintShopPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            ShopKit.Picture("awning", UiRect.Row(230)),
            Kit.IconButton("chevron-left", UiRect.Box(112, 112, 40, -270, Anchor.TopLeft), out _).With(out panel.m_closeBackButton).PressedByBackKey(),
            Kit.Title("store.name", UiRect.Row(112, -270, left: 180, right: 180), 70),
            Kit.Text("", 36, out panel.m_noticeText, color: Kit.SoftInk, rect: UiRect.Row(110, -400, left: 190, right: 190)),
            new Node("View", rect: UiRect.Fill(bottom: 370, top: 520))
            {
                new TouchArea(), new RectMask { Softness = new(0, 30) }, new ScrollRect { Content = panel.m_productContent.Rect }, panel.m_productContent,
            },
            Kit.PlainButton("shop.leave", out panel.m_defaultButton, UiRect.Box(780, 150, 0, 190, Anchor.Bottom)).With(out panel.m_closeButton),
            restore,
            skipIts,
        };
    }
}
