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

    /// <summary>The way past an offer, also by the back key.</summary>
    public static Node NotNow(out UIButtonWidget widget, UiRect? rect = null) => Kit.TextButton("shop.not_now", out _, rect).With(out widget).PressedByBackKey();

    public static Node PressedByBackKey(this Node button)
    {
        button.Add(new BackKey(button.GetComponent<Button>()!));
        return button;
    }

    /// <summary>A small button that is there only while its offer is.</summary>
    /// <param name="name">Stands on its left.</param>
    public static Node OfferButton<TController, TWidget>(string icon, UiRect rect, string placement, string name)
        where TController : OfferButtonController, new() where TWidget : MenuOfferItemWidget, new()
    {
        var button = Kit.IconButton(icon, UiRect.Fill(), out _).With<TWidget>(out var widget);
        widget.m_showAtStart = false;
        // Some languages need two lines.
        var label = Kit.Box(UiRect.Box(184, 48, -12, anchor: Anchor.Left, pivot: Anchor.Right), Kit.CardColor, 24, Kit.Text(name, 26, FontWeight.SemiBold, Kit.SoftInk));
        label.Add(new ColumnLayout { Padding = new(12, 6, 12, 6), ControlsWidth = true, ControlsHeight = true, ExpandsWidth = true });
        label.Add(new SizeFitter { Height = SizeFit.Preferred });
        button.Add(label);
        return new(typeof(TWidget).Name, rect: rect) { new TController { m_buttonWidget = widget, m_placement = placement, m_autoInitializationEnabled = true }, button };
    }
}
