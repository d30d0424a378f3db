namespace Zarnock.Game.Play;

/// <summary>Everything in the present level that a revive restores.</summary>
public sealed class ReviveProcessorsContainer
{
    readonly List<IReviveProcessor> m_processors = [];

    public void AddProcessor(IReviveProcessor processor)
    {
        if (!m_processors.Contains(processor)) m_processors.Add(processor);
    }

    public void RemoveProcessor(IReviveProcessor processor) => m_processors.Remove(processor);

    public IReadOnlyList<IReviveProcessor> GetRegisteredProcessors() => m_processors;

    /// <summary>Those that need a revive now, the most important first.</summary>
    public IReviveProcessor[] GetRequiredProcessors() => [.. m_processors.OrderByDescending(static p => p.Order).Where(static p => p.IsRequiredToSpawnItem())];
}
