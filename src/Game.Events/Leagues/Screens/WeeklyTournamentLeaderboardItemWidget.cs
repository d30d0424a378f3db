using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Has the colour of its zone.</summary>
public sealed class WeeklyTournamentLeaderboardItemWidget : LeaderboardItemWidget
{
    static readonly Color s_upGround = Color.Hex("CDE6DD"), s_downGround = Color.Hex("F6D9D2");

    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;

    public override void Show(LeaderboardEntry entry, int place)
    {
        base.Show(entry, place);
        var zone = Provider.GetLeagueDirection(place);
        if (zone == LeagueDirection.Stay) return;
        if (m_medal.Color.A == 0) m_placeText.Color = zone == LeagueDirection.Up ? Kit.TealEdge : WeeklyTournamentThemes.LossInk;
        if (entry.IsPlayer) m_backImage.Color = zone == LeagueDirection.Up ? s_upGround : s_downGround;
    }

    protected override string FormatPoints(int points) => points.ToShortString();
}
