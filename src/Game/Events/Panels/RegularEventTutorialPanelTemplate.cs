/*
 * Lays out the rules popup and fills the panel's button, token image and text fields on the way,
 * so it has to run before ShowPanel uses them.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

sealed class RegularEventTutorialPanelTemplate : Template<RegularEventTutorialPanel>
{
    protected override Node Build(RegularEventTutorialPanel panel) => Of(panel);

    /// <param name="more">Stands below the rules.</param>
    public static Node Of(RegularEventTutorialPanel panel, params IEnumerable<Node> more)
    {
        var ok = Kit.MainButton("event.got_it", out var button).With(out panel.m_closeButton);
        ok.Add(new BackKey(button));
        var word = EventKit.Word("SH NE", tokenAt: 2, EventKit.Token(UiRect.Box(92, 92, 0, 40), out panel.m_tokenImage));
        var rules = Kit.Message(out panel.m_rulesText, size: 40);
        // The extra nodes are spliced in before the button, which therefore stays last however
        // many there are.
        return Kit.Popup(panel, [Kit.Title("event.how"), EventKit.Stage(UiRect.Box(100, 330), word), rules, .. more, ok]).AboveEventPanels(panel);
    }
}
