using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SurveyData
{
    [MemoryPackOrder(0)] public string Id { get; set; } = "";

    /// <summary>Its page was opened.</summary>
    [MemoryPackOrder(1)] public bool HasApplied { get; set; }
    [MemoryPackOrder(2)] public int ShowCount { get; set; }

    /// <summary>When it was last shown, by the local clock.</summary>
    [HappenedAt(IsLocal = true), MemoryPackOrder(3)] public StoredTimestamp ShowDateTimestamp { get; set; }
}
