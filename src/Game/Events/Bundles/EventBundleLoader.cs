using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

sealed class EventBundleLoader(EventBundle bundle, EventBundleRemoteLoader remoteLoader, EventBundleLocalLoader localLoader)
{
    bool m_loadInProgress;

    public bool IsBundleLoaded => !m_loadInProgress && localLoader.IsBundleLoaded;

    /// <summary>Ends at once for a bundle that is on the device.</summary>
    public async Task LoadBundle(bool force)
    {
        if (m_loadInProgress) return;
        m_loadInProgress = true;
        try
        {
            if (bundle.IsUnpackedAndValid || await remoteLoader.TryLoadBundle()) localLoader.LoadEventBundleToConfigs(force);
        }
        catch (Exception e) when (e is InvalidDataException or FileNotFoundException or JsonException or FormatException or ArgumentException)
        {
            // It would stand in the way of a sound one for good.
            Log.Error($"The bundle of {bundle.EventName} can't be used: {e.Message}");
            PellorFileSystemUtils.TryDeleteDirectory(bundle.Provider.GetLocalPathToEvent(bundle.EventName));
        }
        finally
        {
            m_loadInProgress = false;
        }
    }
}
