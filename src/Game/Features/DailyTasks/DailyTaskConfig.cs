/*
 * Holds the remote settings of the daily tasks: general data, two lists of tiers and the place of
 * the secret levels. Each field is tied to a remote key and starts with an instance of its own, so
 * readers get defaults or an empty list, not null, where no value has been set. Other code reads
 * them through the properties and read-only lists.
 */
using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("daily_task_remote_data", typeof(DailyTaskRemoteData))] internal DailyTaskRemoteData m_dailyTaskRemoteData = new();
    [RemoteJSONFieldGrowthbook("daily_task_first_list", typeof(List<DailyTaskTierData>))] internal List<DailyTaskTierData> m_firstTaskTierData = [];
    [RemoteJSONFieldGrowthbook("daily_task_all_list", typeof(List<DailyTaskTierData>))] internal List<DailyTaskTierData> m_allTaskTierData = [];
    [RemoteJSONFieldGrowthbook("daily_task_level_loader_data", typeof(DailyTaskLevelLoaderRemoteData))] internal DailyTaskLevelLoaderRemoteData m_levelLoaderRemoteData = new();

    public DailyTaskRemoteData RemoteData => m_dailyTaskRemoteData;
    public DailyTaskLevelLoaderRemoteData LevelLoaderRemoteData => m_levelLoaderRemoteData;

    /// <summary>For a player's first days.</summary>
    public IReadOnlyList<DailyTaskTierData> GetFirstTaskTierDataList() => m_firstTaskTierData;

    public IReadOnlyList<DailyTaskTierData> GetAllTaskTierDataList() => m_allTaskTierData;
}

/// <summary>Where the secret levels lie on the content server.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial record DailyTaskLevelLoaderRemoteData
{
    /// <summary>
    /// The JSON name serves the remote value and the order number the binary form. Data already
    /// saved relies on these numbers: don't change or reuse one, and give a new member the next, 5.
    /// </summary>
    [MemoryPackOrder(0), JsonProperty("url")] public string LevelsLoaderUrl { get; set; } = "https://services.zarnock.local/Zarnock/Levels/DailyTask";
    [MemoryPackOrder(1), JsonProperty("config_name")] public string ConfigName { get; set; } = "";
    [MemoryPackOrder(2), JsonProperty("version")] public string Version { get; set; } = "";
    /// <summary>
    /// A second name and version, kept apart from the pair above.
    /// </summary>
    [MemoryPackOrder(3), JsonProperty("config_name_debug")] public string ConfigNameDebug { get; set; } = "";
    [MemoryPackOrder(4), JsonProperty("version_debug")] public string VersionDebug { get; set; } = "";
}
