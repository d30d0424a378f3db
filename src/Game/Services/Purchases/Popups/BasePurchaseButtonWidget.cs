/*
 * Holds what the ways to pay have in common: the cost shown, the click and the event that says the
 * price is paid. Initialize stores the data and listens for clicks, a click runs the subclass's
 * ProcessPurchase, and that calls FirePricePaidEvent once payment succeeds.
 */
using System.Globalization;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <param name="AnalyticsPlacement">Where the button stands.</param>
public sealed record BasePurchaseButtonData(string AnalyticsPlacement, PurchaseCostItemData CostItemData, string AnalyticsReason = "",
    ERewardedShowPlacement ShowPlacement = ERewardedShowPlacement.None);

/// <summary>Lets the player pay in one way.</summary>
public abstract class BasePurchaseButtonWidget : UIAnimatedButtonWidget
{
    public event Action<BasePurchaseButtonWidget>? OnPricePaidEvent;

    public abstract bool IsActive { get; }
    /// <summary>
    /// Null before Initialize and after DeInitialize. The getters below then fall back to a value
    /// and count of 0 and the Free type.
    /// </summary>
    public BasePurchaseButtonData? CurrentData { get; private set; }
    public PurchaseCostItemData? PurchaseCostItemData => CurrentData?.CostItemData;

    public CostData? GetCostData() => PurchaseCostItemData?.CostData;
    public int GetCostValue() => GetCostData()?.Value ?? 0;
    public ECostType GetCostType() => PurchaseCostItemData?.CostType ?? ECostType.Free;
    public int GetPurchaseCount() => PurchaseCostItemData?.Count ?? 0;

    public virtual void Initialize(BasePurchaseButtonData data)
    {
        // Removes the listener of an earlier Initialize, so setting up a button again does not
        // make one click pay twice.
        DeInitialize();
        CurrentData = data;
        AddListener(ProcessPurchase);
        UpdateButtonVisual();
        UpdateActiveStatus();
    }

    public virtual void DeInitialize()
    {
        RemoveListener(ProcessPurchase);
        CurrentData = null;
    }

    /// <summary>
    /// Can only hide the button: a node that is already inactive stays so even when IsActive is
    /// true.
    /// </summary>
    public void UpdateActiveStatus() => Node.ActiveSelf &= IsActive;

    protected virtual void UpdateButtonVisual() => SetText(GetCostValue().ToString(CultureInfo.CurrentCulture));

    protected abstract void ProcessPurchase();

    protected void FirePricePaidEvent() => OnPricePaidEvent?.Invoke(this);
}
