/*
 * Builds the node tree of the subscription panel in code and fills the fields that the panel and
 * its pages expect to be wired. Build makes two pages that explain and one that sells, and lays
 * them over each other with a row of dots beneath. Info and Purchase create the window and its own
 * controls, and both pass through Page for the common picture, title and text. The pages start
 * inactive, and the panel wakes them one by one.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

sealed class SubscriptionPanelTemplate : Template<SubscriptionPanel>
{
    protected override Node Build(SubscriptionPanel panel)
    {
        // It comes while the game loads.
        (panel.m_layerOrder, panel.m_panelAnimation) = (CoreLoaderTemplate.SortingOrder + 1, new UIAnimationAlpha(Kit.ArriveTime));
        // The order is the order of showing. The selling page has to be last, because the panel
        // opens the last one when it skips the explanation and closes after it.
        panel.m_windows = [Info("quiet", "subscription.quiet", Kit.Ink), Info("hint-free", "subscription.choice", Kit.Gold), Purchase()];
        // The offsets for three pages are -48, 0 and 48, so the row is centred. Another number of
        // pages needs another middle than 1.
        var dots = panel.m_windows.Select((_, i) => Kit.Box(UiRect.Box(24, 24, (i - 1) * 48), Kit.Ink, Corners.Round)).ToArray();
        panel.m_pagesView = new() { m_pages = Array.ConvertAll(dots, dot => dot.GetComponent<Graphic>()!) };
        return new("SubscriptionPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            panel.m_windows.Select(window => window.Node),
            new Node("Pages", rect: UiRect.Box(200, 24, 0, 720, Anchor.Bottom)) { panel.m_pagesView, dots },
        };
    }

    /// <summary>
    /// Shared by the main buttons of all pages, so the button keeps its place as the pages change.
    /// </summary>
    static UiRect MainRect => UiRect.Box(780, 170, 0, 470, Anchor.Bottom);

    static SubscriptionInfoWindow Info(string picture, string term, Color color)
    {
        var window = new SubscriptionInfoWindow { m_pageColor = color, m_showPages = true };
        return Page(window, picture, term, Kit.MainButton("common.continue", out _, MainRect).With(out window.m_mainButton).PressedByBackKey());
    }

    static SubscriptionLogicWindow Purchase()
    {
        // The notification widget is made here because its text field is filled while the tree
        // below is being built.
        var window = new SubscriptionLogicWindow { m_pageColor = Kit.Teal, m_notificationWidget = new() };
        var subscribe = Kit.SecondButton("", out _, MainRect).With(out window.m_mainButton).Priced();
        // The spinner goes beside the label and not into it, since the label is switched off while
        // the spinner shows. The line above has to run first, as it sets m_mainButton.
        window.m_mainButton.m_buttonText!.Node.Parent!.Add(window.m_loadingImage = Kit.Spinner(84, Kit.CardColor));
        return Page(window, "pass", "subscription.offer",
            new Node("Notice", active: false, rect: UiRect.Box(900, 120, 0, -170, Anchor.Top))
            {
                window.m_notificationWidget, new Shape { Color = Kit.Ink, Corners = 44 }, Kit.Text("", 42, out window.m_notificationWidget.m_text, color: Kit.CardColor).OneLine(),
            },
            Kit.Text("", 34, out window.m_paymentText, color: Kit.SoftInk, rect: UiRect.Row(150, 680, 0, left: 140, right: 140)),
            subscribe,
            ShopKit.NotNow(out window.m_closeButton, UiRect.Box(780, 90, 0, 340, Anchor.Bottom)),
            Kit.TextButton("shop.restore", out _, UiRect.Box(780, 90, 0, 240, Anchor.Bottom)).With(out window.m_restoreButton),
            Kit.TextButton("settings.privacy", out _, UiRect.Box(500, 110, -255, 100, Anchor.Bottom)).With(out window.m_privacyPolicyButton),
            Kit.TextButton("settings.terms", out _, UiRect.Box(500, 110, 255, 100, Anchor.Bottom)).With(out window.m_termOfUseButton));
    }

    /// <summary>
    /// Builds the node that carries the window, with the page's own parts after the common ones.
    /// The term serves as node name, title and stem of the text: "subscription.quiet" takes its
    /// words from "subscription.quiet.words".
    /// </summary>
    static T Page<T>(T window, string picture, string term, params IEnumerable<Node> parts) where T : SubscriptionWindowBase
    {
        var preview = ShopKit.Picture(picture, UiRect.Box(340, 340));
        preview.Add(new SubscriptionPreview());
        // The node needs no variable, because Build reaches it through the window's Node. It is
        // inactive until the window's Show.
        _ = new Node(term, active: false, rect: UiRect.Fill())
        {
            window,
            (window.m_canvasGroup = new CanvasGroup()),
            Kit.Box(UiRect.Box(520, 520, 0, -360, Anchor.Top), Kit.CardColor, Corners.Round, preview),
            Kit.Title(term, UiRect.Row(110, -980, left: 80, right: 80), 76),
            Kit.Text($"{term}.words", 44, color: Kit.SoftInk, rect: UiRect.Row(260, -1110, left: 140, right: 140)),
            parts,
        };
        return window;
    }
}
