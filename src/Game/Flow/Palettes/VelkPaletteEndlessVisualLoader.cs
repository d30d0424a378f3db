using Zarnock.Engine.Assets;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

/// <summary>The campaign looks as its level is: by difficulty, or by the mechanic that changes its rules.</summary>
public sealed class VelkPaletteEndlessVisualLoader(
    PellorPaletteVisualConfigsContainer configs, LevelConfigController levels, MasterMindProvider? masterMind = null) : VelkPaletteBaseVisualLoader(configs)
{
    /// <summary>A preference by which developers see every level in the colours of that mechanic.</summary>
    const string ForceMasterMindKey = "debug_level_master_mind_enabled";

    protected override string? GetConfigId()
    {
        if (levels.GetCurrentLevelData(ELevelMode.Endless)?.GetCurrentLevelVariant() is not { } variant) return null;
        var isMasterMind = masterMind?.TryGetMasterMindMechanic(variant, out _) == true || Preferences.GetInt(ForceMasterMindKey) == 1;
        return isMasterMind ? "MasterMind" : variant.Difficulty.ToString();
    }
}
