using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Services;

/// <summary>Sells whatever booster its data names. Giving it is up to whoever opened the popup.</summary>
public abstract class BaseDefaultBoosterPurchasePopupPanel<T> : BaseDefaultPurchasePopupPanel<T> where T : BaseBoosterPurchasePopupPanelData
{
    public override void DeInitialize()
    {
        // The opener waits for an answer, whatever closed the popup.
        Data?.FirePanelHideEvent(false, 0, ECostType.Free);
        base.DeInitialize();
    }

    protected override string GetPurchaseId() => Data?.PurchaseId ?? "";
    protected override Sprite? GetItemIcon() => Data?.Icon;
    protected override string GetRewardedAdCooldownId() => Data?.RewardedAdCooldownId ?? "";
    protected override string GetAnalyticsPlacement() => Data?.Placement ?? "";

    protected override void OnApplyPurchasedReward(int count, ECostType costType) => ClosePanelWithResultAndTimer(true, count, costType).Forget();

    protected override void OnCloseButtonClick() => ClosePanelWithResult(false, 0, ECostType.Free);

    protected override void ClosePanelWithResult(bool result, int count, ECostType costType)
    {
        Data?.FirePanelHideEvent(result, count, costType);
        base.ClosePanelWithResult(result, count, costType);
    }
}
