using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

/// <summary>The campaign looks as its level is: by difficulty, or by the mechanic that changes its rules.</summary>
public sealed class VelkPaletteEndlessVisualLoader(
    PellorPaletteVisualConfigsContainer configs, LevelConfigController levels, MasterMindProvider? masterMind = null) : VelkPaletteBaseVisualLoader(configs)
{
    public override VelkPaletteVisualConfig? LoadVisualConfig(string id)
    {
        if (levels.GetCurrentLevelData(ELevelMode.Endless)?.GetCurrentLevelVariant() is not { } variant) return null;
        return base.LoadVisualConfig(masterMind?.TryGetMasterMindMechanic(variant, out _) == true ? "MasterMind" : variant.Difficulty.ToString());
    }
}
