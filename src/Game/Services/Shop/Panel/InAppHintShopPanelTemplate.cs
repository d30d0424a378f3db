/*
 * Builds the shop's node tree: a header, a scrolling column for products, buttons to leave and to
 * restore purchases, and a counter. On the way Build fills the panel's fields, which the panel
 * relies on once it is initialized and shown. The column starts without cards, as the panel adds
 * them in ShowPanel. The back button and the leave button are separate fields, but the panel
 * closes on either.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

sealed class InAppHintShopPanelTemplate : Template<InAppHintShopPanel>
{
    protected override Node Build(InAppHintShopPanel panel)
    {
        // Popups send the player here, and wait below.
        (panel.m_layerOrder, panel.m_panelAnimation) = (Kit.PopupOrder + 2, new UIAnimationAlpha(Kit.ArriveTime));
        // The fitter takes the column's height from its children, so the scroll area below follows
        // however many cards are added.
        panel.m_productContent = new("Products", rect: UiRect.Row(0))
        {
            new ColumnLayout { Spacing = 28, Padding = new(60, 50, 60, 30), ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
        };
        var restore = Kit.TextButton("shop.restore", out _, UiRect.Box(700, 90, 0, 70, Anchor.Bottom));
        restore.Add(new RestorePurchasesButton());
        // Created before the tree, because the counter component is needed for the two steps that
        // follow.
        var skipIts = SkipItsCounterWidget.Create(UiRect.Box(SkipItsCounterWidget.Width, 96, -40, -278, Anchor.TopRight), SkipItPlacementType.Default, shopRequestPlacement: null,
            priority: 0, out var counter);
        counter.m_infoPopupRoot.Rect!.AnchoredPosition = new(SkipItsCounterWidget.Width - SkipItsCounterWidget.InfoWidth, -14);
        // Puts the counter in the panel's care: Initialize readies it and may open its info popup,
        // and HidePanel disposes it.
        panel.m_widgets = [counter];
        return new("InAppHintShopPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Awning(),
            Kit.IconButton("chevron-left", UiRect.Box(112, 112, 40, -270, Anchor.TopLeft), out _).With(out panel.m_closeBackButton).PressedByBackKey(),
            Kit.Title("store.name", UiRect.Row(112, -270, left: 262, right: 262), 58),
            Kit.Text("", 36, color: Kit.SoftInk, rect: UiRect.Row(110, -400, left: 190, right: 190)).WithEvenLines().WithStoreNotice(),
            new Node("View", rect: UiRect.Fill(bottom: 370, top: 520))
            {
                new TouchArea(), new RectMask { Softness = new(0, 30) }, new ScrollRect { Content = panel.m_productContent.Rect }, panel.m_productContent,
            },
            Kit.PlainButton("shop.leave", out panel.m_defaultButton, UiRect.Box(780, 150, 0, 190, Anchor.Bottom)).With(out panel.m_closeButton),
            restore,
            skipIts,
        };
    }
}
