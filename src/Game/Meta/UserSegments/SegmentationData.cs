using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Meta;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SegmentationData
{
    [MemoryPackOrder(0)] public List<LevelActivityData> LevelsActivityData { get; set; } = [];
    [MemoryPackOrder(1)] public List<BoosterUsingData> BoosterUsingData { get; set; } = [];
    [MemoryPackOrder(2)] public List<PurchaseSegmentationData> PurchaseSegmentationData { get; set; } = [];
}

/// <summary>A day on which levels were won.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelActivityData
{
    /// <summary>Any time of the day, as UTC.</summary>
    [MemoryPackOrder(0)] public int DayTimestamp { get; set; }
    [MemoryPackOrder(1)] public int CompletedLevels { get; set; }
}

/// <summary>A day on which boosters were used.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BoosterUsingData
{
    [MemoryPackOrder(0)] public int DateTimestamp { get; set; }
    [MemoryPackOrder(1)] public List<int> UsingDates { get; set; } = [];
    [MemoryPackOrder(2)] public int BoostersCount { get; set; }
}

/// <summary>The group in which a buying player is kept for a while.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PurchaseSegmentationData
{
    [MemoryPackOrder(0)] public SegmentationPlacement SegmentationPlacement { get; set; }
    [MemoryPackOrder(1)] public int Group { get; set; }
    [HappenedAt, MemoryPackOrder(2)] public int LastLoweringTimestamp { get; set; }
}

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

    static bool IsDay(int timestamp, int daysAgo) => timestamp / SecondsADay == TimeExtensions.GetNowTimestamp() / SecondsADay - daysAgo;
}
