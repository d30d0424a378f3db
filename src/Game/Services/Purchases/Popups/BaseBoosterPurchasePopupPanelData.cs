/*
 * Carries what a booster popup shows and reports, along with the opener's callback for the result.
 */
using Zarnock.Engine.Drawing;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Services;

public class BaseBoosterPurchasePopupPanelData : BaseDefaultPurchasePopupPanelData
{
    public string Placement { get; set; } = "";
    public string PurchaseId { get; set; } = "";
    public string RewardedAdCooldownId { get; set; } = "";
    public Sprite? Icon { get; set; }

    /// <summary>Told once whether the player has paid, for how many, and how.</summary>
    public Action<bool, int, ECostType>? OnPanelHideEvent { get; set; }

    public void FirePanelHideEvent(bool result, int count, ECostType costType)
    {
        // The callback is cleared before it runs, so a later close finds null and cannot report
        // false after a paid result.
        var callback = OnPanelHideEvent;
        OnPanelHideEvent = null;
        callback?.Invoke(result, count, costType);
    }
}
