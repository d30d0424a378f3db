using System.Numerics;

namespace Halvane;

/// <summary>Where a quad ends on its left and right, as lines on its field. The quad is not cut: its corners move along its edges.</summary>
public readonly struct FieldClip(ClipLine left, ClipLine right)
{
    public readonly bool bounds = left.Bounds || right.Bounds;
    public readonly ClipLine left = left;
    public readonly ClipLine right = right;

    public static FieldClip None => default;

    public void ApplyTo(Span<Vector3> vertices, Span<Vector4> uvs, int baseIdx)
    {
        if (!bounds) return;
        var bottom = (vertices[baseIdx + 3] - vertices[baseIdx], uvs[baseIdx + 3] - uvs[baseIdx]);
        var top = (vertices[baseIdx + 2] - vertices[baseIdx + 1], uvs[baseIdx + 2] - uvs[baseIdx + 1]);
        Trim(vertices, uvs, baseIdx, left, bottom);
        Trim(vertices, uvs, baseIdx + 1, left, top);
        Trim(vertices, uvs, baseIdx + 2, right, top);
        Trim(vertices, uvs, baseIdx + 3, right, bottom);
    }

    /// <summary>Brings a corner onto a line, outward too.</summary>
    static void Trim(Span<Vector3> vertices, Span<Vector4> uvs, int index, ClipLine line, (Vector3 Position, Vector4 Uv) edge)
    {
        if (!line.Bounds) return;
        ref var uv = ref uvs[index];
        var across = edge.Uv.X - line.slope * edge.Uv.Y;
        if (Math.Abs(across) <= (Math.Abs(edge.Uv.X) + Math.Abs(edge.Uv.Y)) * 1e-6f) return;
        var t = (line.At(uv.Y) - uv.X) / across;
        vertices[index] += t * new Vector3(edge.Position.X, edge.Position.Y, 0);
        uv += t * new Vector4(edge.Uv.X, edge.Uv.Y, 0, 0);
    }
}
