/*
 * Draws into an offscreen 64 × 64 context of a real OpenGL driver and reads the pixels back. The
 * constructor sets up a black picture in which one unit is one pixel; tests record quads or meshes
 * into the shared command list, and Draw executes it and fetches the screen. The list keeps its
 * commands after that, so drawing again replays them with the current state of materials, textures
 * and meshes. Several tests rely on this to compare pictures before and after a resource was
 * changed, released or restored.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Drawing.OpenGL;

namespace Zarnock.Engine.Tests.Drawing;

/// <summary>What only a real driver can tell.</summary>
public sealed class OpenGLTests : IDisposable
{
    static readonly Color32 s_red = new(255, 0, 0), s_green = new(0, 255, 0), s_blue = new(0, 0, 255), s_black = new(0, 0, 0);

    readonly Gpu m_gpu = Gpu.OpenOffscreen(64, 64);
    readonly CommandList m_commands = new();
    readonly Material m_material = new(Shader.Find("UI/Default")!);

    public OpenGLTests()
    {
        m_commands.Clear(Color.Black);
        // Maps 0 to 64 in both directions onto the full view with y upwards, so coordinates in the
        // tests are pixels counted from the lower left.
        m_commands.SetViewProjection(Matrix4x4.Identity, Matrix4x4.CreateOrthographicOffCenter(0, 64, 0, 64, -1, 1));
    }

    public void Dispose() => m_gpu.Dispose();

    [Theory]
    [InlineData(TextureFormat.R8)]
    [InlineData(TextureFormat.Rg8)]
    [InlineData(TextureFormat.Rgba8Srgb)]
    [InlineData(TextureFormat.R16F)]
    [InlineData(TextureFormat.Rgba16F)]
    [InlineData(TextureFormat.Rgba32F)]
    public void Texels_come_back_as_they_were_written(TextureFormat format)
    {
        using var texture = new Texture(9, 5, format, layers: 3, mips: 2);
        // Level 1 of a 9 × 5 texture is 4 × 2, so a region 3 wide starting at column 1 reaches
        // exactly to its edge. Layer and level other than 0 show that both are respected.
        var region = new TextureRegion(1, 0, 3, 2, Layer: 2, Mip: 1);
        // Small numbers, which are no special floats.
        var texels = Enumerable.Range(0, 6 * format.BytesPerTexel()).Select(i => (byte)(i + 10)).ToArray();
        // Two rows of 3 texels lie 5 texels apart, so the second begins at texel 5 and the last
        // one needed is the eighth. The gap must not be uploaded.
        var spaced = new byte[8 * format.BytesPerTexel()];
        texels.AsSpan(0, texels.Length / 2).CopyTo(spaced);
        texels.AsSpan(texels.Length / 2).CopyTo(spaced.AsSpan(5 * format.BytesPerTexel()));

        texture.Write<byte>(region, spaced, rowBytes: 5 * format.BytesPerTexel());

        var read = new byte[texels.Length];
        m_gpu.Read(texture, region, read);
        Assert.Equal(texels, read);
        // The same region once more through the request, whose pixels are there after waiting.
        using var request = m_gpu.RequestRead(texture, region);
        request.Wait();
        Assert.Equal(texels, request.Pixels);
    }

    [Fact]
    public void Row_0_is_the_lowest_of_textures_targets_and_pictures()
    {
        // Red is row 0 and blue row 1. Point filtering keeps the two from mixing, so pixels near
        // the edges have the pure colours.
        using var texture = new Texture(1, 2) { Filter = TextureFilter.Point };
        texture.Write<Color32>([s_red, s_blue]);
        m_material.SetTexture(ShaderIds.MainTexture, texture);
        using var target = new RenderTarget(64, 64);

        // The same quad goes into a render target first and onto the screen second; both must have
        // the same rows in the same order.
        m_commands.SetTarget(target);
        Quad(0, 0, 64, 64);
        m_commands.SetTarget(null);
        m_material.SetTexture(ShaderIds.MainTexture, texture);
        Quad(0, 0, 64, 64);
        var screen = Draw();

        Assert.Equal((s_red, s_blue), (screen[32, 1], screen[32, 62]));
        var texels = new Color32[64 * 64];
        m_gpu.Read(target, new TextureRegion(0, 0, 64, 64), MemoryMarshal.AsBytes(texels.AsSpan()));
        Assert.Equal(screen.Pixels, texels);
        // Writing and reading a PNG must return the rows in the engine's order.
        Assert.Equal(screen.Pixels, Png.Read(Png.Write(screen)).Pixels);
    }

    [Fact]
    public void A_clip_rectangle_cuts_and_its_soft_edge_fades_inwards()
    {
        var clip = new PropertyBlock();
        // Left, bottom, right and top of the area that stays visible.
        clip.SetVector(ShaderIds.ClipRect, new Vector4(10, 10, 50, 50));
        clip.SetFloat(ShaderIds.ClipSoftnessX, 10);

        Quad(0, 0, 64, 64, s_green, clip);
        var screen = Draw();

        // Pixel 9 lies just outside on either axis. Row 10 is green at full strength because only
        // x has a soft edge. Pixel 15 has its centre 5.5 inside an edge 10 wide, so green is about
        // 0.55 * 255 = 140.
        Assert.Equal(s_black, screen[9, 30]);
        Assert.Equal(s_black, screen[30, 9]);
        Assert.Equal(s_green, screen[30, 10]);
        Assert.InRange(screen[15, 30].G, 130, 150);
    }

    [Fact]
    public void A_stencil_lets_through_what_its_mask_drew()
    {
        var mask = new Material(m_material);
        // Writes 1 into the stencil wherever it draws; with the colour mask at 0 its red never
        // shows.
        mask.SetFloat(ShaderIds.Stencil, 1);
        mask.SetFloat(ShaderIds.StencilOperation, (float)StencilOperation.Replace);
        mask.SetFloat(ShaderIds.ColorMask, 0);
        var masked = new Material(m_material);
        // Draws only where the stencil already holds 1, so the mask must be recorded first. It
        // covers x below 20: pixel 10 turns green and pixel 30 stays black.
        masked.SetFloat(ShaderIds.Stencil, 1);
        masked.SetFloat(ShaderIds.StencilComparison, (float)CompareFunction.Equal);

        m_commands.Draw(MakeQuad(0, 0, 20, 64, s_red), Matrix4x4.Identity, mask);
        m_commands.Draw(MakeQuad(0, 0, 64, 64, s_green), Matrix4x4.Identity, masked);
        var screen = Draw();

        Assert.Equal((s_green, s_black), (screen[10, 10], screen[30, 10]));
    }

    /// <summary>
    /// The source becomes (50, 0, 0) once multiplied by its alpha of one half. One and
    /// OneMinusSrcAlpha give red 50 + 100 / 2 = 100 and green 50 / 2 = 25. DstColor scales the
    /// source's red to 50 * 100 / 255, about 20, which makes 70. OneMinusSrcColor keeps green at
    /// 50, since the source has no green.
    /// </summary>
    [Theory]
    [InlineData(BlendFactor.One, BlendFactor.OneMinusSrcAlpha, 100, 25)]
    [InlineData(BlendFactor.DstColor, BlendFactor.OneMinusSrcAlpha, 70, 25)]
    [InlineData(BlendFactor.One, BlendFactor.OneMinusSrcColor, 130, 50)]
    [InlineData(BlendFactor.One, BlendFactor.One, 150, 50)]
    public void Blend_factors_work_on_premultiplied_colours(BlendFactor source, BlendFactor destination, int red, int green)
    {
        // A half-transparent (100, 0, 0) over (100, 50, 0).
        m_material.SetFloat(ShaderIds.SrcBlend, (float)source);
        m_material.SetFloat(ShaderIds.DstBlend, (float)destination);
        // Recorded after the constructor's black clear, so this colour is the one the quad is
        // blended onto.
        m_commands.Clear(new Color(100 / 255f, 50 / 255f, 0));

        Quad(0, 0, 64, 64, new Color32(100, 0, 0, 128));
        var pixel = Draw()[5, 5];

        // Leaves room for rounding to whole channel values.
        Assert.InRange(pixel.R, red - 2, red + 2);
        Assert.InRange(pixel.G, green - 2, green + 2);
    }

    [Fact]
    public void An_attribute_that_a_mesh_lacks_reads_0_and_the_colour_white_whatever_was_drawn_before()
    {
        var shader = ShaderLibrary.Parse("Test.glsl", """
            #pragma shader Test
            #pragma include Draw.glsl
            #pragma vertex
            layout(location = 0) in vec3 position;
            layout(location = 3) in vec4 color;
            layout(location = 5) in vec4 uv1;
            out vec4 v_color;
            void main() { gl_Position = _ObjectToClip * vec4(position, 1.0); v_color = color - uv1; }
            #pragma fragment
            in vec4 v_color;
            out vec4 result;
            void main() { result = v_color; }
            """);
        var material = new Material(shader);
        var full = new Mesh();
        // Every attribute is 0.5, and the three equal points cover no pixel. If values of this
        // draw leaked into the next, the colour minus uv1 would no longer be white.
        full.Set<float>(VertexLayout.Canvas(1), [.. Enumerable.Repeat(0.5f, 36)], [0, 1, 2]);
        var bare = new Mesh();
        // Has positions alone, so the shader has to see colour 1 and uv1 0, and 1 - 0 gives white.
        bare.Set<Vector3>(new VertexLayout(new VertexElement(VertexAttribute.Position, 3)), [new(0, 0, 0), new(0, 64, 0), new(64, 0, 0)], [0, 1, 2]);

        m_commands.Draw(full, Matrix4x4.Identity, material);
        m_commands.Draw(bare, Matrix4x4.Identity, material);

        Assert.Equal(new Color32(255, 255, 255), Draw()[5, 5]);
    }

    [Fact]
    public void Vertices_may_lie_in_several_streams_that_change_apart()
    {
        var mesh = new Mesh();
        // Positions lie in stream 0 and colours, as four bytes, in stream 1, so that either can be
        // replaced without sending the other.
        mesh.SetVertexCount(4, new VertexLayout(new(VertexAttribute.Position, 3), new(VertexAttribute.Color, 4, IsBytes: true, Stream: 1)));
        mesh.SetVertices<Vector3>([new(0, 0, 0), new(0, 64, 0), new(64, 64, 0), new(64, 0, 0)]);
        mesh.SetVertices<Color32>([s_red, s_red, s_red, s_red], stream: 1);
        mesh.SetIndexCount(6, use32Bits: true);
        mesh.SetIndices([0u, 1, 2, 2, 3, 0]);
        mesh.SetSubMesh(new SubMesh(0, 6));
        m_commands.Draw(mesh, Matrix4x4.Identity, m_material);
        Assert.Equal(s_red, Draw()[60, 5]);

        // Replaces the colours from vertex 2 on, which are the two at the right edge. The left
        // edge stays red, and the colours blend across the quad.
        mesh.SetVertices<Color32>([s_blue, s_blue], 2, stream: 1);

        var screen = Draw();
        Assert.True(screen[1, 32].R > 240 && screen[62, 32].B > 240);
    }

    [Fact]
    public void A_lost_context_comes_back_with_everything_that_has_a_copy_in_memory()
    {
        // Being readable keeps a copy in memory from which the texture can be restored. The render
        // target has none, so it is no longer created afterwards.
        using var kept = new Texture(1, 1, readable: true);
        kept.Write<Color32>([s_blue]);
        using var target = new RenderTarget(4, 4);
        target.Create();
        m_material.SetTexture(ShaderIds.MainTexture, kept);
        Quad(0, 0, 64, 64);
        var before = Draw();
        var restored = 0;
        // Counts the calls, as the event must come exactly once for one restoration.
        m_gpu.Restored += () => restored++;

        ((OpenGLGpu)m_gpu).RestoreContext();

        Assert.Equal((1, false), (restored, target.IsCreated));
        Assert.Equal(before.Pixels, Draw().Pixels);
    }

    [Fact]
    public void A_texture_that_fills_itself_leaves_the_card_while_it_is_not_seen_and_comes_back()
    {
        // A texture with Fill can write its texels again whenever they are needed, so its memory
        // on the card may be given up.
        using var seen = new Texture(1, 1) { Fill = texture => texture.Write<Color32>([s_blue]) };
        using var unseen = new Texture(1, 1) { Fill = texture => texture.Write<Color32>([s_red]) };
        using var written = new Texture(1, 1);
        written.Write<Color32>([s_green]);
        Quad(0, 0, 64, 64);
        // The order matters: each Show ends a picture with Present, so the last picture before the
        // release used seen and not unseen.
        Assert.Equal((s_red, s_blue), (Show(unseen), Show(seen)));

        m_gpu.ReleaseUnseen();

        // The third one was not shown either, but it has no Fill to bring its texels back and
        // therefore stays.
        Assert.Equal((true, false, true), (seen.IsCreated, unseen.IsCreated, written.IsCreated));
        Assert.Equal(s_red, Show(unseen));
        ((OpenGLGpu)m_gpu).RestoreContext();
        Assert.Equal(s_blue, Show(seen));

        // Exchanges the texture on the shared material and replays the quad recorded above.
        // Present then closes the picture, which is what decides whether a texture counts as seen.
        Color32 Show(Texture texture)
        {
            m_material.SetTexture(ShaderIds.MainTexture, texture);
            var color = Draw()[32, 32];
            m_gpu.Present();
            return color;
        }
    }

    [Fact]
    public void A_shader_that_was_given_up_draws_as_before()
    {
        Quad(0, 0, 64, 64);
        var before = Draw();
        m_gpu.Present();
        // Nothing is drawn in this picture.
        m_gpu.Present();

        // The picture just closed used no shader, so the one for the quad may go; the next Draw
        // must get it back without a visible difference.
        m_gpu.ReleaseUnusedShaders();

        Assert.Equal(before.Pixels, Draw().Pixels);
    }

    [Fact]
    public void A_layer_of_an_array_is_copied_into_another_without_a_change()
    {
        using var source = new Texture(4, 4, TextureFormat.Rgba16F, layers: 2, mips: 2);
        using var copy = new RenderTarget(4, 4, format: TextureFormat.Rgba16F, layers: 3, mips: 2);
        // Runs from -1 to 15 / 7 - 1, about 1.14, so clamping to the range 0 to 1 or a colour
        // conversion on the way would change the values. Sixteen numbers are 2 × 2 texels of four
        // channels.
        var texels = Enumerable.Range(0, 16).Select(i => (Half)(i / 7f - 1)).ToArray();
        source.Write<Half>(new TextureRegion(0, 0, 2, 2, Layer: 1, Mip: 1), texels);
        var blit = new Material(Shader.Find("HalvaneAtlasBlit")!);
        blit.SetTexture(Shader.Id("_HvAtlasBlitSource"), source);
        // Slice and level name the part that was written above; the target takes it at layer 2
        // instead.
        blit.SetFloat(Shader.Id("_HvAtlasBlitSlice"), 1);
        blit.SetFloat(Shader.Id("_HvAtlasBlitLod"), 1);

        m_commands.SetTarget(copy, layer: 2, mip: 1);
        // The quad spans the whole projected area, so it covers the 2 × 2 level although its size
        // is given as 64.
        m_commands.Draw(MakeQuad(0, 0, 64, 64, s_red), Matrix4x4.Identity, blit);
        m_gpu.Execute(m_commands);

        var read = new Half[16];
        m_gpu.Read(copy, new TextureRegion(0, 0, 2, 2, Layer: 2, Mip: 1), MemoryMarshal.AsBytes(read.AsSpan()));
        Assert.Equal(texels, read);
    }

    [Fact]
    public void Every_shader_compiles_in_its_variants()
    {
        // Check returns null for a shader that compiles, and OfType drops the nulls, so what is
        // left are the messages of failures.
        Assert.Empty(ShaderLibrary.All.Select(m_gpu.Check).OfType<string>());
    }

    [Fact]
    public void A_mistake_in_a_shader_is_told_by_file_and_line()
    {
        // The faulty call is in the fourth line of this text. The included file comes before it,
        // and its lines must not shift the number that is told.
        var shader = ShaderLibrary.Parse("Broken.glsl",
            "#pragma shader Broken\n#pragma include Draw.glsl\n#pragma vertex\nvoid main() { nonsense(); }\n#pragma fragment\nvoid main() { }\n");

        Assert.Contains("Broken.glsl, line 4", m_gpu.Check(shader));
        Assert.Contains("Broken.glsl, line 2", Assert.Throws<FormatException>(() => ShaderLibrary.Parse("Broken.glsl", "#pragma shader B\n#pragma nonsense")).Message);
    }

    /// <summary>
    /// Records the quad without drawing it. White is the default colour because it leaves a
    /// texture's colours as they are.
    /// </summary>
    void Quad(float x, float y, float width, float height, Color32? color = null, PropertyBlock? properties = null) =>
        m_commands.Draw(MakeQuad(x, y, width, height, color ?? new Color32(255, 255, 255)), Matrix4x4.Identity, m_material, properties: properties);

    /// <summary>
    /// Corners go from lower left over upper left and upper right to lower right, and two triangles
    /// share the diagonal. The texture's v is 0 at the bottom, in line with row 0 being the lowest.
    /// </summary>
    static Mesh MakeQuad(float x, float y, float width, float height, Color32 color)
    {
        var mesh = new Mesh();
        mesh.Set<Vertex>(VertexLayout.Canvas(),
        [
            new(new(x, y, 0), color, new(0, 0, 0, 0)), new(new(x, y + height, 0), color, new(0, 1, 0, 0)),
            new(new(x + width, y + height, 0), color, new(1, 1, 0, 0)), new(new(x + width, y, 0), color, new(1, 0, 0, 0)),
        ], [0, 1, 2, 2, 3, 0]);
        return mesh;
    }

    /// <summary>
    /// Executes the list without emptying it, so a second call draws the same commands again.
    /// </summary>
    Picture Draw()
    {
        m_gpu.Execute(m_commands);
        return Picture.OfScreen();
    }

    /// <summary>
    /// The fields are copied as raw memory, so their order and sizes must match
    /// VertexLayout.Canvas(): three floats, four colour bytes, four floats.
    /// </summary>
    readonly record struct Vertex(Vector3 Position, Color32 Color, Vector4 Uv0);
}
