using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Leagues;

public sealed class WeeklyTournamentChangeLeaguePanelData : UIPanelData
{
    /// <summary>At the end of the week.</summary>
    public int UserPlace { get; init; }

    /// <summary>By how many leagues the player has gone up; negative for down.</summary>
    public int LeagueIncreaseValue { get; init; }

    /// <summary>With places for the player's place and for the name of their league.</summary>
    public string TitleFormat { get; init; } = "";

    public string LeagueName { get; init; } = "";
}
