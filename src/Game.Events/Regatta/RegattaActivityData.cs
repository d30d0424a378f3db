using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Regatta;

/// <summary>The races of one day. It outlives each of them, and decides whether there is another.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RegattaActivityData
{
    /// <summary>The prize of the last race was taken.</summary>
    [MemoryPackOrder(0)] public bool IsPlayerWin { get; set; }

    /// <summary>The id of the day's first race.</summary>
    [MemoryPackOrder(1)] public string StartId { get; set; } = "";
    [MemoryPackOrder(2)] public string StartName { get; set; } = "";
    [MemoryPackOrder(3)] public int ActivityCount { get; set; }
    [HappenedAt, MemoryPackOrder(4)] public StoredTimestamp ActivityStartDate { get; set; }

    /// <summary>From when the next race may begin; once it has, when it did.</summary>
    [DueAt, MemoryPackOrder(5)] public StoredTimestamp RestartDate { get; set; }
    [MemoryPackOrder(6)] public bool CanRestart { get; set; }
}
