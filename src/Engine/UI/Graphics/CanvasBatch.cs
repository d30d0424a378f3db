using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>What renderers must have in common to be drawn at once.</summary>
readonly struct CanvasStyle(CanvasRenderer renderer, Material material)
{
    public readonly CanvasMesh Mesh = renderer.DrawnMesh!;
    public readonly Material Material = material;
    public readonly Texture? Texture = renderer.Texture;
    public readonly bool IsWide = renderer.IsWide;
    public readonly bool IsClipped = renderer.HasRectClipping;
    public readonly Rect Clip = renderer.ClipRect;
    public readonly Vector2 Softness = renderer.ClipSoftness;

    public bool Equals(in CanvasStyle other) =>
        Mesh == other.Mesh && Material == other.Material && Texture == other.Texture && IsWide == other.IsWide && IsClipped == other.IsClipped
        && (!IsClipped || Clip == other.Clip && Softness == other.Softness);
}

/// <summary>Renderers that are drawn at once, and where they lie.</summary>
sealed class CanvasBatch
{
    readonly List<(CanvasRenderer Renderer, int SubMesh)> m_parts = [];
    // The edges of the parts, side by side so that several are compared at once.
    float[] m_left = new float[16], m_lower = new float[16], m_right = new float[16], m_upper = new float[16];
    float[] m_places = new float[16];
    Vector4 m_bounds;
    CanvasStyle m_style;

    /// <summary>Left, lower, right and upper edge. It may be larger than the parts are now, never smaller.</summary>
    public Vector4 Bounds => m_bounds;

    public bool HasChangedMaterial => m_style.Material.State != m_style.Material.ShownState;

    public void MarkMaterialShown() => m_style.Material.ShownState = m_style.Material.State;

    /// <summary>The run of indices in the style's mesh.</summary>
    public int SubMesh { get; private set; }

    public void Begin(in CanvasStyle style)
    {
        m_style = style;
        m_parts.Clear();
        m_bounds = new(float.PositiveInfinity, float.PositiveInfinity, float.NegativeInfinity, float.NegativeInfinity);
    }

    /// <summary>A material of several passes draws all of a mesh before its next pass, and so can't share a draw.</summary>
    public bool Takes(in CanvasStyle style) => m_style.Equals(style) && style.Material.PassCount == 1;

    /// <param name="place">Where the draw stands in the canvas's order.</param>
    public void Add(CanvasRenderer renderer, int subMesh, int place)
    {
        var count = m_parts.Count;
        if (count == m_left.Length)
        {
            Array.Resize(ref m_places, count * 2);
            Array.Resize(ref m_left, count * 2);
            Array.Resize(ref m_lower, count * 2);
            Array.Resize(ref m_right, count * 2);
            Array.Resize(ref m_upper, count * 2);
        }
        m_places[count] = place;
        m_parts.Add((renderer, subMesh));
        Place(count, renderer.DrawnBounds);
        (renderer.Batch, renderer.BatchPart) = (this, renderer.Batch is null ? count : -1);
    }

    /// <summary>Takes over where a part lies now.</summary>
    public void Place(int part, Vector4 bounds)
    {
        (m_left[part], m_lower[part], m_right[part], m_upper[part]) = (bounds.X, bounds.Y, bounds.Z, bounds.W);
        m_bounds = new(MathF.Min(m_bounds.X, bounds.X), MathF.Min(m_bounds.Y, bounds.Y), MathF.Max(m_bounds.Z, bounds.Z), MathF.Max(m_bounds.W, bounds.W));
    }

    /// <summary>Whether any part that stands between two places of the canvas's order lies there.</summary>
    public bool Overlaps(Vector4 bounds, float after = float.NegativeInfinity, float before = float.PositiveInfinity)
    {
        if (m_bounds.X >= bounds.Z || m_bounds.Z <= bounds.X || m_bounds.Y >= bounds.W || m_bounds.W <= bounds.Y) return false;
        var (left, lower, right, upper) = (new Vector<float>(bounds.X), new Vector<float>(bounds.Y), new Vector<float>(bounds.Z), new Vector<float>(bounds.W));
        var (first, last) = (new Vector<float>(after), new Vector<float>(before));
        var (count, i) = (m_parts.Count, 0);
        for (; i + Vector<float>.Count <= count; i += Vector<float>.Count)
        {
            var hits = Vector.LessThan(new Vector<float>(m_left, i), right) & Vector.GreaterThan(new Vector<float>(m_right, i), left)
                & Vector.LessThan(new Vector<float>(m_lower, i), upper) & Vector.GreaterThan(new Vector<float>(m_upper, i), lower)
                & Vector.GreaterThan(new Vector<float>(m_places, i), first) & Vector.LessThan(new Vector<float>(m_places, i), last);
            if (hits != Vector<int>.Zero) return true;
        }
        for (; i < count; i++)
            if (m_left[i] < bounds.Z && m_right[i] > bounds.X && m_lower[i] < bounds.W && m_upper[i] > bounds.Y
                && m_places[i] > after && m_places[i] < before) return true;
        return false;
    }

    public void WriteIndices()
    {
        SubMesh = m_style.Mesh.BeginSubMesh();
        foreach (var (renderer, subMesh) in m_parts) m_style.Mesh.AddIndices(renderer, subMesh);
    }

    /// <param name="covered">The pixels of the canvases, beside which only wide parts are seen. Null where all is.</param>
    public void Record(CommandList commands, in Matrix4x4 toWorld, PropertyBlock scratch, Rect? covered)
    {
        scratch.Clear();
        if (m_style.Texture is not null) scratch.SetTexture(ShaderIds.MainTexture, m_style.Texture);
        if (m_style.IsClipped)
        {
            scratch.SetVector(ShaderIds.ClipRect, new(m_style.Clip.XMin, m_style.Clip.YMin, m_style.Clip.XMax, m_style.Clip.YMax));
            scratch.SetFloat(ShaderIds.ClipSoftnessX, m_style.Softness.X);
            scratch.SetFloat(ShaderIds.ClipSoftnessY, m_style.Softness.Y);
        }
        if (m_style.IsWide) commands.DisableScissor();
        commands.Draw(m_style.Mesh.Mesh, toWorld, m_style.Material, SubMesh, properties: scratch);
        if (m_style.IsWide && covered is { } pixels) commands.SetScissor(pixels);
    }
}
