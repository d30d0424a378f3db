/*
 * Passes requests for level data on to the remote loader, either answered at once or awaited with
 * the caller's token; both may give null.
 */
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceLevelConfigController(QuoteChoiceRemoteEventLevelsLoader levels) : ILevelConfigController
{
    public BaseLevelData? GetCurrentGameLevelConfig() => levels.GetLevelData();
    public async Task<BaseLevelData?> GetCurrentGameLevelConfig(CancellationToken token) => await levels.RequestLevelData(token);
}
