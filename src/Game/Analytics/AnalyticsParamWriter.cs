/*
 * Gathers the extra parameters of one event at a time, in the order in which they come; the
 * service calls Reset before each event.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Collects what is to be added to an event. The first value of a name stays.</summary>
public interface IAnalyticsParamWriter
{
    void Add(string key, object? value);
    bool TryAdd(string key, object? value);
    bool ContainsKey(string key);
}

public sealed class AnalyticsParamWriter : IAnalyticsParamWriter
{
    readonly OrderedDictionary<string, object?> m_parameters = new(64);

    /// <summary>
    /// This is the live collection, not a copy: the next Reset empties it.
    /// </summary>
    public IReadOnlyDictionary<string, object?> GetParameters() => m_parameters;

    public void Add(string key, object? value)
    {
        // The second value is dropped here too; unlike TryAdd, this reports it.
        if (!TryAdd(key, value)) MetaLogger.Get(LogCategories.Analytics).LogError($"Trying to add duplicate default analytics param '{key}'!");
    }

    public bool TryAdd(string key, object? value) => m_parameters.TryAdd(key, value);
    public bool ContainsKey(string key) => m_parameters.ContainsKey(key);
    public void Reset() => m_parameters.Clear();
}
