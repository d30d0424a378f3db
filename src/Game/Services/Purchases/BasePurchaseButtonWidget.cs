using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Services;

/// <param name="AnalyticsPlacement">Where the button stands.</param>
public sealed record BasePurchaseButtonData(string AnalyticsPlacement, PurchaseCostItemData CostItemData);

/// <summary>Lets the player pay in one way.</summary>
[Unfinished("paying")]
public class BasePurchaseButtonWidget : UiComponent
{
    BasePurchaseButtonData? m_data;

    public event Action<BasePurchaseButtonWidget>? OnPricePaidEvent;

    public virtual void Initialize(BasePurchaseButtonData data) => m_data = data;

    public virtual void DeInitialize() => m_data = null;

    public ECostType GetCostType() => m_data?.CostItemData.CostData.CostType ?? default;

    protected void FirePricePaid() => OnPricePaidEvent?.Invoke(this);
}

/// <summary>Makes the button for each way to pay.</summary>
[Unfinished("there is nothing to buy yet")]
public class PurchaseModuleResourcesFactory
{
    public virtual bool CanCreatePurchaseButton(ECostType costType) => false;

    public virtual BasePurchaseButtonWidget? CreatePurchaseButton(ECostType costType) => null;
}

/// <param name="Id">Names what is sold.</param>
public sealed record PurchaseItemData(string Id, IReadOnlyList<PurchaseCostItemData> CostDataList);

/// <summary>What can be bought, and for what.</summary>
[Unfinished("it is not read from the settings")]
public sealed class RemotePurchaseModuleConfig
{
    public List<PurchaseItemData> Items { get; } = [];

    public bool TryGetPurchaseData(string id, [NotNullWhen(true)] out PurchaseItemData? data) => (data = Items.Find(item => item.Id == id)) is not null;
}
