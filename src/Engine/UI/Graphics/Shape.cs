using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>The radii of a rectangle's corners.</summary>
public readonly record struct Corners(float TopLeft, float TopRight, float BottomRight, float BottomLeft)
{
    /// <summary>Larger than any rectangle: the short sides become half circles.</summary>
    public static readonly Corners Round = float.PositiveInfinity;

    public static implicit operator Corners(float radius) => new(radius, radius, radius, radius);
}

/// <summary>A soft shadow: how far it lies from its shape, how wide its edge fades, by how much it is larger.</summary>
public readonly record struct SoftShadow(Color Color, Vector2 Offset, float Blur, float Spread = 0);

/// <summary>
/// A rectangle with round corners, and a border and a soft shadow if wanted, computed for each pixel and so sharp at any size.
/// A second, darker one may stick out below it: the edge that a button stands on.
/// </summary>
public sealed class Shape : Graphic
{
    Corners m_corners;
    Color m_borderColor, m_edgeColor;
    float m_borderWidth, m_edgeHeight;
    SoftShadow m_shadow;
    Sprite? m_sprite;

    /// <summary>A picture that fills the shape.</summary>
    public Sprite? Sprite
    {
        get => m_sprite;
        set
        {
            Change(ref m_sprite, value);
            SetMaterialDirty();
        }
    }

    public override Texture? MainTexture => m_sprite?.Texture;

    public Corners Corners { get => m_corners; set => Change(ref m_corners, value); }

    /// <summary>Drawn inside of the shape.</summary>
    public float BorderWidth { get => m_borderWidth; set => Change(ref m_borderWidth, value); }
    public Color BorderColor { get => m_borderColor; set => Change(ref m_borderColor, value); }

    public SoftShadow Shadow { get => m_shadow; set => Change(ref m_shadow, value); }

    /// <summary>How far it goes on beyond its rectangle: also where a window is larger than the canvases.</summary>
    public Edges Reach
    {
        get;
        set
        {
            Change(ref field, value);
            IsWide = value != default;
        }
    }

    /// <summary>How far the edge sticks out at the bottom of the rectangle.</summary>
    public float EdgeHeight { get => m_edgeHeight; set => Change(ref m_edgeHeight, value); }
    public Color EdgeColor { get => m_edgeColor; set => Change(ref m_edgeColor, value); }

    public override Material DefaultMaterial => UiMaterials.Shape;

    protected override void PopulateMesh(MeshBuilder mesh)
    {
        var area = new Edges(-Reach.Left, -Reach.Bottom, -Reach.Right, -Reach.Top).Shrink(Rect.Rect);
        if (m_shadow.Color.A > 0)
        {
            var shadow = new Edges(-m_shadow.Spread, -m_shadow.Spread, -m_shadow.Spread, -m_shadow.Spread).Shrink(area);
            shadow = shadow with { X = shadow.X + m_shadow.Offset.X, Y = shadow.Y + m_shadow.Offset.Y };
            Add(mesh, shadow, m_shadow.Color with { A = m_shadow.Color.A * Color.A }, blur: Math.Max(m_shadow.Blur, 0.01f));
        }
        if (m_edgeHeight > 0) Add(mesh, area with { Y = area.Y - m_edgeHeight }, m_edgeColor with { A = m_edgeColor.A * Color.A });
        if (Color.A > 0) Add(mesh, area, Color, m_borderWidth, isFill: true);
        else if (m_borderWidth > 0) Add(mesh, area, m_borderColor, -m_borderWidth);
    }

    void Add(MeshBuilder mesh, Rect area, Color color, float border = 0, float blur = 0, bool isFill = false)
    {
        var half = area.Size / 2;
        var limit = Math.Min(half.X, half.Y);
        var vertex = new UiVertex(default, (Color32)color)
        {
            // None of these is ever empty, so that all shapes have the same layout and can be drawn together.
            Uv1 = new(Pack(m_corners.TopLeft, m_corners.TopRight, limit), Pack(m_corners.BottomRight, m_corners.BottomLeft, limit), border, blur > 0 ? blur : -1),
            Uv2 = border > 0 ? m_borderColor with { A = m_borderColor.A / color.A } : Color.Black,
        };
        // Room for the soft edge, or for half a pixel of a smooth one.
        var reach = half + new Vector2(blur > 0 ? blur * 2 : 1);
        var uv = m_sprite?.UvRect ?? default;
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)])
        {
            var offset = corner * reach;
            vertex.Position = new(area.Center + offset, 0);
            vertex.Uv0 = new(offset, half.X, half.Y);
            if (m_sprite is not null) vertex.Uv3 = new(uv.Center + uv.Size * offset / area.Size, isFill ? 1 : 0, 0);
            mesh.AddVertex(vertex);
        }
        mesh.AddQuad();
    }

    /// <summary>Two radii in one number, in quarter units.</summary>
    static float Pack(float a, float b, float limit) => Quarters(a, limit) + Quarters(b, limit) * 4096;

    static float Quarters(float radius, float limit) => MathF.Round(Math.Clamp(radius, 0, Math.Min(limit, 1023)) * 4);

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        SetVerticesDirty();
    }
}
