/*
 * Builds the nodes of a booster item, a round disc with the icon over it and a count badge at the
 * lower right, and sets the widget's wired fields on the way, which Initialize then writes to
 * without checking them.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

sealed class GameBoosterItemTemplate : Template<GameBoosterItemWidget>
{
    protected override Node Build(GameBoosterItemWidget item) => new("Booster", rect: UiRect.Box(GameBoosterItemWidget.Size, GameBoosterItemWidget.Size))
    {
        item,
        (item.m_backgroundImage = new Shape { Color = Kit.PaleSky, Corners = Corners.Round, RaycastTarget = false }),
        new Node("Icon", rect: UiRect.Box(176, 176)) { (item.m_iconImage = new Image { PreservesAspect = true, RaycastTarget = false }) },
        (item.m_countRoot = Kit.Box(UiRect.Box(96, 96, 6, -6, Anchor.BottomRight), Kit.Teal, Corners.Round,
            Kit.Text("", 46, out item.m_countText, FontWeight.ExtraBold, Color.White))),
    };
}
