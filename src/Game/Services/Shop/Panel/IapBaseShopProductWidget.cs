using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>A product's card in the shop: its picture, its name and the button that buys it.</summary>
public abstract class IapBaseShopProductWidget : UiComponent
{
    /// <summary>Where it stands, for its look and for analytics.</summary>
    protected const string Shop = "shop";

    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Glyphora m_titleText = null!;
    [Wired] internal UIButtonWidget m_buyButton = null!;
    internal Glyphora? m_priceText;

    DateTime m_shownDay;

    public InAppProductData Product { get; private set; } = null!;

    /// <summary>Why the player came to the shop.</summary>
    public string Placement { get; private set; } = "";

    /// <summary>A product that the settings don't know yet is shown as a parcel.</summary>
    protected InAppProductVisualInfo VisualInfo { get; private set; } = null!;
    protected virtual Sprite? Icon => VisualInfo.IconData.Icon;

    static DateTime Today => GameHost.Current.Time.LocalNow.Date;

    [Inject] protected InAppShopController ShopController { get; private set; } = null!;
    [Inject] InAppManager InAppManager { get; set; } = null!;
    [Inject] InAppVisualProvider VisualProvider { get; set; } = null!;

    public virtual void ShowWidget(InAppProductData product, string placement)
    {
        (Product, Placement) = (product, placement);
        VisualInfo = VisualProvider.GetVisualInfo(Shop, product.Id) ?? InAppProductVisualInfo.Parcel;
        m_buyButton.RemoveListener(OnBuyClicked);
        m_buyButton.AddListener(OnBuyClicked);
        UpdateView();
    }

    public virtual void HideWidget()
    {
        m_buyButton.RemoveListener(OnBuyClicked);
        m_buyButton.HideWidget();
    }

    protected virtual void UpdateView()
    {
        m_titleText.SetText(VisualInfo.GetTitle(Product));
        m_iconImage.Sprite = Icon;
        m_shownDay = Today;
        if (m_priceText is null) return;
        m_buyButton.Interactable = !InAppManager.IsOutOfStock(Product.ProductInfo.AndroidId);
        m_priceText.SetText(m_buyButton.Interactable ? InAppManager.GetPrice(Product) : Terms.Translate("store.tomorrow"));
    }

    /// <summary>At midnight the store has everything again.</summary>
    protected override void OnUpdate()
    {
        if (m_shownDay != Today) UpdateView();
    }

    protected virtual void OnBuyClicked() => Buy(applyRewardImmediate: false, InAppShopController.DescribeRequest(Placement));

    protected void Buy(bool applyRewardImmediate, Dictionary<string, object?>? parameters) =>
        ShopController.PurchaseProduct(Product, Shop, BuyResult, applyRewardImmediate, parameters).Forget();

    /// <summary>The shop may have been closed meanwhile.</summary>
    protected virtual void BuyResult(bool result)
    {
        if (!IsDestroyed) UpdateView();
    }
}
