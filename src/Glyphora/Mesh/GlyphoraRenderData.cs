using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>What is drawn at once: a part of a mesh, and what it is drawn with.</summary>
struct GlyphoraRenderData
{
    public int fontId;

    /// <summary>Instead of the text's own material, atlas and paint.</summary>
    public Material? materialOverride;
    public GlyphAtlas? atlasOverride;
    public Texture? paintTexture;

    /// <summary>Drawn from the lowest up; of equal ones by <see cref="sortIndex"/>, where the text itself has 0.</summary>
    public int sequence;
    public int sortIndex;
    public LayerBlend blend;
    public HalvaneSurfaceTier surfaceTier;

    public Vector3[] vertices;
    public Vector4[] uvs0;
    public Vector4[]? uvs1, uvs2, uvs3;
    public Color32[] colors;

    /// <summary>Indices count from <see cref="vertexOffset"/>.</summary>
    public int[] triangles;
    public int vertexOffset, vertexCount;
    public int triangleOffset, triangleCount;
    public bool hasUv1, hasUv2, hasUv3;
}
