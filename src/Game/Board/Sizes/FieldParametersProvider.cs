/*
 * Picks sizes, animation timings and fonts from the configs. The mode is asked anew at each call,
 * so a change of mode takes effect with the next one and callers shouldn't hold on to a result.
 */
using Halvane;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

/// <summary>The sizes and timings of the mode that is played.</summary>
public sealed class FieldParametersProvider(FieldConfig config, LevelModeProvider levelModeProvider, FieldAnimationConfig fieldAnimationConfig)
{
    /// <summary>
    /// Both solitaire modes share the card sizes; with an empty card list, SolitaireEndless gets
    /// the same list as an ordinary level.
    /// </summary>
    public List<SymbolsConfig> GetSymbolsConfig() => levelModeProvider.GetCurrentLevelMode() is ELevelMode.SolitaireEvent or ELevelMode.SolitaireEndless
        && config.SymbolsConfigsSolitaire.Count > 0
        ? config.SymbolsConfigsSolitaire
        : config.SymbolsConfig;

    /// <summary>The endless solitaire moves like any other level.</summary>
    public FieldAnimationParameters GetAnimationParameters() => levelModeProvider.GetCurrentLevelMode() == ELevelMode.SolitaireEvent
        ? fieldAnimationConfig.SolitaireAnimationParameters
        : fieldAnimationConfig.DefaultAnimationParameters;

    /// <summary>
    /// Not tied to the mode, unlike GetSymbolsConfig.
    /// </summary>
    public List<SymbolsConfig> GetSpecificSymbolsConfig() => config.SpecificSymbolsConfigs;
    public string GetDefaultSymbolsConfigId() => config.DefaultSymbolsConfigId;
    public string GetFirstSymbolsConfigId() => config.FirstSymbolsConfigId;
    /// <summary>
    /// A font missing from the config is replaced by the bold one of Kit.
    /// </summary>
    public GlyphoraFont? GetDefaultSymbolsFontAsset() => config.DefaultFontAsset ?? Kit.Font(FontWeight.Bold);
    public GlyphoraFont? GetLongWordSymbolsFontAsset() => config.LongWordFontAsset ?? Kit.Font(FontWeight.Bold);
}
