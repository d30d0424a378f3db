using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>A mesh that a modifier draws besides the text's own. All channels have the same length.</summary>
class SubMeshBuffers
{
    public PooledBuffer<Vector3> vertices;
    public PooledBuffer<Vector4> uvs0, uvs1, uvs2, uvs3;
    public PooledBuffer<Color32> colors;
    public PooledBuffer<int> triangles;

    public int VertexCount => vertices.count;

    public void AddVertex(Vector3 position, Color32 color, Vector4 uv0, Vector4 uv1, Vector4 uv2 = default, Vector4 uv3 = default)
    {
        vertices.Add(position);
        colors.Add(color);
        uvs0.Add(uv0);
        uvs1.Add(uv1);
        uvs2.Add(uv2);
        uvs3.Add(uv3);
    }

    public void AddQuadTriangles(int first)
    {
        foreach (var corner in (ReadOnlySpan<int>)[0, 1, 2, 2, 3, 0]) triangles.Add(first + corner);
    }

    /// <summary>Copies a face of the text, and returns the copy's first vertex.</summary>
    public int AppendFace(GlyphoraMeshGenerator generator, int faceBaseIdx)
    {
        var first = VertexCount;
        for (var i = faceBaseIdx; i < faceBaseIdx + 4; i++)
            AddVertex(generator.Vertices[i], generator.Colors[i], generator.Uvs0[i], generator.Uvs1[i]);
        AddQuadTriangles(first);
        return first;
    }

    /// <summary>Widens the copy of a face, in glyph heights.</summary>
    public void ExpandQuad(int first, float uvDelta, GlyphoraMeshGenerator generator, int faceBaseIdx)
    {
        if (uvDelta > 0)
            GlyphoraMeshGenerator.ExpandQuad(
                vertices.Span, uvs0.Span, first, uvDelta, generator.SnapStep(faceBaseIdx), generator.ClipOf(faceBaseIdx));
    }

    /// <summary>Shares the arrays: the draw holds until the mesh is cleared.</summary>
    public GlyphoraRenderData ToRenderData(bool hasUv2 = true, bool hasUv3 = true) => new()
    {
        vertices = vertices.data, colors = colors.data, triangles = triangles.data, vertexCount = vertices.count, triangleCount = triangles.count,
        uvs0 = uvs0.data, uvs1 = uvs1.data, uvs2 = hasUv2 ? uvs2.data : null, uvs3 = hasUv3 ? uvs3.data : null,
        hasUv1 = true, hasUv2 = hasUv2, hasUv3 = hasUv3,
    };

    public void Clear() => vertices.count = colors.count = triangles.count = uvs0.count = uvs1.count = uvs2.count = uvs3.count = 0;

    public void Return()
    {
        vertices.Return();
        colors.Return();
        triangles.Return();
        uvs0.Return();
        uvs1.Return();
        uvs2.Return();
        uvs3.Return();
    }
}
