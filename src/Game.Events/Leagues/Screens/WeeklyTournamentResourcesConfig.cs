using System.Numerics;
using Zarnock.Engine;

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

/// <summary>What a visual carries.</summary>
[Flags]
public enum ThemeGraphicType
{
    Color = 2,
    Sprite = 4,
    Gradient = 8,
    Material = 16,
    Vector3 = 32,
    GlyphoraStroke = 64,
}

/// <summary>One trait of a league. Pictures and materials go by their names, and are loaded when they are shown.</summary>
public sealed class WeeklyTournamentGraphicConfig
{
    public string VisualId { get; set; } = "";
    public ThemeGraphicType GraphicType { get; set; } = ThemeGraphicType.Color;
    public Color SourceColor { get; set; } = Color.White;
    public Color StrokeColor { get; set; } = Color.White;
    public string SourceSprite { get; set; } = "";
    public Color GradientStart { get; set; } = Color.White;
    public Color GradientEnd { get; set; } = Color.White;
    public string Material { get; set; } = "";

    /// <summary>An anchored position.</summary>
    public Vector3 Vector3 { get; set; }
}
