/*
 * Checks CanvasGroupCapture, which draws a part of the canvas into a picture and hands it to a
 * presenter while the source itself is suppressed. The constructor builds a group of a card, a
 * chip and a text; Capture places a presenter after a source and logs finished captures in
 * completions. Tests compare whole pictures with Alike or single points with At. Captures must be
 * disposed before their presenters go, so Dispose ends them ahead of the host and tests that
 * remove a presenter keep the same order.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Captures;

public sealed class CanvasCaptureTests : IDisposable
{
    readonly TextHost host = new();
    readonly Shape card = new() { Color = Color.Hex("D8574A"), Corners = 40 }, chip = new() { Color = Color.Hex("22304A") };
    readonly Glyphora text;
    readonly Node group;
    readonly List<CanvasGroupCapture> completions = [];

    public CanvasCaptureTests()
    {
        text = host.Add("Seen once", size: 70);
        group = new("Group", rect: UiRect.Box(600, 400)) { card, Box(chip, 200, 100, x: 150, y: -100), text.Node };
        host.Canvas.Add(group);
    }

    public void Dispose()
    {
        GroupCapture.DisposeAll();
        host.Dispose();
    }

    /// <summary>
    /// Anchored to the middle of its parent, so x and y are offsets from there and do not depend on
    /// the parent's size.
    /// </summary>
    static Node Box(Component content, float width, float height, float x = 0, float y = 0) =>
        new("Box", rect: new UiRect { AnchorMin = new(0.5f), AnchorMax = new(0.5f), SizeDelta = new(width, height), AnchoredPosition = new(x, y) }) { content };

    /// <summary>With a presenter right after the source, which shows the picture as it is but for a tint.</summary>
    CanvasGroupCapture Capture(Node source, CaptureScope scope = default, int order = 0, bool behind = false, Color? tint = null, Func<Rect>? bounds = null)
    {
        var presenter = new CanvasImage { Color = tint ?? Color.White };
        source.Parent!.Add(Box(presenter, 0, 0));
        presenter.Node.SiblingIndex = source.SiblingIndex + 1;
        // Declared before it is built, because the default bounds and Present both refer to it and
        // run only later.
        CanvasGroupCapture capture = null!;
        return capture = new(source.Rect!, presenter, bounds ?? (() => capture.SourceBounds), Present, scope, order, beforeSource: behind);

        void Present()
        {
            completions.Add(capture);
            // The matrix goes from the canvas to the world and back into the presenter's own
            // space, so the presenter's place and its size of zero do not affect where the picture
            // lands. A capture that is not ready presents an empty frame.
            presenter.Present(
                capture.IsReady ? capture.Frame : default, host.Canvas.LocalToWorld * ImageBounds.Inverse(presenter.Node.LocalToWorld));
        }
    }

    Picture Settled()
    {
        host.Step(2);
        return host.Draw();
    }

    /// <summary>
    /// Up to 20 pixels may differ by more than the tolerance, since edges drawn by way of a picture
    /// are not exactly the same.
    /// </summary>
    static void Alike(Picture expected, Picture actual) => Assert.InRange(expected.CountDifferent(actual, tolerance: 4), 0, 20);

    /// <summary>From the middle of the canvas.</summary>
    static Color32 At(Picture picture, int x, int y) => picture[picture.Width / 2 + x / 2, picture.Height / 2 + y / 2];

    [Fact]
    public void What_is_captured_is_hit_though_its_picture_lies_over_it()
    {
        var events = new EventSystem();
        host.Canvas.Add(new CanvasRaycaster());
        host.Canvas.Add(new Node("Events") { events });
        Capture(group);
        // A presenter normally has no size here. Made as large as the group, it covers the chip
        // and could take the hit in its place.
        host.Canvas.FindBelow<CanvasImage>()!.Rect.SizeDelta = new(600, 400);
        Settled();
        var hits = new List<RaycastResult>();
        events.RaycastAll(new(events) { Position = UiScreen.ToScreen(new(chip.Rect.GetBounds().Center, 0)) }, hits);
        Assert.Same(chip.Node, hits[0].Node);
    }

    [Theory]
    [InlineData("plain")]
    [InlineData("turned")]
    [InlineData("faded")]
    [InlineData("rect masks")]
    [InlineData("stencil masks")]
    [InlineData("children of a mask")]
    [InlineData("a text that cuts its children")]
    public void A_presented_capture_looks_like_its_source_and_leaves_it_as_it_was(string setting)
    {
        // Narrower than the group, so that a mask on it really cuts something away.
        var outer = Box(new Shape { Corners = Corners.Round }, 560, 500);
        host.Canvas.Add(outer);
        outer.Add(group);
        if (setting == "turned") (group.LocalRotation, group.LocalScale) = (Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 0.3f), new(1.5f));
        if (setting == "faded") chip.Node.Add(new CanvasGroup { Alpha = 0.4f });
        // Moved over the edges of the group, for otherwise its mask would have nothing to cut. The
        // condition holds for three settings, and all but "rect masks" use a stencil.
        if (setting.Contains("mask")) (chip.Rect.AnchoredPosition, text.Rect.AnchoredPosition) = (new(0, -200), new(-200, 0));
        if (setting == "a text that cuts its children")
        {
            foreach (var node in (Node[])[outer, text.Node]) node.Add(new RectMask());
            text.Rect.SizeDelta = new(100, 20);
        }
        foreach (var node in (Node[])[outer, group])
            if (setting.Contains("mask")) node.Add(setting == "rect masks" ? new RectMask() : new StencilMask());

        var plain = Settled();
        var scope = setting == "children of a mask" ? CaptureScope.Children : CaptureScope.ThisObjectAndChildren;
        var capture = Capture(group, scope);
        // The source's own mask is not in the picture: it cuts a presenter inside the source.
        if (scope == CaptureScope.Children) group.Add(outer.Children[^1]);
        Alike(plain, host.Draw());
        Assert.True(capture.IsReady);
        // The source is still in the scene but draws with the suppressed shader, so what Alike has
        // just compared came from the presenter.
        Assert.Equal(HalvaneCore.Shaders.CanvasSuppressed, chip.CanvasRenderer.GetMaterial()!.Shader.Name);

        capture.Dispose();
        group.Parent!.FindBelow<CanvasImage>()!.Node.DestroyNow();
        // Once the capture is gone the source draws by itself again, so here not one pixel may
        // differ.
        Assert.Equal(0, plain.CountDifferent(host.Draw()));
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void A_capture_follows_its_content_unless_it_is_frozen()
    {
        var capture = Capture(group);
        var before = Settled();
        capture.Frozen = true;
        (text.Text, chip.Color, chip.Rect.AnchoredPosition, card.CanvasRenderer.Color) =
            ("Changed", Color.White, new(-150, -100), new(1, 0.5f, 1));
        // Read after the changes and before any draw. The later check for exactly one more shows
        // that frozen frames do not render and that Refresh renders once, even while Frozen stays
        // true.
        var revision = capture.Revision;
        Alike(before, Settled());

        capture.Refresh();
        var after = Settled();
        Assert.Equal(revision + 1, capture.Revision);
        capture.Dispose();
        host.Canvas.FindBelow<CanvasImage>()!.Node.DestroyNow();
        Alike(host.Draw(), after);
    }

    [Fact]
    public void What_a_callback_moves_is_drawn_in_its_new_place()
    {
        text.Node.MoveFirst();
        Settled();
        Capture(group);
        // Bounds are asked for while a frame is being drawn. Moving the text at that point must
        // show in the same picture, which is why the first draw is compared with the second.
        Capture(chip.Node, bounds: () =>
        {
            text.Rect.AnchoredPosition = new(-50, 120);
            return chip.Rect.Rect;
        });
        var moved = host.Draw();
        Alike(host.Draw(), moved);
    }

    [Fact]
    public void Inner_captures_come_first_and_those_on_one_source_take_each_other_s_result()
    {
        chip.Color = Color.White;
        // Created against their order on purpose. Each tint halves another channel of the white
        // chip, so about 127 in all three proves that every capture used the result of the one
        // before.
        var last = Capture(group, order: 2, tint: new(1, 1, 0.5f));
        var first = Capture(group, order: 1, tint: new(1, 0.5f, 1));
        var inner = Capture(chip.Node, tint: new(0.5f, 1, 1));
        var color = At(host.Draw(), 150, -100);
        Assert.All((byte[])[color.R, color.G, color.B], channel => Assert.InRange(channel, 126, 130));
        Assert.Equal([inner, first, last], completions);
        // Two captures on one source with equal order would have no defined sequence, so the
        // constructor refuses the second.
        Assert.Throws<ArgumentException>("order", () => Capture(group, order: 1));
    }

    [Fact]
    public void Only_what_the_screen_shows_is_drawn()
    {
        // The left edge of the group is now at 740 - 300 = 440, and 100 units of it are still on
        // screen. At a density of 0.5 that is 50 pixels, plus a small margin.
        group.Rect!.AnchoredPosition = new(740, 0);
        var capture = Capture(group, CaptureScope.ThisObject);
        host.Draw();
        Assert.Equal((50 + 4, 0.5f), (capture.Layout.Size.X, capture.Layout.Density.X), (a, b) => Math.Abs(a.Item1 - b.Item1) <= 2 && a.Item2 == b.Item2);
        // With ThisObject only the card is captured; the chip, a child, goes on drawing itself.
        Assert.NotEqual(HalvaneCore.Shaders.CanvasSuppressed, chip.CanvasRenderer.GetMaterial()!.Shader.Name);

        group.Rect.AnchoredPosition = new(2000, 0);
        host.Draw();
        Assert.Equal((false, null, default), (capture.IsReady, capture.Texture, capture.Rect));
    }

    [Fact]
    public void A_backdrop_is_what_lies_before_the_source()
    {
        var plain = Settled();
        Capture(chip.Node, behind: true, tint: new(0, 1, 1), bounds: () => chip.Rect.Rect);
        var picture = host.Draw();
        // Where the chip is, the picture holds only the card behind it, with red removed by the
        // tint. The chip itself must not be in its own backdrop.
        Assert.Equal(At(plain, -250, -150) with { R = 0 }, At(picture, 150, -100));
        Assert.Equal(At(plain, -250, -150), At(picture, -250, -150));
    }

    [Fact]
    public void A_failure_hides_the_capture_and_those_that_need_it_for_one_frame()
    {
        var (plain, bounds) = (Settled(), chip.Rect.Rect);
        var (outer, inner) = (Capture(group), Capture(chip.Node, bounds: () => bounds));
        host.Draw();
        // A width that is not a number makes the inner capture fail. The outer one needs its
        // picture and fails too, and as the sources stay suppressed only the background is left.
        // With good bounds the next draw recovers.
        bounds.Width = float.NaN;
        Assert.Equal((Color32)FrameRenderer.Background, At(host.Draw(), 150, -100));
        Assert.Equal((false, false), (outer.IsReady, inner.IsReady));
        Assert.Collection(
            host.Messages, entry => Assert.Contains("Canvas group 'Box' returned non-finite output bounds.", entry.ToString()),
            entry => Assert.Contains("Canvas group 'Group' depends on an image that failed to prepare.", entry.ToString()));

        bounds = chip.Rect.Rect;
        Alike(plain, host.Draw());
    }

    sealed class Patch : Graphic;

    [Fact]
    public void A_presenter_of_any_kind_shows_what_the_last_callback_made_of_it()
    {
        var (patch, color, bounds) = (new Patch(), Color.White, chip.Rect.Rect);
        group.Add(Box(patch, 200, 100, x: 150, y: -100));
        Capture(group);
        // The patch does not show the captured picture at all, only the colour that the callback
        // gives it. The loop puts a failed frame between two good ones, after which callbacks must
        // still take effect.
        using var inner = new CanvasGroupCapture(chip.Rect, patch, () => bounds, () => patch.Color = color);
        foreach (var width in (float[])[200, float.NaN, 200])
        {
            bounds.Width = width;
            host.Draw();
        }
        color = new(1, 0, 0);
        host.Draw();
        Assert.Equal((Color32)color, At(host.Draw(), 150, -100));
    }

    [Fact]
    public void Captures_of_each_other_and_of_what_is_gone_end_with_an_error()
    {
        var (first, second) = (new CanvasImage(), new CanvasImage());
        chip.Node.Add(Box(first, 0, 0));
        text.Node.Add(Box(second, 0, 0));
        // Each capture takes as underlay the presenter of the other, so neither can be drawn
        // first.
        using var a = new CanvasGroupCapture(chip.Rect, first, () => chip.Rect.Rect, () => { }, underlay: second);
        using var b = new CanvasGroupCapture(text.Rect, second, () => text.Rect.Rect, () => { }, underlay: first);
        host.Step();
        Assert.Contains("cyclic image dependency", host.Messages[0].ToString());

        host.Messages.Clear();
        // Removing a presenter before its capture is reported as an error, but the chip must get
        // its normal material back and not stay suppressed.
        first.Node.DestroyNow();
        host.Step();
        Assert.Contains("must be disposed before", Assert.Single(host.Messages).ToString());
        Assert.Same(UiMaterials.Shape, chip.CanvasRenderer.GetMaterial());
    }

    /// <summary>
    /// The texture is 20 by 10, so fitting into 200 by 200 gives 200 by 100, or 100 by 200 once
    /// turned. Under D270 its origin would lie at (-50, 100); the flip applies after the turn and
    /// brings it to (50, 100).
    /// </summary>
    [Theory]
    [InlineData(RotationMode.None, false, false, -100, -100)]
    [InlineData(RotationMode.None, false, true, -100, -50)]
    [InlineData(RotationMode.D90, false, true, 50, -100)]
    [InlineData(RotationMode.D270, true, true, 50, 100)]
    public void A_raw_image_is_fitted_turned_and_mirrored(RotationMode rotation, bool flip, bool fits, float x, float y)
    {
        var image = new HVRawImage { Texture = new(20, 10) };
        host.Canvas.Add(Box(image, 200, 200));
        // Builds the mesh once with default settings, so the values set next must lead to a new
        // one.
        host.Step();
        (image.Rotation, image.Flip, image.PreserveAspectRatio) = (rotation, (flip, false), fits);
        host.Step();
        var mesh = new MeshBuilder();
        mesh.Append(image.CanvasRenderer.Mesh);
        // Exactly one vertex has the texture coordinate (0, 0), so its position alone tells size,
        // turn and flip.
        Assert.Equal(new(x, y, 0), mesh.Vertices.ToArray().Single(vertex => vertex.Uv0 == default).Position);
    }
}
