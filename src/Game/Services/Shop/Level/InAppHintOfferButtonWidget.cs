/*
 * Runs the level's hint offer from its display to its purchase. InitializeProduct chooses the
 * usual or the sale pack and fills in picture, count and price; SetDefaultState calls it at once,
 * SetOfferState in the middle of a glow. A click locks the button until InAppShopController
 * answers, and then RewardGiver gives what was bought. UpdateStock alone turns the node on, from
 * m_isOffered, Product and the state of the store.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>Sells one pack of hints without the way to the shop: at its usual price, or for a while at a lower one.</summary>
public sealed class InAppHintOfferButtonWidget : UIButtonWidget
{
    const float GlowInTime = 0.25f, GlowOutTime = 0.5f;

    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Glyphora m_countText = null!, m_priceText = null!;
    [Wired] internal Graphic m_glowImage = null!;
    [Wired] internal InAppHintOfferLabelAnimation m_saleLabel = null!;

    bool m_isOffered;

    public InAppProductData? Product { get; private set; }

    [Inject] InAppManager InAppManager { get; set; } = null!;
    [Inject] InAppShopController ShopController { get; set; } = null!;
    [Inject] InAppShopProvider ShopProvider { get; set; } = null!;
    [Inject] InAppVisualProvider VisualProvider { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] RewardGiver Giver { get; set; } = null!;

    public override void ShowWidget()
    {
        base.ShowWidget();
        // The flag comes first because both branches end in UpdateStock, which reads it. A product
        // chosen earlier is kept, so showing the button again doesn't end a running sale.
        m_isOffered = true;
        if (Product is null) SetDefaultState();
        else UpdateStock();
    }

    public override void HideWidget()
    {
        base.HideWidget();
        // Clearing the flag as well keeps a later UpdateStock, after a purchase or a change of
        // price, from bringing the button back.
        Node.ActiveSelf = m_isOffered = false;
    }

    public void SetDefaultState()
    {
        // A glow still under way would otherwise reach its callback and put the sale pack back
        // after this reset.
        Tweens.Kill(this);
        m_glowImage.Enabled = false;
        InitializeProduct(isSale: false);
    }

    /// <summary>The price changes behind a flash.</summary>
    public void SetOfferState()
    {
        Tweens.Kill(this);
        (m_glowImage.Enabled, m_glowImage.Color, m_glowImage.Node.LocalScale) = (true, m_glowImage.Color.WithAlpha(0), new Vector3(0.8f));
        // The pack is swapped when the glow is at its fullest, after 0.25 seconds, and the glow
        // fades for another 0.5. A click before the swap still buys the usual pack.
        new Sequence(this)
            .Append(m_glowImage.FadeTo(1, GlowInTime)).Join(m_glowImage.Node.ScaleTo(1.05f, GlowInTime))
            .Append(() => InitializeProduct(isSale: true))
            .Append(m_glowImage.FadeTo(0, GlowOutTime)).Join(m_glowImage.Node.ScaleTo(1.3f, GlowOutTime))
            .Append(() => m_glowImage.Enabled = false);
    }

    protected override void Button_OnClick()
    {
        // The local variable holds the pack that was clicked. Product may change while the store
        // is answering, for instance when the sale ends, and the rewards have to be those of the
        // pack bought.
        if (!Interactable || Product is not { } product) return;
        base.Button_OnClick();
        Interactable = false;
        ShopController.PurchaseProduct(product, "in_level", OnResult, applyRewardImmediate: false, InAppShopController.DescribeRequest(ShopProvider.InGameRequestPlacement))
            .Forget();

        void OnResult(bool isBought)
        {
            // The level may be gone when the answer comes. The button is then left alone, but the
            // rewards of a finished purchase are still given below.
            if (!IsDestroyed)
            {
                Interactable = true;
                UpdateStock();
            }
            if (!isBought) return;
            UIManager.HidePanel<InAppHintShopPanel>(hideInstant: true);
            Giver.Give(product.GetRewards(), hasSparks: true);
        }
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(this);
        base.OnDestroyed();
    }

    void InitializeProduct(bool isSale)
    {
        Product = ShopProvider.GetInGameOfferProductData(isSale);
        // With a store notice the price text becomes a plain invitation to take the pack, so a
        // sale label would have no price to refer to.
        m_saleLabel.Node.ActiveSelf = isSale && InAppManager.StoreNotice is null;
        // This runs before the null check so that a missing product also hides the button.
        UpdateStock();
        if (Product is null) return;
        var visual = VisualProvider.GetVisualInfo("in_game", Product.Id);
        var icon = (visual ?? InAppProductVisualInfo.Parcel).IconData;
        (m_iconImage.Sprite, m_iconImage.Rect.SizeDelta) = (icon.Icon, icon.IconSize);
        // The values of all rewards are added up: a pack with rewards of 3 and 2 shows 5. Without
        // a look in the settings the general text for a count is used, beside the parcel's
        // picture.
        m_countText.SetText(Terms.Translate(visual?.TitleLocalizationKey ?? "shop.count", Product.GetRewards().Sum(reward => reward.Value)));
        // Here is no room to say that nothing is paid.
        m_priceText.SetText(InAppManager.StoreNotice is null ? InAppManager.GetPrice(Product) : Terms.Translate("shop.take"));
    }

    /// <summary>What the store has no more of today is not offered. The pack at the lower price is another one.</summary>
    void UpdateStock() => Node.ActiveSelf = m_isOffered && Product is not null && InAppManager.IsActive && !InAppManager.IsOutOfStock(Product.ProductInfo.AndroidId);
}
