using System.Numerics;

namespace Halvane;

/// <summary>Where a quad ends on its left and right, as lines in the mesh.</summary>
public readonly struct QuadClip(ClipLine left, ClipLine right)
{
    public readonly bool bounds = true;
    public readonly ClipLine left = left;
    public readonly ClipLine right = right;

    public static QuadClip None => default;

    public static QuadClip Until(ClipLine line) => new(ClipLine.OpenLeft, line);
    public static QuadClip From(ClipLine line) => new(line, ClipLine.OpenRight);

    /// <summary>The same lines on the quad's own field, where they stay right when the quad is moved or grows.</summary>
    public FieldClip InUvOf(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<Vector4> uvs, int baseIdx)
    {
        if (!bounds) return FieldClip.None;
        return new(
            TryInUv(vertices, uvs, baseIdx, left, out var uvLeft) ? uvLeft : ClipLine.OpenLeft,
            TryInUv(vertices, uvs, baseIdx, right, out var uvRight) ? uvRight : ClipLine.OpenRight);
    }

    /// <summary>False for a line that runs along the quad's edges.</summary>
    static bool TryInUv(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<Vector4> uvs, int baseIdx, ClipLine line, out ClipLine result)
    {
        result = default;
        if (!line.Bounds
            || !TryCross(vertices, uvs, baseIdx, baseIdx + 3, line, out var bottom)
            || !TryCross(vertices, uvs, baseIdx + 1, baseIdx + 2, line, out var top)) return false;
        var slope = top.Y == bottom.Y ? 0 : (top.X - bottom.X) / (top.Y - bottom.Y);
        result = new(bottom.X - bottom.Y * slope, slope);
        return true;
    }

    /// <summary>Where a line meets an edge or what lies beyond its ends, on the field.</summary>
    static bool TryCross(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<Vector4> uvs, int from, int to, ClipLine line, out Vector2 crossing)
    {
        crossing = default;
        var edge = vertices[to] - vertices[from];
        var across = edge.X - line.slope * edge.Y;
        if (Math.Abs(across) <= (Math.Abs(edge.X) + Math.Abs(edge.Y)) * 1e-6f) return false;
        var t = (line.At(vertices[from].Y) - vertices[from].X) / across;
        var uv = Vector4.Lerp(uvs[from], uvs[to], t);
        crossing = new(uv.X, uv.Y);
        return true;
    }
}
