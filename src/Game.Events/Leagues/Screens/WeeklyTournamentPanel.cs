using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The main panel of the leagues: which one the player is in, how long the week lasts, and how everybody stands.</summary>
public sealed class WeeklyTournamentPanel : StackablePanel
{
    const string LeaderboardDescriptionKey = "N winners will advance to the next league";

    [Wired] internal ContestLobby m_lobby = null!;
    [Wired] internal TimeLeftWidget m_timerWidget = null!;
    [Wired] internal WeeklyTournamentThemeApplier m_themeApplier = null!;
    [Wired] internal WeeklyTournamentLeaderboardWidget m_leaderboardWidget = null!;
    [Wired] internal LensScrollWidget m_leagues = null!;
    [Wired] internal Glyphora m_titleText = null!, m_descriptionText = null!;

    [Inject] WeeklyTournamentModule Module { get; set; } = null!;
    [Inject] WeeklyTournamentModel Model { get; set; } = null!;
    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;
    [Inject] WeeklyTournamentAnalytics Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_lobby.Open(OnClosePanel, ShowInfo);
        m_themeApplier.Apply();
        m_titleText.SetText(Provider.GetLeagueTitle());
        m_descriptionText.SetText(Provider.CurrentLeagueIsLast ? "" : Terms.Translate(LeaderboardDescriptionKey, Provider.GetCurrentLeagueData().PlaceToLeagueUp));

        // It is the menu that closes a week.
        m_timerWidget.Follow(() => Provider.IsWeekOver ? TimeSpan.Zero : Provider.GetTimeToFinish(), m_lobby.GoHome);

        Module.CatchUp(needTryShowLeaderboard: false);
        Module.RemoveLeaderboardPopup();
        m_leaderboardWidget.IsCovered = !Model.Data.IsInfoPanelHasShown;
        m_leaderboardWidget.Initialize();
        ShowLeagues();

        if (m_leaderboardWidget.IsCovered) ShowInfo();
        Analytics.SendTournamentEvent(TournamentReports.OpenLobby);
    }

    public override void HidePanel(bool hideInstant)
    {
        m_timerWidget.Stop();
        m_leaderboardWidget.Dispose();
        // The week may end while the rules lie open.
        UIManager.HidePanel<WeeklyTournamentInfoPanel>();
        base.HidePanel(hideInstant);
    }

    void ShowInfo() => UIManager.ShowPanel<WeeklyTournamentInfoPanel>(new BaseEventTutorialPanelData { OnEventPanelHide = () => m_leaderboardWidget.IsCovered = false });

    void ShowLeagues()
    {
        var (count, current) = (Provider.GetLeaguesData().Length, Model.Data.CurrentLeagueIndex);
        m_leagues.m_scrollRect.Content!.SizeDelta = new(m_leagues.Rect.Width + (count - 1) * WeeklyTournamentLensScrollItem.Size, 0);
        for (var league = 0; league < count; league++)
        {
            var item = Template.Of<WeeklyTournamentLensScrollItemTemplate>().Create();
            item.Rect.AnchoredPosition = new(m_leagues.Rect.Width / 2 + league * WeeklyTournamentLensScrollItem.Size, 0);
            item.Show(league <= current || Model.Data.ReachedLeaguesIndexes.Contains(league) ? Provider.GetLeagueIcon(league) : null, isLocked: league > current);
            m_leagues.AddItem(item);
        }
        m_leagues.FocusOnItems(current, instantly: true);
        m_leagues.EnableAutoScroll(current);
        m_leagues.Initialize();
    }
}
