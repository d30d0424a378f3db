/*
 * Adds an optional album pack to what a product's card shows and gives. UpdateView and BuyResult
 * both ask the album provider for the product's pack, once for the picture and again when the
 * purchase is answered. BuyResult is sealed, so a derived card changes only the last step, Give.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>The card of a product that gives rewards. While the album is collected, a pack of its cards may come with them.</summary>
public abstract class IapProductWidgetWithAlbumPack : IapBaseShopProductWidget
{
    [Wired] internal Image m_albumPackImage = null!;

    [Inject(Optional = true)] IAlbumShopProvider? AlbumShopProvider { get; set; }
    [Inject] GetItemAnalyticsService GetItemAnalytics { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] RewardGiver Giver { get; set; } = null!;

    protected override void UpdateView()
    {
        base.UpdateView();
        // Stays null without an album provider or without a pack for this product, and the image
        // is then switched off.
        m_albumPackImage.Sprite = AlbumShopProvider?.GetAlbumRewardForProduct(Product.Id)?.GetPackIcon();
        m_albumPackImage.Enabled = m_albumPackImage.Sprite is not null;
    }

    protected sealed override void BuyResult(bool result)
    {
        base.BuyResult(result);
        if (!result) return;
        var rewards = Product.GetRewards();
        if (AlbumShopProvider?.GetAlbumRewardForProduct(Product.Id) is { } pack)
        {
            rewards.Add(pack);
            // Reported only for the pack, with the cost type that tells a free product from a paid
            // one.
            GetItemAnalytics.SendGetItemAnalyticsEvent(pack, Product.IsFree ? ECostType.Free : ECostType.InAppPurchase, Shop, Product.Id);
        }
        Give(rewards);
    }

    protected virtual void Give(List<RewardData> rewards)
    {
        // The shop goes at once, without its animation, before the rewards are given.
        UIManager.HidePanel<InAppHintShopPanel>(hideInstant: true);
        Giver.Give(rewards, hasSparks: !Product.IsFree);
    }
}

public sealed class IapShopProductWidget : IapProductWidgetWithAlbumPack;
