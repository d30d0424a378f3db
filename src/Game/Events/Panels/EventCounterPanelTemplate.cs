/*
 * Builds the counter as a pill near the bottom edge, one layer above Kit.PopupOrder, and hands its
 * parts to the panel, whose ShowPanel gives the empty text and icon their content.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

sealed class EventCounterPanelTemplate : Template<EventCounterPanel>
{
    protected override Node Build(EventCounterPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.PopupOrder + 1);
        var pill = Kit.Pill(UiRect.Box(280, 120, 0, 110, Anchor.Bottom),
            EventKit.Token(UiRect.Box(80, 80, 28, anchor: Anchor.Left), out panel.m_iconImage),
            Kit.Text("", 56, out panel.m_counterText, FontWeight.ExtraBold, rect: UiRect.Fill(left: 110, right: 24)).OneLine());
        pill.Add(panel.m_layoutCanvas = new Canvas());
        // The root fills its parent, so without BlocksRaycasts = false it could keep clicks from
        // what lies beneath.
        return new("EventCounterPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup { BlocksRaycasts = false },
            (panel.m_chestPaletteBinders = new()),
            pill,
        };
    }
}
