/*
 * Builds the full-screen panel of a Checkout: the store's title, a card with the goods and their
 * price, a notice, and the buttons to take or leave. Build stores picture, title, price and
 * buttons in the panel's fields, and Checkout.Initialize fills them from its data. Line makes the
 * two rows of amounts on the card.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.LocalServices;

sealed class CheckoutTemplate : Template<Checkout>
{
    protected override Node Build(Checkout panel)
    {
        // A store lies above all of the game, also while that loads.
        (panel.m_layerOrder, panel.m_panelAnimation) = (CoreLoaderTemplate.SortingOrder + 3, new UIAnimationAlpha(Kit.ArriveTime));
        var take = Kit.MainButton("store.take", out panel.m_takeButton, UiRect.Box(780, 170, 0, 380, Anchor.Bottom));
        var leave = Kit.TextButton("shop.not_now", out panel.m_leaveButton, UiRect.Box(780, 100, 0, 230, Anchor.Bottom));
        // The back key goes to the leaving button, so that stepping back refuses the goods.
        leave.Add(new BackKey(panel.m_leaveButton));
        panel.m_defaultButton = panel.m_takeButton;
        return new("Checkout", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Awning(),
            Kit.Title("store.name", UiRect.Row(110, -330, left: 80, right: 80), 76),
            Kit.Card(UiRect.Box(860, 800, 0, -540, Anchor.Top),
                new Node("Picture", rect: UiRect.Box(260, 260, 0, -70, Anchor.Top)) { (panel.m_picture = new Image { PreservesAspect = true }) },
                Kit.Text("", 60, out panel.m_title, FontWeight.Bold, rect: UiRect.Row(90, -350, left: 60, right: 60)).OneLine(),
                Line("store.price", "", -510, Kit.SoftInk, out panel.m_price),
                Kit.Box(UiRect.Row(4, -612, left: 80, right: 80), Kit.Track),
                Line("store.to_pay", "store.nothing", -640, Kit.Teal, out _)),
            Kit.Text("store.notice", 42, color: Kit.SoftInk, rect: UiRect.Row(200, -1420, left: 140, right: 140)),
            take,
            leave,
        };
    }

    /// <summary>
    /// One row with a name at the left and an amount at the right, in one colour. The price starts
    /// as "" and is set later through amountText; the amount to pay stays "store.nothing", so its
    /// text is discarded.
    /// </summary>
    static Node Line(string name, string amount, float y, Color color, out Glyphora amountText) => new(name, rect: UiRect.Row(80, y, left: 80, right: 80))
    {
        Kit.Text(name, 46, FontWeight.SemiBold, color, alignment: HorizontalAlignment.Left),
        Kit.Text(amount, 46, out amountText, FontWeight.Bold, color, alignment: HorizontalAlignment.Right),
    };
}
