/*
 * Lays out the popup that the panels of token events share, from the title down to the main
 * button, with the question mark and the cross in the corners. Each part is handed to its field on
 * the panel while it is built, as the panel's setup uses them without a check. A subclass supplies
 * the prize.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

abstract class CurrencyEventPanelTemplate<T> : Template<T> where T : BaseCurrencyEventPanel, new()
{
    protected override Node Build(T panel)
    {
        var root = Kit.Popup(panel,
            Kit.Text("", 62, out panel.m_titleText, FontWeight.ExtraBold, rect: UiRect.Box(100, 80)).OneLine(),
            EventKit.Timer(UiRect.Box(100, 40), out panel.m_eventTimerWidget),
            Prize(panel),
            EventKit.Bar(UiRect.Box(100, 110), out var bar),
            Kit.Message(out panel.m_noteText, size: 38),
            Kit.MainButton("Play", out _).With(out panel.m_playButton),
            EventKit.Corner("question", Anchor.TopLeft, out panel.m_infoButton),
            EventKit.CloseCross(out panel.m_closeButton));
        (panel.m_progressBarWidget, panel.m_titleText.Padding) = (bar, new(60, 0, 60, 0));
        // Fills the pool for the panel's flight, which replaces the token's sprite with that of
        // the bar's handle.
        root.Add(RewardTemplates.Flights("star-token", out panel.m_currencyPool));
        return root;
    }

    /// <summary>What is to be won.</summary>
    protected abstract Node Prize(T panel);
}
