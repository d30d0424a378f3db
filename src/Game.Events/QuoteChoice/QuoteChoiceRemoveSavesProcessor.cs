using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>A level that is left behind on the reels begins afresh when it comes again.</summary>
public sealed class QuoteChoiceRemoveSavesProcessor(QuoteChoiceRemoteEventLevelsLoader levels, SaveLevelsController saves, SignalBus signals)
{
    public void ProcessRemoveSaves()
    {
        if (levels.GetLevelData()?.GetLevelId() is not { } levelId) return;

        saves.RemoveLevelData(levelId);
        signals.TryFire(new LevelSaveClearSignal(levelId));
    }
}
