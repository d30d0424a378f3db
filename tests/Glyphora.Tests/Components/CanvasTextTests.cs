/*
 * Checks a text on a canvas from its pixels down to its meshes: a stored picture for styles,
 * alignment and masks, then clipping, copies, fades, the division of large meshes and the resting
 * of texts out of sight. Each test adds texts to its own TextHost, lets Step run the frames in
 * which meshes and clips are brought up to date, and reads the canvas renderers or the drawn
 * picture. Some checks leave out the step on purpose, because the change must reach the renderer
 * at once.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Halvane.Tests.Components;

public sealed class CanvasTextTests : IDisposable
{
    static readonly Color s_ink = Color.Hex("22304A"), s_teal = Color.Hex("2E7D76"), s_gold = Color.Hex("E3A93B");

    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Places a text by its top left corner, with y counted downwards and therefore negated for the
    /// canvas. The set-up runs last, so it can override the ink color given here.
    /// </summary>
    Glyphora Add(string content, float x, float y, float width, float height, float size, Action<Glyphora>? setUp = null)
    {
        var text = host.Add(content, width, height, size);
        text.Color = s_ink;
        (text.Rect.AnchorMin, text.Rect.AnchorMax, text.Rect.Pivot, text.Rect.AnchoredPosition) = (Anchor.TopLeft, Anchor.TopLeft, Anchor.TopLeft, new(x, -y));
        setUp?.Invoke(text);
        return text;
    }

    [Fact]
    public void Letters_stay_whole_when_who_wanted_them_larger_goes_before_they_were_sent()
    {
        // The atlas settings are static. The first size is reduced from 2048 to 256 for this test
        // alone, and the finally block has to restore it, or later tests would draw from the small
        // atlas.
        GlyphAtlas.Configure(256, TextureFormat.R16F, 2048, TextureFormat.Rgba16F, 2048);
        try
        {
            host.Add("Sea ABCDEFGH").Color = s_ink;
            var whole = host.Draw();
            host.Step(3);
            // Takes upload batches until no more are granted, so that nothing can be sent in the
            // next step. The wide text asks for its letters in that step and is destroyed with the
            // request still waiting; only then are the batches given back.
            var busy = new List<GpuUploadBatch>();
            while (GpuUpload.TryBeginBatch(GpuUploadOverlapPolicy.AssumeNonOverlapping, GpuUploadBatchOptions.None, out var batch, out _)) busy.Add(batch);
            var wide = host.Add("<a=#0A0,12px>Wide</a>");
            wide.Styles.Add(Style.Tag(new GlowModifier(), "a"));
            host.Step();
            wide.Node.DestroyNow();
            foreach (var batch in busy) batch.Dispose();
            host.Step(3);
            // The first text shares letters with the destroyed one and must look as it did before
            // that came and went.
            Assert.InRange(whole.CountDifferent(host.Draw(), tolerance: 70), 0, 20);
        }
        finally
        {
            GlyphAtlas.Configure(2048, TextureFormat.R16F, 2048, TextureFormat.Rgba16F, 2048);
        }
    }

    [Fact]
    public void Texts_look_as_they_should()
    {
        host.Canvas.Add(new Node("Ground", rect: UiRect.Fill()) { new Shape { Color = Color.White } });
        var y = 20f;
        // Each row moves y on by 1.4 times its size: 20, 42.4, 76, 126.4, 210.4 and at last 364.4,
        // which stays above the grid that begins at 400.
        foreach (var size in (float[])[16, 24, 36, 60, 110])
        {
            Add($"{size} Rag & £8", 30, y, 1000, size * 1.5f, size);
            y += size * 1.4f;
        }
        // The enum values serve as column and row, so the stored picture depends on their numbers.
        // Horizontal 1 and vertical 2 give the corner 202, 640; steps of 172 by 120 leave gaps
        // between boxes of 160 by 110.
        foreach (var vertical in Enum.GetValues<VerticalAlignment>())
            foreach (var horizontal in Enum.GetValues<HorizontalAlignment>())
                Add("two lines\nof text as wide", 30 + 172 * (int)horizontal, 400 + 120 * (int)vertical, 160, 110, 22,
                    text => (text.HorizontalAlignment, text.VerticalAlignment) = (horizontal, vertical));
        Add("Tags make words <b>bold</b>, <i>italic</i>, <color=#D8574A>coral</color>, <size=150%>large</size> or <alpha=40%>faint</alpha>.", 30, 780, 1000, 150, 44, text =>
        {
            text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
            text.Styles.Add(Style.Tag(new ItalicModifier(), "i"));
            text.Styles.Add(Style.Tag(new ColorModifier(), "color"));
            text.Styles.Add(Style.Tag(new SizeModifier(), "size"));
            text.Styles.Add(Style.Tag(new AlphaModifier(), "alpha"));
        });

        // A text as a mask, one within a round mask, one cut softly, one faded, and copies in a row.
        var mask = Add("MASK", 30, 960, 540, 200, 170, text => text.Font = TextHost.Bold);
        // The letters only cut here and are not drawn themselves, so what is seen of MASK is the
        // two stripes behind it.
        mask.Node.Add(new StencilMask { ShowsGraphic = false });
        mask.Node.Add(new Node("Stripe", rect: UiRect.Row(90, -60)) { new Shape { Color = s_teal } });
        mask.Node.Add(new Node("Stripe", rect: UiRect.Row(60, -150)) { new Shape { Color = s_gold } });

        var disc = new Node("Disc", rect: UiRect.Box(200, 200, 580, -960, Anchor.TopLeft)) { new Shape { Color = s_gold, Corners = Corners.Round }, new StencilMask() };
        host.Canvas.Add(disc);
        var masked = host.Add("inside", 300, 100, 90);
        // Adding the node of an existing text to the disc makes the disc its parent, and only so
        // does the mask apply to it.
        disc.Add(masked.Node);

        var window = new Node("Window", rect: UiRect.Box(200, 100, 820, -960, Anchor.TopLeft)) { new RectMask { Softness = new(60, 0) } };
        host.Canvas.Add(window);
        var soft = host.Add("cut softly", 400, 100, 60);
        soft.Color = s_ink;
        window.Add(soft.Node);
        Add("faded", 820, 1080, 200, 80, 60, text => text.Color = s_ink.WithAlpha(0.3f));
        var repeated = Add("again", 30, 1180, 1000, 80, 60);
        // The copies are asked for anew before each mesh. The repeat runs from copy 0 up to but
        // not including 4, so the word stands at 0, 200, 400 and 600.
        repeated.BeforeGenerateMesh.Subscribe(() => repeated.PresentCopies(new(200, 0, 4)));

        host.Step();
        StoredPicture.Check(host.Draw(), "Texts", share: 0.002);
        Assert.Empty(host.Messages);
    }

    /// <summary>Twelve pixels high, moved by eighths of one.</summary>
    [Theory]
    [InlineData("----")]
    [InlineData("——")]
    [InlineData("<u>\u00A0\u00A0\u00A0\u00A0</u>")]
    public void Thin_lines_of_small_print_are_seen_also_between_two_rows_of_pixels(string content)
    {
        host.Canvas.Add(new Node("Ground", rect: UiRect.Fill()) { new Shape { Color = Color.White } });
        var text = Add(content, 100, 100, 200, 40, 24, text => text.Styles.Add(Style.Tag(new UnderlineModifier(), "u")));
        text.Color = Color.Black;
        host.Step(3);
        // By the summary, size 24 is twelve pixels high, so a pixel is two units and a move of
        // 0.25 is an eighth of it. Eight moves thus try each position of the line between two
        // rows.
        var inked = new int[8];
        for (var i = 0; i < inked.Length; i++)
        {
            text.Rect.AnchoredPosition += new Vector2(0, 0.25f);
            // On white ground, 255 minus red is the darkness of a pixel, and the sum is the ink of
            // the whole line.
            inked[i] = host.Draw().Pixels.Sum(static pixel => 255 - pixel.R);
        }
        // Where the line falls between two rows it may be spread over both, but at least half of
        // the greatest ink must remain.
        Assert.InRange(inked.Min(), 0.5f * inked.Max(), inked.Max());
    }

    [Fact]
    public void Masks_hide_what_lies_outside_them_and_tell_of_it()
    {
        var mask = new Node("Mask", rect: UiRect.Box(200, 100)) { new RectMask() };
        host.Canvas.Add(mask);
        var text = host.Add("Hello", 100, 50);
        mask.Add(text.Node);
        var (culled, clips) = (new List<bool>(), 0);
        text.CullStateChanged += culled.Add;
        text.CanvasClipChanged += () => clips++;
        host.Step(2);
        var renderer = text.CanvasRenderers.Single();
        Assert.True(renderer is { HasRectClipping: true, Cull: false });

        // A shift of 500 takes a text 100 wide wholly out of a mask 200 wide, so its renderer is
        // culled.
        text.Rect.AnchoredPosition = new(500, 0);
        host.Step();
        Assert.True(renderer.Cull);
        text.Rect.AnchoredPosition = default;
        host.Step();
        Assert.False(renderer.Cull);
        Assert.Equal([true, false], culled);

        text.Hide();
        // Hiding culls the renderer at once, with no step between.
        Assert.True(renderer.Cull);
        text.Show();
        mask.GetComponent<RectMask>()!.Enabled = false;
        host.Step();
        // The clip changed twice in all: when the mask took hold and when it was disabled. Moving
        // the text out and back, or hiding it, does not count.
        Assert.Equal((false, false, 2), (renderer.Cull, renderer.HasRectClipping, clips));
    }

    [Fact]
    public void A_text_in_a_mask_keeps_its_material_from_mesh_to_mesh()
    {
        var mask = new Node("Mask", rect: UiRect.Box(200, 100)) { new Shape(), new StencilMask() };
        host.Canvas.Add(mask);
        var text = host.Add("Hello", 100, 50);
        mask.Add(text.Node);
        host.Step(2);
        var renderer = text.CanvasRenderers.Single();
        var masked = renderer.GetMaterial();
        // Within a stencil mask the renderer has a material of its own, not the shared one for
        // texts.
        Assert.NotSame(HalvaneMaterials.Ui(HalvaneSurfaceTier.Text), masked);
        text.Color = s_gold;
        host.Step();
        // The new color brings about another mesh, and that must find the same material instance
        // again.
        Assert.Same(masked, renderer.GetMaterial());
    }

    [Fact]
    public void A_text_cuts_and_repeats_itself()
    {
        var text = host.Add("Hello", 400, 100);
        host.Step();
        var changes = 0;
        text.PresentedRepeatChanged += () => changes++;
        text.PresentCopies(new(10, -1, 2));
        // The same repeat is given once directly and once more before the mesh, yet changes ends
        // at 1: an equal value raises no event.
        text.BeforeGenerateMesh.Subscribe(() => text.PresentCopies(new(10, -1, 2)));
        text.Color = s_gold;
        host.Step();
        // Copies -1, 0 and 1 of period 10, each with a renderer of its own.
        Assert.Equal([-10, 0, 10], text.CanvasRenderers.Select(renderer => renderer.Rect.AnchoredPosition.X));
        Assert.Equal((1, true), (changes, text.PresentedRepeat.IsActive));

        text.ClipContent(new Rect(-50, -20, 100, 40), new(10, 0));
        host.Step();
        Assert.All(text.CanvasRenderers, renderer => Assert.Equal(new Vector2(100, 40), renderer.ClipRect.Size));
        Assert.All(text.CanvasRenderers, renderer => Assert.Equal(new Vector2(10, 0), renderer.ClipSoftness));
        text.ReleaseContentClip();
        // The release reaches the renderers without a step.
        Assert.DoesNotContain(text.CanvasRenderers, renderer => renderer.HasRectClipping);
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void Renderers_are_kept_and_follow_fades()
    {
        var text = host.Add("Hello");
        host.Step();
        var renderer = text.CanvasRenderers.Single();
        text.Enabled = false;
        // Disabling empties the mesh but keeps the renderer, which is found again below when the
        // text returns.
        Assert.Equal(0, renderer.Mesh.VertexCount);
        text.Enabled = true;
        host.Step();
        Assert.Same(renderer, text.CanvasRenderers.Single());
        // Five letters of four vertices each.
        Assert.Equal(20, renderer.Mesh.VertexCount);

        text.CrossFadeColor(Color.Black, 0.1f);
        host.Step(20);
        Assert.Equal(Color.Black, renderer.Color);
        text.Color = text.Color.WithAlpha(0.5f);
        // The alpha of the text's color goes to the renderer directly, without a step.
        Assert.Equal(0.5f, renderer.InheritedAlpha);

        // Somebody may tidy up too much.
        text.RenderRoot.Node.DestroyNow();
        text.SetText("Again");
        host.Step();
        // The destroyed root is built anew, and the new renderer must take over the alpha of 0.5
        // that was set on the old one.
        Assert.Equal((20, 0.5f), (text.CanvasRenderers.Single().Mesh.VertexCount, text.CanvasRenderers.Single().InheritedAlpha));
    }

    /// <summary>
    /// Vertex i lies at (i, -i, 0), so the bounds of a packed mesh tell which vertices went into
    /// it. The triangles are taken unchecked, which lets a test pass bad ones.
    /// </summary>
    static GlyphoraRenderData Segment(int vertexCount, int[] triangles) => new()
    {
        vertices = [.. Enumerable.Range(0, vertexCount).Select(i => new Vector3(i, -i, 0))], uvs0 = new Vector4[vertexCount], uvs1 = new Vector4[vertexCount],
        uvs3 = new Vector4[vertexCount], colors = new Color32[vertexCount], triangles = triangles, vertexCount = vertexCount,
        triangleCount = triangles.Length, hasUv1 = true, hasUv3 = true,
    };

    [Fact]
    public void Meshes_too_large_for_small_indices_are_divided()
    {
        var many = Segment(65535, [.. Enumerable.Range(0, 65535)]);
        // 65535 indices are 21845 triangles. The first slice ends after 21844 of them, at 65532,
        // and the last triangle gets a slice of its own.
        Assert.Equal([(65532, 65532), (3, 3)], CanvasMeshPacker.Collect(many).ToArray().Select(slice => (slice.VertexCount, slice.IndexCount)));

        // The last triangle shares two vertices with those before it.
        var shared = Segment(65533, [.. Enumerable.Range(0, 65532), 0, 1, 65532]);
        var slices = CanvasMeshPacker.Collect(shared).ToArray();
        // Shared vertices are copied, not referred to across slices, so the second slice has three
        // vertices of its own: 0, 1 and 65532.
        Assert.Equal([(65532, 65532), (3, 3)], slices.Select(slice => (slice.VertexCount, slice.IndexCount)));
        using var mesh = new Mesh();
        CanvasMeshPacker.Build(mesh, shared, slices[1]);
        // The bounds span vertices 0 and 65532, which shows that the right ones were copied; the
        // indices are then renumbered from 0.
        Assert.Equal((64, new Vector3(0, -65532, 0), new Vector3(65532, 0, 0)), (mesh.Layout.Stride(), mesh.Bounds.Min, mesh.Bounds.Max));
        Assert.Equal([0, 1, 2], Enumerable.Range(0, 3).Select(mesh.GetIndex));

        // Two indices make no whole triangle, and below, index 3 lies beyond the three vertices.
        // Both are refused before a mesh is built.
        Assert.Throws<InvalidOperationException>(() => { CanvasMeshPacker.Collect(Segment(3, [0, 1])); });
        Assert.Throws<InvalidOperationException>(() => { CanvasMeshPacker.Collect(Segment(3, [0, 1, 3])); });
    }

    [Fact]
    public void Copies_stand_a_period_apart()
    {
        var copies = new ContentRepeat(10, -1, 2);
        // End is exclusive, so the copies are -1, 0 and 1. CopyAt keeps to these: 25 would fall on
        // copy 2 and gives 1, and -100 gives -1.
        Assert.Equal((2, -10, 1, -1), (copies.End, copies.Offset(-1), copies.CopyAt(25, 0), copies.CopyAt(-100, 0)));
        // A default repeat stands for the one plain text: copy 0 alone, wherever it is asked.
        Assert.Equal((1, 0, false), (default(ContentRepeat).End, default(ContentRepeat).CopyAt(99, 0), default(ContentRepeat).IsActive));
        // Copies 1 to 2 would leave out copy 0, the text itself; below, a period of 0 is refused
        // even for a single copy.
        Assert.Throws<ArgumentOutOfRangeException>(() => new ContentRepeat(10, 1, 3));
        Assert.Throws<ArgumentOutOfRangeException>(() => new ContentRepeat(0, 0, 1));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_text_that_is_long_out_of_sight_holds_little_and_is_there_in_the_frame_that_shows_it(bool isStyled)
    {
        var mask = new Node("Mask", rect: UiRect.Box(400, 200)) { new RectMask() };
        host.Canvas.Add(mask);
        var text = host.Add("the low tide <b>brings</b> more of them", 300, 100);
        if (isStyled) text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        mask.Add(text.Node);
        text.Rect.AnchoredPosition = new(0, -1000);
        host.Step(130);
        // The shown sentence has 32 characters. Without a style for b, the seven characters of its
        // two tags are shown as text, which makes 39.
        var (renderer, height, letters) = (text.CanvasRenderers.Single(), text.PreferredHeight, isStyled ? 32 : 39);
        // Out of sight both variants are culled and give up their vertices, but only the one
        // without a style comes to rest.
        Assert.Equal((!isStyled, true, 0), (text.IsResting, renderer.Cull, renderer.Mesh.VertexCount));

        // Layout is read while the text rests; the height must be the one known before, and by the
        // next check the question does not wake the text.
        Assert.Equal((height, 100f), (((ILayoutElement)text).GetLayoutLength(1).Preferred, text.Rect.Rect.Height));
        Assert.Equal(!isStyled, text.IsResting);
        text.Rect.AnchoredPosition = default;
        host.Step();
        Assert.Equal((false, letters), (renderer.Cull, text.ResultGlyphs.Length));
        Assert.True(renderer.Mesh.VertexCount > 0);

        // Who asks while it rests gets an answer.
        text.Rect.AnchoredPosition = new(0, -1000);
        host.Step(130);
        Assert.Equal(letters, text.CodepointCount);
    }
}
