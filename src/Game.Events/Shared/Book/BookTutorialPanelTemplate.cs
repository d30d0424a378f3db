/*
 * Builds the tutorial popup of a picture book: a title, a row of cards to page through, a main
 * button and a closing cross. Build first makes the popup, whose helpers fill the panel's own
 * fields, and then adds the cards: those from FirstCards, one that shows the pieces, and one on
 * keeping the picture. A derived template changes only the leading cards, by overriding
 * FirstCards.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

abstract class BookTutorialPanelTemplate<T> : Template<T> where T : ThematicsEventTutorialPanel, new()
{
    protected override Node Build(T panel)
    {
        var root = Kit.Popup(panel,
            Kit.Title("event.how"),
            EventKit.Pages(new(780, 640), out panel.m_pages),
            Kit.MainButton("win.next", out _).With(out panel.m_continueButton),
            EventKit.CloseCross(out panel.m_closeButton));
        root.Add(panel.m_tutorialStepEventAnalytics = new() { m_tutorialType = ThematicsEventTutorialPanel.TutorialType });

        // The widget comes before its picture, since Harbour needs its pieces to lay over the
        // sample, and the finished node is then handed back to it as the root.
        var reveal = new ThematicsEventTutorialRevealAnimationWidget { m_pieces = new() };
        reveal.m_pictureRoot = Harbour(UiRect.Box(340, 340), new Node("Pieces", rect: UiRect.Fill()) { reveal.m_pieces });
        foreach (var (text, picture) in FirstCards()) Card(new(), text, picture);
        Card(reveal, "book.how_pieces", reveal.m_pictureRoot);
        Card(new() { m_applyWidgetText = "event.got_it" }, "book.how_keep", Harbour(UiRect.Box(340, 340),
            Kit.Box(UiRect.Box(110, 110, 30, -20, Anchor.BottomRight), Kit.Teal, Corners.Round, Kit.Icon("check", UiRect.Box(64, 64), Color.White))));
        return root.AboveEventPanels(panel);

        void Card(ThematicsEventInfoPageWidget card, string text, Node picture)
        {
            // Widget and page are added together, so that a number means the same card in both
            // lists. Kit.Popup must have run by now, as it is there that m_pages is set.
            panel.m_pageWidgets = [.. panel.m_pageWidgets, card];
            var words = Kit.Text(text, 42, color: Kit.SoftInk, rect: UiRect.Row(200, 0, 0, left: 20, right: 20)).WithEvenLines();
            panel.m_pages.AddPage(new("Card", rect: UiRect.Fill()) { card, EventKit.Stage(UiRect.Row(420), picture), words });
        }
    }

    /// <summary>Those that tell how to come by the levels.</summary>
    protected virtual (string Text, Node Picture)[] FirstCards() => [("book.how_levels", EventKit.Word("P GE"))];

    static Node Harbour(UiRect rect, Node over) => new("Picture", rect: rect)
    {
        new Shape { Sprite = Resources.Load<Sprite>("book-sample"), Corners = 28, RaycastTarget = false },
        over,
    };
}
