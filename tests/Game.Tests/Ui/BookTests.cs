/*
 * Checks the parts of an event book's screen: progress along marks, turning pages, cutting a
 * picture and moving along a line. The tests of components build a small canvas in the active
 * scene and then drive it with UiHost's Step, whose argument counts frames. The cutting is plain
 * calculation and needs no scene.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Ui;

public sealed class BookTests : IDisposable
{
    readonly UiHost m_host = new();

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void A_chapter_advances_evenly_from_mark_to_mark()
    {
        var marks = new Node("Marks", rect: UiRect.Box(400, 60));
        var bar = new BookProgressBarController { m_markRoot = marks.Rect! };
        Scene.Active.Add(new Node("Canvas") { new Canvas(), Kit.Progress(UiRect.Box(400, 30), out bar.m_progressBar), marks, bar });
        bar.Init([new() { Position = 0.25f, Value = 10 }, new() { Position = 0.5f, Value = 20 }, new() { Position = 1, Value = 40 }]);
        // Between marks the progress is linear: 5 is halfway to the first mark at 0.25, so 0.125,
        // and 15 is halfway from 0.25 to 0.5. A value above the last mark's stays at 1.
        Assert.Equal([0, 0.125f, 0.375f, 0.5f, 0.75f, 1, 1], new[] { 0, 5, 15, 20, 30, 40, 99 }.Select(bar.GetProgress));
        bar.PlayProgressAnimation(20);
        m_host.Step(30);
        Assert.Equal(0.5f, bar.CurrentProgress);
        Assert.Equal([true, true, false], marks.Children.Select(mark => mark.GetComponent<Shape>()!.Color == bar.m_completeColor));
    }

    [Fact]
    public void A_bookmark_leafs_through_the_pages_and_can_change_its_mind()
    {
        var flipper = new EventBookFlipper { m_leftButton = new(), m_rightButton = new(), m_flipBookMarkController = new(), m_curl = new() };
        var pages = new Node("Pages", rect: UiRect.Box(800, 1200));
        Scene.Active.Add(new Node("Canvas")
        {
            new Canvas(), pages, new Node("Leaf", rect: UiRect.Box(800, 1200)) { flipper.m_curl }, Kit.MainButton("", out _).With(out flipper.m_leftButton),
            Kit.MainButton("", out _).With(out flipper.m_rightButton), new Node("Flipper") { flipper },
        });
        for (var i = 0; i < 5; i++)
        {
            var page = new Node("Page", rect: UiRect.Fill());
            pages.Add(page);
            flipper.AddPaper(page);
        }
        flipper.SetPageImmediate(0);
        List<int> selected = [];
        flipper.OnPageSelected += selected.Add;

        flipper.SelectPage(3);
        // Selecting only sets the goal; the pages turn in the frames that follow, one after
        // another.
        Assert.Equal((0, 0), (flipper.CurrentPaper, flipper.UpperPaper));
        m_host.Step(120);
        Assert.Equal([1, 2, 3], selected);

        flipper.SelectPage(2);
        m_host.Step(5);
        Assert.Equal((3, 2), (flipper.CurrentPaper, flipper.UpperPaper));
        // The turn from 3 back to 2 is under way here. It is finished first, so 2 is reported once
        // more before 3 and 4.
        flipper.SelectPage(4);
        m_host.Step(120);
        Assert.Equal([1, 2, 3, 2, 3, 4], selected);
        Assert.Single(pages.Children, page => page.ActiveSelf);
    }

    [Fact]
    public void A_picture_is_cut_into_pieces_that_cover_it_whatever_the_settings_say()
    {
        foreach (var (pieces, root, angle) in
            from pieces in Enumerable.Range(1, 10) from root in (int[])[0, 1, 2, 3, 9] from angle in (int[])[0, 90, 200] select (pieces, root, angle))
        {
            // The order names a piece twice and one that does not exist, and 200 degrees is no
            // quarter turn; none of it may spoil the cut.
            var settings = new BookPageSettingsData { PuzzleRootNumber = root, AngleOfRotation = angle, HorizontalMirror = true, OrderOfOpeningPuzzles = [2, 2, 77, 1] };
            var places = BookPuzzleRoots.Cut(pieces, settings);
            Assert.Equal(pieces, places.Length);
            Assert.Equal(1, places.Sum(place => place.Width * place.Height), 3);
            for (var i = 0; i < 1000; i++)
            {
                // The points fall between the lines of a 32 by 32 raster, so none lies on an edge
                // at a half or a quarter. Areas that sum to 1 could still hide an overlap with an
                // equal gap, which this finds.
                var point = new Vector2(i % 32 + 0.37f, i / 32 + 0.41f) / 32;
                Assert.True(places.Count(place => place.Contains(point)) == 1, $"{pieces} pieces, root {root}, turned by {angle}: {point}");
            }
        }
        var plain = BookPuzzleRoots.Cut(4, null);
        // The order counts from 1: pieces 3 and 1 come first, and the rest follow as they were.
        Assert.Equal([plain[2], plain[0], plain[1], plain[3]], BookPuzzleRoots.Cut(4, new() { OrderOfOpeningPuzzles = [3, 1] }));
    }

    [Fact]
    public void Something_goes_along_a_line_and_is_gone_at_its_end()
    {
        var line = new UILine { Points = [new(0, 0), new(300, 0), new(300, 300)] };
        var mover = new LineMoverController { m_moveTransform = new Node("Bolt", rect: UiRect.Box(10, 10)), m_lines = [line], m_moveSpeed = 600 };
        Scene.Active.Add(new Node("Canvas") { new Canvas(), mover, new Node("Line") { line }, mover.m_moveTransform });
        mover.Initialize();
        mover.PlayLineAnimation();
        // At 60 frames a second 45 frames are 0.75 seconds, or 450 units at speed 600: the first
        // stretch of 300 and 150 of the second. Twenty more go beyond the whole length of 600.
        m_host.Step(45);
        var place = line.Node.InverseTransformPoint(mover.m_moveTransform.Position);
        Assert.True(Vector3.Distance(place, new(300, 150, 0)) < 1, place.ToString());
        m_host.Step(20);
        Assert.False(mover.m_moveTransform.ActiveSelf);
    }
}
