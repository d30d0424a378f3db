/*
 * Builds the card of one quote and wires its portrait, texts, accents and share button into the
 * widget. The parts that need wiring by hand are made first, and the node at the end puts them in
 * their places.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

/// <summary>Fills a card: the one who speaks looks over its upper edge. The way to share stands below the buttons of the result.</summary>
sealed class QuoteItemTemplate : Template<QuoteItemWidget>
{
    /// <summary>
    /// BelowCard is measured from the card's bottom edge: a negative offset lies under it, as the
    /// line's 182 lies above it.
    /// </summary>
    const float PortraitSize = 260, BelowCard = -924;

    protected override Node Build(QuoteItemWidget item)
    {
        var mark = Kit.Icon("quote", UiRect.Box(104, 104, 66, -48, Anchor.TopLeft), Kit.Gold);
        var (line, share) = (new Shape { Color = Kit.Gold, Corners = Corners.Round, RaycastTarget = false }, new ShareButton());
        // The quote mark and the line are handed over together, so the widget can treat them as
        // one group; the icon's node must carry a Graphic for this.
        item.m_accents = [mark.GetComponent<Graphic>()!, line];
        // Placed below with its centre on the card's top edge, so 130 of its 260 stand out above
        // the card. The border has the card's colour.
        item.m_portrait = new Shape { Corners = Corners.Round, BorderWidth = 14, BorderColor = Kit.CardColor, RaycastTarget = false };
        var text = Kit.Text("", 60, out item.m_quoteText, FontWeight.SemiBold, rect: UiRect.Fill(100, 220, 100, 150)).SizedAsBoard("saying").WithEvenLines();
        var shareButton = Kit.TextButton("win.share", out share.m_button, UiRect.Box(560, 90, 0, BelowCard, Anchor.Bottom), Kit.TealEdge);
        // The share button is still a child of the card, through its place in the node below,
        // although it stands outside the card's rectangle.
        shareButton.Add(item.m_shareButton = share);
        return new("Saying", rect: UiRect.Fill())
        {
            item,
            (item.m_canvasGroup = new CanvasGroup()),
            new Node("Portrait", rect: UiRect.Box(PortraitSize, PortraitSize, 0, 0, Anchor.Top, Anchor.Center)) { item.m_portrait },
            mark,
            text,
            new Node("Line", rect: UiRect.Box(120, 6, 0, 182, Anchor.Bottom)) { line },
            Kit.Text("", 44, out item.m_authorNameText, FontWeight.Italic, Kit.SoftInk, UiRect.Row(60, 96, 0)).OneLine().SizedAsBoard("speaker"),
            Kit.Text("", 32, out item.m_authorInfoText, color: Kit.SoftInk, rect: UiRect.Row(44, 52, 0)).OneLine().SizedAsBoard("speaker_info"),
            shareButton,
        };
    }
}
