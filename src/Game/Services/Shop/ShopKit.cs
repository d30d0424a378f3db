using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>The parts that offers have in common.</summary>
static class ShopKit
{
    /// <summary>One of the shop's pictures, for the upper edge of a popup.</summary>
    public static Node Badge(string picture) => new("Badge", rect: UiRect.Box(260, 260, anchor: Anchor.Top, pivot: Anchor.Center))
    {
        new Shape { Color = Kit.Paper, Corners = Corners.Round, BorderWidth = 18, BorderColor = Kit.CardColor },
        Picture(picture, UiRect.Box(190, 190)),
    };

    public static Node Picture(string name, UiRect rect) => Kit.Icon(name, rect, Color.White);

    /// <summary>For money, of which the store has something to say. Whatever shows a price in a popup is made of this.</summary>
    public static Node[] PriceButton(out UIButtonWidget widget) => [Kit.SecondButton("", out _).With(out widget).Priced(), Kit.Message(out _, size: 36).WithStoreNotice()];

    public static Node WithStoreNotice(this Node text)
    {
        text.Add(new StoreNotice());
        return text;
    }

    /// <summary>The way past an offer, also by the back key.</summary>
    public static Node NotNow(out UIButtonWidget widget, UiRect? rect = null) => Kit.TextButton("shop.not_now", out _, rect).With(out widget).PressedByBackKey();

    public static Node PressedByBackKey(this Node button)
    {
        button.Add(new BackKey(button.GetComponent<Button>()!));
        return button;
    }

    /// <summary>A small pill with an offer's name, which is there only while the offer is.</summary>
    /// <param name="rect">From its right end the pill grows as its name needs.</param>
    public static Node OfferButton<TController, TWidget>(string icon, UiRect rect, string placement, string name)
        where TController : OfferButtonController, new() where TWidget : MenuOfferItemWidget, new()
    {
        var words = Kit.Text(name, 30, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(0, 44));
        words.Add(new SizeFitter { Width = SizeFit.Preferred });
        var face = Kit.Pill(UiRect.Box(0, rect.SizeDelta.Y, anchor: Anchor.Right), Kit.Icon(icon, UiRect.Box(38, 38), Kit.SoftInk), words);
        face.Add(new RowLayout { Alignment = Anchor.Center, Spacing = 12, Padding = new(Left: 22, Right: 26) });
        face.Add(new SizeFitter { Width = SizeFit.Preferred });
        face.Add(new Button { Transition = ControlTransition.None });
        face.Lit(Corners.Round).With<TWidget>(out var widget).FindPath("Light")!.Add(new LayoutElement { IgnoresLayout = true });
        widget.m_showAtStart = false;
        return new(typeof(TWidget).Name, rect: rect) { new TController { m_buttonWidget = widget, m_placement = placement, m_autoInitializationEnabled = true }, face };
    }
}
