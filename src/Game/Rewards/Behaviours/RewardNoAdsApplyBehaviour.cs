/*
 * Records through the purchases model that ads are off, and hides a banner that may be on the
 * screen, so the change shows at once.
 */
using Zarnock.Game.Services;

namespace Zarnock.Game.Rewards;

public sealed class RewardNoAdsApplyBehaviour(PurchasesDataModel purchasesDataModel, IAdsModule adsModule) : BaseRewardApplyBehaviour
{
    protected override bool Store(RewardData reward)
    {
        purchasesDataModel.KeepNoAds();
        adsModule.BannerAdsModule.HideBanner();
        return true;
    }

    protected override Task Show(IReadOnlyList<BaseRewardItemWidget> items) => Linger(items, 0.5f);
}
