using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

/// <summary>
/// A level as it stood with its last letter. By now it is in the player's progress, and what it brought is given: whoever has this only shows it.
/// </summary>
public sealed record SolvedLevel(BaseLevelData Data)
{
    /// <summary>A duel can be lost on points.</summary>
    public bool IsWon { get; init; } = true;

    /// <summary>As the player knows it, such as "Level 12".</summary>
    public string Title { get; init; } = "";

    /// <summary>Seconds of play.</summary>
    public int Time { get; init; }

    public bool IsWithoutHints { get; init; }

    /// <summary>The tools for testing solved it.</summary>
    public bool FromDebug { get; init; }

    /// <summary>For the reports of what the player does at the result.</summary>
    public Dictionary<string, object?> Statistics { get; init; } = [];
}
