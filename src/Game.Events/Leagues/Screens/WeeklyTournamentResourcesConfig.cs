namespace Zarnock.Game.Events.Leagues;

/// <summary>How each league looks. It is read when the player first sees one.</summary>
public sealed class WeeklyTournamentResourcesConfig
{
    // What the screens ask for.
    public const string Icon = "icon", Accent = "accent", Ground = "ground", Title = "title", Sparks = "sparks";

    /// <summary>The lowest first.</summary>
    public WeeklyTournamentLeagueThemeConfig[] ThemeConfigs { get; set; } = [];
}

public sealed class WeeklyTournamentLeagueThemeConfig
{
    public string LeagueLocalizationKey { get; set; } = "";
    public WeeklyTournamentGraphicConfig[] VisualConfigs { get; set; } = [];
}
