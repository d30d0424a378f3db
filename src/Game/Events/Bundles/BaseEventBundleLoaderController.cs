using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Has the bundles of one category on the device in good time: it looks whenever the player comes back to the game.</summary>
public abstract class BaseEventBundleLoaderController(IEventBundleLoaderProvider provider) : IPreLoadInit, ILateDisposable
{
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] IEventBundleLoaderCore Loader { get; set; } = null!;
    [Inject] IAppLifecycleEvents Lifecycle { get; set; } = null!;

    public virtual int Order => 0;

    public virtual void PostLoadInit()
    {
        Lifecycle.ApplicationPause -= OnPause;
        Lifecycle.ApplicationPause += OnPause;
    }

    public virtual void LateDispose() => Lifecycle.ApplicationPause -= OnPause;

    public virtual void TryLoadEventBundles()
    {
        var coming = provider.GetScheduledEventsListToPreload().Select(entry => entry.EventName);
        var running = Events.GetCurrentEvents().Select(data => data.EventName).Where(IsEventStarted);
        foreach (var eventName in coming.Union(running).ToArray()) TryLoadEventBundle(eventName, force: false);
    }

    public virtual void TryLoadEventBundle(string eventName, bool force)
    {
        if (IsEventShouldLoaded(eventName)) Loader.TryLoadEventBundle(provider.GetEventCategory(), eventName, force);
    }

    public bool IsBundleLoaded(string eventName) => IsBundleUnpackedAndValid(eventName) && Loader.IsBundleLoaded(provider.GetEventCategory(), eventName);
    public bool IsBundleUnpackedAndValid(string eventName) => provider.IsBundleUnpackedAndValid(eventName);

    /// <summary>A running event of this name is one of this category: its settings may be in the very bundle that is missing.</summary>
    protected abstract bool IsEventStarted(string eventName);

    protected virtual bool IsEventShouldLoaded(string eventName) => true;

    void OnPause(bool isPaused)
    {
        if (!isPaused) TryLoadEventBundles();
    }
}
