using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

sealed class EnergyBuyPanelTemplate : Template<EnergyBuyPanel>
{
    protected override Node Build(EnergyBuyPanel panel)
    {
        var badge = Kit.Badge("heart", Kit.Coral);
        badge.Add(panel.m_energyBuyWidget = new EnergyBuyWidget { m_heartsOrigin = badge });
        (panel.m_purchaseItemId, panel.m_analyticsPlacement, panel.m_offerShowPopupPlacement) = ("lives", "lives_buy_popup", "lives_buy_popup");
        var close = Kit.TextButton("shop.not_now", out var button).With(out panel.m_closeButton);
        close.Add(new BackKey(button));
        var title = Kit.Title("play.lives");
        panel.m_titleText = title.GetComponent<Glyphora>()!;
        return Kit.BadgePopup(panel, badge, title, Kit.Message(out panel.m_waitText), panel.BuildOffers(new EnergyPurchaseItemTemplate()), close);
    }
}
