using Zarnock.Engine;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>One place on a reel.</summary>
public sealed record QuoteChoiceSpinData
{
    public static QuoteChoiceSpinData Question { get; } = new() { IsQuestion = true };

    /// <summary>One of the game's own, in the colour of the title.</summary>
    public string Icon { get; init; } = "";

    /// <summary>Or the picture of a theme, which brings its colour along.</summary>
    public string IconId { get; init; } = "";

    /// <summary>A term; a theme's name is in the player's language already.</summary>
    public string TitleKey { get; init; } = "";
    public Color TitleColor { get; init; } = Kit.Ink;
    public bool IsQuestion { get; init; }
    public bool IsLocker { get; init; }
    public bool IsDone { get; init; }

    /// <summary>Shows how far the next ink is.</summary>
    public bool IsTimer { get; init; }

    public static QuoteChoiceSpinData Of(QuoteChoiceEventBundle theme) => new() { IconId = theme.ThemeIcon, TitleKey = theme.ThemeName };
    public static QuoteChoiceSpinData Of(QuoteChoiceVisualData look) => new() { Icon = look.Icon, TitleKey = look.NameKey, TitleColor = look.TitleColor };
}
