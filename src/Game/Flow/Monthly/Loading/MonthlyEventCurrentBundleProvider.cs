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
