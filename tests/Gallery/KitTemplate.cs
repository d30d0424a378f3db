using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class KitPage : UiComponent;

/// <summary>Everything of the kit on one page.</summary>
sealed class KitTemplate : Template<KitPage>
{
    protected override Node Build(KitPage page) => new("Kit", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.Paper },
        Cells(),
        Plates(),
        Keys(),
        Controls(),
        Colors(),
    };

    static IEnumerable<Node> Cells()
    {
        yield return CellLine(126, 220);
        yield return Cell(292, 116, Kit.Sky, Kit.Teal);
        yield return CellLine(292, 220);
        yield return Cell(458, 116, Kit.PaleSky);
        yield return CellLine(458, 220);
        for (var x = 624; x <= 956; x += 166) yield return CellLine(x, 220);

        yield return Cell(126, 408, Color.Hex("F9E1DC"));
        for (var x = 126; x <= 956; x += 166) yield return CellLine(x, 512, x == 292 ? 0.1f : 0.3f);
        yield return Disc(292, 470, 72, Kit.Plum, Color.Hex("B6ABD8"), 6);
        yield return Kit.Plate(At(422, 522, 72, 50), Color.Hex("F0C766"), Kit.Ink.WithAlpha(0.15f), 4, 10).Turned(5);
        yield return Kit.Box(At(576, 524, 96, 52), Color.Hex("D6E2DD"), Corners.Round);
        yield return Kit.Box(At(756, 522, 68, 56), Kit.Blue, new Corners(30, 26, 28, 24));
        yield return Disc(956, 464, 80, Kit.Ink);
        yield return Disc(981, 419, 34, Kit.Gold.WithAlpha(0.35f));
        yield return Disc(981, 419, 22, Kit.Gold);
    }

    static IEnumerable<Node> Plates()
    {
        yield return Kit.Plate(At(50, 818, 430, 172), Kit.Plum, Kit.PlumEdge, children:
            Enumerable.Range(0, 3).Select(i => new Node("Crystal", rect: UiRect.Box(64, 64, (i - 1) * 98))
            {
                new Shape
                {
                    Color = i == 0 ? Kit.Gold : Color.White.WithAlpha(0.18f), Corners = 12, BorderWidth = 6,
                    BorderColor = i == 0 ? Color.Hex("EFC77B") : Color.White.WithAlpha(0.45f),
                },
            }.Turned(45)));
        yield return Kit.Plate(At(540, 848, 330, 112), Kit.Blue, Kit.BlueEdge, corner: 28);
        yield return Kit.Plate(At(50, 1030, 440, 110), Kit.CardColor, Kit.PaperEdge, corner: 24);
    }

    static IEnumerable<Node> Keys()
    {
        yield return Kit.Plate(At(78, 1256, 94, 136), Kit.CardColor, Kit.PaperEdge, 6);
        yield return Kit.Plate(At(258, 1256, 94, 136), Kit.CardColor, Kit.PaperEdge, 6);
        yield return Kit.Plate(At(438, 1256, 94, 136), Color.Hex("EFE8DA"), Color.Clear, 0);
        yield return Kit.Plate(At(608, 1230, 114, 164), Kit.Sky, Color.Hex("9DBDB6"), 6, 24);
    }

    static IEnumerable<Node> Controls()
    {
        yield return Kit.MainButton(At(50, 1554, 450, 140), out _);
        yield return Kit.SecondButton(At(540, 1554, 450, 140), out _);
        yield return Kit.PlainButton(At(50, 1734, 450, 140), out _);
        yield return Kit.MainButton(At(540, 1734, 450, 140), out var idle);
        idle.IsInteractable = false;

        yield return Kit.Switch(At(50, 1930, 150, 84), out var on);
        on.SetWithoutNotice(true);
        yield return Kit.Switch(At(250, 1930, 150, 84), out _);
        yield return Kit.Progress(At(450, 1958, 370, 26), out var progress);
        progress.Value = 0.59f;
        yield return Kit.Pill(At(870, 1924, 160, 96));
    }

    static IEnumerable<Node> Colors()
    {
        Color[] colors = [Kit.Paper, Kit.CardColor, Kit.Ink, Kit.SoftInk, Kit.Teal, Kit.Gold, Kit.Coral, Kit.Plum];
        return colors.Select((color, i) => new Node("Colour", rect: At(50 + i * 124, 2142, 110, 110))
        {
            new Shape { Color = color, Corners = 28, BorderWidth = 2, BorderColor = Kit.Ink.WithAlpha(0.12f) },
        });
    }

    static Node Cell(float x, float y, Color color, Color? border = null) => new("Cell", rect: At(x - 42, y, 84, 172))
    {
        new Shape { Color = color, Corners = 18, BorderWidth = border is null ? 0 : 5, BorderColor = border ?? default },
    };

    static Node CellLine(float x, float y, float alpha = 0.3f) => Kit.Box(At(x - 30, y - 4, 60, 8), Kit.Ink.WithAlpha(alpha), Corners.Round);

    static Node Disc(float x, float y, float size, Color color, Color border = default, float width = 0) => new("Disc", rect: At(x - size / 2, y - size / 2, size, size))
    {
        new Shape { Color = color, Corners = Corners.Round, BorderWidth = width, BorderColor = border },
    };

    /// <summary>From the upper left corner of the page, to the right and down.</summary>
    static UiRect At(float x, float y, float width, float height) => UiRect.Box(width, height, x + width / 2, -y - height / 2, Anchor.TopLeft, Anchor.Center);
}

static class Turning
{
    public static Node Turned(this Node node, float degrees)
    {
        node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * MathF.PI / 180);
        return node;
    }
}
