/*
 * Checks how canvases batch, cull, mask, sort and hit-test what stands on them. xUnit builds a new
 * instance of the class for each test, so a test starts with its own canvas, which is disposed
 * after it. A test puts nodes on that canvas, changes them, usually steps a frame so that the
 * change takes effect, and then reads draw counts, renderer state or hits. The hit helpers go
 * through the shared event system, at offsets from the middle of the screen.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Zarnock.Engine.Tests.UI;

public sealed class CanvasTests : IDisposable
{
    readonly TestCanvas m_canvas = new();

    public void Dispose() => m_canvas.Dispose();

    [Fact]
    public void Shapes_below_and_pictures_above_take_a_draw_for_each_kind_until_they_cross()
    {
        // Boxes of 20 stand 25 apart, 35 to a row, so none touches its neighbour and shapes and
        // pictures can be gathered into one draw apiece.
        var nodes = Enumerable.Range(0, 700).Select(i => new Node(rect: UiRect.Box(20, 20, i % 35 * 25, i / 35 * 25))
        {
            new Shape(), new Node(rect: UiRect.Fill(4, 4, 4, 4)) { new Image() },
        }).ToArray();
        m_canvas.Add(nodes);
        Assert.Equal(2, Canvases.DrawCount);

        // The last shape now lies over the first picture, and its own picture over it.
        nodes[^1].Rect!.AnchoredPosition = nodes[0].Rect!.AnchoredPosition;
        // The order is now forced to be shapes, pictures, last shape, last picture, which makes
        // four draws.
        m_canvas.Step();

        Assert.Equal(4, Canvases.DrawCount);
    }

    [Fact]
    public void A_still_frame_allocates_nothing()
    {
        m_canvas.Add([.. Enumerable.Range(0, 50).Select(i => new Node(rect: UiRect.Box(20, 20, i * 20)) { new Image(), new RowLayout() })]);
        Gpu.Current = new RecordingGpu { KeepsDraws = false };
        // The warm-up frames come before the measurement, so that one-time work of the first
        // frames is not counted.
        m_canvas.Step(100);

        var allocated = TakenMemory.By(static () =>
        {
            Canvases.Rebuild();
            Canvases.Draw();
        });
        // Gpu.Current is shared, so it is replaced before the assertion, which could otherwise
        // leave this test's recorder behind on failure.
        Gpu.Current = new RecordingGpu();
        Assert.Equal(0, allocated);
    }

    [Fact]
    public void A_group_fades_and_disables_what_is_below_and_a_new_parent_brings_its_own_group()
    {
        var (outer, inner, button, image) = (new CanvasGroup(), new CanvasGroup(), new Button(), new Image());
        m_canvas.Add(new Node { outer, new Node { inner, new Node { image, button } } });

        (outer.Alpha, inner.Alpha, outer.IsInteractable) = (0.5f, 0.5f, false);
        // Alphas multiply down the tree, 0.5 * 0.5 = 0.25, and the new values must be readable
        // without a frame in between.
        Assert.Equal(0.25f, image.CanvasRenderer.InheritedAlpha);
        Assert.Equal(ControlState.Disabled, button.CurrentState);

        inner.IgnoresParentGroups = true;
        Assert.Equal(0.5f, image.CanvasRenderer.InheritedAlpha);
        Assert.Equal(ControlState.Normal, button.CurrentState);

        // The button shares this node and moves along. With the inner group no longer above them,
        // the outer one alone decides: alpha 0.5, and not interactable.
        image.Node.SetParent(outer.Node);
        Assert.Equal(0.5f, image.CanvasRenderer.InheritedAlpha);
        Assert.Equal(ControlState.Disabled, button.CurrentState);
    }

    [Fact]
    public void A_rectangle_mask_hides_what_has_moved_out_of_it_and_what_it_never_showed_is_not_hit()
    {
        var (image, log) = (new Image(), new List<bool>());
        var row = new Node(rect: UiRect.Box(100, 100)) { image };
        image.CullStateChanged += log.Add;
        m_canvas.Add(new Node(rect: UiRect.Box(200, 200)) { new RectMask { Padding = new(Left: 50) }, row });
        // The mask spans -100 to 100 around the middle. The padding of 50 moves its left edge to
        // -50 and leaves a width of 150.
        Assert.Equal(new Rect(-50, -100, 150, 200), image.CanvasRenderer.ClipRect);

        // The row now spans -160 to -60, wholly left of the edge at -50. At -90 it reaches to -40,
        // so a strip 10 wide shows again.
        row.Rect!.AnchoredPosition = new(-110, 0);
        m_canvas.Step();
        row.Rect.AnchoredPosition = new(-90, 0);
        m_canvas.Step();

        Assert.Equal([true, false], log);
        // Both points lie on the row, but only -45 is also inside the mask.
        Assert.False(IsHit(row, new(-60, 0)));
        Assert.True(IsHit(row, new(-45, 0)));
    }

    [Fact]
    public void What_leaves_a_screen_while_hidden_keeps_nothing_of_its_mask()
    {
        var pooled = new Node(rect: UiRect.Box(100, 100)) { new Image() };
        m_canvas.Add(new Node(rect: UiRect.Box(200, 200)) { new RectMask(), pooled });
        pooled.Rect!.AnchoredPosition = new(300, 0);
        m_canvas.Step();
        var renderer = pooled.GetComponent<CanvasRenderer>()!;
        Assert.Equal((true, true), (renderer.Mask is not null, renderer.Cull));

        // Hiding comes before leaving the tree, so the renderer has to let go of its mask while it
        // is inactive.
        pooled.ActiveSelf = false;
        pooled.SetParent(null);
        Assert.Null(renderer.Mask);

        pooled.ActiveSelf = true;
        m_canvas.Add(pooled);
        // It still stands at 300, where the mask had culled it. A leftover flag would keep it
        // invisible here, where no mask is above it.
        Assert.False(renderer.Cull);
    }

    [Fact]
    public void Masks_in_masks_use_a_stencil_bit_each_up_to_a_canvas_that_sorts_for_itself()
    {
        var (free, deep, apart) = (new Image { IsMaskable = false }, new Image(), new Image());
        m_canvas.Add(new Node { new Image(), new StencilMask(), new Node
        {
            new Image(), new StencilMask(), new Node { free }, new Node { deep }, new Node { new Canvas { OverridesSorting = true }, new Node { apart } },
        } });

        // The outer mask takes bit 1 and the inner one bit 2, so what is under both tests for 1 +
        // 2 = 3. An unmaskable image, and one below a canvas with its own sorting, test for 0.
        Assert.Equal((0, 3, 0), (StencilOf(free), StencilOf(deep), StencilOf(apart)));

        // The parent of this node carries the inner mask. Without it only the outer bit is left.
        deep.Node.Parent!.GetComponent<StencilMask>()!.Enabled = false;
        m_canvas.Step();
        Assert.Equal(1, StencilOf(deep));

        static int StencilOf(Graphic graphic) => graphic.CanvasRenderer.GetMaterial()!.GetInt(ShaderIds.Stencil);
    }

    [Fact]
    public void A_canvas_of_a_higher_order_is_hit_first_wherever_it_stands_in_the_tree()
    {
        // The high node is added first, so tree order alone would put the low one on top.
        var (low, high) = (new Node("low") { new Image() }, new Node("high") { new Image(), new Canvas { OverridesSorting = true, SortingOrder = 5 }, new CanvasRaycaster() });
        m_canvas.Add(high, low);
        Assert.Equal("high", Hit());

        // Of the same order, the canvas drawn later lies above, however many graphics the other has.
        low.Add(new Node("more") { new Image { RaycastTarget = false }, new Node("most") { new Image { RaycastTarget = false } } });
        high.GetComponent<Canvas>()!.SortingOrder = 0;
        low.SiblingIndex = 99;
        m_canvas.Step();
        Assert.Equal("high", Hit());

        high.GetComponent<Canvas>()!.SortingOrder = -5;
        m_canvas.Step();
        Assert.Equal("low", Hit());

        // Though the high canvas is now drawn below, it gets the hit, since the group lets the
        // pointer through.
        low.Add(new CanvasGroup { BlocksRaycasts = false });
        Assert.Equal("high", Hit());
    }

    [Fact]
    public void A_canvas_in_the_world_is_seen_and_hit_through_its_camera()
    {
        var camera = new Camera();
        var sign = new Node("Sign", rect: UiRect.Box(200, 200)) { new Canvas { Mode = CanvasMode.World, WorldCamera = camera }, new CanvasRaycaster(), new Image() };
        var scene = new Scene("World");
        scene.Add(new Node("Camera") { camera });
        scene.Add(sign);
        (camera.Node.Position, sign.Position) = (new(540, 1166, -500), new(540, 1166, 0));
        // Turned away from the camera, it looks half as wide.
        sign.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 3);
        m_canvas.Step();

        Assert.DoesNotContain(sign.GetComponent<Canvas>(), Canvases.Sorted);
        // The turn is 60 degrees, whose cosine is 0.5, so the half width of 100 shows as about 50,
        // between the two points tried.
        Assert.True(IsHit(sign, new(45, 0)));
        Assert.False(IsHit(sign, new(55, 0)));

        camera.Enabled = false;
        sign.GetComponent<Canvas>()!.Mode = CanvasMode.Camera;
        m_canvas.Step();
        Assert.False(IsHit(sign, default));
    }

    [Fact]
    public void A_window_of_another_shape_keeps_the_world_and_moves_the_picture()
    {
        var corner = new Node(rect: UiRect.Box(10, 10, anchor: Anchor.TopRight)) { new Image() };
        m_canvas.Add(corner);

        // At half the height the picture is scaled by 1166 / 2332 = 0.5. It is then 540 wide and
        // centred in 1080, so its right edge lies at 270 + 540 = 810.
        UiScreen.PixelSize = new(1080, 1166);

        Assert.Equal(new Vector3(1080, 2332, 0), corner.Position);
        Assert.Equal(new Vector2(810, 1166), UiScreen.ToScreen(corner.Position));
        Assert.True(corner.Rect!.Contains(new(808, 1164)));
    }

    /// <summary>
    /// Relies on the event system listing the topmost hit first. Where nothing is hit, the name is
    /// empty.
    /// </summary>
    string Hit() => Hits(default).FirstOrDefault()?.Name ?? "";

    bool IsHit(Node node, Vector2 fromCenter) => Hits(fromCenter).Contains(node);

    /// <summary>
    /// The offset is in reference units and is turned into pixels here, so callers need not know
    /// the window's size.
    /// </summary>
    static IEnumerable<Node> Hits(Vector2 fromCenter)
    {
        var results = new List<RaycastResult>();
        var pointer = new PointerEventData(EventSystem.Current) { Position = UiScreen.ToScreen(new(UiScreen.ReferenceSize / 2 + fromCenter, 0)) };
        EventSystem.Current!.RaycastAll(pointer, results);
        return results.Select(r => r.Node!);
    }
}
