namespace Zarnock.Game.App;

/// <summary>Facts that services leave for each other during a run, by name.</summary>
public sealed class RuntimeVars
{
    readonly Dictionary<string, object?> m_vars = [];

    /// <summary>Adds a fact that must be new.</summary>
    public void Set<T>(string key, T value)
    {
        if (!m_vars.TryAdd(key, value)) throw new InvalidOperationException($"Runtime variable '{key}' already exists");
    }

    public void SetOrUpdate<T>(string key, T value) => m_vars[key] = value;

    public T Get<T>(string key) => TryGet<T>(key, out var value) ? value : throw new KeyNotFoundException($"Runtime variable '{key}' not found");

    public T GetOrDefault<T>(string key, T defaultValue = default!) => TryGet<T>(key, out var value) ? value : defaultValue;

    /// <summary>False when there is no such fact. One of another type is a mistake.</summary>
    public bool TryGet<T>(string key, out T value)
    {
        value = default!;
        if (!m_vars.TryGetValue(key, out var known)) return false;
        value = known is T or null ? (T)known! : throw new InvalidCastException(
            $"Runtime variable '{key}' has type '{known.GetType().Name}', but requested type is '{typeof(T).Name}'");
        return true;
    }

    public bool Remove(string key) => m_vars.Remove(key);
    public void Clear() => m_vars.Clear();
}
