using R3;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>Something in a level that can run out, and ends the level then: mistakes, moves, a bomb's time.</summary>
public interface IEndGameProcessor
{
    /// <summary>Executed with the processor itself when it ends the level.</summary>
    ReactiveCommand<IEndGameProcessor> LevelFailedCommand { get; }
    bool IsLevelEnded { get; }

    /// <summary>When several have run out, the one with the highest priority tells why the level ended.</summary>
    int Priority { get; }
    string AnalyticsReason { get; }
    string AnalyticsReviveRewardedPlacement { get; }
    EReviveResourceType EndGameResourceType { get; }

    /// <summary>Shows its own end of the level, then calls back.</summary>
    void ProcessEndGame(Action endCallback);
}
