/*
 * Pays at a tap: ProcessPurchase raises the paid event at once, with nothing to wait for or to
 * fail, so the popup gives the reward within the same click. The template builds its button.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

public sealed class FreePurchaseButtonWidget : BasePurchaseButtonWidget
{
    public override bool IsActive => true;

    protected override void ProcessPurchase() => FirePricePaidEvent();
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
