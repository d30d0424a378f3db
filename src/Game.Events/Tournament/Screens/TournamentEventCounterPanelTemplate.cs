/*
 * Builds the points counter, a pill with token and number in the top right corner, and hands the
 * panel its animation, layer order, icon, text and canvas.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Tournament;

sealed class TournamentEventCounterPanelTemplate : Template<TournamentEventCounterPanel>
{
    protected override Node Build(TournamentEventCounterPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), ContestLobby.Order);
        var pill = Kit.Pill(UiRect.Box(210, 92, -40, -210, Anchor.TopRight),
            EventKit.Token(UiRect.Box(60, 60, 22, anchor: Anchor.Left), out panel.m_iconImage),
            Kit.Text("", 42, out panel.m_counterText, FontWeight.Bold, rect: UiRect.Fill(left: 84, right: 20)).OneLine());
        pill.Add(panel.m_layoutCanvas = new Canvas());
        // The root fills its whole parent, so its CanvasGroup must let touches through to the
        // panel beneath.
        return new("TournamentEventCounterPanel", rect: UiRect.Fill())
        {
            panel, new CanvasGroup { BlocksRaycasts = false },
            pill,
        };
    }
}
