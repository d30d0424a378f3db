using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

/// <summary>Some lives to buy, or all that there is room for.</summary>
public sealed class EnergyPurchaseItemWidget : BasePurchaseItemWidget
{
    [Wired] internal Glyphora m_fullCounterText = null!;
    internal string m_fullLocalizationKey = "Full";

    [Inject] EnergyController EnergyController { get; set; } = null!;

    public override void InitPurchaseData(PurchaseCostItemData costItem)
    {
        if (!costItem.ReFill)
        {
            m_fullCounterText.SetText("");
            base.InitPurchaseData(costItem);
            return;
        }
        CostItemData = costItem;
        m_countText.SetText(Terms.Translate(m_fullLocalizationKey));
        m_fullCounterText.SetText(EnergyController.MaxEnergyCount.ToString(CultureInfo.CurrentCulture));
        m_counterLayoutGroup.Recalculate();
    }
}
