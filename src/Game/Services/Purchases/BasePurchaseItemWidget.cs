/*
 * Shows the amount that one way to pay gives, with a plus sign before it. InitPurchaseData keeps
 * the offer for derived widgets and passes its count to SetCount, which they can also call alone.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Services;

/// <summary>Shows what one way to pay gets.</summary>
[Unfinished("its picture, its button and its sizes")]
public class BasePurchaseItemWidget : UiComponent
{
    [Wired] internal Glyphora m_countText = null!;
    [Wired] internal ManualLayoutGroup m_counterLayoutGroup = null!;

    protected PurchaseCostItemData? CostItemData { get; set; }

    public virtual void InitPurchaseData(PurchaseCostItemData costItem)
    {
        CostItemData = costItem;
        SetCount(costItem.Count);
    }

    protected void SetCount(int count)
    {
        m_countText.SetText(string.Create(CultureInfo.CurrentCulture, $"+{count}"));
        // The new text can differ in width, so the layout follows it.
        m_counterLayoutGroup.Recalculate();
    }
}
