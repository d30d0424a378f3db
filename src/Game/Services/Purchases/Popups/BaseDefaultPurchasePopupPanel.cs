/*
 * Fills a purchase popup from remote settings: GetPurchaseId picks the entry, and each listed cost
 * that has a button becomes an item with icon, count and button. The base class calls
 * InitializePurchaseButtons on showing and DeInitializePurchaseButtons on hiding. A paid button
 * raises OnPricePaidEvent, which locks the popup and passes the count on to
 * OnApplyPurchasedReward. The item template and the container must be set before the popup is
 * shown, as BuildOffers does.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Services;

public class BaseDefaultPurchasePopupPanelData : BasePurchasePopupPanelData;

/// <summary>Sells one thing for what the remote settings ask, and shows beside each button how much it gets.</summary>
public abstract class BaseDefaultPurchasePopupPanel<T> : BasePurchasePopupPanel<T> where T : BaseDefaultPurchasePopupPanelData
{
    [Wired] internal ITemplate<BasePurchaseItemWidget> m_purchaseItemWidget = null!;
    [Wired] internal Node m_purchaseItemsContainer = null!;
    internal ManualLayoutGroup? m_purchaseItemsLayoutGroup;
    internal string m_purchaseItemId = "", m_analyticsPlacement = "", m_analyticsReason = "";

    /// <summary>The ways to pay, as they were when the popup was shown.</summary>
    protected PurchaseItemData CurrentData { get; private set; } = new();

    [Inject] RemotePurchaseModuleConfig RemoteConfig { get; set; } = null!;

    /// <summary>The place for the offers, as a part of a popup.</summary>
    internal Node BuildOffers(ITemplate<BasePurchaseItemWidget> itemTemplate)
    {
        m_purchaseItemWidget = itemTemplate;
        // One size serves both cases, so UpdateVisual leaves the row at full width and the items
        // themselves shrink when there are several.
        m_oneButtonSizeDelta = m_twoButtonSizeDelta = new(780, PurchaseItemTemplate.Height);
        m_purchaseItemsLayoutGroup = new HorizontalManualLayoutGroup
        {
            Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center, Spacing = PurchaseItemTemplate.Gap,
        };
        return m_purchaseItemsContainer = new("Offers", rect: m_buttonsContainer = UiRect.Box(780, PurchaseItemTemplate.Height)) { m_purchaseItemsLayoutGroup };
    }

    protected virtual string GetPurchaseId() => m_purchaseItemId;
    protected abstract Sprite? GetItemIcon();
    protected override string GetAnalyticsPlacement() => m_analyticsPlacement;
    protected override string GetAnalyticsReason() => m_analyticsReason;

    protected override void InitializePurchaseButtons()
    {
        // The result can be ignored because data is filled even for an unknown id, which gets the
        // default entry: one piece for one video.
        RemoteConfig.TryGetPurchaseData(GetPurchaseId(), out var data);
        CurrentData = data;
        var items = data.CostDataList.Select(CreateItem).OfType<BasePurchaseItemWidget>().ToList();
        // Sizes wait until the whole list is built, since they depend on how many items came out.
        // Two listed costs of which one has no button leave a single item, and it gets the full
        // size.
        foreach (var item in items) item.SetSize(items.Count == 1 ? EPurchaseItemSize.Full : EPurchaseItemSize.Small);
        m_purchaseItemsContainer.ActiveSelf = items.Count > 0;
        // Runs after the sizes are set, so that the row is laid out with the final widths.
        m_purchaseItemsLayoutGroup?.Recalculate();
        if (PurchaseButtonWidgets is [var first, ..]) m_defaultButton = first.m_targetButton;
    }

    protected override void DeInitializePurchaseButtons()
    {
        foreach (var button in PurchaseButtonWidgets)
        {
            // Unsubscribing has to come before the base call, which empties the list this loop
            // walks.
            button.OnPricePaidEvent -= OnPricePaidEvent;
            button.DeInitialize();
        }
        base.DeInitializePurchaseButtons();
    }

    protected virtual void OnPricePaidEvent(BasePurchaseButtonWidget button)
    {
        // Locks the close button too, so the player cannot dismiss the popup between paying and
        // getting the reward.
        SetPurchaseButtonsInteractable(false);
        if (button.PurchaseCostItemData is { ReFill: true } costItem) OnRefillPurchasedReward(costItem);
        else OnApplyPurchasedReward(button.GetPurchaseCount(), button.GetCostType());
    }

    /// <summary>
    /// Passes on the listed count unless overridden. A popup that fills up to a limit should work
    /// out the real amount here.
    /// </summary>
    protected virtual void OnRefillPurchasedReward(PurchaseCostItemData costItem) => OnApplyPurchasedReward(costItem.Count, costItem.CostType);

    BasePurchaseItemWidget? CreateItem(PurchaseCostItemData costItem)
    {
        // The availability check comes first, so a refused cost type makes no button and adds
        // nothing to PurchaseButtonWidgets. The null is dropped by OfType in the caller.
        if (!CanCreatePurchaseButton(costItem.CostType) || CreatePurchaseButton(costItem.CostType) is not { } button) return null;
        button.Initialize(new(GetAnalyticsPlacement(), costItem, GetAnalyticsReason(), RewardedShowPlacement));
        button.OnPricePaidEvent += OnPricePaidEvent;
        var item = ResourcesFactory.CreatePurchaseItem(m_purchaseItemWidget, m_purchaseItemsContainer);
        item.SetIcon(GetItemIcon());
        item.InitPurchaseData(costItem);
        item.SetPurchaseButton(button);
        return item;
    }
}
