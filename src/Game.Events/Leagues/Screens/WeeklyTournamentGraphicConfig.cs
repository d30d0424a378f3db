using System.Numerics;
using Zarnock.Engine;

namespace Zarnock.Game.Events.Leagues;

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
