/*
 * Builds the finish popup with both of its outcomes, a stage for the chest and a text for a place
 * without a prize. InitializePanel switches one of them on.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Tournament;

sealed class TournamentFinishEventPanelTemplate : Template<TournamentFinishEventPanel>
{
    protected override Node Build(TournamentFinishEventPanel panel)
    {
        panel.m_firstPlaceCrown = ContestKit.Picture("crown", UiRect.Box(150, 150, 0, -24, Anchor.Top));
        // Its height of 680 is what the chest's template counts on. The crown is its only child
        // until the chest is added.
        panel.m_hasPlaceRoot = EventKit.Stage(UiRect.Box(100, 680), panel.m_firstPlaceCrown);
        // Starts inactive, so it takes part only when InitializePanel finds no prize.
        panel.m_noPlaceRoot = new("NoPrize", active: false, rect: UiRect.Box(100, 240))
        {
            Kit.Text("", 72, out panel.m_noPlaceText, FontWeight.ExtraBold, Kit.Plum, UiRect.Row(100)),
            Kit.Text("tournament.no_prize", 40, color: Kit.SoftInk, rect: UiRect.Fill(top: 104)).WithEvenLines(),
        };
        return Kit.BadgePopup(panel, Kit.Badge("trophy", Kit.Coral), Kit.Title("tournament.over"), panel.m_hasPlaceRoot, panel.m_noPlaceRoot,
            Kit.MainButton("Ok", out _).With(out panel.m_okButton), EventKit.CloseCross(out panel.m_closeButton));
    }
}
