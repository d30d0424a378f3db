/*
 * Builds the progress panel from the same sky and parts as the main panel and adds a continue
 * button at the bottom. That button also serves as the default button and answers the back key.
 * The panel's ShowPanel decides whether it is visible.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

sealed class StreakTournamentEventProgressPanelTemplate : Template<StreakTournamentEventProgressPanel>
{
    protected override Node Build(StreakTournamentEventProgressPanel panel)
    {
        var next = Kit.MainButton(UiRect.Box(780, 180, 0, 100, Anchor.Bottom), out var button, Kit.ButtonText("common.continue", size: 64)).With(out panel.m_continueButtonWidget);
        next.Add(new BackKey(button));
        (panel.m_layerOrder, panel.m_defaultButton) = (Kit.PopupOrder + 1, button);
        return new Node("StreakTournamentEventProgressPanel", rect: UiRect.Fill())
        {
            panel, new CanvasGroup(), new Shape { Color = Kit.Paper }, new WindowGround(),
            StreakTournamentEventPanelTemplate.Sky(), ContestLobby.Title("streak.title", out _),
            StreakTournamentEventPanelTemplate.Parts(out panel.m_timer, out panel.m_stats, out panel.m_arena),
            next,
        }.Animate(panel, new UIAnimationAlpha(Kit.ArriveTime)).InStreakStyle();
    }
}
