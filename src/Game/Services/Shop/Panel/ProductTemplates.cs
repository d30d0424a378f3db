/*
 * Binds the common card layout to three widget types, without changing its button.
 */
namespace Zarnock.Game.Services;

sealed class PackProductTemplate : ProductTemplate<IapShopProductWidget>;

sealed class NoAdsProductTemplate : ProductTemplate<IapNoAdsProductWidget>;

sealed class VipProductTemplate : ProductTemplate<IapVipSubscriptionProductWidget>;
