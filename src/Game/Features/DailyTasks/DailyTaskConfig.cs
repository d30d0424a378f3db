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

/// <summary>Where the secret levels lie on the content server.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial record DailyTaskLevelLoaderRemoteData
{
    [MemoryPackOrder(0), JsonProperty("url")] public string LevelsLoaderUrl { get; set; } = "https://services.zarnock.local/Zarnock/Levels/DailyTask";
    [MemoryPackOrder(1), JsonProperty("config_name")] public string ConfigName { get; set; } = "";
    [MemoryPackOrder(2), JsonProperty("version")] public string Version { get; set; } = "";
    [MemoryPackOrder(3), JsonProperty("config_name_debug")] public string ConfigNameDebug { get; set; } = "";
    [MemoryPackOrder(4), JsonProperty("version_debug")] public string VersionDebug { get; set; } = "";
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
