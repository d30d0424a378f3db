using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// The quads of one text, and what is kept with each of them through all that modifiers do to it. A quad has four vertices, clockwise from the lower left
/// corner, and goes by the index of the first. The arrays of vertices that exist have the same length, and what is kept for quads a quarter of it.
/// </summary>
abstract partial class QuadMesh
{
    /// <summary>Room around what a glyph draws, in its heights.</summary>
    public const float DefaultSdfPadding = GlyphoraQuadBurst.SdfPadding;

    /// <summary>How the shader knows a colour glyph; 1 more on the right side of the quad.</summary>
    public const float ColorUv1wBias = 4;

    protected PooledBuffer<Vector3> vertices;
    protected PooledBuffer<Vector4> uvs0, uvs1, uvs2, uvs3;
    protected PooledBuffer<Color32> colors;
    protected PooledBuffer<int> triangles;

    // Made when the first quad has such a thing.
    PooledBuffer<ushort> preClaimAlpha;
    PooledBuffer<float> glyphScales, snapSteps, lateExpansions;
    PooledBuffer<FieldClip> quadClips;
    PooledBuffer<OpacityRamp> opacityRamps;

    public int vertexCount, triangleCount;

    /// <summary>The upper left corner of the text's box, from which its layout counts.</summary>
    public float offsetX, offsetY;

    /// <summary>The arrays hold a whole mesh.</summary>
    public bool HasGeneratedData { get; private set; }

    public Vector3[] Vertices => vertices.data;
    public Vector4[] Uvs0 => uvs0.data;
    public Vector4[] Uvs1 => uvs1.data;
    public Vector4[]? Uvs2 => uvs2.data;
    public Vector4[]? Uvs3 => uvs3.data;
    public Color32[] Colors => colors.data;
    public int[] Triangles => triangles.data;

    /// <summary>The place of a quad in what is kept for quads.</summary>
    public static int QuadSlot(int baseIdx) => baseIdx >> 2;

    protected void RentChannels(int estimatedVertices, int estimatedTriangles)
    {
        ReturnChannels();
        var capacity = Math.Max(estimatedVertices, 4);
        vertices.Rent(capacity);
        uvs0.Rent(capacity);
        uvs1.Rent(capacity);
        colors.Rent(capacity);
        triangles.Rent(Math.Max(estimatedTriangles, 6));
    }

    /// <summary>Makes room for so many more vertices and indices.</summary>
    public void EnsureCapacity(int additionalVertices, int additionalTriangles)
    {
        if (vertices.Capacity < vertexCount + additionalVertices) GrowVertexBuffers(vertexCount + additionalVertices);
        if (triangles.Capacity < triangleCount + additionalTriangles) GrowTriangleBuffer(triangleCount + additionalTriangles);
    }

    public void GrowVertexBuffers(int required)
    {
        var capacity = Math.Max(required, 2 * vertices.Capacity);
        vertices.Grow(capacity, vertexCount);
        uvs0.Grow(capacity, vertexCount);
        uvs1.Grow(capacity, vertexCount);
        colors.Grow(capacity, vertexCount);
        uvs2.GrowCleared(capacity, vertexCount);
        uvs3.GrowCleared(capacity, vertexCount);
        preClaimAlpha.GrowCleared(capacity, vertexCount);
        glyphScales.GrowCleared(QuadSlot(capacity), QuadSlot(vertexCount));
        snapSteps.GrowCleared(QuadSlot(capacity), QuadSlot(vertexCount));
        lateExpansions.GrowCleared(QuadSlot(capacity), QuadSlot(vertexCount));
        quadClips.GrowCleared(QuadSlot(capacity), QuadSlot(vertexCount));
        opacityRamps.GrowCleared(QuadSlot(capacity), QuadSlot(vertexCount));
    }

    public void GrowTriangleBuffer(int required) => triangles.Grow(Math.Max(required, 2 * triangles.Capacity), triangleCount);

    /// <summary>Makes the second or third further channel of the vertices, all zero.</summary>
    public void EnsureUvBuffer(int channel)
    {
        if (channel == 3) uvs3.EnsureCleared(vertices.Capacity);
        else uvs2.EnsureCleared(vertices.Capacity);
    }

    /// <summary>Where something is kept for a quad.</summary>
    ref T SlotOf<T>(ref PooledBuffer<T> buffer, int baseIdx)
    {
        buffer.EnsureCleared(QuadSlot(vertices.Capacity));
        return ref buffer[QuadSlot(baseIdx)];
    }

    static T Stored<T>(in PooledBuffer<T> buffer, int baseIdx) where T : struct => buffer.data is null ? default : buffer.data[QuadSlot(baseIdx)];

    protected void FinishChannels()
    {
        vertices.count = uvs0.count = uvs1.count = colors.count = vertexCount;
        if (uvs2.data is not null) uvs2.count = vertexCount;
        if (uvs3.data is not null) uvs3.count = vertexCount;
        triangles.count = triangleCount;
        HasGeneratedData = true;
    }

    protected void ReturnChannels()
    {
        HasGeneratedData = false;
        vertexCount = triangleCount = 0;
        vertices.Return();
        uvs0.Return();
        uvs1.Return();
        uvs2.Return();
        uvs3.Return();
        colors.Return();
        triangles.Return();
        preClaimAlpha.Return();
        glyphScales.Return();
        snapSteps.Return();
        lateExpansions.Return();
        quadClips.Return();
        opacityRamps.Return();
    }

    /// <summary>Has a quad drawn after those before it.</summary>
    public void AddTriangles(int baseIdx)
    {
        var indices = triangles.data.AsSpan(triangleCount, 6);
        triangleCount += 6;
        indices[0] = baseIdx;
        indices[1] = baseIdx + 1;
        indices[2] = indices[3] = baseIdx + 2;
        indices[4] = baseIdx + 3;
        indices[5] = baseIdx;
    }
}
