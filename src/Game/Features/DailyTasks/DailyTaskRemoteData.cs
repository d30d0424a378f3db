using MemoryPack;
using Newtonsoft.Json;

namespace Zarnock.Game.Features.DailyTasks;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial record DailyTaskRemoteData
{
    [MemoryPackOrder(0), JsonProperty("is_enabled")] public bool IsEnabled { get; set; }

    /// <summary>The tasks begin when this level of the campaign is solved.</summary>
    [MemoryPackOrder(1), JsonProperty("level_to_available")] public int LevelToAvailable { get; set; } = 3;
    [MemoryPackOrder(2), JsonProperty("start_iq")] public int StartIQ { get; set; } = 100;

    /// <summary>Hints for who solves the day's secret.</summary>
    [MemoryPackOrder(3), JsonProperty("secret_hints")] public int SecretHints { get; set; }
}

/// <summary>The settings with which a day began, and with which it ends.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DailyTaskCachedSettingsData
{
    [MemoryPackOrder(0)] public DailyTaskRemoteData DailyTaskRemoteData { get; set; } = new();
    [MemoryPackOrder(1)] public List<DailyTaskTierData> FirstTaskTierData { get; set; } = [];
    [MemoryPackOrder(2)] public List<DailyTaskTierData> AllTaskTierData { get; set; } = [];
    [MemoryPackOrder(3)] public DailyTaskLevelLoaderRemoteData LevelLoaderRemoteData { get; set; } = new();
}
