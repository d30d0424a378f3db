/*
 * Checks three screen components by their geometry: insets for the safe area, a 3D model fitted
 * into a box, and a picture flying to a target. The host runs on a headless platform, so a test
 * can set the window's safe area itself. Components are added to a bare scene before use, and time
 * passes only where a test steps the host.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Tests.App;

public sealed class ScreenTests : IDisposable
{
    readonly HeadlessPlatform m_platform = new();
    readonly GameHost m_host;
    readonly Scene m_scene;

    public ScreenTests()
    {
        m_host = new GameHost(platform: m_platform);
        m_host.Start([]);
        m_scene = new Scene("Test");
    }

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Nothing_lies_under_a_camera_hole()
    {
        m_platform.Window.SafeArea = new(0, 100, 1080, 2132);
        var area = new UIScreenSafeArea { m_bottomSide = false };
        m_scene.Add(new Node("Screen") { new Canvas(), new Node(rect: UiRect.Fill()) { area } });
        // The safe area starts at 100, so the upper edge moves in by 100. The lower edge stays at
        // zero because that side is switched off.
        Assert.Equal((Vector2.Zero, new Vector2(0, -100)), (area.Rect.OffsetMin, area.Rect.OffsetMax));
    }

    [Fact]
    public void A_model_fills_its_box_and_stands_in_the_middle()
    {
        var holder = new UI3DObject { m_borderBounds = new(new(-2), new(2)) };
        m_scene.Add(new Node { holder });
        holder.Node.Position = new(10, 0, 0);
        // Two corner points without any triangles are enough, as only the bounds of the mesh
        // matter here.
        Node Model(params ReadOnlySpan<Vector3> corners)
        {
            var mesh = new Mesh();
            mesh.Set(new VertexLayout(new VertexElement(VertexAttribute.Position, 3)), corners, []);
            return new Node { new MeshRenderer { Mesh = mesh } };
        }

        var large = Model(new(0), new(8, 16, 4));
        Assert.Same(large, holder.Setup(large));
        // The box is 4 wide on each axis and the model 16 high, so the scale is 4 / 16 = 0.25.
        // That gives 2 x 4 x 1, centred on the holder at x = 10.
        Assert.Equal(new Bounds(new(9, -2, -0.5f), new(11, 2, 0.5f)), large.GetSceneObjectBounds());

        // With no depth, the scale must come from the other axes: 4 / 8 = 0.5 gives 4 x 2 x 0.
        var flat = Model(new(0), new(8, 4, 0));
        holder.Setup(flat);
        Assert.Equal(new Bounds(new(8, -1, 0), new(12, 1, 0)), flat.GetSceneObjectBounds());
        Assert.Null(holder.Setup(new Node("Nothing to see")));
        // Replaced models are gone only after a frame, so the checks below need this step.
        m_host.Step();
        Assert.True(large.IsDestroyed && flat.IsDestroyed);
        Assert.Empty(holder.Node.Children);
    }

    [Fact]
    public void Whoever_lets_a_picture_fly_hears_of_its_end()
    {
        var (item, camera, landed) = (new FlyItemToUI(), new Camera(), "");
        m_scene.Add(new Node { item });
        m_scene.Add(new Node { camera });
        void Fly(string name, float duration) => item.ShowFlyAnimation(camera, new(100, 0, 0), new(20, 0, 20, 0), 0, duration, _ => landed += name);

        Fly("a", 1);
        m_host.Step(0.25);
        m_host.Step(0.25);
        // Halfway through, Y differs from zero although the target's Y is zero, so the path is a
        // curve.
        Assert.True(item.Node.Position is { X: > 0 and < 100, Y: not 0 }, $"{item.Node.Position}");
        // Replaces the flight still under way, whose callback is not heard. A duration of zero
        // must land on the target without spoiling the position.
        Fly("b", 0);
        m_host.Step();
        m_host.Step();
        Assert.Equal(("b", new Vector3(100, 0, 0)), (landed, item.Node.Position));
        Fly("c", 1);
        // Destroying the node in mid-flight calls the callback at once, without another frame.
        item.Node.DestroyNow();
        Assert.Equal("bc", landed);
    }
}
