/*
 * Draws a turning page as one mesh, textured with a capture of the page. Lift starts the capture,
 * EventBookFlipper then moves Turned, and each change rebuilds the mesh; Drop ends it.
 * PopulateMesh cuts the flat page with Beyond into the part still lying, the strips of the roll
 * and the part turned over, and PageFold says where each corner goes. Nothing is drawn until the
 * capture is ready.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Shared;

/// <summary>Shows a page that is being turned. What stands on it is drawn once, as the page is lifted, and then only bent.</summary>
public sealed class PageCurl : Graphic
{
    /// <summary>Around the page, for edges without steps.</summary>
    const float Rim = 2;

    const float ShadowWidth = 70, ShadowAlpha = 0.2f;

    /// <summary>The strips of a half turn.</summary>
    const int Strips = 14;

    /// <summary>
    /// A page has four corners, and one straight cut adds at most one to a convex shape. Two cuts
    /// in a row make six at most, so the buffers hold.
    /// </summary>
    const int MostCorners = 8;

    static readonly Material s_material = new(Shader.Find("UI/Leaf")!);

    CanvasGroupCapture? m_page;
    ulong m_shownRevision;

    /// <summary>It lies exactly over the pages.</summary>
    public PageCurl() => RaycastTarget = false;

    /// <summary>From 0, flat on the book, to 1, gone behind it.</summary>
    public float Turned
    {
        get;
        set
        {
            field = value;
            // Only the shape changes with the turn; the texture stays, so the vertices alone are
            // made anew.
            SetVerticesDirty();
        }
    }

    public bool IsLifted => m_page is not null;

    public override Material DefaultMaterial => s_material;
    public override Texture? MainTexture => m_page is { IsReady: true } ? m_page.Texture : null;

    public void Lift(UiRect page, float turned)
    {
        // An earlier capture must be disposed of before its field is overwritten, or its page
        // would stay captured.
        Drop();
        Turned = turned;
        m_page = new(page, this, () => ImageBounds.Expand(page.Rect, new(Rim)), ShowDrawn) { Frozen = true };
        m_shownRevision = 0;
    }

    /// <summary>The page is seen as it is again.</summary>
    public void Drop()
    {
        m_page?.Dispose();
        m_page = null;
        SetAllDirty();
    }

    protected override void OnDestroyed()
    {
        m_page?.Dispose();
        base.OnDestroyed();
    }

    protected override void PopulateMesh(MeshBuilder mesh)
    {
        if (MainTexture is null) return;
        // Grown by the same rim as the capture, so that mesh and texture cover the same area.
        // PageFold counts from the middle of the spine, so the pivot of this rect has to lie
        // there.
        var rect = ImageBounds.Expand(Rect.Rect, new(Rim));
        ReadOnlySpan<Vector2> page = [new(rect.XMin, rect.YMin), new(rect.XMin, rect.YMax), new(rect.XMax, rect.YMax), new(rect.XMax, rect.YMin)];
        var fold = new PageFold(rect.Size, Turned);
        var (across, way, strip) = (fold.Direction, fold.Way, MathF.PI * fold.Radius / Strips);
        // Both buffers are used again for each piece. A result of Beyond is valid only until its
        // buffer is next written, so each piece is added to the mesh before the next is cut.
        Span<Vector2> part = stackalloc Vector2[MostCorners], side = stackalloc Vector2[MostCorners];

        // The order of the calls is the order of drawing: the shadow on the next page, the part
        // still flat, the roll from its foot upwards, and last what has turned over.
        AddShadowBelow(mesh, page, fold);
        Add(mesh, Beyond(page, -across, -way, part), fold, light: 1, isBack: false);
        for (var i = 0; i < Strips; i++)
        {
            // The lifted edge darkens the page from which it has come.
            if (i == Strips / 2) AddShadowAround(mesh, Beyond(Beyond(page, across, fold.FlatWay, side), fold.Crease.Direction, fold.Crease.Way, part), fold);
            // Strip 7 of 14 begins at a quarter turn, from where on the paper shows its back.
            var isBack = i >= Strips / 2;
            Add(mesh, Beyond(Beyond(page, across, way + i * strip, side), -across, -way - (i + 1) * strip, part), fold, light: 1, isBack);
        }
        var flat = Beyond(page, across, fold.FlatWay, side);
        // Cut in two at the crease, because Bend squeezes only what lies left of the spine. A
        // triangle reaching across would not follow that kink. This part is still right of the
        // spine, the next one is behind it and a little darker.
        Add(mesh, Beyond(flat, fold.Crease.Direction, fold.Crease.Way, part), fold, light: 1, isBack: true);
        Add(mesh, Beyond(flat, -fold.Crease.Direction, -fold.Crease.Way, part), fold, light: 0.9f, isBack: true);
    }

    /// <summary>The corners of what lies beyond a line.</summary>
    static ReadOnlySpan<Vector2> Beyond(ReadOnlySpan<Vector2> shape, Vector2 direction, float way, Span<Vector2> result)
    {
        var count = 0;
        for (var i = 0; i < shape.Length; i++)
        {
            var (from, to) = (shape[i], shape[(i + 1) % shape.Length]);
            var (sideFrom, sideTo) = (Vector2.Dot(from, direction) - way, Vector2.Dot(to, direction) - way);
            // A corner right on the line is kept here and is no crossing below, as the product is
            // 0, so it isn't added twice. Between sides 3 and -1 the new corner lies at 3 / 4 of
            // the edge.
            if (sideFrom >= 0) result[count++] = from;
            if (sideFrom * sideTo < 0) result[count++] = Vector2.Lerp(from, to, sideFrom / (sideFrom - sideTo));
        }
        return result[..count];
    }

    /// <summary>The roll stands over the next page.</summary>
    static void AddShadowBelow(MeshBuilder mesh, ReadOnlySpan<Vector2> page, in PageFold fold)
    {
        Span<Vector2> part = stackalloc Vector2[MostCorners], side = stackalloc Vector2[MostCorners];
        // With a radius of 100 the shadow begins 70 beyond the fold at full strength and is gone
        // at 190. Its points aren't bent, since it lies on the page beneath.
        var (start, width) = (fold.Way + 0.7f * fold.Radius, 1.2f * fold.Radius);
        var shadow = Beyond(Beyond(page, fold.Direction, start, side), -fold.Direction, -start - width, part);
        foreach (var point in shadow)
            AddShadow(mesh, point, 1 - (Vector2.Dot(point, fold.Direction) - start) / width);
        AddFan(mesh, shadow.Length);
    }

    static void AddShadowAround(MeshBuilder mesh, ReadOnlySpan<Vector2> shape, in PageFold fold)
    {
        if (shape.Length < 3) return;
        Span<Vector2> corners = stackalloc Vector2[MostCorners], outwards = stackalloc Vector2[MostCorners];
        var middle = Vector2.Zero;
        for (var i = 0; i < shape.Length; i++) middle += (corners[i] = fold.Bend(shape[i])) / shape.Length;
        for (var i = 0; i < shape.Length; i++)
        {
            var edge = corners[(i + 1) % shape.Length] - corners[i];
            // An edge without length has no direction, and normalizing it would give NaN.
            var normal = edge == default ? default : Vector2.Normalize(new(edge.Y, -edge.X));
            // Turned away from the middle, whichever way round the corners run. The width follows
            // the radius up to ShadowWidth, so the shadow grows as the leaf rises.
            outwards[i] = normal * (Vector2.Dot(normal, corners[i] - middle) < 0 ? -1 : 1) * Math.Min(ShadowWidth, fold.Radius);
        }
        // A second pass, since each corner needs the offset of the next edge as well: four points
        // make the band along the edge, three fill the gap between two bands.
        for (var i = 0; i < shape.Length; i++)
        {
            var next = (i + 1) % shape.Length;
            AddShadow(mesh, corners[i], 1);
            AddShadow(mesh, corners[next], 1);
            AddShadow(mesh, corners[next] + outwards[i], 0);
            AddShadow(mesh, corners[i] + outwards[i], 0);
            AddFan(mesh, 4);
            AddShadow(mesh, corners[next], 1);
            AddShadow(mesh, corners[next] + outwards[i], 0);
            AddShadow(mesh, corners[next] + outwards[next], 0);
            AddFan(mesh, 3);
        }
    }

    static void AddShadow(MeshBuilder mesh, Vector2 point, float strength) =>
        mesh.AddVertex(new UiVertex(new(point, 0), (Color32)Kit.Ink.WithAlpha(ShadowAlpha * strength)) { Uv0 = Vector4.UnitW });

    /// <summary>Joins the last corners.</summary>
    static void AddFan(MeshBuilder mesh, int corners)
    {
        // Expects the corners to have just been added, in order around a convex shape. Four give
        // the triangles 0-1-2 and 0-2-3; fewer than three give none.
        var first = mesh.VertexCount - corners;
        for (var i = 2; i < corners; i++) mesh.AddTriangle(first, first + i - 1, first + i);
    }

    void Add(MeshBuilder mesh, ReadOnlySpan<Vector2> shape, in PageFold fold, float light, bool isBack)
    {
        // Through the back of the paper the print is just seen.
        var (steep, blue, hidden) = isBack ? (0.2f, 0.975f, 0.93f) : (0.12f, 1, 0);
        foreach (var point in shape)
        {
            // Darkest where the paper stands upright, at a quarter turn: 0.88 of the light on the
            // front, 0.8 on the back. Where it lies flat the sine is 0 and the light stays whole.
            var shade = light * (1 - steep * MathF.Sin(fold.AngleAt(point)));
            var color = (Color32)new Color(shade, shade, shade * blue);
            // Read from the flat point, while the vertex goes to the bent one; that is how the
            // print follows the paper.
            var uv = Vector3.Transform(new Vector3(point, 0), m_page!.LocalToTexture);
            mesh.AddVertex(new UiVertex(new(fold.Bend(point), 0), color) { Uv0 = new(uv.X, uv.Y, hidden, 0) });
        }
        AddFan(mesh, shape.Length);
    }

    /// <summary>The page can be shown from the frame on in which it was drawn.</summary>
    void ShowDrawn()
    {
        if (m_page is not { IsReady: true } page || page.Revision == m_shownRevision) return;
        m_shownRevision = page.Revision;
        SetAllDirty();
        // Rebuilt at once, so that the leaf doesn't have to wait for a later layout to appear.
        CanvasGeometry.Rebuild(this);
    }
}
