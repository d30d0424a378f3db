using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A line through points, drawn up to a share of its length. The points are measured from the pivot of its rectangle.</summary>
public sealed class UILine : Graphic
{
    const int StepsOfCurve = 12, StepsOfEnd = 8;
    /// <summary>How far the edges fade, so that slanted lines are smooth.</summary>
    const float Feather = 1;

    readonly List<Vector2> m_way = [];
    readonly List<float> m_lengths = [];
    Vector2[] m_points = [];
    float m_width = 10, m_endRatio = 1;
    bool m_isSmooth;

    public IReadOnlyList<Vector2> Points
    {
        get => m_points;
        set
        {
            m_points = [.. value];
            Measure();
        }
    }

    /// <summary>Runs through the points in one curve, and not straight from each to the next.</summary>
    public bool IsSmooth
    {
        get => m_isSmooth;
        set
        {
            m_isSmooth = value;
            Measure();
        }
    }

    public float Width
    {
        get => m_width;
        set
        {
            m_width = value;
            SetVerticesDirty();
        }
    }

    /// <summary>How much of the line is drawn, 0 to 1.</summary>
    public float EndRatio
    {
        get => m_endRatio;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (m_endRatio == value) return;
            m_endRatio = value;
            SetVerticesDirty();
        }
    }

    public float Length => m_lengths.Count > 0 ? m_lengths[^1] : 0;

    /// <summary>The share of the length at which a point lies.</summary>
    public float RatioOf(int point) => Length > 0 ? m_lengths[Math.Clamp(point, 0, m_points.Length - 1) * StepsBetween] / Length : 0;

    /// <summary>The point after a share of the length, and the way the line runs there.</summary>
    public (Vector2 Point, Vector2 Direction) PointAt(float ratio)
    {
        if (m_way.Count < 2) return (m_way.Count > 0 ? m_way[0] : default, Vector2.UnitX);
        var length = Math.Clamp(ratio, 0, 1) * Length;
        var next = Math.Clamp(m_lengths.FindIndex(l => l >= length), 1, m_way.Count - 1);
        var part = m_lengths[next] - m_lengths[next - 1];
        var way = m_way[next] - m_way[next - 1];
        return part > 0 ? (m_way[next - 1] + way * ((length - m_lengths[next - 1]) / part), way / part) : (m_way[next], Vector2.UnitX);
    }

    protected override void PopulateMesh(MeshBuilder mesh)
    {
        var end = Length * m_endRatio;
        if (end <= 0) return;
        var color = (Color32)Color;
        var (last, direction, hasRow) = (m_way[0], Vector2.Zero, false);
        for (var i = 1; i < m_way.Count && m_lengths[i - 1] < end; i++)
        {
            var length = m_lengths[i] - m_lengths[i - 1];
            if (length <= 0) continue;
            var to = Vector2.Lerp(m_way[i - 1], m_way[i], Math.Min((end - m_lengths[i - 1]) / length, 1));
            var next = Vector2.Normalize(m_way[i] - m_way[i - 1]);
            if (!hasRow) AddEnd(mesh, last, -next, color);
            // Corners are cut at the middle of their angle; sharp ones would stick out far.
            var side = hasRow ? Vector2.Normalize(direction + next) : next;
            AddRow(mesh, last, Turned(side) / Math.Max(Vector2.Dot(side, next), 0.5f), color, hasRow);
            (last, direction, hasRow) = (to, next, true);
        }
        AddRow(mesh, last, Turned(direction), color, true);
        AddEnd(mesh, last, direction, color);
    }

    /// <summary>Four vertices across the line, joined to the four before them.</summary>
    void AddRow(MeshBuilder mesh, Vector2 at, Vector2 side, Color32 color, bool joins)
    {
        var (inner, outer) = (side * (m_width / 2 - Feather / 2), side * (m_width / 2 + Feather / 2));
        var clear = color with { A = 0 };
        var first = mesh.AddVertex(at + outer, clear);
        mesh.AddVertex(at + inner, color);
        mesh.AddVertex(at - inner, color);
        mesh.AddVertex(at - outer, clear);
        if (!joins) return;
        for (var i = first; i < first + 3; i++)
        {
            mesh.AddTriangle(i - 4, i, i + 1);
            mesh.AddTriangle(i + 1, i - 3, i - 4);
        }
    }

    /// <summary>Half a disc.</summary>
    void AddEnd(MeshBuilder mesh, Vector2 at, Vector2 direction, Color32 color)
    {
        var middle = mesh.AddVertex(at, color);
        for (var i = 0; i <= StepsOfEnd; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * (i / (float)StepsOfEnd - 0.5f));
            var way = direction * cos + Turned(direction) * sin;
            var inner = mesh.AddVertex(at + way * (m_width / 2 - Feather / 2), color);
            mesh.AddVertex(at + way * (m_width / 2 + Feather / 2), color with { A = 0 });
            if (i == 0) continue;
            mesh.AddTriangle(middle, inner - 2, inner);
            mesh.AddTriangle(inner - 2, inner - 1, inner + 1);
            mesh.AddTriangle(inner + 1, inner, inner - 2);
        }
    }

    int StepsBetween => m_isSmooth ? StepsOfCurve : 1;

    void Measure()
    {
        m_way.Clear();
        m_lengths.Clear();
        for (var i = 0; i < m_points.Length; i++)
        {
            for (var step = i == 0 ? StepsBetween : 1; step <= StepsBetween; step++) Add(CurveAt(i, step / (float)StepsBetween));
        }
        SetVerticesDirty();

        void Add(Vector2 point)
        {
            m_lengths.Add(m_way.Count == 0 ? 0 : m_lengths[^1] + Vector2.Distance(m_way[^1], point));
            m_way.Add(point);
        }
    }

    /// <summary>On the way from the point before this one.</summary>
    Vector2 CurveAt(int point, float share)
    {
        var b = m_points[point];
        if (share == 1) return b;
        var a = m_points[point - 1];
        var before = point > 1 ? m_points[point - 2] : 2 * a - b;
        var after = point + 1 < m_points.Length ? m_points[point + 1] : 2 * b - a;
        float t = share, t2 = t * t, t3 = t2 * t;
        return 0.5f * (2 * a + (b - before) * t + (2 * before - 5 * a + 4 * b - after) * t2 + (3 * a - before - 3 * b + after) * t3);
    }

    static Vector2 Turned(Vector2 direction) => new(-direction.Y, direction.X);
}
