namespace Zarnock.Game.Meta;

/// <summary>Every way of playing that the game has.</summary>
public sealed class LevelModes(IReadOnlyList<LevelModeDefinition> definitions)
{
    readonly Dictionary<ELevelMode, LevelModeDefinition> m_definitions = definitions.ToDictionary(definition => definition.Mode);

    public IReadOnlyList<LevelModeDefinition> All => definitions;

    /// <summary>The ways to play the campaign. Whichever it is, it's the same row of levels.</summary>
    public IEnumerable<LevelModeDefinition> Campaign => definitions.Where(static definition => definition.Mode == ELevelMode.Endless || definition.CampaignTag is not null);

    /// <summary>A mode that nobody has defined consists of nothing.</summary>
    public LevelModeDefinition this[ELevelMode mode] => m_definitions.GetValueOrDefault(mode) ?? new(mode);
}
