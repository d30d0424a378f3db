using Zarnock.Engine.Assets;

namespace Zarnock.Game.Events;

public static class EventBundlePaths
{
    public const string Extension = ".zip";

    /// <summary>Where all that is fetched for events lies.</summary>
    public static string Root => Path.Combine(Folders.Persistent, "Bundles");

    // The names of events come from outside, and must not lead anywhere else.
    extension(IEventBundleLoaderProvider provider)
    {
        public string GetLocalPathToEvent(string eventName) => Folders.PathInside(provider.GetLocalPathToBundles(), eventName);
        public string GetLocalPathToArchive(string eventName) => provider.GetLocalPathToEvent(eventName) + Extension;
        public string GetLocalPathToConfigs(string eventName) => Path.Combine(provider.GetLocalPathToEvent(eventName), "Config");
        public string GetLocalPathToLocalization(string eventName) => Path.Combine(provider.GetLocalPathToConfigs(eventName), "Localization.csv");
        public string GetLocalPathToCollection(string eventName) => Path.Combine(provider.GetLocalPathToEvent(eventName), "Images", "Collection");
        public string GetLocalPathToCoreImages(string eventName) => Path.Combine(provider.GetLocalPathToEvent(eventName), "Images", "Core");

        public bool IsBundleArchiveLoaded(string eventName) => File.Exists(provider.GetLocalPathToArchive(eventName));

        /// <summary>An archive that is still there may have been unpacked only in part.</summary>
        public bool IsBundleUnpackedAndValid(string eventName) =>
            !provider.IsBundleArchiveLoaded(eventName) && Directory.Exists(provider.GetLocalPathToConfigs(eventName))
            && Directory.Exists(provider.GetLocalPathToCollection(eventName)) && Directory.Exists(provider.GetLocalPathToCoreImages(eventName));
    }
}
