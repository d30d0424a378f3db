/*
 * Lays out a product card and hands its parts to the widget that will fill them. Build makes the
 * common picture, title and button, then adds a pack image or a line for the duration, depending
 * on the widget's base class. Derived templates name the widget type, and may replace the button
 * through BuildButton.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>A card with the picture on its left, the name in the middle and the button on its right.</summary>
abstract class ProductTemplate<T> : Template<T> where T : IapBaseShopProductWidget, new()
{
    /// <summary>
    /// The picture starts at 36 and is 176 wide, so it ends at 212 and leaves a gap of 32 before
    /// the text. The button takes 40 + 260 = 300 on the right, which leaves 20.
    /// </summary>
    protected const float TextLeft = 244, TextRight = 320;

    protected static UiRect PictureRect => UiRect.Box(176, 176, 36, anchor: Anchor.Left);
    protected static UiRect ButtonRect => UiRect.Box(260, 120, -40, Kit.ButtonEdge / 2, Anchor.Right);

    protected override Node Build(T widget)
    {
        var card = Kit.Card(UiRect.Box(960, 240),
            new Node("Picture", rect: PictureRect) { (widget.m_iconImage = new Image { PreservesAspect = true, RaycastTarget = false }) },
            Kit.Text("", 48, out widget.m_titleText, FontWeight.Bold, rect: UiRect.Fill(left: TextLeft, right: TextRight), alignment: HorizontalAlignment.Left),
            BuildButton(widget).With(out widget.m_buyButton));
        card.Add(widget);
        // Disabled until UpdateView finds a pack to show.
        if (widget is IapProductWidgetWithAlbumPack pack)
            card.Add(new Node("Pack", rect: UiRect.Box(90, 110, 140, 20, Anchor.BottomLeft)) { (pack.m_albumPackImage = new Image { PreservesAspect = true, Enabled = false }) });
        if (widget is not IapLastingProductWidget lasting) return card;

        // Makes room for the second line. On a card 240 high, the middle of the title's box rises
        // from 120 to 148, while that of the duration's box lies at 85.
        widget.m_titleText.Node.OneLine().Rect!.OffsetMin += new Vector2(0, 56);
        card.Add(Kit.Text("", 36, out lasting.m_daysCountText, color: Kit.SoftInk, rect: UiRect.Fill(left: TextLeft, right: TextRight, top: 70),
            alignment: HorizontalAlignment.Left));
        return card;
    }

    /// <summary>
    /// The price text is made inside the button, so an override that shows a price has to set
    /// m_priceText itself.
    /// </summary>
    protected virtual Node BuildButton(T widget) => Kit.SecondButton(ButtonRect, out _, Kit.ButtonText("", out widget.m_priceText, size: 46));
}
