using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Flow;

/// <summary>A number on the screen to which rewards can fly.</summary>
public interface ICounter
{
    string CounterId { get; }

    /// <summary>Where they land.</summary>
    Node CounterTransform { get; }

    /// <summary>Of several counters of one thing, the lowest is meant.</summary>
    int CounterPriority { get; }

    float GetCounterValue();

    /// <summary>Keeps showing what it shows now, whatever the player gets meanwhile.</summary>
    void FreezeView(bool isFrozen);

    void SetCounterValue(float value);

    /// <summary>Shows a number without anybody having it.</summary>
    void SetViewValue(float value);
}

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
        if (!m_counters.Contains(counter)) m_counters.Add(counter);
    }

    public void UnregisterCounter(ICounter counter) => m_counters.Remove(counter);

    public bool TryGetCounter(string counterId, [NotNullWhen(true)] out ICounter? counter) =>
        (counter = m_counters.Where(c => c.CounterId == counterId).MinBy(c => c.CounterPriority)) is not null;

    public bool TryGetCounter<T>([NotNullWhen(true)] out T? counter) where T : class, ICounter =>
        (counter = m_counters.OfType<T>().MinBy(c => c.CounterPriority)) is not null;
}
