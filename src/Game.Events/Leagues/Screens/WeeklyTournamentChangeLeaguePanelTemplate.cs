using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

sealed class WeeklyTournamentChangeLeaguePanelTemplate : Template<WeeklyTournamentChangeLeaguePanel>
{
    protected override Node Build(WeeklyTournamentChangeLeaguePanel panel)
    {
        var root = Kit.Popup(panel,
            Kit.Text("", 38, out panel.m_greetingText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 44)),
            ContestKit.Heading(out panel.m_leagueText),
            EventKit.Stage(UiRect.Box(100, 420),
                ContestKit.Picture("", UiRect.Box(300, 300), out panel.m_previousLeagueImage),
                RewardTemplates.Sparks(out panel.m_sparks, reach: 0.6f).InLeague(WeeklyTournamentResourcesConfig.Sparks),
                ContestKit.Picture("", UiRect.Box(300, 300), out panel.m_currentLeagueImage).InLeague(WeeklyTournamentResourcesConfig.Icon)),
            Kit.Message(out panel.m_titleText, size: 40),
            ContestKit.OnlyButton("common.continue", out panel.m_closeButton));
        panel.m_titleText.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        panel.m_titleText.Styles.Add(Style.Tag(new ColorModifier(), "color"));
        return root.Themed(out panel.m_themeApplier);
    }
}
