/*
 * Draws a text once directly and once by way of a WorldGroupCapture, and compares the two
 * pictures. The constructor builds a camera and a text two nodes deep, lets the scene settle and
 * clears its messages, so that a test sees just its own. Capture(root) puts a Presenter on a node
 * and activates it in the shared batcher; the presenter's Collect then hands the captured frame
 * back as a textured quad. Captures are released by a static call, before the host they draw in is
 * disposed.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Captures;

public sealed class WorldCaptureTests : IDisposable
{
    readonly TextHost host = new();
    readonly Camera camera = new() { OrthographicSize = 583 };
    readonly GlyphoraWorld text = new() { Text = "World", Font = TextHost.Regular, FontSize = 60, Color = Color.Black };
    readonly Node outer = new("Outer"), inner = new("Inner");

    /// <summary>Shows its capture on a quad.</summary>
    sealed class Presenter : Component, IWorldBatchSource
    {
        public readonly Material material = new(ShaderLibrary.Parse("Presenter.glsl", """
            #pragma shader Tests/Presenter
            #pragma tag CanvasGroupAlpha Premultiplied
            #pragma include CanvasVertex.glsl
            #pragma pass HalvaneCapture
            #pragma vertex
            out vec2 v_uv;
            void main() { PlaceVertex(); v_uv = uv0.xy; }
            #pragma fragment
            uniform sampler2D _MainTexture;
            in vec2 v_uv;
            void main() { Finish(texture(_MainTexture, v_uv)); }
            """));

        public WorldGroupCapture Capture { get; set; } = null!;
        public int SortingLayerID => 0;
        public int SortingOrder => 0;
        public bool CastShadows => false;
        public int BatchGroupId => 0;
        public bool RenderSuppressed => false;
        public float Opacity => 1;

        public void Collect(List<BatchSegment> buffer)
        {
            // Without a finished frame no segment is added, so the quad is left out instead of
            // being drawn with no texture.
            if (!Capture.IsReady) return;
            var (texture, _, area, toTexture) = Capture.Frame;
            material.SetTexture(ShaderIds.MainTexture, texture);
            Vector3[] corners =
                [new(area.XMin, area.YMin, 0), new(area.XMin, area.YMax, 0), new(area.XMax, area.YMax, 0), new(area.XMax, area.YMin, 0)];
            // The corners run from lower left by way of upper left, so 0, 1, 2 and 2, 3, 0 are the
            // halves along one diagonal. Here triangleCount takes the number of indices, 6, not
            // that of triangles.
            buffer.Add(new()
            {
                material = material, vertices = corners, uvs0 = [.. corners.Select(corner => Vector4.Transform(corner, toTexture))],
                colors = [.. corners.Select(_ => new Color32(255, 255, 255))], triangles = [0, 1, 2, 2, 3, 0], vertexCount = 4, triangleCount = 6,
            });
        }
    }

    public WorldCaptureTests()
    {
        host.Scene.Add(new Node("Camera") { camera });
        camera.Node.LocalPosition = new(0, 0, -100);
        inner.Add(new Node("Text", rect: Zarnock.Engine.UI.UiRect.Box(300, 100)) { text });
        outer.Add(inner);
        host.Scene.Add(outer);
        host.Step(2);
        host.Messages.Clear();
    }

    public void Dispose()
    {
        GroupCapture.DisposeAll();
        host.Dispose();
    }

    static WorldGroupCapture Capture(Node root)
    {
        var presenter = root.AddComponent<Presenter>();
        WorldBatcher.Shared.Activate(presenter);
        // The lambda for the bounds reads presenter.Capture when it is called, so it works only
        // once this statement has assigned the property.
        return presenter.Capture =
            new(root, presenter, () => presenter.Capture.SourceBounds, area => area, () => WorldBatcher.Shared.Capture(presenter));
    }

    [Fact]
    public void A_text_is_seen_through_its_presenter_alone()
    {
        var plain = host.Draw();
        var capture = Capture(inner);
        Assert.InRange(plain.CountDifferent(host.Draw(), tolerance: 4), 0, 20);
        // A text drawn directly as well would give the same picture, so its suppression is checked
        // apart from the pixels.
        Assert.True(capture.IsReady && WorldBatcher.Shared.IsSuppressed(text));

        capture.ResolutionScale = 0.25f;
        // The lower bound shows that the coarser scale took effect, the upper one that the picture
        // is still roughly the same.
        Assert.InRange(plain.CountDifferent(host.Draw(), tolerance: 40), 500, 10_000);
        camera.CullingMask = 0;
        host.Draw();
        Assert.Null(capture.Frame.Texture);

        capture.Dispose();
        Assert.False(WorldBatcher.Shared.IsSuppressed(text));
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void An_inner_capture_draws_as_finely_as_the_outer_one_reads_it()
    {
        inner.LocalScale = new(2, 1, 1);
        var plain = host.Draw();
        var (around, nested) = (Capture(outer), Capture(inner));
        Assert.InRange(plain.CountDifferent(host.Draw(), tolerance: 4), 0, 20);
        around.ResolutionScale = 0.5f;
        host.Draw();
        // The inner node is stretched twofold in x and the outer capture reads at half resolution:
        // 2 * 0.5 = 1 across and 1 * 0.5 = 0.5 upwards.
        Assert.Equal(new(1, 0.5f), Vector2.Round(nested.Frame.Layout.Density * 100) / 100);
        Assert.Equal(nested.SourceBounds.Width * 2, around.SourceBounds.Width, 0.01f);

        inner.GetComponent<Presenter>()!.material.Shader = HalvaneMaterials.CanvasImage.Shader;
        host.Draw();
        Assert.Contains("requires a HalvaneCapture pass", host.Messages[0].Message);
        // The shader now lacks the pass by which the inner quad is drawn into the outer capture,
        // so the outer one fails while the inner one, which only holds the text, stays ready.
        Assert.Equal((true, false), (nested.IsReady, around.IsReady));
        Assert.Throws<ArgumentException>("root", () => Capture(inner));
    }
}
