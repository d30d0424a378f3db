/*
 * Puts a stage with two sample reels above the event's three rules.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.QuoteChoice;

sealed class QuoteChoiceEventInfoPanelTemplate()
    : EventRulesTemplate<QuoteChoiceEventInfoPanel>(("drop", "choice.how_spin"), ("restart", "choice.how_reroll"), ("trophy", "choice.how_tiers"))
{
    protected override Node[] Above(QuoteChoiceEventInfoPanel panel)
    {
        // Handed to the panel here, because its ShowPanel calls Scroll on this widget, which moves
        // the items of both reels.
        var reels = panel.m_generationWidget = new();
        var stage = EventKit.Stage(UiRect.Box(100, 460),
            QuoteChoiceKit.Reel(reels.m_sizeItem, QuoteChoiceKit.ReelRect(-165), out _),
            QuoteChoiceKit.Reel(reels.m_challengeItem, QuoteChoiceKit.ReelRect(165), out _));
        stage.Add(reels);
        return [stage];
    }
}
