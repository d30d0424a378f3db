using R3;

namespace Zarnock.Game.Flow;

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
