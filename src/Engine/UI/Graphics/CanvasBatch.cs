using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>What renderers must have in common to be drawn at once.</summary>
readonly record struct CanvasStyle(CanvasMesh Mesh, Material Material, Texture? Texture, bool IsClipped, Rect Clip, Vector2 Softness);

/// <summary>Renderers that are drawn at once, and where they lie.</summary>
sealed class CanvasBatch
{
    readonly List<(CanvasRenderer Renderer, int SubMesh)> m_parts = [];
    // The edges of the parts, side by side so that several are compared at once.
    float[] m_left = new float[16], m_lower = new float[16], m_right = new float[16], m_upper = new float[16];
    Vector4 m_bounds;

    public CanvasStyle Style { get; private set; }

    /// <summary>The run of indices in the style's mesh.</summary>
    public int SubMesh { get; private set; }

    public void Begin(in CanvasStyle style)
    {
        Style = style;
        m_parts.Clear();
        m_bounds = new(float.PositiveInfinity, float.PositiveInfinity, float.NegativeInfinity, float.NegativeInfinity);
    }

    /// <summary>A material of several passes draws all of a mesh before its next pass, and so can't share a draw.</summary>
    public bool Takes(in CanvasStyle style) => style.Material.PassCount == 1 && Style == style;

    public void Add(CanvasRenderer renderer, int subMesh)
    {
        var count = m_parts.Count;
        if (count == m_left.Length)
        {
            Array.Resize(ref m_left, count * 2);
            Array.Resize(ref m_lower, count * 2);
            Array.Resize(ref m_right, count * 2);
            Array.Resize(ref m_upper, count * 2);
        }
        var bounds = renderer.DrawnBounds;
        (m_left[count], m_lower[count], m_right[count], m_upper[count]) = (bounds.X, bounds.Y, bounds.Z, bounds.W);
        m_bounds = new(MathF.Min(m_bounds.X, bounds.X), MathF.Min(m_bounds.Y, bounds.Y), MathF.Max(m_bounds.Z, bounds.Z), MathF.Max(m_bounds.W, bounds.W));
        m_parts.Add((renderer, subMesh));
    }

    public bool Overlaps(Vector4 bounds)
    {
        if (m_bounds.X >= bounds.Z || m_bounds.Z <= bounds.X || m_bounds.Y >= bounds.W || m_bounds.W <= bounds.Y) return false;
        var (left, lower, right, upper) = (new Vector<float>(bounds.X), new Vector<float>(bounds.Y), new Vector<float>(bounds.Z), new Vector<float>(bounds.W));
        var (count, i) = (m_parts.Count, 0);
        for (; i + Vector<float>.Count <= count; i += Vector<float>.Count)
        {
            var hits = Vector.LessThan(new Vector<float>(m_left, i), right) & Vector.GreaterThan(new Vector<float>(m_right, i), left)
                & Vector.LessThan(new Vector<float>(m_lower, i), upper) & Vector.GreaterThan(new Vector<float>(m_upper, i), lower);
            if (hits != Vector<int>.Zero) return true;
        }
        for (; i < count; i++)
            if (m_left[i] < bounds.Z && m_right[i] > bounds.X && m_lower[i] < bounds.W && m_upper[i] > bounds.Y) return true;
        return false;
    }

    public void WriteIndices()
    {
        SubMesh = Style.Mesh.BeginSubMesh();
        foreach (var (renderer, subMesh) in m_parts) Style.Mesh.AddIndices(renderer, subMesh);
    }

    public void Record(CommandList commands, in Matrix4x4 toWorld, PropertyBlock scratch)
    {
        scratch.Clear();
        if (Style.Texture is not null) scratch.SetTexture(ShaderIds.MainTexture, Style.Texture);
        if (Style.IsClipped)
        {
            scratch.SetVector(ShaderIds.ClipRect, new(Style.Clip.XMin, Style.Clip.YMin, Style.Clip.XMax, Style.Clip.YMax));
            scratch.SetFloat(ShaderIds.ClipSoftnessX, Style.Softness.X);
            scratch.SetFloat(ShaderIds.ClipSoftnessY, Style.Softness.Y);
        }
        commands.Draw(Style.Mesh.Mesh, toWorld, Style.Material, SubMesh, properties: scratch);
    }
}
