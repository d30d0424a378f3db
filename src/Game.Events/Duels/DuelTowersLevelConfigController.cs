/*
 * Gives the level mode its duel levels out of the towers' loader, either at once or by awaiting a
 * request.
 */
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersLevelConfigController(DuelTowersRemoteEventLevelsLoader levels) : ILevelConfigController
{
    public BaseLevelData? GetCurrentGameLevelConfig() => levels.GetLevelData();

    public async Task<BaseLevelData?> GetCurrentGameLevelConfig(CancellationToken token) => await levels.RequestLevelData(token);
}
