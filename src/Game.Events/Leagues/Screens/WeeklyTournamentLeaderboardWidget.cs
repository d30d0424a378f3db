using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The places of the week, with a line below those that go up and one above those that go down.</summary>
public sealed class WeeklyTournamentLeaderboardWidget : LeaderboardWidget
{
    const float MarkerHeight = 72;

    [Wired] internal Node m_leagueUpWidget = null!, m_leagueDownWidget = null!;

    [Inject] WeeklyTournamentModel Model { get; set; } = null!;
    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;

    protected override ITemplate<LeaderboardItemWidget> ItemTemplate => Template.Of<WeeklyTournamentLeaderboardItemTemplate>();

    public static Node Create(UiRect rect, out WeeklyTournamentLeaderboardWidget board)
    {
        board = new() { m_leagueUpWidget = Marker("weekly.zone_up", "arrow-up", Kit.Teal), m_leagueDownWidget = Marker("weekly.zone_down", "arrow-down", Kit.CoralInk) };
        var card = board.Build(rect);
        board.Content.Node.Add([board.m_leagueUpWidget, board.m_leagueDownWidget]);
        return card;
    }

    protected override void InternalInitialization()
    {
        var places = Enumerable.Range(1, Provider.GetParticipantCount()).ToList();
        var (lastUp, firstDown) = (places.FindLast(place => IsIn(LeagueDirection.Up, place)), places.Find(place => IsIn(LeagueDirection.Down, place)));
        Put(m_leagueUpWidget, lastUp > 0 && lastUp < places.Count, GetOffset(lastUp) + RowHeight);
        Put(m_leagueDownWidget, firstDown > 0, GetOffset(firstDown) - MarkerHeight);

        var standings = Model.GetParticipants().OrderBy(one => one.Place)
            .Select(one => one == Model.Player ? new LeaderboardEntry(Model.PlayerName, one.Score, IsPlayer: true) : new(one.Name, one.Score));
        Show([.. standings], Model.Data.LastUserLeaderboardPlace, Model.Data.LastUserLeaderboardScore);
        Model.UpdateUserLastLeaderboardPlace();
        Model.Save();

        static void Put(Node marker, bool isThere, float offset) => (marker.ActiveSelf, marker.Rect!.AnchoredPosition) = (isThere, new(0, -offset));
    }

    protected override float GetOffset(int place)
    {
        var markersAbove = (IsIn(LeagueDirection.Up, 1) && !IsIn(LeagueDirection.Up, place) ? 1 : 0) + (IsIn(LeagueDirection.Down, place) ? 1 : 0);
        return (place - 1) * RowHeight + markersAbove * MarkerHeight;
    }

    protected override void Celebrate(LeaderboardItemWidget row, int from, int to) => row.Bounce(withSparks: IsIn(LeagueDirection.Up, to));

    bool IsIn(LeagueDirection zone, int place) => Provider.GetLeagueDirection(place) == zone;

    static Node Marker(string text, string icon, Color color)
    {
        var words = Kit.Text(text, 30, FontWeight.Bold, color, UiRect.Box(100, 44));
        words.Add(new SizeFitter { Width = SizeFit.Preferred });
        return new("Zone", rect: UiRect.Row(MarkerHeight)) { new RowLayout { Alignment = Anchor.Center, Spacing = 16 }, Line(), Arrow(), words, Arrow(), Line() };

        Node Arrow() => Kit.Icon(icon, UiRect.Box(34, 34), color);
        Node Line() => Kit.Box(UiRect.Box(170, 4), color.WithAlpha(0.35f), Corners.Round);
    }
}

sealed class WeeklyTournamentLeaderboardItemTemplate : Template<WeeklyTournamentLeaderboardItemWidget>
{
    protected override Node Build(WeeklyTournamentLeaderboardItemWidget row) => row.Build("reward-medal");
}
