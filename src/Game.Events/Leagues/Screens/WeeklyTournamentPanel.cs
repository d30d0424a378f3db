using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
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
        m_leaderboardWidget.Initialize();
        ShowLeagues();

        if (!Model.Data.IsInfoPanelHasShown) ShowInfo();
        Analytics.SendTournamentEvent(TournamentReports.OpenLobby);
    }

    public override void HidePanel(bool hideInstant)
    {
        m_timerWidget.Stop();
        m_leaderboardWidget.Dispose();
        base.HidePanel(hideInstant);
    }

    void ShowInfo() => UIManager.ShowPanel<WeeklyTournamentInfoPanel>(new BaseEventTutorialPanelData());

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

/// <summary>A league in the row of all: as it is, locked after the player has dropped out of it, or still unknown.</summary>
public sealed class WeeklyTournamentLensScrollItem : LensScrollItem
{
    public const float Size = 250;

    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Node m_lockedRoot = null!, m_unknownRoot = null!;

    /// <param name="icon">Null for one that was never reached.</param>
    public void Show(Sprite? icon, bool isLocked)
    {
        (m_iconImage.Sprite, m_iconImage.Color) = (icon, Color.White.WithAlpha(isLocked ? 0.45f : 1));
        (m_iconImage.Node.ActiveSelf, m_lockedRoot.ActiveSelf, m_unknownRoot.ActiveSelf) = (icon is not null, icon is not null && isLocked, icon is null);
    }
}

sealed class WeeklyTournamentLensScrollItemTemplate : Template<WeeklyTournamentLensScrollItem>
{
    protected override Node Build(WeeklyTournamentLensScrollItem item) => new("League", rect: UiRect.Box(0, 0, anchor: Anchor.Left, pivot: Anchor.Center))
    {
        item,
        new Node("Lens", rect: item.m_scalableRoot = UiRect.Box(280, 280))
        {
            ContestKit.Picture("", UiRect.Fill(), out item.m_iconImage),
            (item.m_lockedRoot = Kit.Icon("lock", UiRect.Box(100, 100))),
            (item.m_unknownRoot = ContestKit.Picture("league-unknown", UiRect.Fill())),
        },
    };
}

sealed class WeeklyTournamentPanelTemplate : Template<WeeklyTournamentPanel>
{
    protected override Node Build(WeeklyTournamentPanel panel) => (panel.m_lobby = new()).Build(panel,
        ContestLobby.Sky(Kit.Sky).InLeague(WeeklyTournamentResourcesConfig.Ground), ContestLobby.Title("", out panel.m_titleText).InLeague(WeeklyTournamentResourcesConfig.Title),
        TimeLeftWidget.Create(UiRect.Row(50, -166), out panel.m_timerWidget),
        Leagues(panel.m_leagues = new()),
        Kit.Text("", 36, out panel.m_descriptionText, rect: UiRect.Row(56, -540, left: 60, right: 60)).OneLine(),
        WeeklyTournamentLeaderboardWidget.Create(UiRect.Box(960, 1378, 0, -620, Anchor.Top), out panel.m_leaderboardWidget)).Themed(out panel.m_themeApplier);

    static Node Leagues(LensScrollWidget lens)
    {
        var content = new UiRect { AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = Anchor.Left, SizeDelta = default };
        lens.m_scrollRect = new() { IsHorizontal = true, IsVertical = false, Content = content, Movement = ScrollMovement.Clamped };
        return new("Leagues", rect: UiRect.Box(1080, 300, 0, -228, Anchor.Top))
        {
            lens, new TouchArea(), new RectMask(), lens.m_scrollRect, new SnapScroll { m_scrollRect = lens.m_scrollRect }, new Node("Content", rect: content),
        };
    }
}
