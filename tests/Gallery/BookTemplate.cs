/*
 * Lays out a grid of page turns and, below it, a grid of cut pictures, all built from small nodes
 * that are scaled down. The tree is only assembled in Build; the calls that lift a page or cut a
 * picture wait for OnStart of the helper components Lifted and Cut.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Gallery;

sealed class BookPage : UiComponent;

/// <summary>A page at nine moments of its turn; below it, the ways in which the picture of a chapter is cut, upright and turned.</summary>
sealed class BookTemplate : Template<BookPage>
{
    /// <summary>
    /// Both grids have three columns, 345 apart. Turn 4 is the middle one, at 4.5 / 9 = 0.5, placed
    /// at 405, 530. Piece 3 has root number 2 and angle 90, at 60, 1865.
    /// </summary>
    protected override Node Build(BookPage page) => new("Book", rect: UiRect.Fill())
    {
        page,
        Enumerable.Range(0, 9).Select(i => Turning((i + 0.5f) / 9, 60 + i % 3 * 345, 60 + i / 3 * 470)),
        Enumerable.Range(0, 6).Select(i => Pieces(new() { PuzzleRootNumber = i / 2 + 1, AngleOfRotation = i % 2 * 90 }, 60 + i % 3 * 345, 1520 + i / 3 * 345)),
    };

    static Node Turning(float turned, float x, float y)
    {
        var (curl, upper) = (new PageCurl(), Page("Chapter 1"));
        // At 0.33 the box is about 284 by 401, which fits the grid's steps of 345 and 470. The y
        // is negated because callers count downwards.
        return new Node("Turning", rect: UiRect.Box(862, 1214, x, -y, Anchor.TopLeft))
        {
            Page("Chapter 2"), upper, new Node("Leaf", rect: BookPageTemplate.Page) { curl, new Lifted(curl, upper, turned) },
        }.Scaled(0.33f);
    }

    static Node Page(string title) => new("Page", rect: BookPageTemplate.Page)
    {
        new Shape { Color = Kit.CardColor, Corners = new(6, 30, 30, 6) },
        Kit.Text(title, 80, rect: UiRect.Row(100, -60)),
        Picture(),
    };

    static Node Picture() => new("Picture", rect: UiRect.Box(740, 740)) { new Shape { Sprite = Resources.Load<Sprite>("book-sample"), Corners = 28 } };

    static Node Pieces(BookPageSettingsData settings, float x, float y)
    {
        var pieces = new BookPuzzleImageController();
        return new Node("Pieces", rect: UiRect.Box(740, 740, x, -y, Anchor.TopLeft))
        {
            Picture(), new Node("Cut", rect: UiRect.Fill()) { pieces, new Cut(pieces, settings) },
        }.Scaled(0.4f);
    }

    sealed class Lifted(PageCurl curl, Node page, float turned) : UiComponent
    {
        protected override void OnStart() => curl.Lift(page.Rect!, turned);
    }

    sealed class Cut(BookPuzzleImageController pieces, BookPageSettingsData settings) : UiComponent
    {
        protected override void OnStart()
        {
            // Six marks at 1/6, 2/6 and so on up to 1, so the progress of 1 set next reaches the
            // last. The f keeps the division from rounding down to 0.
            pieces.Init([.. Enumerable.Range(1, 6).Select(level => new PositionMarkData { Position = level / 6f, Value = level })], settings);
            pieces.SetProgress(1);
        }
    }
}

file static class NodeScale
{
    /// <summary>
    /// Returns the same node, so it can be chained after an initializer.
    /// </summary>
    public static Node Scaled(this Node node, float scale)
    {
        node.LocalScale = new(scale);
        return node;
    }
}
