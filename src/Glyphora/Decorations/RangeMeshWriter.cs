using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// Draws decorations, in the text's own space: choose a paint, then add figures with it. Corners of boxes are rounded by the shader, so a
/// box is one quad however round it is. Pass it by reference.
/// </summary>
public struct RangeMeshWriter
{
    readonly IRangeDecorationMeshOwner owner;
    readonly Vector2 meshLocalOffset;
    RangeDecorationMesh? mesh;
    PlacedPaint paint;

    internal RangeMeshWriter(IRangeDecorationMeshOwner owner, Vector2 meshLocalOffset) =>
        (this.owner, this.meshLocalOffset) = (owner, meshLocalOffset);

    readonly RangeDecorationMesh Mesh =>
        mesh ?? throw new InvalidOperationException("SetPaint must be called before emitting range-decoration geometry.");

    /// <summary>Spreads the paint over some bounds.</summary>
    public void SetPaint(in RangeDecorationPaint paint, Rect mappingBounds, RangeDecorationOrder order, Color32? tint = null) =>
        SetPaint(paint, paint.Value.BuildFrame(mappingBounds), order, tint);

    public void SetPaint(in RangeDecorationPaint paint, in PaintFrame frame, RangeDecorationOrder order, Color32? tint = null)
    {
        var next = owner.GetMesh(order);
        if (next != mesh) mesh?.CompleteBatch();
        mesh = next;
        this.paint = new(paint.Value, paint.RampRow, frame);
        this.paint.paint.ApplyTint(tint ?? TextPaint.White);
        mesh.Begin(this.paint.IsTexture ? paint.Value.texture : null, paint.Value.blend);
    }

    public readonly int AddVertex(Vector2 position) => AddCoverageVertex(position, 1);

    public readonly int AddVertex(Vector2 position, Color32 tint) =>
        Mesh.AddVertex(FlatVertex(position, 1) with { Color = Color32.Multiply(paint.paint.color, tint) });

    /// <summary>A vertex that is drawn only so much: for smooth edges.</summary>
    public readonly int AddCoverageVertex(Vector2 position, float coverage) =>
        Mesh.AddVertex(FlatVertex(position, Math.Clamp(coverage, 0, 1)));

    /// <summary>Joins vertices that were added since the paint was chosen.</summary>
    public readonly void AddTriangle(int a, int b, int c) => Mesh.AddTriangle(a, b, c);

    public readonly void AddRect(Rect bounds) => AddRoundedRect(bounds, 0, RangeDecorationCorners.None);

    public readonly void AddRoundedRect(Rect bounds, float radius, RangeDecorationCorners corners, in GlyphFaceTransform transform = default) =>
        AddRoundedRectSection(bounds, bounds, radius, corners, transform);

    /// <summary>Draws a part of a box. Parts that lie side by side look like one box, whatever each is painted with.</summary>
    public readonly void AddRoundedRectSection(
        Rect fullBounds, Rect sectionBounds, float radius, RangeDecorationCorners corners, in GlyphFaceTransform transform = default)
    {
        // An edge that both have may come out differently from a place and a size.
        const float Rounding = 1e-3f;

        var (target, full, part) = (Mesh, fullBounds, sectionBounds);
        if (!(part.Width > 0 && part.Height > 0)) return;
        if (part.XMin < full.XMin || part.YMin < full.YMin || part.XMax > full.XMax + Rounding || part.YMax > full.YMax + Rounding)
            throw new ArgumentOutOfRangeException(nameof(sectionBounds), "A rounded-box section must stay inside its full bounds.");

        var half = full.Size / 2;
        var packedCorners = ShapeParameterLane.PackCorners(Math.Min(radius, Math.Min(half.X, half.Y)), (int)corners);
        var first = target.Vertices.Length;
        foreach (var corner in (ReadOnlySpan<Vector2>)[part.Position, new(part.XMin, part.YMax), new(part.XMax, part.YMax), new(part.XMax, part.YMin)])
        {
            var vertex = FlatVertex(transform.TransformPoint(corner), 1);
            if (packedCorners != 0)
                (vertex.Uv0, vertex.Uv2, vertex.Tangent.W) = (new(corner - full.Center, half.X, half.Y), default, packedCorners);
            target.AddVertex(vertex);
        }
        target.AddTriangle(first, first + 1, first + 2);
        target.AddTriangle(first + 2, first + 3, first);
    }

    internal void Complete()
    {
        mesh?.CompleteBatch();
        mesh = null;
    }

    readonly UiVertex FlatVertex(Vector2 position, float coverage) => new()
    {
        Position = new(position - meshLocalOffset, 0),
        Color = paint.paint.color,
        Uv1 = new(0, 0, 0, HalvaneCore.PackSurface(HalvaneSurfaceKind.Shape, 0)),
        Uv2 = new((int)CoverageMode.VertexCoverage, coverage, 0, 0),
        Uv3 = paint.ChannelAt(position.X, position.Y),
        Normal = -Vector3.UnitZ,
    };
}
