/*
 * Builds the popup of WordsExcavationEventStartPanel and fills the panel's widget fields on the
 * way. ShowPanel uses the timer and the analytics, so Build has to run before it.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

sealed class WordsExcavationEventStartPanelTemplate : Template<WordsExcavationEventStartPanel>
{
    protected override Node Build(WordsExcavationEventStartPanel panel)
    {
        var root = Kit.Popup(panel,
            EventKit.News(out panel.m_newsText),
            Kit.Title("dig.title"),
            EventKit.Scene(UiRect.Box(100, 510), "dig-beach"),
            EventKit.Timer(UiRect.Box(100, 50), out panel.m_timer),
            Kit.Message(out _, "dig.description", 40),
            Kit.MainButton("dig.start", out _).With(out panel.m_goButton),
            EventKit.CloseCross(out panel.m_closeButton));
        // One instance goes both into the tree and into the field through which the panel reports
        // its step.
        root.Add(panel.m_stepAnalytics = new() { m_tutorialType = "Feature", m_tutorialDetails = WordsExcavationConstants.Ids.EventName });
        return root;
    }
}
