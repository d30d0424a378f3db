/*
 * Lays out text, makes its mesh through the glyph atlas and checks the draws, their vertices or
 * the painted picture. Use pairs a LaidText with a generator that reads its buffers; Show lays out
 * a source and repeats frames until no glyph or atlas upgrade is outstanding, then returns the
 * draws. Paint puts these on the screen, and Draw also compares the screen with a stored picture.
 * Listeners must be subscribed before Show, which raises the generator's events once for each mesh
 * it makes, so they may run several times.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Testing;

namespace Halvane.Tests;

public sealed class MeshTests : IDisposable
{
    const int Width = 420, Height = 170;

    /// <summary>
    /// Its initializer runs before the constructor body, so the host is there when Use makes the
    /// first text. It is disposed last, after all that was made while it was up.
    /// </summary>
    readonly AtlasHost host = new(Width, Height);
    LaidText text;
    GlyphoraMeshGenerator generator;
    GlyphAtlasRefs content, mesh;

    public MeshTests() => Use(new());

    /// <summary>
    /// Only overwrites the fields, so a caller that already has a text and a generator must dispose
    /// them first. The attribute tells the compiler that the constructor leaves neither field null.
    /// </summary>
    [MemberNotNull(nameof(text), nameof(generator))]
    void Use(LaidText laid)
    {
        text = laid;
        text.settings.fontSize = 32;
        text.Width = Width - 20;
        // The rectangle is 10 in from each edge, and its width is the one the lines are broken at,
        // 400.
        generator = new(text.provider, text.buffers) { rectOffset = new(10, 10, Width - 20, Height - 20), defaultColor = new(30, 40, 60) };
    }

    public void Dispose()
    {
        content.Return();
        mesh.Return();
        generator.Dispose();
        text.Dispose();
        // The table is static and would outlive this instance, so it is emptied here for the next
        // test.
        GlyphUnionTable.DisposeTable();
        host.Dispose();
    }

    /// <summary>As a text component does in a frame, until no glyph is missing any more.</summary>
    List<GlyphoraRenderData> Show(string source)
    {
        text.Lay(source);
        // Tests change the font size after Use, so the generator is given the current one before
        // each mesh.
        generator.FontSize = text.settings.fontSize;
        // The glyphs are collected, rasterized and committed before the mesh is made, because the
        // mesh refers to their places in the atlas. Upgrades become known only while it is made;
        // they are processed after it, and the loop goes round again for a mesh that uses them.
        do
            host.Frame(() =>
            {
                GlyphBatchRasterizer.BeginCollection();
                GlyphBatchRasterizer.Collect(text.buffers, text.provider, generator.RenderMode, generator.GlyphWindow, ref mesh, ref content);
                GlyphBatchRasterizer.Run();
                content.Commit(generator.RenderMode);
                generator.GenerateMeshDataOnly(text.buffers.positionedGlyphs.Span, text.buffers.virtualPositionedGlyphs.Span);
                GlyphBatchRasterizer.QueueUpgrades(generator.atlasUpgradeRequests);
                GlyphBatchRasterizer.ProcessUpgrades();
                Assert.True(GlyphUnionTable.Flush() && GradientRampAtlas.Instance.Flush());
                GlyphoraMaterialCache.EnsureAtlasSubscription();
            });
        while (generator.missingAtlasGlyphs || generator.atlasUpgradeRequests.Count > 0);
        return generator.CollectRenderData();
    }

    /// <summary>
    /// Goes to the mesh as it lies in memory, so the order and types of the fields must agree with
    /// the vertex layout given in Paint.
    /// </summary>
    readonly record struct Vertex(Vector3 Position, Color32 Color, Vector4 Uv0, Vector4 Uv1, Vector4 Uv2, Vector4 Uv3);

    static void Draw(List<GlyphoraRenderData> draws, string name)
    {
        Paint(draws);
        StoredPicture.Check(Picture.OfScreen(), name);
    }

    static void Paint(List<GlyphoraRenderData> draws)
    {
        var commands = new CommandList();
        commands.Clear(new Color(1, 1, 1));
        // One unit is one pixel, with the origin at the lower left, because the host's screen has
        // the same Width and Height.
        commands.SetViewProjection(Matrix4x4.Identity, Matrix4x4.CreateOrthographicOffCenter(0, Width, 0, Height, -1, 1));
        foreach (var draw in draws)
        {
            var vertices = new Vertex[draw.vertexCount];
            for (var i = 0; i < vertices.Length; i++)
            {
                // Draws may start at an offset in longer arrays. The indices count from the draw's
                // first vertex, so they fit the copied slice unchanged; as they become ushort, a
                // draw may hold at most 65536 vertices. Missing uvs2 and uvs3 are filled with
                // zeros.
                var at = draw.vertexOffset + i;
                vertices[i] = new(draw.vertices[at], draw.colors[at], draw.uvs0[at], draw.uvs1![at], draw.uvs2?[at] ?? default, draw.uvs3?[at] ?? default);
            }
            var mesh = new Mesh();
            mesh.Set<Vertex>(VertexLayout.Canvas(7), vertices, [.. draw.triangles.AsSpan(draw.triangleOffset, draw.triangleCount).ToArray().Select(index => (ushort)index)]);
            commands.Draw(mesh, Matrix4x4.Identity, HalvaneMaterials.Ui(draw.surfaceTier));
        }
        Gpu.Current.Execute(commands);
    }

    [Fact]
    public void A_text_is_one_draw()
    {
        var draws = Show("The quick brown fox\njumps over the lazy dog.\n\u05E9\u05DC\u05D5\u05DD \u03BA\u03B1\u03B9 \u043C\u0438\u0440");
        var draw = Assert.Single(draws);
        Assert.Equal((HalvaneSurfaceTier.Text, -1, false), (draw.surfaceTier, draw.sequence, draw.hasUv3));
        // Each glyph is a quad of 4 vertices and 6 indices, so 40 vertices go with 60 indices.
        Assert.Equal(draw.vertexCount / 4 * 6, draw.triangleCount);
        Draw(draws, "text");
    }

    /// <summary>Round corners would have less ink, and filled steps more.</summary>
    [Fact]
    public void The_squares_of_a_pixel_font_keep_their_corners()
    {
        Vector2[] letter =
        [
            new(0, 0), new(0, 6), new(1, 6), new(1, 5), new(2, 5), new(2, 4), new(3, 4), new(3, 3), new(4, 3), new(4, 2), new(5, 2), new(5, 6),
            new(6, 6), new(6, 0), new(4, 0), new(4, 1), new(3, 1), new(3, 2), new(2, 2), new(2, 3), new(1, 3), new(1, 0),
        ];
        // The area in squares: each corner is paired with the next and the last with the first.
        // The corners run clockwise, which makes this form of the sum positive; here it gives 20.
        var squares = letter.Zip([.. letter[1..], letter[0]], (a, b) => (b.X * a.Y - a.X * b.Y) / 2).Sum();
        var font = GlyphoraFont.CreateFontAsset(
            PaintedFont.OfSquares(File.ReadAllBytes(TestFonts.Regular), LaidText.Font.GetGlyphIndexForUnicode('H'), letter))!;
        Assert.Equal(8, font.PixelsPerEm);
        generator.Dispose();
        text.Dispose();
        Use(new(font));
        text.settings.fontSize = 117; // Squares of no whole number of pixels.
        Paint(Show("HHH"));
        // The text's red is 30 on white, so a pixel wholly covered counts (255 - 30) / 225 = 1,
        // bare paper 0 and an edge pixel its share.
        var ink = Picture.OfScreen().Pixels.Sum(pixel => (255 - pixel.R) / 225.0);
        // The em has 8 squares, so at size 117 a square is 14.625 pixels wide and covers 117 * 117
        // / 64, about 213.9. Three letters of 20 squares should thus give about 12834 pixels of
        // ink, within 0.4 percent.
        Assert.Equal(1.0, ink / (3 * squares * 117 * 117 / 64), 0.004);
    }

    [Fact]
    public void A_mesh_made_again_takes_no_memory()
    {
        Show("Some text");
        long before = 0;
        for (var i = 0; i < 3; i++)
        {
            // The first two rounds fill whatever is kept for reuse, and only the third is
            // measured. Each round gives the buffers back first, so that making the mesh has to
            // take them again.
            if (i == 2) before = GC.GetAllocatedBytesForCurrentThread();
            generator.ReturnInstanceBuffers();
            generator.GenerateMeshDataOnly(text.buffers.positionedGlyphs.Span, text.buffers.virtualPositionedGlyphs.Span);
            generator.CollectRenderData();
        }
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Modifiers_scale_move_clip_and_fade_glyphs()
    {
        var reported = new List<(int Cluster, float Y)>();
        generator.onGlyphComplete += (in GlyphVisualGeometry geometry) =>
            reported.Add((geometry.cluster, geometry.transform.TransformPoint(Vector2.Zero).Y));
        generator.onGlyph.Subscribe(() =>
        {
            // Clusters count through the whole source with its line end at 10. So 1 to 3 move down
            // by 4, 8 and 12, 5 to 8 grow from 1 to 1.45 times their size, 9 to 14 fade, which
            // takes in the last letter of "scale", and the rest is clipped, beginning with the
            // last letter of "fades".
            var (face, cluster) = (generator.faceBaseIdx, generator.currentCluster);
            if (cluster < 4) generator.OffsetQuad(face, 0, -4 * cluster);
            else if (cluster < 9) generator.ScaleFace(face, generator.cursorX, generator.baselineY, 1 + 0.15f * (cluster - 5), 0, 0);
            else if (cluster < 15)
            {
                // More room than the atlas has at first: it is asked for, and the mesh made again.
                generator.ReserveReach(face, 0.5f / generator.FaceGlyphH(face), 0.25f, raise: true);
                generator.SetOpacityRamp(face, new(1, 1, 0, 0));
                generator.ExpandQuad(face, 0.2f);
            }
            else generator.ClipQuad(face, QuadClip.Until(ClipLine.Across(generator.cursorX + 14, generator.baselineY, -0.3f, 1)));
        });
        var draws = Show("move scale\nfades clipped");
        Assert.Equal(HalvaneSurfaceTier.StyledText, Assert.Single(draws).surfaceTier);
        // Cluster 0 is moved by nothing and is not reported. Distinct is needed because Show makes
        // the mesh more than once and each time reports the same glyphs.
        Assert.Equal([(1, -4), (2, -8), (3, -12)], reported.Where(one => one.Cluster < 4).Distinct().Select(one => (one.Cluster, (int)MathF.Round(one.Y))));
        Draw(draws, "modified");
    }

    [Fact]
    public void United_glyphs_melt_into_one_shape()
    {
        generator.defaultColor = new(30, 40, 60, 110);
        text.settings.fontSize = 150;
        text.processor.Shaped.Subscribe(() =>
        {
            // Narrower advances push the letters into each other. The first three share the value
            // 1 and are united, while the last x stays apart; at an alpha of 110 letters painted
            // one over the other would show darker where they overlap.
            foreach (ref var glyph in text.buffers.shapedGlyphs.Span) glyph.advanceX -= 30;
            text.buffers.PrepareUnitedGlyphs()[..3].Fill(1);
        });
        var draws = Show("oxox");
        Assert.Equal(HalvaneSurfaceTier.UnitedText, Assert.Single(draws).surfaceTier);
        // The block of the records is kept as long as they stay the same.
        Assert.Equal(draws[0].uvs0[0].Z, Show("oxox")[0].uvs0[0].Z);
        Draw(draws, "united");
    }

    /// <summary>Has each glyph drawn a second time in a layer below, and returns the clusters in the order of their drawing, shadows in brackets.</summary>
    string OrderOf(string source, params byte[] paintOrders)
    {
        // Holds the first vertex of each copied quad. It is cleared at the start of each rebuild,
        // since Show may make several meshes and the places of an earlier one would name wrong
        // quads.
        var shadows = new HashSet<int>();
        generator.onRebuildStart.Subscribe(() => { shadows.Clear(); paintOrders.CopyTo(text.buffers.PreparePaintOrders()); });
        generator.onMainPassComplete.Subscribe(() =>
        {
            // The end is taken before the loop because each copy raises vertexCount by 4;
            // otherwise the copies would be copied in turn without end.
            for (int i = 0, end = generator.vertexCount; i < end; i += 4)
            {
                generator.EnsureCapacity(4, 0);
                var copy = generator.vertexCount;
                for (var k = 0; k < 4; k++)
                    (generator.Vertices[copy + k], generator.Uvs0[copy + k], generator.Uvs1[copy + k]) = (generator.Vertices[i + k], generator.Uvs0[i + k], generator.Uvs1[i + k]);
                generator.vertexCount += 4;
                generator.AddSdfQuad(-3, copy, LayerBlend.Normal);
                shadows.Add(copy);
            }
        });
        var order = "";
        foreach (var draw in Show(source))
            for (var i = draw.triangleOffset; i < draw.triangleOffset + draw.triangleCount; i += 6)
            {
                // Indices are relative to the draw, while shadows holds places in the whole
                // arrays, so the offset is added. The first of six indices names the quad's first
                // vertex, and Z of its uvs1 is the cluster, which leads back to the letter.
                var quad = draw.vertexOffset + draw.triangles[i];
                var letter = source[(int)draw.uvs1![quad].Z];
                order += shadows.Contains(quad) ? $"({letter})" : $"{letter}";
            }
        return order;
    }

    [Fact]
    public void Layers_lie_over_each_other() => Assert.Equal("(a)(b)(c)abc", OrderOf("abc"));

    /// <summary>
    /// Neighbours marked 0 share their layers, so both shadows come before a and b. A glyph marked
    /// 1 is painted with its own shadow before the next one begins.
    /// </summary>
    [Fact]
    public void Glyphs_are_painted_one_by_one_where_the_text_asks_for_it() => Assert.Equal("(a)(b)ab(c)c(d)d", OrderOf("abcd", 0, 0, 1, 1));

    /// <summary>
    /// Glyphs marked 3 are painted singly too, but their run is turned round: b, c and d come out
    /// as d, c, b, while a, marked 1, stays ahead.
    /// </summary>
    [Fact]
    public void They_may_be_painted_from_the_last_to_the_first() => Assert.Equal("(a)a(d)d(c)c(b)b", OrderOf("abcd", 1, 3, 3, 3));

    /// <summary>
    /// The text has its shadows in layer -3 and its letters in -1. Both make one draw, told as -3,
    /// unless something lies between them: -2 parts them, and so does -1 with a sort index below 0.
    /// With index 0 it comes after the letters, and -9 comes before all. The added entry has no
    /// triangles, so OrderOf passes over it.
    /// </summary>
    [Theory]
    [InlineData(-2, 0, new[] { -3, -2, -1 })]
    [InlineData(-1, 0, new[] { -3, -1 })]
    [InlineData(-1, -1, new[] { -3, -1, -1 })]
    [InlineData(-9, 0, new[] { -9, -3 })]
    public void What_modifiers_draw_lies_between_the_layers(int sequence, int sortIndex, int[] expected)
    {
        generator.onCollectSubMeshes.Subscribe((ref SubMeshCollectionContext context) =>
            context.Results.Add(new() { sequence = sequence, sortIndex = sortIndex }));
        OrderOf("abc");
        Assert.Equal(expected, generator.CollectRenderData().Select(draw => draw.sequence));
    }

    [Fact]
    public void Only_what_is_seen_of_a_long_text_is_made()
    {
        text.settings.fontSize = 10;
        var all = Show(string.Concat(Enumerable.Repeat("line\n", 40)))[0].vertexCount;
        // Four letters of 4 vertices make 16 for a line; the line ends make none.
        Assert.Equal(40 * 16, all);
        Assert.False(generator.WindowRequiresRemesh(null));
        generator.SetVisibleRect(new(10, 100, 400, 20));
        var seen = Show(string.Concat(Enumerable.Repeat("line\n", 40)))[0].vertexCount;
        // The mesh holds somewhat more lines than the 20 units of the window show, hence a range
        // and not an exact count.
        Assert.InRange(seen, 5 * 16, 12 * 16);
        // The window set is 100 to 120. One from 90 to 110 reaches out of it and needs a new mesh,
        // while 105 to 115 lies within. Null means no limit, but an empty rectangle means that
        // nothing is seen.
        Assert.True(generator.WindowRequiresRemesh(new(10, 90, 400, 20)));
        Assert.False(generator.WindowRequiresRemesh(new(10, 105, 400, 10)));
        generator.SetVisibleRect(default(Rect));
        Assert.Empty(Show("line"));
    }
}
