/*
 * Draws quads with the shader "Halvane/UI" into an offscreen target of 160 x 110 and compares the
 * result with stored pictures. The constructor computes the textures and tables that the shader
 * finds among the global properties, and records the clear and the projection. A test then records
 * its quads through Glyph or Quad, and Check runs the whole list once. xunit makes a new instance
 * for each case, but Shader.Globals is static, so Dispose has to empty it.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Testing;

namespace Zarnock.Engine.Tests.Drawing;

/// <summary>
/// One picture for each thing that the surface shader draws. The glyph is a triangle whose field is known exactly: on the left as drawn,
/// on the right small.
/// </summary>
public sealed class SurfaceShaderTests : IDisposable
{
    const int TileSize = 64;
    /// <summary>
    /// The pad is added on each side of the glyph's box, so a tile or quad covers -0.25 to 1.25,
    /// which is 1.5 boxes.
    /// </summary>
    const float Pad = 0.25f, GlyphHeight = 0.7f;

    /// <summary>
    /// The corners run clockwise with y up. Distances relies on this: in the other order its edge
    /// distances would be negative outside.
    /// </summary>
    static readonly Vector2[] s_triangle = [new(0.1f, 0.05f), new(0.5f, 0.95f), new(0.9f, 0.05f)];

    readonly Gpu m_gpu = Gpu.OpenOffscreen(160, 110);
    readonly CommandList m_commands = new();
    readonly List<Texture> m_textures = [];

    public SurfaceShaderTests()
    {
        // One glyph: its box with the pad around it fills the tile.
        var scale = 1 / (1 + 2 * Pad);
        // The scale is 2/3 and the offset 1/6, which takes -0.25 to 0 and 1.25 to 1, the two ends
        // of the tile.
        Table("_HalvaneGlyphTable", 1024, new(scale, Pad * scale, Pad * scale, 0), new(scale, Pad * scale, Pad * scale, 0));
        Atlas("_HalvaneGlyphSdf", TextureFormat.R8, p => [Encode(Distances(p).True)]);
        Atlas("_HalvaneGlyphMsdf", TextureFormat.Rgba8, p =>
        {
            // Each edge goes into two of the three channels, so their median is the largest of the
            // three distances, which keeps the corners sharp. Distances of 0.3, 0.1 and -0.5 give
            // 0.3, 0.1 and 0.3, with a median of 0.3. Alpha holds the true distance, which is
            // round about the corners.
            var (a, b, c, distance) = Distances(p);
            return [Encode(MathF.Max(a, b)), Encode(MathF.Max(b, c)), Encode(MathF.Max(c, a)), Encode(distance)];
        });
        Atlas("_HalvaneGlyphColor", TextureFormat.Rgba8Srgb, p => p.X + p.Y > 1 ? [0, 0, 120, 120] : [230, 120, 0, 255]);
        // Row 0 from red to blue, row 1 from white to transparent black.
        var ramp = Add("_HalvaneGradientRamp", new Texture(256, 2));
        // In the second row the colour channels equal alpha, as premultiplied colour needs: texel
        // 100 holds 155 four times.
        ramp.Write<Color32>([
            .. Enumerable.Range(0, 256).Select(i => new Color32((byte)(255 - i), 0, (byte)i)),
            .. Enumerable.Range(0, 256).Select(i => new Color32((byte)(255 - i), (byte)(255 - i), (byte)(255 - i), (byte)(255 - i)))]);
        // Point filtering keeps the four texels as hard squares, and repeating gives the tiled
        // picture something to show beyond 0 to 1.
        var paint = Add("_HalvanePaintTexture", new Texture(2, 2) { Filter = TextureFilter.Point, Wrap = TextureWrap.Repeat });
        paint.Write<Color32>([new(200, 60, 40), new(40, 60, 200), new(40, 60, 200), new(200, 60, 40)]);
        // The two glyphs of the union test melt into each other; the second stands half a glyph to the right.
        Table("_HalvaneGlyphUnion", 1024,
            new(0, 1, 0, 0), new(-1, -1, 2, 2), new(-Pad, -Pad, 1 + Pad, 1 + Pad), new(0.5f - Pad, -Pad, 1.5f + Pad, 1 + Pad), new(0, 1, 1, 0), new(-0.5f, 0, 0, 0),
            new(0, 1, 0, 0), new(-1, -1, 2, 2), new(-Pad, -Pad, 1 + Pad, 1 + Pad), new(-0.5f - Pad, -Pad, 0.5f + Pad, 1 + Pad), new(0, 1, 1, 0), new(0.5f, 0, 0, 0));

        m_commands.Clear(new Color(1, 1, 1));
        // One unit is one pixel, with the origin in the lower left corner, so positions and sizes
        // in the tests are pixels.
        m_commands.SetViewProjection(Matrix4x4.Identity, Matrix4x4.CreateOrthographicOffCenter(0, 160, 0, 110, -1, 1));
    }

    public void Dispose()
    {
        // The textures were made on the GPU that m_gpu opened, so they go before it.
        foreach (var texture in m_textures) texture.Dispose();
        Shader.Globals.Clear();
        m_gpu.Dispose();
    }

    // Kind, then the effect's mode with its corner, its distances and softness, then the paint's row and code.
    [Theory]
    [InlineData("plain", 0)]
    [InlineData("bold", 0, 0, 0, 0, 0, 0, 0, 0.1f)]
    [InlineData("sharp corners", 2)]
    [InlineData("coloured glyph", 4)]
    [InlineData("stroke with round corners", 2, 1 + 4, 0.08f, 0)]
    [InlineData("stroke with sharp corners", 2, 1 + 4 * 16, 0.08f, 0)]
    [InlineData("stroke with cut corners", 2, 1 + 4 * 5, 0.08f, 0)]
    [InlineData("stroke behind the fill", 2, 1 + 4, -0.08f, 1)]
    [InlineData("shadow", 0, 2 + 4, 0.05f, 0, 0.2f)]
    [InlineData("inner shadow", 2, 3 + 4, 0.05f, -0.08f, 0.08f)]
    [InlineData("linear gradient", 0, 0, 0, 0, 0, 0, 1)]
    [InlineData("radial gradient, mirrored", 0, 0, 0, 0, 0, 0, 2 + 32)]
    [InlineData("angular gradient", 0, 0, 0, 0, 0, 0, 3)]
    [InlineData("picture", 0, 0, 0, 0, 0, 0, 4)]
    [InlineData("tiled picture", 0, 0, 0, 0, 0, 0, 5)]
    public void A_glyph_is_drawn(string name, float kind, float mode = 0, float p0 = 0, float p1 = 0, float softness = 0, float row = 0, float paint = 0, float bold = 0)
    {
        // Coloured glyphs and paints get white vertices, so that the colours in the picture come
        // from their textures.
        var color = kind == 4 ? new Color32(255, 255, 255) : new Color32(30, 50, 80);
        if (paint > 0) color = new Color32(255, 255, 255);
        // The sizes include the pad: 100 leaves about 67 pixels for the glyph's box, and 30 leaves
        // 20.
        Glyph(new(5, 5), 100, Vertex.Glyph(color, kind, new(mode, p0, p1, softness), new(row, paint), bold));
        Glyph(new(120, 40), 30, Vertex.Glyph(color, kind, new(mode, p0, p1, softness), new(row, paint), bold));

        Check(name);
    }

    [Fact]
    public void Overlapping_glyphs_melt_into_one_shape()
    {
        // With half the alpha, an overlap that was painted twice would come out darker than the
        // rest.
        var half = Vertex.Glyph(new Color32(30, 50, 80, 128), 0, default, default, 0);

        // The union table holds six texels for each glyph. The -1 here and the -7 below match the
        // starts 0 and 6 of these groups, as -1 - start.
        Glyph(new(5, 5), 80, half with { Uv0 = new(0, 0, -1, GlyphHeight) });
        // A quad of 80 spans 1.5 boxes, so half a box is 40 / 1.5, about 26.7 pixels. This must
        // agree with the offset of 0.5 in the union table.
        Glyph(new(5 + 40 / 1.5f, 5), 80, half with { Uv0 = new(0, 0, -7, GlyphHeight) });

        Check("union");
    }

    [Fact]
    public void Boxes_have_round_corners_and_flat_shapes_a_coverage_at_each_vertex()
    {
        // A radius of 20 in sixteenths, at all corners but the lower right one.
        var lane = 4194304 + 20 * 16 * 16 + 11;
        // The lowest four bits of lane are 1011, three corners of four, with the radius of 320
        // sixteenths above them. The sum, 4199435, is below 2^24, so a float holds it exactly. Uv0
        // carries the place measured from the middle of the box, then half its size.
        Quad(new(5, 5), new(100, 80), (corner, v) => v with { Uv0 = new((corner.X - 0.5f) * 100, (corner.Y - 0.5f) * 80, 50, 40), Tangent = new(0, 0, 0, lane) },
            Vertex.Shape(new Color32(46, 125, 118)));
        // corner.Y is 0 at the lower vertices and 1 at the upper ones, so the coverage fades from
        // top to bottom.
        Quad(new(110, 5), new(40, 80), (corner, v) => v with { Uv2 = new(6, corner.Y, 0, 0) }, Vertex.Shape(new Color32(46, 125, 118)));

        Check("shapes");
    }

    void Check(string name)
    {
        // Up to here the draws were only recorded; the screen can be read once they have been
        // executed.
        m_gpu.Execute(m_commands);
        // The name is part of the stored picture's name, so renaming a case also means renaming
        // its picture.
        StoredPicture.Check(Picture.OfScreen(), "surface - " + name);
    }

    /// <summary>
    /// Places the glyph by its padded quad, so position is the corner of the pad and not of the
    /// glyph's box.
    /// </summary>
    void Glyph(Vector2 position, float size, Vertex vertex) => Quad(position, new(size), (corner, v) =>
    {
        // Takes the quad's corners from 0 and 1 to -0.25 and 1.25 in units of the glyph's box.
        var local = corner * (1 + 2 * Pad) - new Vector2(Pad);
        // Paints that go on beyond their frame show it by a frame of half the size.
        var paint = v.Uv3.W is 5 or > 16 ? local * 2 - new Vector2(0.5f) : local;
        // Kind 4 takes its coordinates straight across the tile, the others in units of the box.
        // For the halved frame, 0.25 becomes 0 and 0.75 becomes 1, so the paint runs on for half a
        // frame on either side.
        return v with { Uv0 = v.Uv1.W == 4 ? new(corner, 0, 0) : new(local, v.Uv0.Z, v.Uv0.W), Uv3 = v.Uv3 with { X = paint.X, Y = paint.Y } };
    }, vertex);

    /// <summary>
    /// Builds four vertices from one template. The place function fills in what differs from corner
    /// to corner; the position is set after it, so it needn't care about that.
    /// </summary>
    void Quad(Vector2 position, Vector2 size, Func<Vector2, Vertex, Vertex> place, Vertex vertex)
    {
        var mesh = new Mesh();
        var vertices = new Vertex[4];
        for (var i = 0; i < 4; i++)
        {
            // Whole-number division gives the order (0, 0), (0, 1), (1, 1), (1, 0), once around
            // the quad, which the indices below rely on for two triangles that share a diagonal.
            var corner = new Vector2(i / 2, i is 1 or 2 ? 1 : 0);
            vertices[i] = place(corner, vertex) with { Position = new(position + corner * size, 0) };
        }
        mesh.Set<Vertex>(s_layout, vertices, [0, 1, 2, 2, 3, 0]);
        m_commands.Draw(mesh, Matrix4x4.Identity, new Material(Shader.Find("Halvane/UI")!));
    }

    /// <summary>
    /// This describes the memory of Vertex, so the fields there must keep the order and sizes of
    /// these elements.
    /// </summary>
    static readonly VertexLayout s_layout = new([.. VertexLayout.Canvas(7).Elements, new VertexElement(VertexAttribute.Tangent, 4)]);

    readonly record struct Vertex(Vector3 Position, Color32 Color, Vector4 Uv0, Vector4 Uv1, Vector4 Uv2, Vector4 Uv3, Vector4 Tangent)
    {
        /// <summary>
        /// Leaves the position and the first two numbers of Uv0 and Uv3 at zero, for Glyph and Quad
        /// to fill in at each corner.
        /// </summary>
        public static Vertex Glyph(Color32 color, float kind, Vector4 effect, Vector2 paint, float bold) =>
            new(default, color, new(0, 0, 0, GlyphHeight), new(1, bold, 0, kind), effect, new(0, 0, paint.X, paint.Y), default);

        public static Vertex Shape(Color32 color) => new(default, color, default, new(0, 0, 0, 6), default, default, default);
    }

    /// <summary>How far a point lies outside of each edge of the triangle, and outside of the whole, in glyph heights.</summary>
    static (float A, float B, float C, float True) Distances(Vector2 point)
    {
        Span<float> edges = stackalloc float[3];
        var nearest = float.MaxValue;
        for (var i = 0; i < 3; i++)
        {
            var (from, to) = (s_triangle[i], s_triangle[(i + 1) % 3]);
            var edge = to - from;
            // The normal points to the left of the edge, which is outwards here. The distance is
            // to the endless line, so it goes on straight past the corners.
            edges[i] = Vector2.Dot(point - from, Vector2.Normalize(new(-edge.Y, edge.X)));
            // The clamp holds the nearest point on the edge itself, so past its end the distance
            // is measured to the corner, which makes the field round there.
            var along = Math.Clamp(Vector2.Dot(point - from, edge) / edge.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(point, from + edge * along));
        }
        var isInside = edges[0] < 0 && edges[1] < 0 && edges[2] < 0;
        return (edges[0], edges[1], edges[2], isInside ? -nearest : nearest);
    }

    /// <summary>
    /// The outline lies at 0.5, which becomes 128, and outside is larger: 0.1 gives 0.57 and so
    /// 145. Beyond about 0.71 to either side the value stays at 0 or 255.
    /// </summary>
    static byte Encode(float distance) => (byte)MathF.Round(Math.Clamp(0.5f + distance * GlyphHeight, 0, 1) * 255);

    void Atlas(string name, TextureFormat format, Func<Vector2, byte[]> texel)
    {
        // Samples at the middle of each texel, row by row from y = 0: the first one lies at 0.5 /
        // 64 * 1.5 - 0.25, about -0.238. The function must return as many bytes as the format has
        // for a texel.
        var texels = Enumerable.Range(0, TileSize * TileSize).SelectMany(i =>
            texel((new Vector2(i % TileSize, i / TileSize) + new Vector2(0.5f)) / TileSize * (1 + 2 * Pad) - new Vector2(Pad)));
        Add(name, new Texture(TileSize, TileSize, format, layers: 1)).Write<byte>([.. texels]);
    }

    void Table(string name, int width, params Vector4[] texels)
    {
        var texture = Add(name, new Texture(width, 1, TextureFormat.Rgba32F) { Filter = TextureFilter.Point });
        // Writes only as many texels as were given, from the left; the rest of the row is not set
        // here.
        texture.Write<Vector4>(new(0, 0, texels.Length, 1), texels);
    }

    /// <summary>
    /// Keeps the texture for Dispose and makes it known to the shader under its global name.
    /// </summary>
    Texture Add(string name, Texture texture)
    {
        m_textures.Add(texture);
        Shader.Globals.SetTexture(Shader.Id(name), texture);
        return texture;
    }
}
