/*
 * Draws the parts of the game's kit on one page, section by section, with fixed positions. Build
 * gives each heading its height, and the methods beneath it yield nodes whose own coordinates must
 * suit that heading. At turns page coordinates, counted from the upper left, into boxes that pivot
 * on their centre. The smaller helpers, Letter, Number, Disc and CellLine, take a centre instead
 * and work out the corner for At.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class KitPage : UiComponent;

/// <summary>Everything of the kit on one page.</summary>
sealed class KitTemplate : Template<KitPage>
{
    /// <summary>
    /// Captions for the upper row of cells, one for each of the six columns in the loop of Cells,
    /// which draws the matching state by index.
    /// </summary>
    static readonly string[] s_states = ["empty", "selected", "same\nnumber", "just typed", "right", "solved\neverywhere"];
    /// <summary>
    /// Captions for the lower row, by the same index. Their marks are placed one by one after the
    /// loop, so a change of order here needs one there.
    /// </summary>
    static readonly string[] s_locks = ["wrong:\nshakes, fades", "locked", "sticker", "fog", "moving blot", "bomb, 7\nmoves"];

    protected override Node Build(KitPage page) => new("Kit", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.Paper },
        Heading("Cells", 66),
        Cells(),
        Heading("Over words: crystal curtain, word plate  ·  above the\nboard: cipher sheet", 724),
        Plates(),
        Heading("Keys", 1206),
        Keys(),
        Heading("Buttons, switches, progress", 1504),
        Controls(),
        Heading("Colours", 2092),
        Colors(),
    };

    /// <summary>
    /// The three coloured backgrounds are yielded first, so the letters and lines that follow come
    /// after them in the page's children.
    /// </summary>
    static IEnumerable<Node> Cells()
    {
        yield return Cell(292, 116, Kit.Sky, Kit.Teal);
        yield return Cell(458, 116, Kit.PaleSky);
        yield return Cell(126, 408, Color.Hex("F9E1DC"));
        for (var i = 0; i < 6; i++)
        {
            // Column centres are 126, 292, 458, 624, 790 and 956. The backgrounds above and the
            // marks below use these numbers directly and must move with them.
            var x = 126 + i * 166;
            yield return CellLine(x, 220);
            // The last column, solved everywhere, has no number; the first differs, as it isn't
            // part of the selected number's group.
            if (i < 5) yield return Number(i == 0 ? "18" : "16", x, 256);
            // Letters stand in the last three columns only, and the one just typed is teal.
            if (i > 2) yield return Letter("P", x, 172, i == 3 ? Kit.Teal : Kit.Ink);
            yield return Caption(s_states[i], x, 296);
            // The line is fainter in the locked column, where the lock's disc lies over the cell.
            yield return CellLine(x, 512, i == 1 ? 0.1f : 0.3f);
            yield return Caption(s_locks[i], x, 588);
        }
        yield return Letter("K", 126, 464, Kit.Coral);
        yield return Number("16", 126, 548);
        yield return Disc(292, 470, 72, Kit.Plum, Color.Hex("B6ABD8"), 6, Kit.Icon("lock", UiRect.Box(40, 40), Color.White));
        // The marks are centred on their columns through their left edges: 422 + 72 / 2 = 458
        // here, then 576 + 48 = 624 and 756 + 34 = 790.
        yield return Turned(Kit.Plate(At(422, 522, 72, 50), Color.Hex("F0C766"), Kit.Ink.WithAlpha(0.15f), 4, 10), 5);
        yield return Kit.Box(At(576, 524, 96, 52), Color.Hex("D6E2DE"), Corners.Round);
        yield return Kit.Box(At(756, 522, 68, 56), Kit.Blue, new Corners(30, 26, 28, 24));
        yield return Disc(956, 464, 80, Kit.Ink, children: Kit.Text("7", 40, FontWeight.ExtraBold, Color.White));
        // The wide, faint disc goes beneath the small, full one and makes a glow around it.
        yield return Disc(981, 419, 34, Kit.Gold.WithAlpha(0.35f));
        yield return Disc(981, 419, 22, Kit.Gold);
    }

    static IEnumerable<Node> Plates()
    {
        // A square of 64 on its corner is about 90.5 wide, so steps of 98 leave a small gap
        // between crystals. The first is gold, the others faint white.
        yield return Kit.Plate(At(50, 818, 430, 172), Kit.Plum, Kit.PlumEdge, children:
            Enumerable.Range(0, 3).Select(i => Turned(new Node("Crystal", rect: UiRect.Box(64, 64, (i - 1) * 98))
            {
                new Shape
                {
                    Color = i == 0 ? Kit.Gold : Color.White.WithAlpha(0.18f), Corners = 12, BorderWidth = 6,
                    BorderColor = i == 0 ? Color.Hex("EFC77B") : Color.White.WithAlpha(0.35f),
                },
            }, 45)));
        yield return Kit.Plate(At(540, 848, 330, 112), Kit.Blue, Kit.BlueEdge, corner: 28, children: Kit.Text("3", 64, FontWeight.ExtraBold, Color.White));
        yield return Kit.Plate(At(50, 1030, 440, 110), Kit.CardColor, Kit.PaperEdge, corner: 24, children: Kit.Text("12 = E   7 = R   21 = S", 38, FontWeight.Bold));
    }

    static IEnumerable<Node> Keys()
    {
        yield return Key("R", 78, Kit.CardColor, Kit.PaperEdge, Kit.Ink);
        yield return Key("A", 258, Kit.CardColor, Kit.PaperEdge, Kit.Teal);
        yield return Key("E", 438, Color.Hex("EFE8DA"), Color.Clear, Color.Hex("BFB29B"));
        // The pressed key is larger, 114 by 164, yet keeps the spacing: its centre is 608 + 57 =
        // 665, 180 after the one before, and that is where its caption stands.
        yield return Kit.Plate(At(608, 1230, 114, 164), Kit.Sky, Color.Hex("9DBDB6"), 6, 24, Kit.Text("R", 64, FontWeight.SemiBold));
        yield return Caption("free", 125, 1404);
        yield return Caption("on the board", 305, 1404);
        yield return Caption("used up", 485, 1404);
        yield return Caption("pressed", 665, 1404);

        static Node Key(string letter, float x, Color color, Color edge, Color ink) =>
            Kit.Plate(At(x, 1256, 94, 136), color, edge, 6, children: Kit.Text(letter, 50, FontWeight.SemiBold, ink));
    }

    static IEnumerable<Node> Controls()
    {
        yield return Kit.MainButton(At(50, 1554, 450, 140), out _, Kit.ButtonText("Next"));
        yield return Kit.SecondButton(At(540, 1554, 450, 140), out _, Kit.ButtonText("Read a notice"));
        yield return Kit.PlainButton(At(50, 1734, 450, 140), out _, Kit.ButtonText("Start again", Kit.Teal));
        yield return Kit.MainButton(At(540, 1734, 450, 140), out var idle, Kit.ButtonText("Not yet"));
        // The button has already been yielded, so this runs when the next node is asked for. The
        // same holds for the switch and the progress bar below: the nodes must be run through to
        // the end for these states to be set.
        idle.IsInteractable = false;

        yield return Kit.Switch(At(50, 1930, 150, 84), out var on);
        on.SetWithoutNotice(true);
        yield return Kit.Switch(At(250, 1930, 150, 84), out _);
        yield return Kit.Progress(At(450, 1958, 370, 26), out var progress);
        progress.Value = 0.59f;
        yield return Kit.Pill(At(870, 1924, 160, 96),
            Kit.Icon("heart", UiRect.Box(48, 48, -18), Kit.Coral), Kit.Text("5", 40, FontWeight.Bold, rect: UiRect.Box(40, 60, 34)));
    }

    static IEnumerable<Node> Colors()
    {
        (Color Color, string Name)[] colors =
        [
            (Kit.Paper, "paper"), (Kit.CardColor, "card"), (Kit.Ink, "ink"), (Kit.SoftInk, "ink soft"),
            (Kit.Teal, "teal"), (Kit.Gold, "gold"), (Kit.Coral, "coral"), (Kit.Plum, "plum"),
        ];
        for (var i = 0; i < colors.Length; i++)
        {
            var (color, name) = colors[i];
            // The hex label is worked out from the colour in use, so it follows a change in the
            // kit, while the names in the list are typed by hand.
            var bytes = (Color32)color;
            yield return new Node("Colour", rect: At(50 + i * 124, 2142, 110, 110))
            {
                new Shape { Color = color, Corners = 28, BorderWidth = 2, BorderColor = Kit.Ink.WithAlpha(0.12f) },
            };
            // The label is 126 wide against 110 for the swatch and starts 8 further left, so both
            // share a centre: 42 + 63 = 50 + 55.
            yield return Kit.Text(name, 22, FontWeight.Bold, rect: At(42 + i * 124, 2262, 126, 30));
            yield return Kit.Text($"#{bytes.R:X2}{bytes.G:X2}{bytes.B:X2}", 20, color: Kit.SoftInk, rect: At(42 + i * 124, 2290, 126, 28));
        }
    }

    static Node Heading(string text, float y)
    {
        var heading = Kit.Text(text, 34, out var label, FontWeight.ExtraBold, rect: At(50, y - 24, 980, 100), alignment: HorizontalAlignment.Left);
        // Text hangs from the top of a box 100 high, so a heading of two lines grows downwards and
        // its first line stays at the same height.
        label.VerticalAlignment = VerticalAlignment.Top;
        return heading;
    }

    /// <summary>
    /// Here x is the centre of the column but y is the top, so captions of one and two lines begin
    /// at the same height.
    /// </summary>
    static Node Caption(string text, float x, float y)
    {
        var caption = Kit.Text(text, 25, out var label, color: Kit.SoftInk, rect: At(x - 90, y, 180, 80));
        label.VerticalAlignment = VerticalAlignment.Top;
        return caption;
    }

    static Node Letter(string letter, float x, float y, Color color) => Kit.Text(letter, 76, FontWeight.Bold, color, At(x - 42, y - 60, 84, 120));

    static Node Number(string number, float x, float y) => Kit.Text(number, 38, FontWeight.SemiBold, Kit.SoftInk, At(x - 42, y - 30, 84, 60));

    /// <summary>
    /// As with captions, x is the centre and y the top. Without a border colour the width is 0 and
    /// no border is drawn.
    /// </summary>
    static Node Cell(float x, float y, Color color, Color? border = null) => new("Cell", rect: At(x - 42, y, 84, 172))
    {
        new Shape { Color = color, Corners = 18, BorderWidth = border is null ? 0 : 5, BorderColor = border ?? default },
    };

    static Node CellLine(float x, float y, float alpha = 0.3f) => Kit.Box(At(x - 30, y - 4, 60, 8), Kit.Ink.WithAlpha(alpha), Corners.Round);

    static Node Disc(float x, float y, float size, Color color, Color border = default, float width = 0, params IEnumerable<Node> children) =>
        new("Disc", rect: At(x - size / 2, y - size / 2, size, size))
        {
            new Shape { Color = color, Corners = Corners.Round, BorderWidth = width, BorderColor = border },
            children,
        };

    /// <summary>
    /// Turns the given node itself and returns it for use in a yield. Nodes placed by At turn about
    /// their middle and so keep their place.
    /// </summary>
    static Node Turned(Node node, float degrees)
    {
        node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));
        return node;
    }

    /// <summary>From the upper left corner of the page, to the right and down.</summary>
    static UiRect At(float x, float y, float width, float height) => UiRect.Box(width, height, x + width / 2, -y - height / 2, Anchor.TopLeft, Anchor.Center);
}
