/*
 * Checks texts that stand in the scene as world objects: how they are batched into meshes, lit,
 * sorted, decorated, hit by pointers and reduced to what the camera sees. The constructor adds a
 * perspective camera with a pointer raycaster, and Add puts a centred text before it. Most checks
 * draw or step the host first, since meshes and hits follow from the processed scene. Batching is
 * checked through Meshes, which counts triangles, two for a letter.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Halvane.Tests.Components;

public sealed class WorldTextTests : IDisposable
{
    readonly TextHost host = new();
    readonly Camera camera = new() { IsOrthographic = false, FieldOfView = 50, ClearColor = Color.White };

    public WorldTextTests() => host.Scene.Add(new Node("Camera") { camera, new WorldPointerRaycaster() });

    public void Dispose() => host.Dispose();

    GlyphoraWorld Add(string content, Vector3 position, float turn = 0)
    {
        var text = new GlyphoraWorld { Text = content, Font = TextHost.Bold, FontSize = 40, Color = Color.Hex("22304A"), WordWrap = false };
        text.HorizontalAlignment = HorizontalAlignment.Center;
        host.Scene.Add(new Node("Text", rect: UiRect.Box(300, 60)) { text });
        text.Node.Position = position;
        text.Node.Rotation = Quaternion.CreateFromYawPitchRoll(turn, 0, 0);
        return text;
    }

    /// <summary>The meshes that texts are drawn with: how many triangles of each are to be seen.</summary>
    int[] Meshes
    {
        get
        {
            // Draws first, so that the batches are up to date. A triangle whose first two indices
            // are equal has no area and is not counted, so unused room in an index buffer doesn't
            // show.
            host.Draw();
            return [.. Scene.FindAll<MeshRenderer>().Select(one => Enumerable.Range(0, one.Mesh!.IndexCount / 3)
                .Count(i => one.Mesh.GetIndex(3 * i) != one.Mesh.GetIndex(3 * i + 1)))];
        }
    }

    [Fact]
    public void Texts_stand_in_the_world()
    {
        Add("In front", new(0, 0, 900));
        Add("turned away", new(0, 120, 900), turn: 0.9f).Color = Color.Hex("2E7D76");
        var far = Add("far away", new(0, -150, 2000));
        far.Color = Color.Hex("D8574A").WithAlpha(0.5f);
        StoredPicture.Check(host.Draw(), "WorldTexts", share: 0.002);
        Assert.Empty(host.Messages);
    }

    [Theory, InlineData(true, true, 0), InlineData(false, true, 1), InlineData(false, false, 0)]
    public void A_text_to_be_clicked_warns_only_if_nothing_looks_for_clicks(bool hasRaycaster, bool isClicked, int warnings)
    {
        // The constructor's raycaster goes, and a new one comes only after the text has asked for
        // clicks. That order must not cause a warning, so the text can't judge before a step.
        // RemoveAll both counts the warnings and takes them out.
        camera.Node.GetComponent<WorldPointerRaycaster>()!.DestroyNow();
        var text = Add("Open", new(0, 0, 900));
        PropertyPath.Resolve(text, "RaycastTarget")!.Bind().Write(new PropertyBox<bool>(isClicked));
        if (hasRaycaster) camera.Node.Add(new WorldPointerRaycaster());
        host.Step(2);
        Assert.Equal(warnings, host.Messages.RemoveAll(static entry => entry.Message.Contains(nameof(WorldPointerRaycaster))));
    }

    [Fact]
    public void A_lit_text_is_as_bright_as_the_light_falls_on_it()
    {
        camera.ClearColor = Color.Black;
        var text = Add("HHH", new(0, 0, 500));
        text.Color = Color.White;
        var plain = Brightest();
        text.Lit = true;
        // Without a light in the scene, a lit text looks like an unlit one.
        Assert.Equal(plain, Brightest());

        var light = new DirectionalLight { Color = new(0.6f, 0, 0), Ambient = new(0.2f, 0.2f, 0.2f) };
        host.Scene.Add(new Node("Light") { light });
        // Facing the light, red is (0.6 + 0.2) * 255 = 204, and the other channels have only the
        // ambient 0.2 * 255 = 51. Turned by 60 degrees, the light's part is halved: (0.3 + 0.2) *
        // 255 = 127.5, which is rounded to 128.
        Assert.Equal(new(204, 51, 51), Brightest());
        text.Node.Rotation = Quaternion.CreateFromYawPitchRoll(MathF.PI / 3, 0, 0);
        Assert.Equal(new(128, 51, 51), Brightest());
        text.Lit = false;
        Assert.Equal(plain, Brightest());
        text.Lit = true;
        light.Enabled = false;
        Assert.Equal(plain, Brightest());

        Color32 Brightest() => host.Draw().Pixels.MaxBy(pixel => pixel.R);
    }

    [Fact]
    public void Texts_that_are_sorted_alike_are_drawn_together()
    {
        var (first, second) = (Add("ab", new(0, 0, 500)), Add("cde", new(0, 100, 500)));
        // Five letters in one mesh make 10 triangles. Apart, they make 4 and 6, which are put in
        // order because the renderers may be found in any.
        Assert.Equal([10], Meshes);
        second.Standalone = true;
        Assert.Equal([4, 6], Meshes.Order());
        second.Standalone = false;
        Assert.Equal([10], Meshes);
        second.SortingOrder = 3;
        Assert.Equal([4, 6], Meshes.Order());
        second.SortingOrder = 0;

        first.Hide();
        Assert.Equal([6], Meshes);
        first.Show();
        first.Text = "abcd";
        Assert.Equal([14], Meshes);
        second.Node.Add(new SortingGroup());
        Assert.Equal([6, 8], Meshes.Order());
        second.Node.DestroyNow();
        Assert.Equal([8], Meshes);
        first.SetText("");
        // No renderer may be left at all: one with nothing to show would give a 0 here, not an
        // empty list.
        Assert.Empty(Meshes);
    }

    [Fact]
    public void Only_what_has_changed_of_a_text_is_written_anew()
    {
        var text = Add("ab", new(0, 0, 500));
        host.Draw();
        // The same mesh is looked at to the end, so it has to be updated in place. Colours are in
        // stream 1, where the fourth byte is the alpha (0.5 * 255, rounded to 128), and a new
        // colour must leave stream 0 as it was.
        var mesh = Scene.FindFirst<MeshRenderer>()!.Mesh!;
        var positions = mesh.GetVertices().ToArray();
        text.Color = text.Color.WithAlpha(0.5f);
        host.Draw();
        Assert.Equal(128, mesh.GetVertices(1)[3]);
        Assert.Equal(positions, mesh.GetVertices().ToArray());
        text.Node.Position = new(10, 0, 500);
        host.Draw();
        // Vertices hold the place of the node too, so the first X moves along by 10.
        Assert.Equal(MemoryRead(positions) + 10, MemoryRead(mesh.GetVertices()), 0.01f);
        Assert.Equal(12, mesh.IndexCount);

        static float MemoryRead(ReadOnlySpan<byte> bytes) => System.Runtime.InteropServices.MemoryMarshal.Read<float>(bytes);
    }

    [Fact]
    public void Decorations_are_taken_without_the_text()
    {
        var text = Add("ab", new(0, 0, 500));
        Assert.Equal([4], Meshes);
        var below = new Quad();
        text.SetDecorationRenderer(above: false, below);
        // A new or removed decoration is taken in once the segments are collected again. Quad adds
        // two triangles to the text's four.
        text.RequestRecollect();
        Assert.Equal([6], Meshes);
        var revision = WorldBatcher.Shared.GeometryRevision(text);
        // A second draw without changes must keep the geometry revision.
        Assert.Equal([6], Meshes);
        Assert.Equal(revision, WorldBatcher.Shared.GeometryRevision(text));
        text.SetDecorationRenderer(above: false, null);
        text.RequestRecollect();
        Assert.Equal([4], Meshes);
    }

    [Fact]
    public void Pointers_hit_texts_through_the_camera()
    {
        host.Scene.Add(new Node("Events") { new EventSystem(), new StandaloneInputModule() });
        var text = Add("Hello", new(0, 0, 500), turn: 0.5f);
        var hits = new List<int>();
        text.TextClicked += click => hits.Add(click.Hit.hit ? click.Hit.cluster : -1);
        host.Draw();
        foreach (var glyph in (ReadOnlySpan<int>)[0, 4])
        {
            ref readonly var placed = ref text.ResultGlyphs[glyph];
            // Glyph edges are measured from the left and downwards from the top of the rect, while
            // Y goes up in the node, hence the minus from YMax.
            var middle = new Vector3(text.Rect.Rect.XMin + (placed.left + placed.right) / 2, text.Rect.Rect.YMax - (placed.top + placed.bottom) / 2, 0);
            var screen = camera.WorldToScreen(text.Node.TransformPoint(middle));
            foreach (var input in (ReadOnlySpan<InputEvent>)[InputEvent.MouseMove(new(screen.X, screen.Y)), InputEvent.MouseDown(new(screen.X, screen.Y)),
                InputEvent.MouseUp(new(screen.X, screen.Y))])
            {
                InputState.Current.Send(input);
                // Each event gets a step of its own, so that move, press and release are handled
                // one after another.
                host.Step();
            }
        }
        Assert.Equal([0, 4], hits);
    }

    [Fact]
    public void A_box_before_a_text_keeps_pointers_off_it_where_that_is_wanted()
    {
        var raycaster = camera.Node.GetComponent<WorldPointerRaycaster>()!;
        Add("Hello", new(0, 0, 500));
        var box = new BoxCollider { Size = new(20, 20, 10) };
        host.Scene.Add(new Node("Box", layer: 3) { box });
        box.Node.Position = new(0, 0, 300);
        host.Draw();
        Assert.True(IsHit());
        raycaster.Blocking = WorldPointerRaycaster.BlockingObjects.ThreeD;
        Assert.False(IsHit());
        // The ray to X = 60 at depth 500 passes the box, at depth 300, at X = 36, well outside its
        // half width of 10.
        Assert.True(IsHit(aside: 60));
        // Takes layer 3, the one of the box, out of the mask; -1 below puts every layer back.
        raycaster.BlockingMask = ~(1 << 3);
        Assert.True(IsHit());
        raycaster.BlockingMask = -1;
        box.Node.Position = new(0, 0, 505); // Its front is the text's own plane.
        Assert.True(IsHit());

        (box.IsFlat, raycaster.Blocking) = (true, WorldPointerRaycaster.BlockingObjects.TwoD);
        // The box still stands at 505, where as a solid it let the pointer through; as a flat one
        // it blocks.
        Assert.False(IsHit());

        bool IsHit(float aside = 0)
        {
            var hits = new List<RaycastResult>();
            var screen = camera.WorldToScreen(new(aside, 0, 500));
            raycaster.Raycast(new PointerEventData(null) { Position = new(screen.X, screen.Y) }, hits);
            return hits is not [];
        }
    }

    [Fact]
    public void Of_a_long_text_the_part_that_the_camera_sees_is_processed()
    {
        var text = Add(string.Join('\n', Enumerable.Range(1, 4000)), new(0, 0, 800));
        (text.Rect.Pivot, text.VerticalAlignment) = (new(0.5f, 1), VerticalAlignment.Top);
        host.Step(3);
        Assert.True(text.IsWindowed);
        var first = text.CleanText.ToString();
        Assert.StartsWith("1\n", first);
        text.Node.Position += new Vector3(0, 100_000, 0);
        host.Step(4);
        Assert.DoesNotContain("\n1\n", text.CleanText.ToString());
        Assert.True(text.CodepointCount > 0);
    }

    [Fact]
    public void Of_a_text_too_small_to_read_the_bars_stand_where_the_camera_looks()
    {
        var text = Add(string.Concat(Enumerable.Repeat("A line of many\n", 4000)), new(0, 0, 16_000));
        (text.Rect.Pivot, text.VerticalAlignment) = (new(0.5f, 1), VerticalAlignment.Top);
        foreach (var height in (float[])[0, 100_000, 30_000])
        {
            text.Node.Position = new(0, height, 16_000);
            host.Step(4);
            Assert.True(text.IsGreeked);
            host.Draw();
            var bars = Scene.FindFirst<MeshRenderer>()!.Mesh!.Bounds;
            // At a distance of 16,000, half of the 50 degree view is 16,000 * tan(25) = 7,461
            // high, so bars from -7,000 to 7,000 nearly fill it. At height 0 the text begins in
            // the middle of the view, so its bars can only reach up to about 0.
            Assert.True(bars.Min.Y < -7000 && bars.Max.Y > (height == 0 ? -100 : 7000));
        }
    }

    sealed class Quad : IWorldTextDecoration
    {
        public bool PrepareSegments() => true;

        /// <summary>
        /// The vertices all lie at zero, so nothing is to be seen, but the indices differ and
        /// Meshes counts two triangles. triangleCount is the number of indices, not of triangles.
        /// </summary>
        public void CollectSegments(List<BatchSegment> buffer) => buffer.Add(new()
        {
            material = HalvaneMaterials.World(false, HalvaneSurfaceTier.Full), sequence = -5,
            vertices = new Vector3[4], uvs0 = new Vector4[4], colors = new Color32[4], triangles = [0, 1, 2, 2, 3, 0], vertexCount = 4, triangleCount = 6,
        });
    }
}
