/*
 * Keeps the registered counters in a list and searches it by id or by type. Among several matches
 * the lowest priority wins, and among equals the one registered first.
 */
using System.Diagnostics.CodeAnalysis;

namespace Zarnock.Game.Flow;

/// <summary>Finds the counters that are on the screen.</summary>
public interface ICountersContainer
{
    void RegisterCounter(ICounter counter);
    void UnregisterCounter(ICounter counter);
    bool TryGetCounter(string counterId, [NotNullWhen(true)] out ICounter? counter);
    bool TryGetCounter<T>([NotNullWhen(true)] out T? counter) where T : class, ICounter;
}

public sealed class CountersContainer : ICountersContainer
{
    readonly List<ICounter> m_counters = [];

    public void RegisterCounter(ICounter counter)
    {
        // A counter is held once however often it registers, so a single removal is enough.
        if (!m_counters.Contains(counter)) m_counters.Add(counter);
    }

    public void UnregisterCounter(ICounter counter) => m_counters.Remove(counter);

    /// <summary>
    /// MinBy gives null when nothing matches, which becomes the false result.
    /// </summary>
    public bool TryGetCounter(string counterId, [NotNullWhen(true)] out ICounter? counter) =>
        (counter = m_counters.Where(c => c.CounterId == counterId).MinBy(c => c.CounterPriority)) is not null;

    public bool TryGetCounter<T>([NotNullWhen(true)] out T? counter) where T : class, ICounter =>
        (counter = m_counters.OfType<T>().MinBy(c => c.CounterPriority)) is not null;
}
