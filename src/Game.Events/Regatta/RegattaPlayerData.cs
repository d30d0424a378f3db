using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Regatta;

/// <summary>One who races. Times are seconds since 1970, UTC.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public partial class RegattaPlayerData
{
    [MemoryPackOrder(0)] public string RegattaID { get; set; } = "";
    [MemoryPackOrder(1)] public string PlayerName { get; set; } = "";

    /// <summary>From 1; 0 until the first rating.</summary>
    [MemoryPackOrder(2)] public int Position { get; set; }
    [MemoryPackOrder(3)] public float Progress { get; set; }

    /// <summary>When the progress last changed.</summary>
    [HappenedAt, MemoryPackOrder(4)] public StoredTimestamp SetPlaceDateTimestamp { get; set; }
    [MemoryPackOrder(5)] public bool NeedShowCompleteAnimation { get; set; } = true;

    /// <summary>Over the line: the place is theirs for good.</summary>
    [MemoryPackOrder(6)] public bool IsCompleted { get; set; }

    /// <summary>Who doesn't move keeps the time at which they got there.</summary>
    public void SetProgress(float progress, DateTime date)
    {
        if (MathF.Abs(progress - Progress) <= 1e-6f * MathF.Max(MathF.Abs(progress), MathF.Abs(Progress))) return;
        (Progress, SetPlaceDateTimestamp) = (progress, TimeExtensions.GetTimestampFromDate(date));
    }
}
