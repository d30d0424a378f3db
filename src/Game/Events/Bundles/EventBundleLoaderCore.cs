using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Events;

/// <summary>Fetches what events bring along, and makes it known to the game. Categories without bundles never have one loaded.</summary>
public interface IEventBundleLoaderCore
{
    /// <param name="force">Makes all of it known although the event has not begun.</param>
    void TryLoadEventBundle(EEventCategory category, string eventName, bool force);

    bool IsBundleLoaded(EEventCategory category, string eventName);
}

public sealed class EventBundleLoaderCore(Container container, EventCategories categories) : IEventBundleLoaderCore
{
    readonly Dictionary<(EEventCategory, string), EventBundleLoader> m_loaders = [];

    public void TryLoadEventBundle(EEventCategory category, string eventName, bool force) => GetLoader(category, eventName)?.LoadBundle(force).Forget();
    public bool IsBundleLoaded(EEventCategory category, string eventName) => GetLoader(category, eventName)?.IsBundleLoaded ?? false;

    EventBundleLoader? GetLoader(EEventCategory category, string eventName)
    {
        if (m_loaders.TryGetValue((category, eventName), out var loader)) return loader;
        if (categories[category].Bundles?.Invoke(container) is not { } provider) return null;
        var bundle = new EventBundle(provider, eventName);
        return m_loaders[(category, eventName)] =
            new(bundle, container.Create<EventBundleRemoteLoader>(bundle), container.Create<EventBundleLocalLoader>(bundle));
    }
}

/// <summary>The bundle of one event.</summary>
sealed record EventBundle(IEventBundleLoaderProvider Provider, string EventName)
{
    public bool IsUnpackedAndValid => Provider.IsBundleUnpackedAndValid(EventName);

    public string ConfigFile(string name) => Path.Combine(Provider.GetLocalPathToConfigs(EventName), name);
}
