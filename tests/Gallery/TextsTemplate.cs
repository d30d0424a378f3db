/*
 * Lays out six groups of text samples at fixed places on one page. Build joins the groups; each
 * yields nodes made by Line, or by Boxed where the edge of the text's area matters, and At turns
 * distances from the upper left corner into a rect. No layout keeps the groups apart, so a change
 * of size in one must be checked against the places of the next.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class TextsPage : UiComponent;

/// <summary>Texts in all sizes and alignments, wrapped and fitted, with the tags that the game uses.</summary>
sealed class TextsTemplate : Template<TextsPage>
{
    const string Quote = "Every clock in the harbour is wrong, and still the boats come home on time.";

    /// <summary>
    /// The sizes add up to 594. At 1.4 times that height and from 20 on, the lines end at about
    /// 852, just above the alignments at 880, so another size needs room made below.
    /// </summary>
    static readonly float[] s_sizes = [8, 12, 16, 20, 26, 34, 44, 58, 76, 100, 200];

    protected override Node Build(TextsPage page) => new("Texts", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.CardColor },
        Sizes(),
        KitStyles(),
        Alignments(),
        Wrapped(),
        Fitted(),
        Tagged(),
    };

    static IEnumerable<Node> Sizes()
    {
        var y = 20f;
        foreach (var size in s_sizes)
        {
            var height = size * 1.4f;
            // The words get fewer as the size grows, to stay within the width. The last is the
            // shortest, since KitStyles puts its samples to the right of it.
            yield return Line(size < 70 ? $"{size:0}  The Lighthouse Keeper waves" : size < 200 ? $"{size:0}  Keeper waves" : "Rag £8", size, 40, y, 1000, height);
            y += height;
        }
    }

    static IEnumerable<Node> KitStyles()
    {
        // Starts at 570, beside the line of size 200, which begins at about 572 and is 280 high.
        yield return Kit.Title("A title", At(720, 570, 320, 90));
        yield return Kit.Text("and a few words", 38, color: Kit.SoftInk, rect: At(720, 660, 320, 56));
        yield return Kit.MainButton(At(720, 730, 320, 120), out _, Kit.ButtonText("A button"));
    }

    static IEnumerable<Node> Alignments()
    {
        foreach (var vertical in Enum.GetValues<VerticalAlignment>())
            foreach (var horizontal in Enum.GetValues<HorizontalAlignment>())
                yield return Boxed($"{horizontal}\n{vertical}, as wide as it gets", 20, 40 + 168 * (int)horizontal, 880 + 130 * (int)vertical, 160, 122, text =>
                {
                    text.HorizontalAlignment = horizontal;
                    text.VerticalAlignment = vertical;
                });
    }

    static IEnumerable<Node> Wrapped()
    {
        yield return Boxed(Quote, 34, 40, 1290, 320, 290);
        yield return Boxed(Quote, 34, 380, 1290, 660, 140, text => text.HorizontalAlignment = HorizontalAlignment.Justify);
        // Without wrapping, the quote stays on one line, whatever the width of its box.
        yield return Boxed(Quote, 34, 380, 1440, 660, 60, text => text.WordWrap = false);
        // Three cases in a narrow box: a hyphen where a line may end, a no-break space where it
        // may not, and a word too long for what is left of a line.
        yield return Boxed("Quotation-marks and unbreakable\u00A0spaces, a pneumonoultramicroscopicsilicovolcanoconiosis.", 24, 380, 1510, 300, 140);
        yield return Boxed("Padding on all sides, 30 and 10", 24, 700, 1510, 340, 140, text => text.Padding = Edges.All(30) with { Top = 10 });
    }

    static IEnumerable<Node> Fitted()
    {
        (float X, float Width)[] boxes = [(40, 480), (540, 300), (860, 180)];
        // The same quote in three widths and one height, so the fitted size has to differ. The
        // boxes stand 20 apart and end at 1040, like the rest of the page.
        foreach (var (x, width) in boxes)
            yield return Boxed(Quote, 34, x, 1680, width, 200, text =>
            {
                text.AutoSize = true;
                text.VerticalAlignment = VerticalAlignment.Middle;
            });
    }

    static IEnumerable<Node> Tagged()
    {
        yield return Boxed(
            "Tags make words <b>bold</b>, <i>italic</i>, <b><i>both</i></b>, <color=#D8574A>coral</color>, "
            + "<size=150%>large</size>, <size=60%>small</size> or <alpha=40%>faint</alpha>.",
            40, 40, 1895, 1000, 150, text =>
            {
                // Without these styles the tags would have no modifiers behind them; Line
                // registers none by itself.
                AddTags(text);
                text.VerticalAlignment = VerticalAlignment.Middle;
            });
        yield return Line("<color=#6E5A9E>Plum</color> <b>titles</b> on top", 64, 40, 2050, 1000, 90, text =>
        {
            AddTags(text);
            // Takes the place of the regular font that Line has set before this runs.
            text.Font = Kit.Font(FontWeight.ExtraBold);
        });
        // Both texts fill the same area, one set left and one right, so they need to be short
        // enough not to meet.
        yield return new Node("Dark", rect: At(40, 2160, 1000, 130))
        {
            new Shape { Color = Kit.Ink, Corners = 24 },
            Kit.Text("Light on dark", 56, FontWeight.Bold, Color.White, UiRect.Fill(30, 0, 30, 0), alignment: HorizontalAlignment.Left),
            Kit.Text("half there", 56, FontWeight.Bold, Color.White.WithAlpha(0.5f), UiRect.Fill(30, 0, 30, 0), alignment: HorizontalAlignment.Right),
        };
    }

    static void AddTags(Glyphora text)
    {
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.Styles.Add(Style.Tag(new ItalicModifier(), "i"));
        text.Styles.Add(Style.Tag(new ColorModifier(), "color"));
        text.Styles.Add(Style.Tag(new SizeModifier(), "size"));
        text.Styles.Add(Style.Tag(new AlphaModifier(), "alpha"));
    }

    static Node Boxed(string content, float size, float x, float y, float width, float height, Action<Glyphora>? setUp = null)
    {
        var node = Line(content, size, x, y, width, height, setUp);
        // A clear shape with a border, to show where the text's area ends. It takes no pointer
        // hits, as it covers the whole text.
        node.Add(new Node("Edge", rect: UiRect.Fill()) { new Shape { Color = Color.Clear, BorderWidth = 2, BorderColor = Kit.Sky, RaycastTarget = false } });
        return node;
    }

    static Node Line(string content, float size, float x, float y, float width, float height, Action<Glyphora>? setUp = null)
    {
        var text = new Glyphora { Text = content, FontSize = size, Font = Kit.Font(FontWeight.Regular), Color = Kit.Ink };
        // Runs after the defaults, so it can replace any of them, and before the text joins its
        // node.
        setUp?.Invoke(text);
        return new Node("Text", rect: At(x, y, width, height)) { text };
    }

    /// <summary>From the upper left corner of the page.</summary>
    static UiRect At(float x, float y, float width, float height) => UiRect.Box(width, height, x, -y, Anchor.TopLeft);
}
