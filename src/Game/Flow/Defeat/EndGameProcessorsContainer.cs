using R3;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>Something in a level that can run out, and ends the level then: mistakes, moves, a bomb's time.</summary>
public interface IEndGameProcessor
{
    /// <summary>Executed with the processor itself when it ends the level.</summary>
    ReactiveCommand<IEndGameProcessor> LevelFailedCommand { get; }
    bool IsLevelEnded { get; }

    /// <summary>Of several that have run out, the highest tells why the level ended.</summary>
    int Priority { get; }
    string AnalyticsReason { get; }
    string AnalyticsReviveRewardedPlacement { get; }
    EReviveResourceType EndGameResourceType { get; }

    /// <summary>Shows its own end of the level, then calls back.</summary>
    void ProcessEndGame(Action endCallback);
}

/// <summary>Everything that can end the present level.</summary>
public sealed class EndGameProcessorsContainer
{
    readonly List<IEndGameProcessor> m_registeredProcessors = [];

    public void AddProcessor(IEndGameProcessor processor)
    {
        if (!m_registeredProcessors.Contains(processor)) m_registeredProcessors.Add(processor);
    }

    public void RemoveProcessor(IEndGameProcessor processor) => m_registeredProcessors.Remove(processor);

    public IReadOnlyList<IEndGameProcessor> GetRegisteredProcessors() => m_registeredProcessors;

    /// <summary>What ended the level, or null while it goes on.</summary>
    public IEndGameProcessor? GetFinishedProcessorByPriority() =>
        m_registeredProcessors.Where(processor => processor.IsLevelEnded).MaxBy(processor => processor.Priority);
}
