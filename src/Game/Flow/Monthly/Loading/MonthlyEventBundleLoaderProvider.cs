using Zarnock.Game.Events;

namespace Zarnock.Game.Flow;

/// <summary>Tells which months can be shown: those whose levels and picture are on the device.</summary>
public sealed class MonthlyEventBundleLoaderProvider(MonthlyLevelBundleProvider bundleProvider, IEventPictureLoaderCore pictureLoader)
{
    public bool IsBundleLoaded(string fileKey) => GetLoadedBundle(fileKey) is not null;

    public MonthlyEventBundle? GetLoadedBundle(string fileKey) =>
        bundleProvider.GetBundle(fileKey) is { } bundle && pictureLoader.IsPictureLoaded("", bundle.GetBundleIcon()) ? bundle : null;
}
