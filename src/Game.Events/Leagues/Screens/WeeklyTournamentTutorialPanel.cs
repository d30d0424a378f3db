/*
 * Keeps a bubble pointed at the leagues' button in the menu, and completes the tutorial once the
 * menu is no longer shown. ShowPanel looks the button up once, and Tick does the rest while the
 * panel is in its Show state. The template sets the bubble so that neither a timer nor a click
 * closes it, which leaves its end to Tick.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Points at the button of the leagues until the player leaves the menu, by whatever way. It is in the way of nothing.</summary>
public sealed class WeeklyTournamentTutorialPanel : UIPanelAnimated
{
    [Wired] internal LockedBubbleWidget m_bubble = null!;

    WeeklyTournamentOpenWidget? m_target;

    [Inject] WeeklyTournamentModule Module { get; set; } = null!;
    [Inject] PoolablePanelsPresenter Menus { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_target = Menus.TryGetPanel<EndlessMenuPanel>()?.Node.FindBelow<WeeklyTournamentOpenWidget>(inactive: true);
    }

    public override void Tick()
    {
        if (State != PanelState.Show) return;
        // A button that was not found also completes the tutorial, so the start panel does not
        // open this one again.
        if (m_target is null || !Menus.IsPanelShown<EndlessMenuPanel>())
        {
            Module.CompleteTutorial();
            InvokeHidePanel();
            return;
        }
        // Repeated on each tick, so the bubble follows the button if the menu moves it.
        m_bubble.Node.PointUpAt(m_target.m_button.Rect);
        m_bubble.ShowWidget();
    }
}

sealed class WeeklyTournamentTutorialPanelTemplate : Template<WeeklyTournamentTutorialPanel>
{
    protected override Node Build(WeeklyTournamentTutorialPanel panel)
    {
        var bubble = BaseBoosterBubbleWidget.Create(out panel.m_bubble, isBelow: true);
        (panel.m_layerOrder, panel.m_bubble.m_intervalToClose, panel.m_bubble.m_hideOnAnyClick) = (Kit.ScreenOrder + 1, 0, false);
        panel.m_bubble.Node.Add(new TermText(panel.m_bubble.m_messageText, "weekly.pointer"));
        return new("WeeklyTournamentTutorialPanel", rect: UiRect.Fill()) { panel, bubble };
    }
}
