/*
 * Checks how touches become gestures, how touch distances and overlays scale, and who decides on
 * the cursor. The gesture test feeds a script of steps straight to a recognizer and compares the
 * log of its callbacks. The others work through static registries, with a headless platform whose
 * density they set and whose cursor they read. A host is started for each test and disposed after
 * it.
 */
using System.Numerics;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Input;

public sealed class GestureTests : IDisposable
{
    /// <summary>
    /// Kept apart from the host, so that tests can change the window's density and see its cursor.
    /// </summary>
    readonly HeadlessPlatform platform = new();
    readonly GameHost host;

    public GestureTests()
    {
        host = new(platform: platform);
        host.Start(HalvaneStart.Hooks);
    }

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The rows pin the limits. After a tap, 0.2 seconds bring no single tap but 0.31 do; a second
    /// tap 50 away makes a double, one 101 away starts anew, and so does a fourth. Scrolls report
    /// the way since the last report: moves to 15 and 40 give 15 and 25, and 9 is too short to
    /// count.
    /// </summary>
    [Theory]
    [InlineData("down 0, up 3, wait 0.2", null, "caret 3")]
    [InlineData("down 0, up 3, wait 0.31", null, "caret 3, single 3")]
    [InlineData("down 0, up 0, down 50, up 50, down 50, up 50, down 50, up 50", null, "caret 0, double 50, triple 50, caret 50")]
    [InlineData("down 0, wait 0.4, up 0, wait 0.2, down 0, up 0", null, "caret 0, double 0")]
    [InlineData("down 0, up 0, down 101, up 101", null, "caret 0, caret 101")]
    [InlineData("down 0, wait 0.5, move 5, move 20, move 30, up 30", null, "long 0, drag 5, start 20, drag 20, drag 30, long end 30")]
    [InlineData("down 0, move 9, move 15, move 40, wait 1, up 40", null, "scroll 15, scroll 25, scroll end")]
    [InlineData("down 0, move 15, up 15", SwipeAction.Drag, "start 0, drag 15, end")]
    [InlineData("down 0, move 15, move 40, wait 1, up 40", SwipeAction.Release, "")]
    [InlineData("down 0, up 0, down 0, move 15, up 15", SwipeAction.Release, "caret 0, start 0, drag 15, end")]
    [InlineData("down 0, up 50, down 50, up 50", null, "caret 50")]
    public void What_a_finger_does_becomes_gestures(string finger, SwipeAction? swipe, string expected)
    {
        var (told, now) = (new List<string>(), 10f);
        // Makes a callback that logs its name and X, which is a position for most gestures but a
        // distance for a scroll.
        Action<Vector2> Tell(string what) => at => told.Add($"{what} {at.X}");
        var recognizer = new TouchGestureRecognizer
        {
            SwipeClassifier = swipe is { } action ? (_, _) => action : null,
            OnTapCaret = Tell("caret"), OnSingleTap = Tell("single"), OnDoubleTap = Tell("double"), OnTripleTap = Tell("triple"),
            OnLongPress = Tell("long"), OnLongPressEnd = Tell("long end"), OnDragStart = Tell("start"), OnDragUpdate = Tell("drag"),
            OnScrollDrag = Tell("scroll"), OnDragEnd = () => told.Add("end"), OnScrollDragEnd = () => told.Add("scroll end"),
        };

        foreach (var step in finger.Split(", "))
        {
            // The number is an X for a finger and a span of seconds for a wait. Only waits move
            // the clock and call Update, so the other steps take no time.
            var at = new Vector2(float.Parse(step.Split(' ')[1]), 0);
            if (step.StartsWith("down")) recognizer.OnPointerDown(at, now);
            else if (step.StartsWith("move")) recognizer.OnPointerMove(at, now);
            else if (step.StartsWith("up")) recognizer.OnPointerUp(at, now);
            else recognizer.Update(now += at.X);
        }

        Assert.Equal(expected, string.Join(", ", told));
    }

    /// <summary>
    /// The slop of 10 grows with the density over 96: 192 gives 20. A density of 25 isn't used, and
    /// the canvas's factor of 3 gives 30 instead.
    /// </summary>
    [Theory]
    [InlineData(192, 20, 2)]
    [InlineData(96, 10, 1)]
    [InlineData(25, 30, 3)]
    public void Slops_and_the_overlay_follow_the_screens_density_or_else_the_canvas(float dpi, float slop, float overlayScale)
    {
        platform.Window.Dpi = dpi;
        var canvas = new Canvas();
        new Scene("Text").Add(new Node { canvas });
        canvas.ScaleFactor = 3;
        var template = new ImageTemplate();

        var image = TouchOverlayRegistry.GetOrCreate(template, canvas)!;

        Assert.Equal((slop, overlayScale), (GestureMetrics.SlopPx(10, canvas), image.Canvas!.ScaleFactor));
        Assert.Same(image, TouchOverlayRegistry.GetOrCreate(template, canvas));
        // The overlay goes down with its root, so the registry has to build a new one and not hand
        // out the destroyed image it had remembered.
        TouchOverlayRegistry.Root.Node.DestroyNow();
        Assert.False(TouchOverlayRegistry.GetOrCreate(template, canvas)!.IsDestroyed);
    }

    [Fact]
    public void A_claim_on_the_cursor_beats_a_wish_and_only_its_owner_ends_either()
    {
        object text = new(), link = new();
        var seen = new List<CursorType>();
        Cursors.Changed += seen.Add;

        // The text's second wish is kept but stays hidden under the link's claim, and its Release
        // can't end a claim that belongs to the link.
        Cursors.Set(text, CursorType.Text);
        Cursors.Claim(link, CursorType.Link);
        Cursors.Set(text, CursorType.Move);
        Cursors.Release(text);
        Assert.Equal(CursorShape.Link, platform.Window.Cursor);

        // Disabling shows the default cursor without raising Changed, yet a claim can still be
        // released in the meantime.
        Cursors.Disabled = true;
        Cursors.Release(link);
        Assert.Equal(CursorShape.Default, platform.Window.Cursor);

        Cursors.Disabled = false;
        // The link has no wish to clear, so the text's Move, set under the claim, comes through.
        Cursors.Clear(link);
        Assert.Equal(CursorShape.Move, platform.Window.Cursor);
        Assert.Equal([CursorType.Text, CursorType.Link, CursorType.Move], seen);
    }

    sealed class ImageTemplate : Template<Image>
    {
        protected override Node Build(Image image) => new() { image };
    }
}
