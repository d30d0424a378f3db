/*
 * Displays one offer as an icon, a count and a place for its button, in a layout chosen by size.
 * The popup creates the item, gives it icon, cost data and button, and calls SetSize last, when it
 * knows how many offers there are.
 */
using System.Globalization;
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Services;

public enum EPurchaseItemSize
{
    /// <summary>It is the only way to pay.</summary>
    Full = 0,
    /// <summary>
    /// Used when there are several offers. With the template's width of 378 and gap of 24, two take
    /// 378 + 24 + 378 = 780, the full row.
    /// </summary>
    Small = 1,
}

/// <summary>
/// One complete layout for a size. The template supplies the table, and SetSize copies the matching
/// row onto the rects.
/// </summary>
public sealed record PurchaseItemSizeData(
    EPurchaseItemSize ItemSize, Vector2 RootSize, Vector2 IconSize, Vector2 IconPosition, Vector2 CounterSize, Vector2 CounterPosition, Vector2 ButtonsContainerSize);

/// <summary>Shows what one way to pay gets, with its button.</summary>
public class BasePurchaseItemWidget : UiComponent
{
    [Wired] internal Glyphora m_countText = null!;
    [Wired] internal Image m_iconImage = null!;
    [Wired] internal UiRect m_counterTransform = null!, m_buttonContainer = null!;
    internal ManualLayoutGroup? m_counterLayoutGroup;
    internal PurchaseItemSizeData[] m_purchaseItemSizeData = [];

    BasePurchaseButtonWidget? m_purchaseButtonWidget;

    protected PurchaseCostItemData? CostItemData { get; set; }

    public virtual void InitPurchaseData(PurchaseCostItemData costItem)
    {
        CostItemData = costItem;
        SetCount(costItem.Count);
    }

    public void SetCount(int count)
    {
        // A count of 3 reads "+3".
        m_countText.SetText(string.Create(CultureInfo.CurrentCulture, $"+{count}"));
        // The new text may be wider or narrower, so the counter row is laid out again if it has a
        // layout group.
        m_counterLayoutGroup?.Recalculate();
    }

    public void SetIcon(Sprite? icon) => m_iconImage.Sprite = icon;

    /// <summary>
    /// Keeps the button as well as adding its node, because SetInteractable works through this
    /// reference and does nothing until it is set.
    /// </summary>
    public void SetPurchaseButton(BasePurchaseButtonWidget button) => m_buttonContainer.Node.Add((m_purchaseButtonWidget = button).Node);

    public void SetInteractable(bool isInteractable) => m_purchaseButtonWidget?.Interactable = isInteractable;

    public void SetSize(EPurchaseItemSize itemSize)
    {
        // A size with no row in the table leaves the present layout untouched.
        if (Array.Find(m_purchaseItemSizeData, data => data.ItemSize == itemSize) is not { } size) return;
        (Rect.SizeDelta, m_buttonContainer.SizeDelta) = (size.RootSize, size.ButtonsContainerSize);
        (m_counterTransform.SizeDelta, m_counterTransform.AnchoredPosition) = (size.CounterSize, size.CounterPosition);
        (m_iconImage.Rect.SizeDelta, m_iconImage.Rect.AnchoredPosition) = (size.IconSize, size.IconPosition);
    }
}
