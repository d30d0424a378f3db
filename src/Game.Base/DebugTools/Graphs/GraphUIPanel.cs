/*
 * Shows the curves of a GraphPanelData with scales, axis names and a dropdown of curve names.
 * Showing and updating the panel both lead to Plot, which rebuilds the curves from Data and ends
 * with all of them visible. From then on the dropdown and the "show all" button only switch curves
 * on and off through ShowCurve, without sampling them again. Data must be set before either path
 * runs.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.DebugTools;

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

    /// <summary>
    /// Stands in the same order as Data.Curves; ShowCurve pairs the two by position.
    /// </summary>
    readonly List<GraphCurveRenderer> m_curveRenderers = [];

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Comes before Plot, which clears and fills the dropdown.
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
        // The old nodes go first, or an update would draw the new curves over the old ones.
        foreach (var renderer in m_curveRenderers) renderer.Node.Destroy();
        m_curveRenderers.Clear();
        foreach (var curve in data.Curves)
        {
            var renderer = Template.Of<GraphCurveRendererTemplate>().Create();
            m_graphArea.Node.Add(renderer.Node);
            // Points are computed once from the area's size at this moment; a later change of size
            // needs another Plot.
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
        // Curves that share a name are shown together, and an unknown name hides them all.
        foreach (var (renderer, curve) in m_curveRenderers.Zip(Data!.Curves)) renderer.Node.ActiveSelf = name is null || curve.CurveName == name;
    }

    /// <summary>
    /// Spreads the labels evenly with both ends included: six labels from 0 to 10 read 0, 2, 4, 6,
    /// 8, 10. It needs at least two labels, since it divides by their count less one.
    /// </summary>
    static void UpdateScale(Glyphora[] labels, float min, float max)
    {
        for (var i = 0; i < labels.Length; i++) labels[i].SetText(float.Lerp(min, max, i / (labels.Length - 1f)).ToShortString(cutZeros: true));
    }
}
