/*
 * Keeps the saved record from which the segments work out groups: levels and boosters counted by
 * day, and the purchase group last given for each placement. The counting methods find or add
 * today's entry, raise it and save at once.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Meta;

[StoredAs("SegmentationModule.UserSegmentationModel")]
public sealed class UserSegmentationModel : BinaryDataModel<SegmentationData>, IAutoBindDataModel, IAutoLoadDataModel
{
    const int SecondsADay = 24 * 60 * 60;

    /// <summary>Null for a day without levels.</summary>
    public LevelActivityData? GetLevelActivityData(int daysAgo) => Data.LevelsActivityData.Find(day => IsDay(day.DayTimestamp, daysAgo));
    public BoosterUsingData? GetBoosterUsingData(int daysAgo) => Data.BoosterUsingData.Find(day => IsDay(day.DateTimestamp, daysAgo));

    /// <summary>Made when it is first asked for.</summary>
    public PurchaseSegmentationData GetPurchaseSegmentationData(SegmentationPlacement placement)
    {
        if (Data.PurchaseSegmentationData.Find(data => data.SegmentationPlacement == placement) is not { } known)
            Data.PurchaseSegmentationData.Add(known = new() { SegmentationPlacement = placement });
        // This is the stored object itself, so changes made by the caller reach the data, but the
        // caller has to call Save.
        return known;
    }

    public void CountLevel()
    {
        if (GetLevelActivityData(0) is not { } today) Data.LevelsActivityData.Add(today = new() { DayTimestamp = TimeExtensions.GetNowTimestamp() });
        today.CompletedLevels++;
        Save();
    }

    public void CountBooster()
    {
        var now = TimeExtensions.GetNowTimestamp();
        if (GetBoosterUsingData(0) is not { } today) Data.BoosterUsingData.Add(today = new() { DateTimestamp = now });
        today.UsingDates.Add(now);
        today.BoostersCount++;
        Save();
    }

    /// <summary>
    /// Whole-number division turns seconds into a day number, so a day begins at a fixed instant
    /// and is not a span of 24 hours back from now. With now at 172,800 (day 2), daysAgo 1 matches
    /// 86,400 to 172,799.
    /// </summary>
    static bool IsDay(long timestamp, int daysAgo) => timestamp / SecondsADay == TimeExtensions.GetNowTimestamp() / SecondsADay - daysAgo;
}
