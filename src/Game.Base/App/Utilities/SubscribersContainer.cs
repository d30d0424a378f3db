using R3;

namespace Zarnock.Game.App;

/// <summary>Subscriptions in groups, each ended by its key. Without a key they belong to the container itself.</summary>
public sealed class SubscribersContainer
{
    readonly Dictionary<object, List<IDisposable>> m_subscribeMap = [];

    public void Subscribe<T>(Observable<T> source, Action<T> callback, object? key = null)
    {
        key ??= this;
        if (!m_subscribeMap.TryGetValue(key, out var subscriptions)) m_subscribeMap[key] = subscriptions = [];
        subscriptions.Add(source.Subscribe(callback));
    }

    public void FreeSubscribers(object? key = null)
    {
        if (m_subscribeMap.TryGetValue(key ?? this, out var subscriptions)) Free(subscriptions);
    }

    public void FreeAllSubscribers()
    {
        foreach (var subscriptions in m_subscribeMap.Values) Free(subscriptions);
        m_subscribeMap.Clear();
    }

    public bool IsEmpty() => m_subscribeMap.Values.All(subscriptions => subscriptions.Count == 0);

    static void Free(List<IDisposable> subscriptions)
    {
        foreach (var subscription in subscriptions) subscription.Dispose();
        subscriptions.Clear();
    }
}
