/*
 * Puts one generated text of 4000 numbered entries into four scrolling views. They differ in size,
 * in the edge they open at, in wrapping and in font size, while View builds them all alike. The
 * text is made once, in a static field, and shared by the four.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class LongTextsPage : UiComponent;

/// <summary>Texts of thousands of lines that can be scrolled: opened at the start and at the end, one without wrapping, and one too small to be read.</summary>
sealed class LongTextsTemplate : Template<LongTextsPage>
{
    static readonly string[] s_words =
        ["the", "harbour", "was", "quiet", "until", "evening", "boats", "came", "in", "with", "nets", "full", "of", "silver", "and", "old", "songs"];

    /// <summary>
    /// Entry i has 3 + (i * 7) % 23 words, so 3 to 25, picked in steps of 5 through the 17 words.
    /// Entry 1 has 10 and begins with words 14, 2 and 7: "and was came". No randomness is involved,
    /// so the picture is the same on each run. Every tenth entry ends in an extra line break, which
    /// leaves a blank line.
    /// </summary>
    static readonly string s_log = string.Join('\n', Enumerable.Range(1, 4000).Select(static i =>
        $"<b>{i}</b> {string.Join(' ', Enumerable.Range(0, 3 + i * 7 % 23).Select(n => s_words[(i * 31 + n * 5) % s_words.Length]))}."
        + (i % 10 == 0 ? "\n" : "")));

    protected override Node Build(LongTextsPage page) => new("Long texts", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.CardColor },
        View(40, -40, 480, 1000, 30, GlyphoraDocumentView.StartEdge.Top),
        View(560, -40, 480, 1000, 30, GlyphoraDocumentView.StartEdge.Bottom),
        View(40, -1080, 1000, 400, 30, GlyphoraDocumentView.StartEdge.Top, wraps: false),
        View(40, -1520, 1000, 360, 3, GlyphoraDocumentView.StartEdge.Top),
    };

    static Node View(float x, float y, float width, float height, float size, GlyphoraDocumentView.StartEdge start, bool wraps = true)
    {
        var text = new Glyphora { Text = s_log, FontSize = size, Font = Kit.Font(FontWeight.Regular), Color = Kit.Ink, WordWrap = wraps };
        // Without this style the b tags around the entry numbers would have no modifier to make
        // them bold.
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        // One rect serves both the scrollbar and the Handle node below, so the bar steers the
        // shape that is drawn.
        var handle = UiRect.Fill();
        var bar = new Scrollbar { Direction = BarDirection.BottomToTop, Handle = handle };
        return new("View", rect: UiRect.Box(width, height, x, y, Anchor.TopLeft))
        {
            new Shape { Color = Color.White },
            new GlyphoraDocumentView { StartAt = start, VerticalScrollbar = bar },
            new Node("Text", rect: UiRect.Fill()) { text },
            new Node("Bar", rect: new() { AnchorMin = new(1, 0), AnchorMax = new(1, 1), Pivot = new(1, 0.5f), SizeDelta = new(10, 0) })
            {
                bar,
                new Node("Handle", rect: handle) { new Shape { Color = Kit.Teal, Corners = Corners.Round } },
            },
        };
    }
}
