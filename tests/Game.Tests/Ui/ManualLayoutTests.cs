/*
 * Lays out boxes with the manual layout groups and compares where they end up, with numbers that
 * can be worked out by hand. Group puts a layout on a node of a given size with its children and
 * recalculates it at once; Places then writes the children down as text, measured from the middle
 * of the group with y upwards. Layout runs when Recalculate is called or the container rebuilds,
 * so a test that changes something afterwards has to ask for it again.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Tests.Ui;

public sealed class ManualLayoutTests : IDisposable
{
    readonly UiHost m_host = new();

    public void Dispose() => m_host.Dispose();

    static Node Box(float width, float height, ManualLayoutItem? item = null, Vector2? pivot = null)
    {
        var node = new Node(rect: UiRect.Box(width, height, pivot: pivot));
        if (item is not null) node.Add(item);
        return node;
    }

    static T Group<T>(T group, float width, float height, params Node[] children) where T : ManualLayoutItem
    {
        _ = new Node(rect: UiRect.Box(width, height)) { group, children };
        group.Recalculate();
        return group;
    }

    /// <summary>The middle and the size of each child, from the middle of the group.</summary>
    static string Places(ManualLayoutItem group) => string.Join(" ", group.Node.Children.Select(child =>
    {
        // The anchored position is that of the pivot, so the way from there to the middle is taken
        // off. A box 100 wide with its pivot at 0 and placed at -50 has its middle at -50 - 100 *
        // (0 - 0.5) = 0.
        var middle = child.Rect!.AnchoredPosition - child.Rect.Size * (child.Rect.Pivot - new Vector2(0.5f));
        return FormattableString.Invariant($"{middle.X:0.##},{middle.Y:0.##}:{child.Rect.Width:0.##}x{child.Rect.Height:0.##}");
    }));

    /// <summary>
    /// An item that takes a share of the free room in both directions, by the given weights.
    /// </summary>
    static ManualLayoutItem Grow(float width = 1, float height = 1, Edges margins = default) => new()
    {
        HorizontalSizing = ManualSizingMode.Grow, VerticalSizing = ManualSizingMode.Grow, FlexibleWidth = width, FlexibleHeight = height, Margins = margins,
    };

    /// <summary>
    /// Three boxes and two gaps take 320 of 400. From the start the first middle is -200 + 50 =
    /// -150, and the next ones follow at 110; the end moves all by the 80 that are left.
    /// SpaceBetween puts gaps of (400 - 300) / 2 = 50 in place of the spacing. Reversing changes
    /// the order of the children but not the side on which they gather. Columns run from the top,
    /// so their signs are turned.
    /// </summary>
    [Theory]
    [InlineData(MainAxisAlignment.Start, false, "-150 -40 70", "150 40 -70")]
    [InlineData(MainAxisAlignment.Center, false, "-110 0 110", "110 0 -110")]
    [InlineData(MainAxisAlignment.End, false, "-70 40 150", "70 -40 -150")]
    [InlineData(MainAxisAlignment.SpaceBetween, false, "-150 0 150", "150 0 -150")]
    [InlineData(MainAxisAlignment.Start, true, "70 -40 -150", "-70 40 150")]
    public void Lines_place_their_children_one_after_another(MainAxisAlignment alignment, bool isReversed, string row, string column)
    {
        // The pivot of a child has no influence on where it stands.
        Node[] Boxes() => [Box(100, 100), Box(100, 100, pivot: Vector2.Zero), Box(100, 100, pivot: Vector2.One)];
        var inRow = Group(new HorizontalManualLayoutGroup { Alignment = alignment, LayoutOrdering = isReversed ? LayoutOrdering.Reverse : LayoutOrdering.Direct, Spacing = 10 },
            400, 100, Boxes());
        var inColumn = Group(new VerticalManualLayoutGroup { Alignment = alignment, LayoutOrdering = isReversed ? LayoutOrdering.Reverse : LayoutOrdering.Direct, Spacing = 10 },
            100, 400, Boxes());
        Assert.Equal(row, string.Join(" ", Places(inRow).Split(' ').Select(p => p.Split(',')[0])));
        Assert.Equal(column, string.Join(" ", Places(inColumn).Split(' ').Select(p => p.Split(',', ':')[1])));
    }

    [Fact]
    public void Room_is_shared_by_weights_within_margins_padding_and_limits()
    {
        var row = Group(new HorizontalManualLayoutGroup { Spacing = 10, CrossAlignment = CrossAxisAlignment.Start }, 400, 100,
            Box(80, 50), Box(1, 1, Grow(1)), Box(1, 1, Grow(3, margins: new(Left: 5, Top: 20))));
        // After the fixed box and two gaps 300 are left, 75 for each weight. The margin comes out
        // of the item's own share: 3 * 75 - 5 = 220 wide, and 100 - 20 = 80 high.
        Assert.Equal("-160,25:80x50 -72.5,0:75x100 90,-10:220x80", Places(row));

        var limited = Grow();
        (limited.MaxWidth, limited.MinHeight) = (50, 30);
        var column = Group(new VerticalManualLayoutGroup { Padding = new(10, 20, 30, 40), CrossAlignment = CrossAxisAlignment.End }, 200, 80, Box(100, 60), Box(1, 1, limited));
        // Padding takes 30 off the right, so both right edges are at 100 - 30 = 70, and 40 off the
        // top, so the first box begins at 40 - 40 = 0. Only 20 of the height remain for a box of
        // 60; the growing one still gets its minimum of 30 and runs out below, while its width
        // stops at 50.
        Assert.Equal("20,-30:100x60 45,-75:50x30", Places(column));

        var around = Group(new HorizontalManualLayoutGroup
        {
            HorizontalSizing = ManualSizingMode.FitContent, VerticalSizing = ManualSizingMode.FitContent, Padding = Edges.All(7), Spacing = 3, MaxWidth = 100,
        }, 1, 1, Box(30, 20), Box(40, 10, new ManualLayoutItem { Margins = Edges.All(8) }), new Node("off", active: false, rect: UiRect.Box(500, 500)),
            new Node("ignored", tag: ManualLayoutItem.IgnoreLayoutTag, rect: UiRect.Box(500, 500)), Box(500, 500, new ManualLayoutItem { IgnoreLayout = true }));
        // The margins make the second box 56 by 26. The width would be 14 + 30 + 3 + 56 = 103 and
        // is held at 100; the height is 14 + 26 = 40. The three boxes of 500 are inactive, tagged
        // or ignored and must not count.
        Assert.Equal(new Vector2(100, 40), around.Rect.Size);
    }

    [Fact]
    public void A_row_without_room_narrows_what_can_take_it_and_lays_it_out_within()
    {
        HorizontalManualLayoutGroup Text() => new() { HorizontalSizing = ManualSizingMode.FitContent };
        var (one, two) = (Text(), Text());
        var row = Group(new HorizontalManualLayoutGroup { ShrinkToFit = true }, 300, 100, Box(1, 50, one), Box(1, 50, two));
        one.Node.Add(Box(200, 10));
        two.Node.Add(Box(200, 10));
        // The contents came after the first layout, so the row has to measure again: twice 200 in
        // 300 leaves a cap of 150 for each.
        row.Recalculate();
        Assert.Equal((150f, 150f, 150f), (one.Rect.Width, two.Rect.Width, one.WidthCap));

        // A lack of 0.005 is too small to count. The cap must go away entirely, or the items would
        // stay narrow in a row that has room again.
        row.Rect.SizeDelta = new(399.995f, 100);
        row.Recalculate();
        Assert.Equal((200f, null), (one.Rect.Width, one.WidthCap));
    }

    [Fact]
    public void A_text_fits_on_one_line_or_grows_in_height_where_it_is_cut_short()
    {
        var fitter = new ManualPreferredSizeFitter { HorizontalSizing = ManualSizingMode.FitContent, VerticalSizing = ManualSizingMode.FitContent };
        var text = Kit.Text("A quiet evening with a book by the harbour", 40, rect: UiRect.Box(10, 10));
        text.Add(fitter);
        var row = new HorizontalManualLayoutGroup { ShrinkToFit = true };
        Scene.Active.Add(new Node("Canvas") { new Canvas(), new Node("Row", rect: UiRect.Box(2000, 100)) { row, text } });
        row.Recalculate();
        var size = text.Rect!.Size;
        // The bounds are wide because the exact length depends on the font; they need only show
        // that the text stands on one line.
        Assert.InRange(size.X, 700, 1000);
        row.Rect.SizeDelta = new(400, 100);
        row.Recalculate();
        Assert.Equal(400, text.Rect.Width);
        // Cut to 400, the text needs three lines, so its height must be about three times that of
        // the one line.
        Assert.InRange(text.Rect.Height, size.Y * 2.5f, size.Y * 3.5f);
    }

    /// <summary>
    /// Seven boxes in three columns leave one alone on the last line. Cells are 100 with gaps of
    /// 10, so middles are 110 apart. The start corner sets where the first box goes and both
    /// directions of filling; centring moves just the incomplete line.
    /// </summary>
    [Theory]
    [InlineData("", "-110,110 0,110 110,110 -110,0 0,0 110,0 -110,-110")]
    [InlineData("centred", "-110,110 0,110 110,110 -110,0 0,0 110,0 0,-110")]
    [InlineData("columns", "-110,110 -110,0 -110,-110 0,110 0,0 0,-110 110,110")]
    [InlineData("lower right", "110,-110 0,-110 -110,-110 110,0 0,0 -110,0 110,110")]
    [InlineData("lower right centred", "110,-110 0,-110 -110,-110 110,0 0,0 -110,0 0,110")]
    public void Grids_fill_their_cells_from_a_corner(string kind, string places)
    {
        var grid = Group(new ManualGridLayoutGroup
        {
            Constraint = GridConstraint.FixedColumnCount, ConstraintCount = 3, Spacing = new(10), FillsColumns = kind == "columns",
            CenterIncompleteLastLine = kind.Contains("centred"), StartCorner = kind.Contains("lower right") ? Anchor.BottomRight : Anchor.TopLeft,
        }, 320, 320, [.. Enumerable.Range(0, 7).Select(_ => Box(5, 5))]);
        // The boxes were made 5 by 5, so the grid has to resize them. Any other size would stay in
        // the text and fail the comparison.
        Assert.Equal(places, Places(grid).Replace(":100x100", ""));
    }

    [Fact]
    public void Grids_count_what_fits_and_grow_around_their_cells()
    {
        var grid = Group(new ManualGridLayoutGroup { Spacing = new(10) }, 350, 50);
        // Three columns take 320 of the 350 and a fourth would need 430. Five boxes therefore make
        // 3 columns by 2 rows, two make a single row, and none make no grid at all.
        Assert.Equal([(3, 2), (2, 1), (0, 0)], new[] { 5, 2, 0 }.Select(grid.ComputeGridDimensions));

        (grid.Constraint, grid.ConstraintCount, grid.VerticalSizing) = (GridConstraint.FixedRowCount, 2, ManualSizingMode.FitContent);
        (grid.CellSize, grid.Spacing, grid.Padding, grid.ChildAlignment) = (new(40, 50), new(0, 5), new(0, 10, 0, 10), Anchor.Right);
        for (var i = 0; i < 3; i++) grid.Node.Add(Box(1, 1));
        grid.Recalculate();
        // Two rows of 50, a gap of 5 and padding of 10 above and below make 125. Three boxes in
        // two rows need two columns, which stand against the right edge at 175: middles at 155 and
        // 115.
        Assert.Equal(125, grid.Rect.Height);
        Assert.Equal("115,27.5:40x50 155,27.5:40x50 115,-27.5:40x50", Places(grid));
    }

    [Fact]
    public void A_fitter_goes_around_its_children_as_they_are_turned()
    {
        var turned = Box(100, 20);
        turned.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2);
        var fitter = Group(new ManualContentSizeFitter { Padding = Edges.All(10) }, 1, 1, turned);
        // Turned by a quarter, the box covers 20 by 100, and the padding adds 20 each way.
        Assert.Equal(new Vector2(40, 120), new(MathF.Round(fitter.Rect.Width, 3), MathF.Round(fitter.Rect.Height, 3)));
        turned.ActiveSelf = false;
        fitter.Recalculate();
        // With no active child the fitter shrinks to nothing, and the padding isn't added either.
        Assert.Equal(Vector2.Zero, fitter.Rect.Size);
    }

    [Fact]
    public void The_container_rebuilds_living_groups_in_their_order()
    {
        var container = new Container();
        container.Bind<IManualLayoutsContainer, ManualLayoutsContainer>();
        var rebuilt = new List<int>();
        var scene = new Scene("Test");
        foreach (var order in new[] { 20, 9, 10 })
        {
            var group = new HorizontalManualLayoutGroup { Order = order };
            // Injection makes the group known to the container that is resolved below; the orders
            // are mixed on purpose, so that sorting shows.
            container.Inject(group);
            group.Rebuilt += () => rebuilt.Add(order);
            scene.Add(new Node { group });
        }
        var layouts = container.Resolve<IManualLayoutsContainer>();
        // The limit itself is left out: 10 and 20 are rebuilt, 9 is not.
        layouts.RebuildMoreThanOrder(9);
        // The first root holds the group of order 20. It has to be gone at once, as no frame
        // passes before the next rebuild, which then reaches 9 and 10.
        scene.Roots[0].DestroyNow();
        layouts.RebuildAll();
        Assert.Equal([10, 20, 9, 10], rebuilt);
    }
}
