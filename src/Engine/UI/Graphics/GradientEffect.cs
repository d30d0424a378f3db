using System.Numerics;

namespace Zarnock.Engine.UI;

/// <summary>Multiplies the colours of the graphic beside it with a gradient that crosses its rectangle.</summary>
public sealed class GradientEffect : UiComponent, IMeshModifier
{
    Gradient m_gradient = new(Color.White, Color.White);
    float m_angle = 90;

    public GradientEffect() { }

    public GradientEffect(Color from, Color to, float angle = 90) => (m_gradient, m_angle) = (new(from, to), angle);

    public Gradient Gradient
    {
        get => m_gradient;
        set
        {
            m_gradient = value;
            Refresh();
        }
    }

    public Color FirstColor { get => m_gradient.Evaluate(0); set => Gradient = new(value, LastColor); }
    public Color LastColor { get => m_gradient.Evaluate(1); set => Gradient = new(FirstColor, value); }

    /// <summary>Which way the gradient runs, in degrees: 0 to the right, 90 upwards.</summary>
    public float Angle
    {
        get => m_angle;
        set
        {
            m_angle = value;
            Refresh();
        }
    }

    public void ModifyMesh(MeshBuilder mesh)
    {
        var (sin, cos) = MathF.SinCos(m_angle * MathF.PI / 180);
        var (way, area) = (new Vector2(cos, sin), Rect.Rect);
        var length = Math.Max(Vector2.Dot(Vector2.Abs(way), area.Size), 1e-3f);
        var start = Vector2.Dot(area.Center, way) - length / 2;

        // Between two keys the colours of the vertices mix as they should, so the mesh is cut at the keys.
        foreach (var key in m_gradient.ColorKeys) Cut(key.Time);
        foreach (var key in m_gradient.AlphaKeys) Cut(key.Time);
        foreach (ref var vertex in mesh.Vertices[mesh.FirstFillVertex..])
        {
            var time = (Vector2.Dot(new(vertex.Position.X, vertex.Position.Y), way) - start) / length;
            vertex.Color = (Color32)((Color)vertex.Color * m_gradient.Evaluate(Math.Clamp(time, 0, 1)));
        }

        void Cut(float time)
        {
            if (time is > 0 and < 1) mesh.Cut(way, start + time * length);
        }
    }

    protected override void OnEnabled() => Refresh();
    protected override void OnDisabled() => Refresh();

    void Refresh()
    {
        if (IsAttached) Node.GetComponent<Graphic>()?.SetVerticesDirty();
    }
}
