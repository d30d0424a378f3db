using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Shared;

/// <summary>Looks after the bundles once: while the game loads, or when it is entered if the loading broke off before.</summary>
public abstract class BaseEventBundlePreLoadInit(BaseEventBundleLoaderController bundles, EventExpiredEventsChecker checker) : IPreLoadInit
{
    bool m_inited;

    public int Order => 1;

    public void PostLoadInit()
    {
        if (m_inited) return;
        m_inited = true;
        bundles.TryLoadEventBundles();
        Log.Try(checker.CheckExpiredEventsDirectories);
    }
}
