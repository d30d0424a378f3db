using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

sealed class TutorialCardsPanelTemplate : Template<TutorialCardsPanel>
{
    /// <summary>What a popup leaves between its edges.</summary>
    const float Width = 780, Height = 660;

    protected override Node Build(TutorialCardsPanel panel)
    {
        Node[] cards =
        [
            Card(0, "cards.numbers", Word(("S", 14, false), ("E", 5, false), ("", 5, true), ("", 11, true))),
            Card(1, "cards.same", Word(("S", 14, false), ("E", 5, true), ("E", 5, true), ("", 11, true))),
            Card(2, "", Crosses()),
            Card(3, "cards.keys", Keys()),
        ];
        panel.m_mistakesText = cards[2].FindBelow<Glyphora>(inactive: true)!;
        var root = Kit.Popup(panel,
            Kit.Title("cards.title"),
            Pages(panel, cards),
            PageDots.Build(UiRect.Box(100, 30), panel.paginator = new(), size: 20, step: 44),
            Kit.MainButton("win.next", out _).With(out panel.continueButton),
            Kit.TextButton("common.close", out var close).With(out panel.closeButton));
        close.Node.Add(new BackKey(close));
        // Only now: Enter presses the first button that a popup is built with.
        panel.paginator.AddPages(cards.Length);
        panel.allButtons = [panel.continueButton, panel.closeButton];
        return root;
    }

    static Node Pages(TutorialCardsPanel panel, Node[] cards)
    {
        var content = panel.m_content = new UiRect { AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = Anchor.Left, SizeDelta = new(Width * cards.Length, 0) };
        var scroll = new ScrollRect { IsHorizontal = true, IsVertical = false, Content = content, HasInertia = false };
        panel.scrollSnap = new() { m_scrollRect = scroll, m_pagesCount = cards.Length };
        return new("Cards", rect: UiRect.Box(Width, Height)) { new TouchArea(), new RectMask(), scroll, panel.scrollSnap, new Node("Content", rect: content) { cards } };
    }

    /// <summary>The first cards: whoever opens the rules on a board asks what lies there.</summary>
    public static void PutInFront(TutorialCardsPanel panel, IReadOnlyList<BoardRule> rules)
    {
        var (content, count) = (panel.m_content, panel.scrollSnap.m_pagesCount += rules.Count);
        panel.paginator.AddPages(rules.Count);
        foreach (var (index, rule) in rules.Index())
        {
            var picture = Word(("S", 14, false), ("", 5, true), ("", 11, false));
            picture.Add(rule.Sign());
            var card = Card(index, rule.Text, picture);
            content.Node.Add(card);
            card.SiblingIndex = index;
        }
        foreach (var (index, card) in content.Node.Children.Index()) card.Rect!.AnchoredPosition = new(Width * index, 0);
        content.SizeDelta = new(Width * count, 0);
    }

    static Node Card(int index, string text, Node picture)
    {
        var note = Kit.Text(text, 42, out var label, color: Kit.SoftInk, rect: UiRect.Row(300, 0, 0, left: 20, right: 20)).WithEvenLines();
        label.VerticalAlignment = VerticalAlignment.Top;
        return new("Card", rect: new UiRect
        {
            AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = Anchor.Left, SizeDelta = new(Width, 0), AnchoredPosition = new(Width * index, 0),
        })
        {
            new Node("Picture", rect: UiRect.Row(350))
            {
                new Shape { Color = Kit.PaleSky, Corners = 40, RaycastTarget = false },
                picture,
            },
            note,
        };
    }

    /// <summary>A few cells of a board. Those that the card is about are marked.</summary>
    static Node Word(params (string Letter, int Number, bool IsMarked)[] cells) => new("Word", rect: UiRect.Fill())
    {
        cells.Select((cell, i) => new Node("Cell", rect: UiRect.Box(132, 250, (i - (cells.Length - 1) / 2f) * 152))
        {
            new Shape { Color = cell.IsMarked && cell.Number == 5 ? Kit.Sky : Kit.CardColor, Corners = 26, RaycastTarget = false },
            Kit.Text(cell.Letter, 100, FontWeight.Bold, cell.IsMarked ? Kit.TealEdge : Kit.Ink, UiRect.Box(132, 140, 0, 40)),
            Kit.Box(UiRect.Box(92, 8, 0, -42), Kit.Ink.WithAlpha(0.3f), Corners.Round),
            Kit.Text($"{cell.Number}", 48, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(132, 60, 0, -84)),
        }),
    };

    /// <summary>The keys that do more than write, as they lie on a keyboard.</summary>
    static Node Keys()
    {
        return new("Keys", rect: UiRect.Fill())
        {
            Key(110, -297, 66, Kit.Text("F1", 46, FontWeight.Bold, Kit.Teal, UiRect.Fill())),
            Key(110, -171, 66, Kit.Text("F2", 46, FontWeight.Bold, Kit.Teal, UiRect.Fill())),
            Kit.Icon("question", UiRect.Box(64, 64, -297, -56), Kit.SoftInk),
            Kit.Icon("bulb", UiRect.Box(64, 64, -171, -56), Kit.Gold),
            Arrow(172, 66, 90), Arrow(46, -66, 180), Arrow(172, -66, -90), Arrow(298, -66, 0),
        };

        static Node Arrow(float x, float y, float angle)
        {
            var sign = Kit.Icon("chevron-right", UiRect.Box(52, 52), Kit.Teal);
            sign.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(angle));
            return Key(110, x, y, sign);
        }

        static Node Key(float width, float x, float y, Node sign) => new("Key", rect: UiRect.Box(width, 116, x, y))
        {
            new Shape { Color = Kit.CardColor, Corners = 24, EdgeColor = Kit.PaperEdge, EdgeHeight = 8, RaycastTarget = false }, sign,
        };
    }

    static Node Crosses() => new("Mistakes", rect: UiRect.Fill())
    {
        Enumerable.Range(0, 3).Select(i => new Node("Mistake", rect: UiRect.Box(170, 170, (i - 1) * 210))
        {
            new Shape { Color = i < 2 ? Kit.Coral : Kit.CardColor, Corners = Corners.Round, RaycastTarget = false },
            Kit.Icon("cross-bold", UiRect.Box(96, 96), i < 2 ? Color.White : Kit.PaperEdge),
        }),
    };
}
