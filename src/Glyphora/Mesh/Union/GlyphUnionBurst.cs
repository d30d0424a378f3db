/*
 * Prepares overlapping glyphs for a shader that draws them as one. Unite describes the quads that
 * qualify, has LinkNeighbours pair them and returns the number of texels needed; Write fills a
 * span of that length, and Assign makes the quads point there. Candidates and links pass from
 * Unite to Write in one MeshScratch, which must not serve another mesh in between. A candidate
 * whose record is below 0 stays an ordinary quad.
 */
using System.Numerics;

namespace Halvane;

/// <summary>
/// Finds glyphs of one mesh that overlap and look alike, and writes for each what its shader must know to draw it and its neighbours as one shape:
/// where their fields lie on its own.
/// </summary>
static partial class GlyphUnionBurst
{
    public const int MaxNeighbours = 8;
    const int RecordHead = 3;
    const int NeighbourTexels = 3;

    /// <summary>Texels that tell of each united glyph and its neighbours; 0 when there is none.</summary>
    public static int Unite(in UnionMesh mesh, ReadOnlySpan<SdfQuad> quads, MeshScratch scratch)
    {
        scratch.unionCandidates.FakeClear();
        var extent = 0f;
        foreach (ref readonly var quad in quads)
            if (quad.blend == LayerBlend.Normal && TryDescribe(mesh, quad.baseIdx, quad.sequence, out var candidate))
            {
                scratch.unionCandidates.Add(candidate);
                // The mean of the shorter sides becomes the size of a grid cell.
                extent += Math.Min(candidate.bounds.Max.X - candidate.bounds.Min.X, candidate.bounds.Max.Y - candidate.bounds.Min.Y);
            }
        var candidates = scratch.unionCandidates.Span;
        // A lone candidate has no neighbour, and a cell needs a size above 0. Records are still -1
        // here, so Write and Assign would pass over all candidates.
        if (candidates.Length < 2 || !(extent > 0)) return 0;

        scratch.unionLinks.SetCount(MaxNeighbours * candidates.Length);
        var links = new UnionLinks(candidates, scratch.unionLinks.Span);
        LinkNeighbours(mesh, links, extent / candidates.Length, scratch);
        links.Prune();
        return links.AssignRecords();
    }

    /// <summary>Takes a quad only if it shows a distance field, upright and undistorted.</summary>
    static bool TryDescribe(in UnionMesh mesh, int baseIdx, int sequence, out UnionCandidate candidate)
    {
        candidate = default;
        var (low, high) = (mesh.Uv0[baseIdx], mesh.Uv0[baseIdx + 2]);
        var (kind, glyphH) = (mesh.Uv1[baseIdx], low.W);
        // Refuses colour glyphs, and quads whose Z is negative because Assign has already pointed
        // them at a record. The tests are negated so that NaN is refused too.
        if (!(kind.W < GlyphoraMeshGenerator.ColorUv1wBias) || !(kind.X < 1024) || !(glyphH > 1e-6f) || !(low.Z >= 0)) return false;

        var size = new Vector2(high.X - low.X, high.Y - low.Y);
        if (!(size.X > 1e-6f) || !(size.Y > 1e-6f)) return false;
        var (topLeft, bottomRight) = (mesh.Uv0[baseIdx + 1], mesh.Uv0[baseIdx + 3]);
        var tolerance = size * 1e-5f;
        if (Math.Abs(topLeft.X - low.X) > tolerance.X || Math.Abs(bottomRight.X - high.X) > tolerance.X
            || Math.Abs(topLeft.Y - high.Y) > tolerance.Y || Math.Abs(bottomRight.Y - low.Y) > tolerance.Y) return false;

        var cluster = (int)kind.Z;
        if ((uint)cluster >= (uint)mesh.United.Length || mesh.United[cluster] == 0) return false;
        // This bit is QuadSorter's GlyphMajor: such glyphs are painted with all their layers, one
        // glyph after the other.
        if (cluster < mesh.PaintOrders.Length && (mesh.PaintOrders[cluster] & 1) != 0) return false;

        var (p0, p1, p2, p3) = (mesh.PositionOf(baseIdx), mesh.PositionOf(baseIdx + 1), mesh.PositionOf(baseIdx + 2), mesh.PositionOf(baseIdx + 3));
        // Each axis is the way in the mesh for 1 on the field. If a quad goes from 10 to 30 while
        // its X goes from -0.1 to 0.9, the axis is 20 long and the origin, where the field is at
        // 0, lies at 12.
        var (axisU, axisV) = ((p3 - p0) / size.X, (p1 - p0) / size.Y);
        var area = axisU.X * axisV.Y - axisU.Y * axisV.X;
        // The sine of the angle between the axes must exceed 1e-6, or the division by the area
        // below would fail.
        if (!(area * area > 1e-12f * axisU.LengthSquared() * axisV.LengthSquared())) return false;
        // The axes come from three corners; the fourth may be off by 1e-4 of the longer side.
        if (!((p0 + p2 - p1 - p3).LengthSquared() <= 1e-8f * Math.Max((p3 - p0).LengthSquared(), (p1 - p0).LengthSquared()))) return false;

        var fieldBox = FieldBoxOf(new(new(low.X, low.Y), new(high.X, high.Y)), kind.X);
        if (!fieldBox.HasArea) return false;
        candidate = new()
        {
            baseIdx = baseIdx, sequence = sequence, record = -1, handle = low.Z, emScale = axisV.Length() / glyphH,
            origin = p0 - axisU * low.X - axisV * low.Y, axisU = axisU, axisV = axisV,
            inverse = new Vector4(axisV.Y, -axisV.X, -axisU.Y, axisU.X) / area,
            fieldBox = fieldBox, tap = TapOf(mesh, baseIdx, glyphH), color = mesh.Colors[baseIdx], uniformPaint = IsUniform(mesh, baseIdx),
        };
        candidate.bounds = BoundsOf(candidate);
        return true;
    }

