/*
 * Checks rasters from the arithmetic of a layout, through what a camera needs of a plane, to
 * passes drawn on an offscreen device and read back. The drawing tests share one surface as source
 * and a material that moves its picture by three units. A recording in the context runs from Begin
 * through the draws to Execute; BeginGroup and Reserve come before a draw into a numbered slot,
 * and pictures are kept by group and slot.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Surfaces;

public sealed class RasterTests : IDisposable
{
    /// <summary>
    /// The vertex stage subtracts 3 from x before looking up the source, so a picture appears three
    /// units further right.
    /// </summary>
    const string Shift = """
        #pragma shader Tests/Shift
        #pragma include Draw.glsl
        #pragma vertex
        layout(location = 0) in vec3 position;
        uniform vec4 _ImageOutputBounds;
        uniform mat4 _ImagePlaneToUv;
        out vec2 v_uv;
        void main()
        {
            gl_Position = _ObjectToClip * vec4(position, 1.0);
            v_uv = (_ImagePlaneToUv * vec4(_ImageOutputBounds.xy + position.xy * _ImageOutputBounds.zw - vec2(3.0, 0.0), 0.0, 1.0)).xy;
        }
        #pragma fragment
        uniform sampler2D _ImageSource;
        in vec2 v_uv;
        out vec4 result;
        void main()
        {
            result = texture(_ImageSource, v_uv);
        }
        """;

    readonly GameHost host = new();
    readonly Zarnock.Engine.Drawing.Gpu gpu = Zarnock.Engine.Drawing.Gpu.OpenOffscreen(64, 64);
    readonly RenderSurface surface = new("Test", depth: 0);
    readonly ImageRenderContext context = new();
    readonly Material shift = new(ShaderLibrary.Parse("Shift.glsl", Shift));

    public void Dispose()
    {
        // The surface and the context go before the device, whose resources they hold.
        surface.Dispose();
        context.Dispose();
        host.Dispose();
        gpu.Dispose();
    }

    static RasterLayout Layout(float width, float height, int border = 0) => new(new(0, 0, width, height), Vector2.One, default, border);

    [Fact]
    public void A_layout_covers_its_rectangle_with_whole_pixels()
    {
        var layout = new RasterLayout(new(0.25f, 0, 1, 7.25f), new(4), new(0.125f, 0), border: 2);
        // In pixels from the origin, x runs from (0.25 - 0.125) * 4 = 0.5 to 4.5, which widens to
        // 0 to 5. With two border pixels on each side that is 9, and Bounds starts at 0.125 - 2 /
        // 4 = -0.375.
        Assert.Equal((new(-0.375f, -0.5f, 2.25f, 8.25f), new(9, 33), new(9, 34), new(2, 2, 5, 29)), (layout.Bounds, layout.Size, layout.Capacity, layout.ContentViewport));
        // The point is the far corner of Bounds: -0.375 + 2.25 = 1.875 and -0.5 + 8.25 = 7.75.
        Assert.Equal(0, Vector2.Distance(layout.UvRect.Size, Vector2.Transform(new(1.875f, 7.75f), layout.PlaneToTexture)), 1e-6f);
        // Small sizes stay exact, larger ones are rounded up, and the limit caps the result: 4097
        // gives 4100.
        Assert.Equal(
            [0, 1, 100, 1024, 3008, 4100], ((int[])[0, 1, 100, 1000, 3000, 4097]).Select(size => RasterLayout.Quantize(size, 4100)));

        Assert.Throws<ArgumentOutOfRangeException>("bounds", () => Layout(float.NaN, 1));
        Assert.Throws<ArgumentOutOfRangeException>("density", () => new RasterLayout(new(0, 0, 1, 1), new(1, 0), default, 0));
        Assert.Contains("1000000 by 1 raster", Assert.Throws<InvalidOperationException>(() => Layout(1_000_000, 1)).Message);
    }

    [Fact]
    public void A_camera_asks_for_what_it_sees_as_finely_as_it_sees_it()
    {
        var (camera, plane) = (new Camera { OrthographicSize = 5, Target = new(200, 100) }, new Node { LocalPosition = new(0, 0, 10), LocalScale = new(2, 1, 1) });
        new Scene("World").Add(new Node { camera, plane });
        Assert.True(RasterProjection.CameraRect(camera, plane, new(0, -100, 100, 101), out var visible, out var density, out var origin));
        // The view is 20 by 10 world units. As the plane is stretched twofold in x, it sees -5 to
        // 5 both ways, which cuts the wanted rectangle to x 0 to 5 and y -5 to 1. Ten pixels per
        // world unit make 20 per plane unit in x. The origin is the corner of the seen area, not
        // of the cut rectangle.
        Assert.Equal((new(0, -5), new(5, 6), new(20, 10), new(-5, -5)), (Round(visible.Position), Round(visible.Size), Round(density), Round(origin)));
        Assert.False(RasterProjection.CameraRect(camera, plane, new(6, 0, 1, 1), out _, out _, out _));

        (camera.IsOrthographic, camera.FieldOfView) = (false, 90);
        // At distance 10, a 90 degree view is 20 units high, so 100 pixels give 5 per unit,
        // doubled in x by the scale. The rectangle lies far outside the view and still gets a
        // density.
        Assert.Equal(new(10, 5), Round(RasterProjection.UnclippedDensity(camera, plane, new(600, 0, 1, 1))));
        // A floor that runs on behind the camera.
        (plane.LocalPosition, plane.LocalRotation) = (new(0, -1, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2));
        Assert.True(RasterProjection.CameraRect(camera, plane, new(-1, -9, 2, 18), out visible, out density, out _));
        // Turned this way, the plane's y runs along the camera's depth. The lowest ray falls at 45
        // degrees and meets the floor, one unit down, at depth 1; the part behind the camera is
        // dropped.
        Assert.Equal(new(1, 9), Round(new(visible.YMin, visible.YMax)));
        Assert.InRange(density.X, 100, 1000);
        camera.Node.DestroyNow();

        static Vector2 Round(Vector2 v) => Vector2.Round(v * 100) / 100;
    }

    [Fact]
    public void Passes_read_each_other_in_the_plane()
    {
        surface.Ensure(Layout(2, 1, border: 2));
        var commands = new CommandList();
        surface.BeginPass(commands, Matrix4x4.Identity);
        commands.Clear(Color.White);
        RenderSurface.Execute(commands);

        context.Begin();
        var first = context.Draw(new ImageFrame(surface).Transformed(Matrix4x4.CreateTranslation(1, 0, 0)), Layout(33, 1, border: 1), shift, new());
        var second = context.Draw(first, Layout(12, 1), shift, new());
        context.Execute();
        var texels = new byte[12 * 4];
        gpu.Read(second.Texture!, new(0, 0, 12, 1), texels);
        // The two white pixels start at 0, the transform puts them at 1, and each pass adds 3, so
        // they end at 7 and 8. A border or capacity read as content would displace them.
        Assert.Equal(".......##...", string.Concat(texels.Chunk(4).Select(texel => texel[3] > 127 ? '#' : '.')));
    }

    [Fact]
    public void Pictures_stay_as_long_as_their_group_is_recorded()
    {
        surface.Ensure(Layout(1, 1));
        var group = new object();
        Assert.Same(Sequence(), Sequence());
        // One picture of 100 by 50 pixels at 4 bytes each: the second sequence reused it instead
        // of adding another.
        Assert.Equal((1, 20_000), (context.PassCount, context.AllocatedBytes));
        Assert.Throws<InvalidOperationException>(() => Draw(-1));

        // A recording that leaves the group out gives up its pictures.
        context.Begin();
        context.Execute();
        Assert.Equal(0, context.AllocatedBytes);

        Texture? Sequence()
        {
            context.Begin();
            context.BeginGroup(group);
            // The last of three reserved slots. It can be drawn once per recording, and the next
            // index is already out of range.
            var slot = context.Reserve(3) + 2;
            var texture = Draw(slot);
            Assert.Throws<InvalidOperationException>(() => Draw(slot));
            Assert.Throws<ArgumentOutOfRangeException>("slot", () => Draw(slot + 1));
            Assert.Throws<InvalidOperationException>(() => context.BeginGroup(group));
            context.Execute();
            return texture;
        }

        Texture? Draw(int slot) => context.Draw(new(surface), Layout(100, 50), shift, new(), slot: slot).Texture;
    }
}
