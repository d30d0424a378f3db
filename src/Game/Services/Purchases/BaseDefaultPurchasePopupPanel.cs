using Zarnock.Engine;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>One way to pay for something, and how much of it that gets.</summary>
/// <param name="ReFill">As much as there is room for, whatever the count says.</param>
public sealed record PurchaseCostItemData(int Count, CostData CostData, bool ReFill = false);

public class BaseDefaultPurchasePopupPanelData : UIPanelData;

/// <summary>A popup that sells something of which the player has run out.</summary>
[Unfinished("there is nothing to buy yet: it can only be closed")]
public abstract class BaseDefaultPurchasePopupPanel<T> : UiPanelAnimated<T> where T : BaseDefaultPurchasePopupPanelData
{
    [Wired] internal UIButtonWidget m_closeButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_closeButton.AddListener(OnCloseButtonClick);
        m_closeButton.ShowWidget();
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        m_closeButton.RemoveListener(OnCloseButtonClick);
        m_closeButton.HideWidget();
        base.HidePanel(hideInstant);
    }

    internal void OnPricePaid(PurchaseCostItemData costItem)
    {
        SetPurchaseButtonsInteractable(false);
        if (costItem.ReFill) OnRefillPurchasedReward(costItem);
        else OnApplyPurchasedReward(costItem.Count, costItem.CostData.CostType);
    }

    protected virtual void OnApplyPurchasedReward(int count, ECostType costType) { }

    protected virtual void OnRefillPurchasedReward(PurchaseCostItemData costItem) => OnApplyPurchasedReward(costItem.Count, costItem.CostData.CostType);

    protected virtual void SetPurchaseButtonsInteractable(bool isInteractable) => m_closeButton.Interactable = isInteractable;

    protected virtual void OnCloseButtonClick() => OnClosePanel();

    protected virtual void OnClosePanel() => InvokeHidePanel();
}
