/*
 * Builds the node tree of the graph panel: a square plot with grid lines and scale labels, the
 * axis names, the buttons and the dropdown. While doing so it fills the panel's wired fields,
 * which ShowPanel and Plot rely on. The texts of scales and axes stay empty here, because Plot
 * writes them from the data.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.DebugTools;

sealed class GraphUIPanelTemplate : Template<GraphUIPanel>
{
    /// <summary>
    /// Sets both the grid lines and the labels per axis; the panel takes the count from the arrays'
    /// length.
    /// </summary>
    const int Marks = 6;
    const float Size = 840;

    protected override Node Build(GraphUIPanel panel)
    {
        (panel.m_layerOrder, panel.m_panelAnimation) = (Kit.CoverOrder, new UIAnimationAlpha(Kit.ArriveTime));
        (panel.m_scalesX, panel.m_scalesY) = (new Glyphora[Marks], new Glyphora[Marks]);
        var plot = Kit.Box(panel.m_graphArea = UiRect.Box(Size, Size, 60, 100), Kit.CardColor);
        for (var i = 0; i < Marks; i++)
        {
            // Six marks leave five gaps of 168, so the places run 0, 168, 336 up to 840.
            // UpdateScale divides the range in the same way, which keeps each number beside its
            // line.
            var place = Size * i / (Marks - 1);
            plot.Add(Kit.Box(UiRect.Box(2, Size, place, anchor: Anchor.BottomLeft), Kit.Track));
            plot.Add(Kit.Box(UiRect.Box(Size, 2, 0, place, Anchor.BottomLeft), Kit.Track));
            plot.Add(Kit.Text("", 30, out panel.m_scalesX[i], color: Kit.SoftInk, rect: UiRect.Box(140, 50, place, -16, Anchor.BottomLeft, Anchor.Top)));
            plot.Add(Kit.Text("", 30, out panel.m_scalesY[i], color: Kit.SoftInk, rect: UiRect.Box(140, 50, -20, place, Anchor.BottomLeft, Anchor.Right),
                alignment: HorizontalAlignment.Right));
        }
        plot.Add(Kit.Text("", 38, out panel.m_xAxisText, FontWeight.Bold, rect: UiRect.Box(Size, 60, 0, -140, Anchor.Bottom)));
        plot.Add(Kit.Text("", 38, out panel.m_yAxisText, FontWeight.Bold, rect: UiRect.Box(Size, 60, 0, 90, Anchor.Top), alignment: HorizontalAlignment.Left));
        var close = Kit.MainButton("Close", out var button, UiRect.Box(780, 170, 0, 240, Anchor.Bottom)).With(out panel.m_closeButton);
        // One button serves as the panel's default and as the one given to the back key.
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
