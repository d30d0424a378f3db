using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>A piece of a mesh that is drawn with one material. It is made of quads, and lies in ranges of arrays that may hold more.</summary>
public struct BatchSegment
{
    public Material? material;

    /// <summary>The material takes light.</summary>
    public bool lit;

    // Tell a piece from the source's others. A source gives its pieces in ascending order of both.
    public int sequence, sortIndex;

    /// <summary>The piece is what it was. Nothing else of it is given.</summary>
    public bool retained;

    /// <summary>In the source's own space.</summary>
    public Vector3[]? vertices;
    public Vector4[]? uvs0, uvs1, uvs2, uvs3, tangents;
    public Color32[]? colors;

    /// <summary>Indices from the first vertex of the piece.</summary>
    public int[]? triangles;
    public int vertexOffset, vertexCount, triangleOffset, triangleCount;
}
