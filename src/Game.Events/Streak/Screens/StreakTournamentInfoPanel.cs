/*
 * Explains the rules, with the number of players and the prize filled in each time the panel is
 * shown. The template gives those two rules no text of their own and hands their fields to the
 * panel. The two overrides answer for the base class whether the rules have been seen, by a flag
 * in the tournament's data.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Streak;

/// <summary>The rules of the streak tournament.</summary>
public sealed class StreakTournamentInfoPanel : DailyTournamentInfoPanel
{
    [Wired] internal Glyphora m_playersText = null!, m_rewardText = null!;

    [Inject] StreakTournamentDataModel Model { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_playersText.SetText(Terms.Translate("streak.rule_players", Provider.GetAllParticipantsCount()));
        m_rewardText.SetText(Terms.Translate("streak.rule_prize", Provider.GetRewardData().RewardData.Value));
    }

    protected override bool IsPanelShown() => Model.Data.IsInfoPanelShowed;

    protected override void MarkPanelAsShowed()
    {
        // Set before Save, or the flag would be missing from what is saved.
        Model.Data.IsInfoPanelShowed = true;
        Model.Save();
    }
}

sealed class StreakTournamentInfoPanelTemplate : Template<StreakTournamentInfoPanel>
{
    protected override Node Build(StreakTournamentInfoPanel panel) => ContestKit.InfoPopup(panel, "event.how", "event.got_it",
        EventKit.Rule("person", "", out panel.m_playersText),
        EventKit.Rule("wave", "streak.rule_loss"),
        EventKit.Rule("gift", "", out panel.m_rewardText)).InStreakStyle();
}
