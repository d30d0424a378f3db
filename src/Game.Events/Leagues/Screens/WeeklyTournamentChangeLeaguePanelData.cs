using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Leagues;

public sealed class WeeklyTournamentChangeLeaguePanelData : UIPanelData
{
    /// <summary>Whole weeks have passed since then.</summary>
    public bool WasAway { get; init; }

    /// <summary>At the end of the week.</summary>
    public int UserPlace { get; init; }

    /// <summary>By how many leagues the player has gone up; negative for down.</summary>
    public int LeagueIncreaseValue { get; init; }

    /// <summary>With places for the player's place, for the name of their league, and for that of the league to which the week itself has led.</summary>
    public string TitleFormat { get; init; } = "";

    public string LeagueName { get; init; } = "";

    /// <summary>Weeks that the player has missed may have led them away from it.</summary>
    public string EarnedLeagueName { get; init; } = "";
}
