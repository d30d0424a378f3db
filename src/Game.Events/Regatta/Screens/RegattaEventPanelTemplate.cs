using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Regatta;

sealed class RegattaEventPanelTemplate : Template<RegattaEventPanel>
{
    protected override Node Build(RegattaEventPanel panel)
    {
        var popup = Kit.Popup(panel,
            Kit.Title("regatta.title"),
            EventKit.Timer(UiRect.Box(100, 40), out panel.m_timerWidget),
            panel.m_itemsRoot = new("Lanes", rect: UiRect.Box(100, 100))
            {
                new TouchArea(), (panel.m_track = new Button { Transition = ControlTransition.None }), new ButtonClickSound(),
                new ColumnLayout { Spacing = 14, ControlsWidth = true, ExpandsWidth = true }, new SizeFitter { Height = SizeFit.Preferred },
            },
            Kit.Message(out panel.m_goalText, size: 38),
            Kit.MainButton("Play", out var play).With(out panel.m_playButton),
            EventKit.Corner("question", Anchor.TopLeft, out panel.m_infoButton), EventKit.CloseCross(out panel.m_closeButton));
        panel.m_defaultButton = play;
        return popup;
    }
}
