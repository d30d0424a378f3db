/*
 * Draws one function as a line across a graph area. Setup samples the function at evenly spaced x
 * values, has Share turn x and y into fractions of their ranges, and scales these by the area's
 * size. It needs the line that the template's Build creates, so a renderer has to come from the
 * template.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.DebugTools;

public sealed record GraphCurveData(string CurveName, Func<float, float> Function, Color Color);

/// <summary>One curve. What is out of range runs along the edge.</summary>
public sealed class GraphCurveRenderer : UiComponent
{
    const int Resolution = 200;

    [Wired] internal UILine m_lineRenderer = null!;

    public void Setup(GraphCurveData curve, GraphPanelData ranges, Vector2 graphSize)
    {
        m_lineRenderer.Color = curve.Color;
        m_lineRenderer.Points = [.. Enumerable.Range(0, Resolution).Select(i =>
        {
            // Dividing by 199 puts the first sample on MinX and the last on MaxX.
            var x = float.Lerp(ranges.MinX, ranges.MaxX, i / (Resolution - 1f));
            return graphSize * new Vector2(Share(x, ranges.MinX, ranges.MaxX), Share(curve.Function(x), ranges.MinY, ranges.MaxY));
        })];
    }

    /// <summary>
    /// From 0 to 10, a value of 5 gives 0.5 and 12 gives 1. An empty range would divide by zero,
    /// and Math.Clamp lets NaN through, so both give 0.
    /// </summary>
    static float Share(float value, float min, float max) => min == max || float.IsNaN(value) ? 0 : Math.Clamp((value - min) / (max - min), 0, 1);
}

sealed class GraphCurveRendererTemplate : Template<GraphCurveRenderer>
{
    protected override Node Build(GraphCurveRenderer renderer) =>
        new("Curve", rect: new UiRect { AnchorMin = Anchor.BottomLeft, AnchorMax = Anchor.TopRight, Pivot = Anchor.BottomLeft, SizeDelta = default })
        {
            renderer,
            (renderer.m_lineRenderer = new UILine { Width = 5, RaycastTarget = false }),
        };
}
