using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Leagues;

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
            lens, new TouchArea(), new RectMask { Softness = new(90, 0) }, lens.m_scrollRect, new SnapScroll { m_scrollRect = lens.m_scrollRect },
            new Node("Content", rect: content),
        };
    }
}
