using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Meta;

/// <summary>What a way of playing is made of. Its installer binds one of these; nothing else needs to know of the mode.</summary>
public sealed record LevelModeDefinition(ELevelMode Mode)
{
    public Func<Container, ILevelModeInfo>? Info { get; init; }
    public Func<Container, ILevelConfigController>? Levels { get; init; }
    public Func<Container, IStartLevelController>? Start { get; init; }

    /// <summary>Only for another way to play the campaign: its levels that have this tag are played so.</summary>
    public string? CampaignTag { get; init; }

    /// <summary>The class of its screen.</summary>
    public Type? GamePanel { get; init; }

    /// <summary>Only for cells and words of its own.</summary>
    public Func<Container, IGameplayFactory>? Board { get; init; }

    /// <summary>Only for a mode that can play itself.</summary>
    public Func<Container, ILevelModeTestBehaviour>? AutoPlay { get; init; }

    /// <summary>Only for a defeat with rules of its own.</summary>
    public Func<Container, IDefeatLevelController>? Defeat { get; init; }
}
