/*
 * Passes the recorded quads to GlyphUnionBurst, has it fill one block of records, and assigns what
 * the lease returns for them to the mesh.
 */
namespace Halvane;

// Glyphs that overlap and are to look like one shape.
partial class GlyphoraMeshGenerator
{
    UnionLease union;

    /// <param name="isPlain">The glyphs' quads were not recorded.</param>
    void UniteGlyphFields(bool isPlain)
    {
        if (buffers.unitedGlyphs.count == 0) return;
        // Unite reads scratch.quads, so a plain text's quads must be recorded first.
        if (isPlain)
            for (var i = 0; i < scratch.quadInputs.count; i++) AddSdfQuad(DefaultFillSequence, 4 * i, LayerBlend.Normal);
        var mesh = new UnionMesh
        {
            Vertices = vertices.data, Uv0 = uvs0.data, Uv1 = uvs1.data, Uv2 = uvs2.data, Uv3 = uvs3.data, Colors = colors.data,
            United = buffers.unitedGlyphs.Span, PaintOrders = buffers.paintOrders.Span,
        };
        var length = GlyphUnionBurst.Unite(mesh, scratch.quads.Span, scratch);
        if (length == 0) return;

        scratch.unionRecords.SetCount(length);
        var records = scratch.unionRecords.Span;
        // The records must be filled before union.Write takes them, as Assign needs its result.
        GlyphUnionBurst.Write(scratch, records);
        GlyphUnionBurst.Assign(mesh, scratch.unionCandidates.Span, union.Write(records));
    }
}
