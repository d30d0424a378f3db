using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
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
    public BasePurchaseButtonData? CurrentData { get; private set; }
    public PurchaseCostItemData? PurchaseCostItemData => CurrentData?.CostItemData;

    public CostData? GetCostData() => PurchaseCostItemData?.CostData;
    public int GetCostValue() => GetCostData()?.Value ?? 0;
    public ECostType GetCostType() => PurchaseCostItemData?.CostType ?? ECostType.Free;
    public int GetPurchaseCount() => PurchaseCostItemData?.Count ?? 0;

    public virtual void Initialize(BasePurchaseButtonData data)
    {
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

    public void UpdateActiveStatus() => Node.ActiveSelf &= IsActive;

    protected virtual void UpdateButtonVisual() => SetText(GetCostValue().ToString(CultureInfo.CurrentCulture));

    protected abstract void ProcessPurchase();

    protected void FirePricePaidEvent() => OnPricePaidEvent?.Invoke(this);
}

public sealed class FreePurchaseButtonWidget : BasePurchaseButtonWidget
{
    public override bool IsActive => true;

    protected override void ProcessPurchase() => FirePricePaidEvent();
}

/// <summary>One video pays, whatever the price says.</summary>
public sealed class RewardedPurchaseButtonWidget : BasePurchaseButtonWidget
{
    public override bool IsActive => true;

    [Inject] IAdsModule AdsModule { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    public override void Initialize(BasePurchaseButtonData data)
    {
        base.Initialize(data);
        Analytics.SendRewardedRequestEvent(data.AnalyticsPlacement);
    }

    protected override void ProcessPurchase()
    {
        Interactable = false;
        if (!UIManager.IsShow<EnergyBuyPanel>() && CurrentData!.ShowPlacement != ERewardedShowPlacement.WinScreen) Analytics.SendFailScreenUiEvent("revive_rv");
        PayWithVideo(CurrentData!).Forget();
    }

    async Task PayWithVideo(BasePurchaseButtonData data)
    {
        if (await AdsModule.RewardedAdsModule.Watch(data.AnalyticsPlacement, data.ShowPlacement)) FirePricePaidEvent();
        else Interactable = true;
    }
}

// Neither tells a price: there is none to weigh.

sealed class FreePurchaseButtonTemplate : Template<FreePurchaseButtonWidget>
{
    protected override Node Build(FreePurchaseButtonWidget widget)
    {
        var root = Kit.MainButton(UiRect.Fill(), out widget.m_targetButton, Kit.ButtonText("shop.take", size: 52));
        root.Add(widget);
        return root;
    }
}

sealed class RewardedPurchaseButtonTemplate(bool isGlaring = false) : Template<RewardedPurchaseButtonWidget>
{
    protected override Node Build(RewardedPurchaseButtonWidget widget)
    {
        var root = Kit.SecondButton(UiRect.Fill(), out widget.m_targetButton, NoticeLabel.Create("shop.watch", "shop.take", size: 48));
        root.Add(widget);
        return isGlaring ? root.Glaring() : root;
    }
}
