using Zarnock.Game.App;

namespace Zarnock.Game.Events.Shared;

public abstract class BaseBookDirectoryCleaner(IEventBundleLoaderProvider provider)
{
    public IEventBundleLoaderProvider Provider => provider;

    public void ClearEventRootDirectory(string eventName) => PellorFileSystemUtils.TryDeleteDirectory(provider.GetLocalPathToEvent(eventName));

    /// <summary>The pictures stay: some are the player's now.</summary>
    public void ClearEventDirectoryAfterFinish(string eventName)
    {
        PellorFileSystemUtils.TryDeleteDirectory(provider.GetLocalPathToConfigs(eventName));
        PellorFileSystemUtils.TryDeleteDirectory(provider.GetLocalPathToCoreImages(eventName));
        PellorFileSystemUtils.TryDeleteFile(provider.GetLocalPathToArchive(eventName));
    }
}
