using Zarnock.Engine.Assets;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

/// <summary>The campaign looks as its level is: by difficulty, or by the mechanic that changes its rules.</summary>
public sealed class VelkPaletteEndlessVisualLoader(
    PellorPaletteVisualConfigsContainer configs, LevelConfigController levels, MasterMindProvider? masterMind = null) : VelkPaletteBaseVisualLoader(configs)
{
    /// <summary>Preferences by which developers see every level in the colours of that mechanic, or of one difficulty.</summary>
    internal const string ForceMasterMindKey = "debug_level_master_mind_enabled", ForceDifficultyKey = "debug_level_difficulty_enabled",
        ForcedDifficultyKey = "current_debug_level_difficulty";

    protected override string? GetConfigId()
    {
        if (levels.GetCurrentLevelData(ELevelMode.Endless)?.GetCurrentLevelVariant() is not { } variant) return null;
        var isMasterMind = masterMind?.TryGetMasterMindMechanic(variant, out _) == true || Preferences.GetInt(ForceMasterMindKey) == 1;
        var difficulty = Preferences.GetInt(ForceDifficultyKey) == 1 ? (ELevelDifficulty)Preferences.GetInt(ForcedDifficultyKey) : variant.Difficulty;
        return isMasterMind ? "MasterMind" : difficulty.ToString();
    }
}
