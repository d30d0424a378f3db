/*
 * Builds the streak tournament's version of the revive popup, with the counters and a warning set
 * between the inherited header and the stakes and offers. The popup fills the counters in
 * Initialize.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Streak;

sealed class StreakTournamentLosePopupTemplate : Template<StreakTournamentLosePopup>
{
    protected override Node Build(StreakTournamentLosePopup popup) => popup.Build(StreakTournamentKit.Badge(),
    [
        popup.BuildHeader(),
        StreakTournamentStatsWidget.Create(UiRect.Box(100, 180), Kit.PaleSky, out popup.m_stats),
        Kit.Message(out _, "streak.at_stake_note", 40),
        .. popup.BuildStakes(),
        .. popup.BuildOffers(),
        RevivePopup.BuildDecline(out popup.m_giveUpButton, out popup.m_giveUpFadeGroup),
    ]).InStreakStyle();
}
