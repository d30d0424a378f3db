/*
 * Builds the popup that sells the pass: a badge, the name, the duration, two benefits and the
 * buttons. The texts are left empty and handed to the panel's fields, because ShowPanel fills them
 * from the settings each time.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

sealed class VipSubscriptionOfferPanelTemplate : Template<VipSubscriptionOfferPanel>
{
    protected override Node Build(VipSubscriptionOfferPanel panel) => Kit.BadgePopup(panel, ShopKit.Badge("pass"),
    [
        Kit.Title("vip.name"),
        Kit.Text("", 48, out panel.m_daysCountText, FontWeight.Bold, Kit.Plum, UiRect.Box(100, 60)),
        Benefit("quiet", out panel.m_descriptionText),
        panel.m_hintRoot = Benefit("hints-basket", out panel.m_hintsCountText),
        .. ShopKit.PriceButton(out panel.m_buyButton),
        ShopKit.NotNow(out panel.m_closeButton),
    ]);

    /// <summary>
    /// Makes a card with a picture on the left. The text begins at 180 to leave room for the
    /// picture, which is 120 wide.
    /// </summary>
    static Node Benefit(string picture, out Glyphora text) => Kit.Box(UiRect.Box(100, 170), Kit.Paper, Kit.CardCorner,
        ShopKit.Picture(picture, UiRect.Box(120, 120, 30, anchor: Anchor.Left)),
        Kit.Text("", 40, out text, FontWeight.SemiBold, rect: UiRect.Fill(left: 180, right: 30), alignment: HorizontalAlignment.Left).WithEvenLines());
}
