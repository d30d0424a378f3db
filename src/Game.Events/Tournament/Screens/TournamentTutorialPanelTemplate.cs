/*
 * Builds the tutorial popup from three cards, a continue button and a close cross, and wires them
 * to the panel.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Tournament;

sealed class TournamentTutorialPanelTemplate : Template<TournamentTutorialPanel>
{
    protected override Node Build(TournamentTutorialPanel panel)
    {
        var pages = EventKit.Pages(new(780, 560), out panel.m_pages);
        // The order of these calls is the order of the cards, and so of the steps reported as
        // card_1 to card_3.
        panel.m_pages.AddPage(Page("reward-cup", "tournament.rule_points"));
        panel.m_pages.AddPage(Page("podium", "tournament.rule_rivals"));
        panel.m_pages.AddPage(Page("prize-gold", "tournament.rule_prizes"));

        var next = Kit.MainButton("common.continue", out var button).With(out panel.m_continueButton);
        var root = Kit.Popup(panel, Kit.Title("event.how"), pages, next, EventKit.CloseCross(out panel.m_closeButton));
        // Needed in both uses, as ShowPanel sets its details even where no step is reported.
        root.Add(panel.m_stepAnalytics = new() { m_tutorialType = "tournament" });
        panel.m_defaultButton = button;
        return root.AboveEventPanels(panel);
    }

    /// <summary>
    /// The picture's stage takes the upper 380, and the text begins at 400, which leaves a gap of
    /// 20.
    /// </summary>
    static Node Page(string picture, string text) => new("Card", rect: UiRect.Fill(left: 8, right: 8))
    {
        EventKit.Stage(UiRect.Row(380), ContestKit.Picture(picture, UiRect.Box(540, 280))),
        Kit.Text(text, 40, color: Kit.SoftInk, rect: UiRect.Fill(top: 400)).WithEvenLines(),
    };
}
