/*
 * Builds the loading panel from a full-size background and a ring of dots, and hands the ring's
 * node to the panel as m_loadingTransform.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

sealed class LoadingPanelTemplate : Template<LoadingPanel>
{
    protected override Node Build(LoadingPanel panel)
    {
        panel.m_layerOrder = Kit.CoverOrder;
        return new("LoadingPanel", rect: UiRect.Fill())
        {
            panel,
            (panel.m_bgImage = new Shape { Color = Kit.Paper }),
            (panel.m_loadingTransform = new Node("Spinner", rect: UiRect.Box(140, 140)) { Dots() }),
        };
    }

    /// <summary>A ring of dots, each paler than the one before: it seems to chase its own end.</summary>
    static IEnumerable<Node> Dots()
    {
        const int Count = 8;
        for (var i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Count);
            // Dot 0 is opaque at (56, 0), dot 2 has alpha 0.75 at (0, 56), and dot 7 keeps 0.125.
            yield return Kit.Box(UiRect.Box(26, 26, cos * 56, sin * 56), Kit.Teal.WithAlpha(1 - i / (float)Count), Corners.Round);
        }
    }
}
