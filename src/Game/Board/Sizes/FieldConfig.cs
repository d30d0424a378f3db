using Halvane;
using Zarnock.Game.App;

namespace Zarnock.Game.Board;

/// <summary>The sizes that a board can have.</summary>
public sealed class FieldConfig : RemoteConfig
{
    [RemoteStringFieldGrowthbook("default_symbols_scale")] string m_defaultSymbolsConfigId = "x1";

    /// <summary>For players who have chosen none.</summary>
    public string DefaultSymbolsConfigId => m_defaultSymbolsConfigId;

    /// <summary>In place of a default that does not exist.</summary>
    public string FirstSymbolsConfigId { get; set; } = "x1";

    public List<SymbolsConfig> SymbolsConfig { get; set; } = [];

    /// <summary>Without any, levels with cards have the usual sizes.</summary>
    public List<SymbolsConfig> SymbolsConfigsSolitaire { get; set; } = [];

    /// <summary>Sizes that some kinds of levels ask for by their ids.</summary>
    public List<SymbolsConfig> SpecificSymbolsConfigs { get; set; } = [];

    /// <summary>Null stands for the game's own letters.</summary>
    public GlyphoraFont? DefaultFontAsset { get; set; }
    public GlyphoraFont? LongWordFontAsset { get; set; }
}
