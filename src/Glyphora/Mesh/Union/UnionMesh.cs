using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>The mesh whose glyphs are united. The third and fourth channel may be empty.</summary>
readonly ref struct UnionMesh
{
    public required ReadOnlySpan<Vector3> Vertices { get; init; }
    public required Span<Vector4> Uv0 { get; init; }
    public required ReadOnlySpan<Vector4> Uv1 { get; init; }
    public ReadOnlySpan<Vector4> Uv2 { get; init; }
    public ReadOnlySpan<Vector4> Uv3 { get; init; }
    public required ReadOnlySpan<Color32> Colors { get; init; }

    /// <summary>By cluster: not 0 where glyphs are to be united.</summary>
    public required ReadOnlySpan<byte> United { get; init; }
    public ReadOnlySpan<byte> PaintOrders { get; init; }

    public Vector2 PositionOf(int vertex) => new(Vertices[vertex].X, Vertices[vertex].Y);
}
