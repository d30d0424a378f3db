namespace Zarnock.Game.Flow;

public sealed class MonthlyEventCurrentBundleProvider(MonthlyEventLevelsConfig config, MonthlyDateTimeProvider dateTimeProvider)
{
    /// <summary>The first day of this month, or of the nearest one that the calendar has.</summary>
    public DateTime GetCurrentMonth()
    {
        var today = dateTimeProvider.GetCurrentDateTime();
        return config.MonthlyEventMetaData?.GetNearestMonth(today) ?? today.StartOfMonth();
    }

    /// <summary>Its file key.</summary>
    public string GetCurrentBundleId() => GetCurrentMonth().ToFileKey();
}

/// <summary>Has this month ready as soon as the calendar is open.</summary>
public sealed class MonthlyCurrentBundleLoader(
    MonthlyRemoteLevelsLoaderManager loaderManager, MonthlyEventCurrentBundleProvider currentBundleProvider, MonthlyEventAvailableProvider availableProvider,
    MonthlyEventBundleLoaderProvider bundleLoaderProvider)
{
    public void TryLoadCurrentBundle()
    {
        if (!availableProvider.IsAvailable()) return;
        var fileKey = currentBundleProvider.GetCurrentBundleId();
        if (!bundleLoaderProvider.IsBundleLoaded(fileKey)) loaderManager.LoadBundle(fileKey);
    }
}
