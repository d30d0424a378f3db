/*
 * Lets the endless mode's current level be asked for like any other mode's.
 */
using Zarnock.Game.Flow;

namespace Zarnock.Game.Levels;

public sealed class EndlessLevelConfigController(EndlessRemoteLevelsLoader endlessRemoteLevelsLoader) : ILevelConfigController
{
    public BaseLevelData? GetCurrentGameLevelConfig() => endlessRemoteLevelsLoader.GetLevelData();
}
