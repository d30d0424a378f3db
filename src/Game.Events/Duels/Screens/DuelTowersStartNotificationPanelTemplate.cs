using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

sealed class DuelTowersStartNotificationPanelTemplate : Template<DuelTowersStartNotificationPanel>
{
    protected override Node Build(DuelTowersStartNotificationPanel panel)
    {
        const float Outside = 2.4f * DuelTowersStartNotificationPanel.Place;
        var stage = EventKit.Stage(UiRect.Box(100, 340),
            panel.m_playerRoot = DuelKit.Player(UiRect.Box(240, 240, -Outside)),
            (panel.m_authorIconWidget = new()).Build(UiRect.Box(240, 240, Outside)),
            panel.m_vsRoot = DuelKit.Versus(UiRect.Box(150, 150), out _).Shrunk());
        stage.Add(new RectMask());
        return Kit.Popup(panel,
            EventKit.News(out panel.m_newsText),
            Kit.Title("duel.title"),
            stage,
            EventKit.Timer(UiRect.Box(100, 50), out panel.m_timerWidget),
            Kit.Message(out panel.m_noteText, size: 40),
            Kit.MainButton("event.have_a_look", out _).With(out panel.m_goButton),
            EventKit.CloseCross(out panel.m_closeButton)).AboveEventPanels(panel);
    }
}
