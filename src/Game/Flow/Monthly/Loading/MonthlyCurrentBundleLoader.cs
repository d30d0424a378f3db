/*
 * Requests the current month when the calendar is available and the month's levels or picture are
 * not loaded yet.
 */
namespace Zarnock.Game.Flow;

/// <summary>Has this month ready as soon as the calendar is open.</summary>
public sealed class MonthlyCurrentBundleLoader(
    MonthlyRemoteLevelsLoaderManager loaderManager, MonthlyEventCurrentBundleProvider currentBundleProvider, MonthlyEventAvailableProvider availableProvider,
    MonthlyEventBundleLoaderProvider bundleLoaderProvider)
{
    public void TryLoadCurrentBundle()
    {
        if (!availableProvider.IsAvailable()) return;
        var fileKey = currentBundleProvider.GetCurrentBundleId();
        // Calling again while the month is on its way is harmless, as LoadBundle starts no second
        // process for it.
        if (!bundleLoaderProvider.IsBundleLoaded(fileKey)) loaderManager.LoadBundle(fileKey);
    }
}
