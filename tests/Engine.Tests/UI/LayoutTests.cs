/*
 * Checks how rows, columns, grids and size fitters place and size their children. A test builds a
 * small tree on its own canvas, lets layout run, and compares widths, heights and edges with
 * values worked out by hand. Wrapping stands in for text: its height depends on the width it was
 * given, and it counts how often it is measured.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Tests.UI;

public sealed class LayoutTests : IDisposable
{
    readonly TestCanvas m_canvas = new();

    public void Dispose() => m_canvas.Dispose();

    /// <summary>
    /// The children prefer 100 + 120 + 80 = 300. At 360 the spare 60 is split 2 to 1 into 40 and
    /// 20. At 240 the two flexible ones share 140, of which 80 is their least, so half of their
    /// room above it remains: 40 + 40 and 40 + 20. At 140 they are down to 40 each, and the first
    /// shrinks to 60.
    /// </summary>
    [Theory]
    [InlineData(300, "100 120 80")] // as preferred
    [InlineData(360, "100 160 100")] // spare room by flexibility
    [InlineData(240, "100 80 60")] // short of room, the flexible ones give way first, all alike
    [InlineData(140, "60 40 40")]
    [InlineData(90, "20 40 40")] // never below the least
    public void A_row_shares_its_width_out(float width, string expected)
    {
        var row = new Node(rect: UiRect.Box(width, 50))
        {
            new RowLayout { ControlsWidth = true },
            Item(new() { MinWidth = 20, PreferredWidth = 100 }),
            Item(new() { MinWidth = 40, PreferredWidth = 120, FlexibleWidth = 2 }),
            Item(new() { MinWidth = 40, PreferredWidth = 80, FlexibleWidth = 1 }),
        };
        m_canvas.Add(row);

        Assert.Equal(expected, string.Join(' ', row.Children.Select(c => c.Rect!.Width)));
        // The second child begins where the first ends, such as at -150 + 100 = -50 for a width of
        // 300.
        Assert.Equal(-width / 2 + row.Children[0].Rect!.Width, Left(row.Children[1]), 2);
    }

    [Fact]
    public void A_picture_takes_the_room_that_its_sprite_needs_as_it_is_shown()
    {
        var texture = new Picture(64, 64).ToTexture();
        var image = new Image(new(texture, border: Edges.All(5)));
        m_canvas.Add(new Node(rect: UiRect.Box(300, 50)) { new RowLayout { ControlsWidth = true }, new Node { image } });
        Assert.Equal(64, image.Rect.Width);
        image.Type = ImageType.Sliced;
        m_canvas.Step();
        // A sliced picture can shrink to its borders, 5 + 5, where a plain one asks for the full
        // 64.
        Assert.Equal(10, image.Rect.Width);
        // A new sprite with other borders must set off the layout again, giving 8 + 8 = 16.
        image.Sprite = new(texture, border: Edges.All(8));
        m_canvas.Step();
        Assert.Equal(16, image.Rect.Width);
    }

    [Theory]
    [InlineData(false, 100, 50)]
    [InlineData(true, 60, 60)]
    public void What_an_element_does_not_say_is_left_to_what_stands_on_its_node(bool isSaid, float width, float height)
    {
        var content = new Wrapping();
        var element = isSaid ? new LayoutElement { PreferredWidth = 60, MinHeight = 60, PreferredHeight = 60 } : new LayoutElement { FlexibleWidth = 1, MinHeight = 50 };
        m_canvas.Add(new Node(rect: UiRect.Box(100, 300)) { new RowLayout { ControlsWidth = true, ControlsHeight = true }, new Node { content, element } });
        // Left unsaid, the content's wish for a width of 600 gets the 100 that the row has, and
        // its height is then 6000 / 100 = 60, above the element's least of 50. What the element
        // does say replaces both.
        Assert.Equal(isSaid ? new Vector2(width, height) : new(width, 60), content.Rect.Size);
    }

    [Fact]
    public void Nested_fitted_groups_settle_at_once_even_when_a_text_in_the_middle_wraps()
    {
        // The wrapping element is as high as its width demands, two groups below the one that has the last word on the width.
        var text = new Wrapping();
        var card = new Node(rect: UiRect.Box(200, 10, anchor: Anchor.Top))
        {
            new ColumnLayout { Padding = Edges.All(10), Spacing = 5, ControlsWidth = true, ControlsHeight = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
            Item(new() { PreferredHeight = 30 }),
            new Node { new RowLayout { ControlsWidth = true, ControlsHeight = true }, new Node { text } },
        };
        m_canvas.Add(card);
        // The padding leaves 200 - 20 = 180 for the text, whose height follows from that width.
        Assert.Equal(new Vector2(180, 6000 / 180f), text.Rect.Size);
        Assert.Equal(10 + 30 + 5 + 6000 / 180f + 10, card.Rect!.Height, 2);

        text.Measured = 0;
        // The height of 0 doesn't last, as the fitter sets it to 10 + 30 + 5 + 60 + 10 = 115.
        card.Rect.SizeDelta = new(120, 0);
        m_canvas.Step();
        Assert.Equal(new Vector2(100, 60), text.Rect.Size);
        Assert.Equal(115, card.Rect.Height, 2);
        // Once for each axis, so the nested groups need no second pass. The still frame after it
        // must measure nothing.
        Assert.Equal(2, text.Measured);

        m_canvas.Step();
        Assert.Equal(2, text.Measured);
    }

    [Fact]
    public void Hidden_and_ignoring_children_take_no_room_and_coming_back_they_do()
    {
        Node first = Item(new()), second = Item(new() { IgnoresLayout = true }), third = new(rect: UiRect.Box(50, 50));
        m_canvas.Add(new Node(rect: UiRect.Box(300, 50)) { new RowLayout(), first, second, third });
        // The row starts at -150 and the first child takes 100, while the one that ignores layout
        // adds nothing.
        Assert.Equal(-50, Left(third));

        first.ActiveSelf = false;
        m_canvas.Step();
        Assert.Equal(-150, Left(third));

        // The third child is away while the first returns, so it still has its old place at -150
        // and must be laid out anew on coming back.
        third.ActiveSelf = false;
        first.ActiveSelf = true;
        m_canvas.Step();
        third.ActiveSelf = true;
        m_canvas.Step();
        Assert.Equal(-50, Left(third));
    }

    /// <summary>
    /// Cells are 100 by 100, so three columns and two rows fit. A fixed count of two columns needs
    /// a third row, which runs out of the grid at the bottom. With start axis 1, cells fill
    /// downwards first.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "-150,50 -50,50 50,50 -150,-50 -50,-50")]
    [InlineData(0, 2, "-150,50 -50,50 -150,-50 -50,-50 -150,-150")]
    [InlineData(1, 0, "-150,50 -150,-50 -50,50 -50,-50 50,50")]
    public void A_grid_fills_line_by_line(int startAxis, int columns, string expected)
    {
        var grid = new Node(rect: UiRect.Box(300, 200)) { new GridLayout { StartAxis = startAxis, Columns = columns } };
        for (var i = 0; i < 5; i++) grid.Add(new Node());
        m_canvas.Add(grid);

        Assert.Equal(expected, string.Join(' ', grid.Children.Select(c => $"{Left(c)},{c.LocalPosition.Y}")));
    }

    static Node Item(LayoutElement element) => new() { element };

    /// <summary>
    /// Adding the rectangle's own left edge makes the result independent of where the node's pivot
    /// lies.
    /// </summary>
    static float Left(Node node) => node.LocalPosition.X + node.Rect!.Rect.XMin;

    sealed class Wrapping : UiComponent, ILayoutElement
    {
        public int Measured { get; set; }

        public void MeasureLayout(int axis) => Measured++;

        /// <summary>
        /// Axis 0 is the width, with a least of 0 and a wish for 600. The height keeps the area at
        /// 6000, so it is right only once the width has been set.
        /// </summary>
        public LayoutLength GetLayoutLength(int axis) => axis == 0 ? new(0, 600) : new(0, 6000 / Rect.Width);
    }
}