    /// <summary>The glyph's own box and the room around it that the quad has on all sides.</summary>
    static FieldBox FieldBoxOf(FieldBox quad, float aspect)
    {
        var pad = float.MaxValue;
        // A side that cuts into the glyph has a negative margin and is passed over. With aspect
        // 0.5 and a quad from (-0.1, -0.2) to (0.6, 1.1), the margins are 0.1, 0.1, 0.2 and 0.1,
        // so the room is 0.1 and the box starts at (-0.1, -0.1).
        foreach (var margin in (ReadOnlySpan<float>)[-quad.Min.X, quad.Max.X - aspect, -quad.Min.Y, quad.Max.Y - 1])
            if (margin >= 0) pad = Math.Min(pad, margin);
        if (pad == float.MaxValue) pad = 0;
        return quad.Intersect(new(new(-pad), new(aspect + pad, 1 + pad)));
    }

    /// <summary>
    /// Gives an upright box in the mesh, larger than the field box when the glyph is turned.
    /// </summary>
    static FieldBox BoundsOf(in UnionCandidate of)
    {
        var bounds = FieldBox.Nothing;
        for (var i = 0; i < 4; i++)
        {
            var corner = of.origin + of.axisU * ((i & 1) == 0 ? of.fieldBox.Min.X : of.fieldBox.Max.X) + of.axisV * (i < 2 ? of.fieldBox.Min.Y : of.fieldBox.Max.Y);
            bounds = new(Vector2.Min(bounds.Min, corner), Vector2.Max(bounds.Max, corner));
        }
        return bounds;
    }

    static Vector2 TapOf(in UnionMesh mesh, int baseIdx, float glyphH)
    {
        const int innerShadow = 3;
        if (mesh.Uv2.IsEmpty) return default;
        var coverage = mesh.Uv2[baseIdx];
        // Only the two lowest bits of the rounded X count, so 3 and 7 both match. At a height of
        // 20, an offset of (2, -1) becomes (0.1, -0.05).
        return ((int)MathF.Floor(coverage.X + 0.5f) & 3) == innerShadow ? new Vector2(coverage.Y, coverage.Z) / glyphH : default;
    }

    static bool IsUniform(in UnionMesh mesh, int baseIdx)
    {
        for (var i = baseIdx + 1; i < baseIdx + 4; i++)
            if (mesh.Colors[i] != mesh.Colors[baseIdx] || !mesh.Uv3.IsEmpty && mesh.Uv3[i] != mesh.Uv3[baseIdx]) return false;
        return true;
    }

    /// <summary>From places on one field to those on another that differs only in size and place.</summary>
    static (Vector2 Scale, Vector2 Offset) Map(in UnionCandidate from, in UnionCandidate to) =>
        (new(to.UvOf(from.axisU).X, to.UvOf(from.axisV).Y), to.UvOf(from.origin - to.origin));

    static FieldBox BoxInto(in UnionCandidate of, in UnionCandidate into)
    {
        // Map leads from into to of by place * scale + offset, so the way back subtracts and
        // divides: with scale 2 and offset 0.4, 1.4 becomes 0.5. Scales above 0, which Unitable
        // demands, keep Min below Max.
        var (scale, offset) = Map(into, of);
        return new((of.fieldBox.Min - offset) / scale, (of.fieldBox.Max - offset) / scale);
    }

    /// <summary>
    /// Writes a record for each united glyph: its handle and number of neighbours; the box in which these matter; its own box; and for each neighbour
    /// its box, its handle, and the way to its field.
    /// </summary>
    public static void Write(MeshScratch scratch, Span<Vector4> records)
    {
        var links = new UnionLinks(scratch.unionCandidates.Span, scratch.unionLinks.Span);
        for (var c = 0; c < links.Candidates.Length; c++)
        {
            ref readonly var own = ref links.Candidates[c];
            if (own.record < 0) continue;
            var record = records[own.record..];
            var region = FieldBox.Nothing;
            for (var k = 0; k < own.links; k++)
            {
                ref readonly var neighbour = ref links.Candidates[links.Of(c)[k]];
                var box = BoxInto(neighbour, own);
                region = region.Enclose(box.Intersect(own.fieldBox));
                // The neighbour's box also counts where the tap moves it: 0.4 to 0.9 with a tap of
                // 0.1 makes the region 0.4 to 1.0.
                if (own.tap != default) region = region.Enclose(box.Translated(own.tap).Intersect(own.fieldBox));

                var (scale, offset) = Map(own, neighbour);
                var texel = record[(RecordHead + NeighbourTexels * k)..];
                texel[0] = box.ToVector4();
                texel[1] = new(neighbour.handle, scale.X, scale.Y, 0);
                texel[2] = new(offset, 0, 0);
            }
            record[0] = new(own.handle, own.links, 0, 0);
            record[1] = region.ToVector4();
            record[2] = own.fieldBox.ToVector4();
        }
    }

    /// <summary>Points the united quads at their records.</summary>
    public static void Assign(in UnionMesh mesh, ReadOnlySpan<UnionCandidate> candidates, int blockStart)
    {
        // A negative Z tells a record from a handle, and the extra 1 keeps the very first texel
        // from giving 0: block 32 and record 9 give -42. This overwrites the handles, but Write
        // uses the copies in the candidates.
        foreach (ref readonly var one in candidates)
            if (one.record >= 0)
                foreach (ref var uv in mesh.Uv0.Slice(one.baseIdx, 4)) uv.Z = -(blockStart + one.record + 1);
    }
}
