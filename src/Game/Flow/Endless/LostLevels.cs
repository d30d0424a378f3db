using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Knows what becomes of a level that is given up: it begins anew, or is put off and another one takes its place.</summary>
public sealed class LostLevels(LevelModeProvider modes, EndlessLevelPointerController pointers)
{
    /// <summary>What a button says that gives the level up for another try.</summary>
    public string GetRestartText(BaseLevelData? level) => Terms.Translate(IsPutOff(level) ? "common.another_quote" : "common.start_again");

    /// <summary>Only levels of the campaign are put off, and none that has stages or is the last one left.</summary>
    public bool IsPutOff(BaseLevelData? level) => pointers is { IsChangeLevelOnDefeatEnabled: true, HasOtherLevel: true }
        && modes.GetCurrentLevelMode() is ELevelMode.Endless or ELevelMode.SolitaireEndless && level?.GetCurrentLevelVariant()?.IsComplexLevel() == false;
}
