/*
 * Checks the camera's conversions between screen, viewport and world, and the order in which
 * cameras and meshes are drawn. The drawing test uses a recording Gpu, so it compares the names of
 * materials in the order of their draws, not pixels. Every camera is put on a node in the test
 * scene, and the host is disposed after each test.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Tests.Drawing;

public sealed class CameraTests : IDisposable
{
    readonly GameHost m_host = new();
    readonly Scene m_scene = new("Test");

    public void Dispose() => m_host.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_point_of_the_screen_and_the_world_behind_it_belong_together(bool isOrthographic)
    {
        // The picture fills the right half of the screen, so a conversion that ignores the
        // viewport's offset would be noticed.
        var camera = new Camera { IsOrthographic = isOrthographic, ViewportRect = new(0.5f, 0, 0.5f, 1) };
        m_scene.Add(new Node { camera });
        camera.Node.Position = new(100, 50, -20);
        camera.Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.3f);
        var world = new Vector3(112, 45, 12);

        var screen = camera.WorldToScreen(world);
        var ray = camera.ScreenRay(new(screen.X, screen.Y));

        Assert.True(Vector3.Distance(world, camera.ScreenToWorld(screen)) < 0.01f);
        // The cross product has the length of the point's distance from the ray, times the length
        // of the direction, so nearly 0 means that the ray passes through the point.
        Assert.True(Vector3.Cross(world - ray.Origin, ray.Direction).Length() < 0.01f);
        // The right half of a screen 1080 wide.
        Assert.InRange(screen.X, 540, 1080);
    }

    [Fact]
    public void A_new_camera_before_the_middle_of_the_picture_sees_what_the_canvases_cover()
    {
        var camera = new Camera();
        m_scene.Add(new Node { camera });
        // Centred on the reference area and 10 in front of the plane z = 0, which is the depth
        // both checks expect. The corners of that area must land on (0, 0) and (1, 1) of the
        // viewport.
        camera.Node.Position = new(UiScreen.ReferenceSize / 2, -10);

        Assert.True(Vector3.Distance(new(0, 0, 10), camera.WorldToViewport(Vector3.Zero)) < 1e-3f);
        Assert.True(Vector3.Distance(new(1, 1, 10), camera.WorldToViewport(new(UiScreen.ReferenceSize, 0))) < 1e-3f);
    }

    [Fact]
    public void Cameras_draw_by_order_and_those_of_one_order_as_they_came()
    {
        var (first, second, above, below) = (Add(0), Add(0), Add(1), Add(-1));
        Assert.Equal([below, first, second, above], Camera.All);
        // A changed order sorts the camera in again behind those that already have that order: it
        // comes after above, not before it.
        below.Order = 1;
        Assert.Equal([first, second, above, below], Camera.All);

        Camera Add(int order)
        {
            var camera = new Camera { Order = order };
            m_scene.Add(new Node { camera });
            return camera;
        }
    }

    [Fact]
    public void Meshes_are_drawn_by_order_then_from_far_to_near_and_a_group_stays_together()
    {
        var gpu = new RecordingGpu();
        Gpu.Current = gpu;
        // Bit 0 alone, so layer 0 is seen and the node on layer 1 is left out.
        var camera = new Camera { CullingMask = 1 };
        m_scene.Add(new Node { camera });
        var mesh = new Mesh();
        // Three equal points are enough, because the draws are recorded and no pixels are looked
        // at.
        mesh.Set<Vector3>(new VertexLayout(new VertexElement(VertexAttribute.Position, 3)), [default, default, default], [0, 1, 2]);
        Add("near", 5);
        Add("far", 50);
        Add("above", 100, order: 2);
        Add("unseen", 5, layer: 1);
        // The group takes its place as a whole: its 1 lies between the 0 of near and far and the 2
        // of above. The -9 and 9 of its members count only within the group; otherwise "grouped
        // low" would be drawn first.
        var group = new Node("group") { new SortingGroup { SortingOrder = 1 } };
        m_scene.Add(group);
        Add("grouped low", 5, order: -9, parent: group);
        Add("grouped high", 500, order: 9, parent: group);
        List<string> drawn = [];
        // Shows that the callback for the camera runs before the camera's meshes are drawn.
        m_host.Loop.CameraRendering.Add(() => drawn.Add("camera"));

        FrameRenderer.Draw(m_host.Loop.CameraRendering.Run);
        drawn.AddRange(gpu.Draws.Select(d => d.Material.Name));

        Assert.Equal(["camera", "far", "near", "grouped low", "grouped high", "above"], drawn);

        void Add(string name, float z, int order = 0, int layer = 0, Node? parent = null)
        {
            // The material carries the name, because the recorded draws are told apart by it.
            var renderer = new MeshRenderer { Mesh = mesh, SortingOrder = order, Materials = { new Material(Shader.Find("UI/Default")!, name) } };
            var node = new Node(name, layer: layer) { renderer };
            if (parent is null) m_scene.Add(node);
            else parent.Add(node);
            node.Position = new(0, 0, z);
        }
    }
}
