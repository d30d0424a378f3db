using System.Numerics;

namespace Halvane;

// Moving, widening and clipping quads, so that what is kept with them stays right.
partial class QuadMesh
{
    public static float SnapToStep(float value, float step) => step > 0 ? MathF.Floor(value / step + 0.5f) * step : value;

    // Places in the mesh snap to a grid that begins at the text's box.
    public float SnapX(float x, float step) => offsetX + SnapToStep(x - offsetX, step);
    public float SnapY(float y, float step) => offsetY - SnapToStep(offsetY - y, step);
    public float BaselineOf(float penY, float snapStep) => offsetY - SnapToStep(penY, snapStep);

    public void StashSnapStep(int baseIdx, float step)
    {
        if (step > 0) SlotOf(ref snapSteps, baseIdx) = step;
    }

    public float SnapStep(int baseIdx) => Stored(snapSteps, baseIdx);

    public void OffsetQuad(int baseIdx, float dx, float dy) => OffsetQuad(vertices.data, baseIdx, dx, dy, SnapStep(baseIdx));

    public static void OffsetQuad(Span<Vector3> vertices, int baseIdx, float dx, float dy, float snapStep)
    {
        var offset = new Vector3(SnapToStep(dx, snapStep), SnapToStep(dy, snapStep), 0);
        foreach (ref var vertex in vertices.Slice(baseIdx, 4)) vertex += offset;
    }

    public static void ScaleGlyphQuad(Span<Vector3> vertices, int baseIdx, float pivotX, float baseline, float scale, float yOffset, float xOffset)
    {
        foreach (ref var vertex in vertices.Slice(baseIdx, 4))
        {
            vertex.X = (vertex.X - pivotX) * scale + pivotX + xOffset;
            vertex.Y = (vertex.Y - baseline) * scale + baseline + yOffset;
        }
    }

    public void XScaleFace(int baseIdx, float pivotX, float scale)
    {
        foreach (ref var vertex in vertices.data.AsSpan(baseIdx, 4)) vertex.X = (vertex.X - pivotX) * scale + pivotX;
    }

    /// <summary>Ends a quad at lines in the mesh.</summary>
    public void ClipQuad(int baseIdx, in QuadClip clip)
    {
        if (!clip.bounds) return;
        var field = clip.InUvOf(vertices.data, uvs0.data, baseIdx);
        StashFieldClip(baseIdx, field);
        field.ApplyTo(vertices.data, uvs0.data, baseIdx);
    }

    /// <summary>Ends a quad at lines on its field, however it grows.</summary>
    public void StashFieldClip(int baseIdx, in FieldClip clip)
    {
        if (clip.bounds) SlotOf(ref quadClips, baseIdx) = clip;
    }

    public FieldClip ClipOf(int baseIdx) => Stored(quadClips, baseIdx);

    /// <summary>Gives another quad what is kept with one, but for its scale.</summary>
    public void CopyQuadAttributes(int sourceBase, int destBase)
    {
        StashSnapStep(destBase, SnapStep(sourceBase));
        StashFieldClip(destBase, ClipOf(sourceBase));
        if (TryGetOpacityRamp(sourceBase, out var ramp)) SetOpacityRamp(destBase, ramp);
    }

    /// <summary>Widens a quad on all sides, in glyph heights. What it shows stays where it is.</summary>
    public void ExpandQuad(int baseIdx, float uvDelta)
    {
        if (!(uvDelta > 0)) return;
        var fades = TryGetOpacityRamp(baseIdx, out var ramp);
        var before = fades ? GlyphFace.Read(vertices.data, baseIdx) : default;
        ExpandQuad(vertices.data, uvs0.data, baseIdx, uvDelta, SnapStep(baseIdx), ClipOf(baseIdx));
        if (fades) ReprojectOpacityRamp(baseIdx, before, ramp);
    }

    /// <summary>Widens a face once all is there that copies it or asks where it is. A wider copy would grow into the neighbours of its tile.</summary>
    public void ExpandFaceAtEnd(int baseIdx, float uvDelta)
    {
        if (uvDelta > 0) SlotOf(ref lateExpansions, baseIdx) = uvDelta;
    }

    protected void ExpandFaces()
    {
        if (lateExpansions.data is null) return;
        for (var b = 0; b < vertexCount; b += 4) ExpandQuad(b, Stored(lateExpansions, b));
    }

    public static void ExpandQuad(Span<Vector3> vertices, Span<Vector4> uvs0, int baseIdx, float uvDelta, float snapStep, in FieldClip clip)
    {
        var quad = vertices.Slice(baseIdx, 4);
        var uvs = uvs0.Slice(baseIdx, 4);
        // The edges from the bottom left corner, on the field and in the mesh.
        var (up, across) = (ToUv(uvs[1] - uvs[0]), ToUv(uvs[3] - uvs[0]));
        var (meshUp, meshAcross) = (quad[1] - quad[0], quad[3] - quad[0]);
        // Without any width on the field a quad can only grow up and down.
        var isThin = across == Vector2.Zero;
        if (isThin) (across, meshAcross) = (Vector2.UnitX, Vector3.Zero);
        var area = across.X * up.Y - across.Y * up.X;
        if (area == 0) return;

        if (snapStep > 0 && meshUp.Length() / up.Length() is > 0 and var meshPerUv)
        {
            // The quad's edges stay on the grid.
            var step = snapStep / meshPerUv;
            var margin = Math.Max(uvs[0].X, uvs[0].Y);
            uvDelta = margin + step * MathF.Ceiling((uvDelta - margin) / step);
        }

        for (var i = 0; i < 4; i++)
        {
            var move = new Vector2(isThin ? 0 : i < 2 ? -uvDelta : uvDelta, i is 1 or 2 ? uvDelta : -uvDelta);
            quad[i] += (move.X * up.Y - move.Y * up.X) / area * meshAcross + (move.Y * across.X - move.X * across.Y) / area * meshUp;
            uvs[i] += new Vector4(move, 0, 0);
        }
        clip.ApplyTo(vertices, uvs0, baseIdx);
    }

    /// <summary>Widens the strokes of a glyph, and its quad where they would stand out of it.</summary>
    public void ApplyFontFakeBold(int baseIdx, float glyphH, float dilate)
    {
        foreach (ref var uv in uvs1.data.AsSpan(baseIdx, 4)) uv.Y = dilate;
        if (glyphH < 1e-6f) return;
        var em = 0.5f / glyphH;
        ExpandQuad(baseIdx, Math.Min(em * dilate, em) - DefaultSdfPadding);
    }

    protected void StashGlyphScale(int baseIdx, float scale) => SlotOf(ref glyphScales, baseIdx) = scale;

    /// <summary>The size that a face was given apart from the text's.</summary>
    public float GlyphScale(int baseIdx) => Stored(glyphScales, baseIdx) is > 0 and var scale ? scale : 1;

    /// <summary>Remembers how opaque a face is, before a paint makes it something else.</summary>
    public void StashPreClaimAlpha(int baseIdx)
    {
        preClaimAlpha.EnsureCleared(vertices.Capacity);
        for (var i = baseIdx; i < baseIdx + 4; i++) preClaimAlpha[i] = (ushort)(256 + colors[i].A);
    }

    public byte FaceAlpha(int index) => preClaimAlpha.data is { } stashed && stashed[index] != 0 ? (byte)stashed[index] : colors[index].A;

    static Vector2 ToUv(Vector4 uv) => new(uv.X, uv.Y);
}
