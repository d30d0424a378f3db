using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.DebugTools;

public sealed record GraphCurveData(string CurveName, Func<float, float> Function, Color Color);

public sealed class GraphPanelData : UIPanelData
{
    public string XAxisName { get; init; } = "X Axis";
    public string YAxisName { get; init; } = "Y Axis";
    public float MinX { get; init; }
    public float MaxX { get; init; }
    public float MinY { get; init; }
    public float MaxY { get; init; }
    public List<GraphCurveData> Curves { get; init; } = [];
}

/// <summary>Plots functions for a developer, all together or one at a time.</summary>
public sealed class GraphUIPanel : UiPanelAnimated<GraphPanelData>
{
    [Wired] internal UiRect m_graphArea = null!;
    [Wired] internal UIButtonWidget m_closeButton = null!, m_showAllCurvesButton = null!;
    [Wired] internal Glyphora m_xAxisText = null!, m_yAxisText = null!;
    [Wired] internal DropdownAnimatedWidget m_dropdown = null!;

    /// <summary>From the least to the most.</summary>
    [Wired] internal Glyphora[] m_scalesX = null!, m_scalesY = null!;

    readonly List<GraphCurveRenderer> m_curveRenderers = [];

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_dropdown.Initialize();
        Subscribe(m_dropdown.EventValueChanged, ShowCurve);
        Subscribe(m_showAllCurvesButton.EventButtonClick, _ => ShowCurve(null));
        Subscribe(m_closeButton.EventButtonClick, _ => InvokeHidePanel());
        Plot(Data!);
    }

    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        Plot(Data!);
    }

    void Plot(GraphPanelData data)
    {
        foreach (var renderer in m_curveRenderers) renderer.Node.Destroy();
        m_curveRenderers.Clear();
        foreach (var curve in data.Curves)
        {
            var renderer = Template.Of<GraphCurveRendererTemplate>().Create();
            m_graphArea.Node.Add(renderer.Node);
            renderer.Setup(curve, data, m_graphArea.Size);
            m_curveRenderers.Add(renderer);
        }
        UpdateScale(m_scalesX, data.MinX, data.MaxX);
        UpdateScale(m_scalesY, data.MinY, data.MaxY);
        m_xAxisText.SetText(data.XAxisName);
        m_yAxisText.SetText(data.YAxisName);
        m_dropdown.ClearItems();
        m_dropdown.AddItems([.. data.Curves.Select(static curve => curve.CurveName)]);
        ShowCurve(null);
    }

    /// <param name="name">Null for all.</param>
    void ShowCurve(string? name)
    {
        m_dropdown.SetActualValue(name ?? "All curves");
        foreach (var (renderer, curve) in m_curveRenderers.Zip(Data!.Curves)) renderer.Node.ActiveSelf = name is null || curve.CurveName == name;
    }

    static void UpdateScale(Glyphora[] labels, float min, float max)
    {
        for (var i = 0; i < labels.Length; i++) labels[i].SetText(float.Lerp(min, max, i / (labels.Length - 1f)).ToShortString(cutZeros: true));
    }
}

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
            var x = float.Lerp(ranges.MinX, ranges.MaxX, i / (Resolution - 1f));
            return graphSize * new Vector2(Share(x, ranges.MinX, ranges.MaxX), Share(curve.Function(x), ranges.MinY, ranges.MaxY));
        })];
    }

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

sealed class GraphUIPanelTemplate : Template<GraphUIPanel>
{
    const int Marks = 6;
    const float Size = 840;

    protected override Node Build(GraphUIPanel panel)
    {
        (panel.m_layerOrder, panel.m_panelAnimation) = (Kit.CoverOrder, new UIAnimationAlpha(Kit.ArriveTime));
        (panel.m_scalesX, panel.m_scalesY) = (new Glyphora[Marks], new Glyphora[Marks]);
        var plot = Kit.Box(panel.m_graphArea = UiRect.Box(Size, Size, 60, 100), Kit.CardColor);
        for (var i = 0; i < Marks; i++)
        {
            var place = Size * i / (Marks - 1);
            plot.Add(Kit.Box(UiRect.Box(2, Size, place, anchor: Anchor.BottomLeft), Kit.Track));
            plot.Add(Kit.Box(UiRect.Box(Size, 2, 0, place, Anchor.BottomLeft), Kit.Track));
            plot.Add(Kit.Text("", 30, out panel.m_scalesX[i], color: Kit.SoftInk, rect: UiRect.Box(140, 50, place, -16, Anchor.BottomLeft, Anchor.Top)));
            plot.Add(Kit.Text("", 30, out panel.m_scalesY[i], color: Kit.SoftInk, rect: UiRect.Box(140, 50, -20, place, Anchor.BottomLeft, Anchor.Right), alignment: HorizontalAlignment.Right));
        }
        plot.Add(Kit.Text("", 38, out panel.m_xAxisText, FontWeight.Bold, rect: UiRect.Box(Size, 60, 0, -140, Anchor.Bottom)));
        plot.Add(Kit.Text("", 38, out panel.m_yAxisText, FontWeight.Bold, rect: UiRect.Box(Size, 60, 0, 90, Anchor.Top), alignment: HorizontalAlignment.Left));
        var close = Kit.MainButton("Close", out var button, UiRect.Box(780, 170, 0, 240, Anchor.Bottom)).With(out panel.m_closeButton);
        close.Add(new BackKey(panel.m_defaultButton = button));
        return new("GraphUIPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            plot,
            close,
            Kit.PlainButton("Show all", out _, UiRect.Box(380, 112, -40, -56, Anchor.TopRight)).With(out panel.m_showAllCurvesButton),
            Kit.Dropdown(UiRect.Box(560, 112, 40, -56, Anchor.TopLeft), "chevron-right", out panel.m_dropdown),
        };
    }
}
