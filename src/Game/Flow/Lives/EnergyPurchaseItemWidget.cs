using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

/// <summary>Some lives to buy, or all that there is room for.</summary>
public sealed class EnergyPurchaseItemWidget : BasePurchaseItemWidget
{
    [Wired] internal Glyphora m_fullCounterText = null!;
    internal string m_fullLocalizationKey = "play.all_lives";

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
        m_counterLayoutGroup?.Recalculate();
    }
}

sealed class EnergyPurchaseItemTemplate() : PurchaseItemTemplate<EnergyPurchaseItemWidget>(Kit.CoralInk)
{
    protected override Node Build(EnergyPurchaseItemWidget item)
    {
        var root = base.Build(item);
        item.m_iconImage.Node.Add(Kit.Text("", 56, out item.m_fullCounterText, FontWeight.ExtraBold, Color.White, UiRect.Fill(bottom: 10)));
        return root;
    }
}
