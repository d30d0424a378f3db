using MemoryPack;
using Newtonsoft.Json;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>A task of a list. Two with the same type and text are the same task.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial record DailyTaskItemData
{
    [MemoryPackOrder(0), JsonProperty("type")] public EDailyTaskType DailyTaskType { get; set; }

    /// <summary>A <see cref="BaseDailyTaskData"/> as JSON.</summary>
    [MemoryPackOrder(1), JsonProperty("target")] public string Task { get; set; } = "";
}

/// <summary>The tasks from which one of a day's three parts is drawn.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class DailyTaskTierData
{
    [MemoryPackOrder(0), JsonProperty("tier")] public int Tier { get; set; }
    [MemoryPackOrder(1), JsonProperty("tasks")] public List<DailyTaskItemData> TasksList { get; set; } = [];
}

/// <summary>How often something is to be done, and what it brings.</summary>
public class BaseDailyTaskData
{
    [JsonProperty("iq")] public int IQ { get; set; }
    [JsonProperty("count")] public int Count { get; set; }
}

public sealed class CompleteLevelsWithTimeTaskData : BaseDailyTaskData
{
    /// <summary>For one level.</summary>
    [JsonProperty("minutes")] public int Minutes { get; set; }
}

public sealed class OpenWordTaskData : BaseDailyTaskData
{
    /// <summary>At least.</summary>
    [JsonProperty("rezezad_count")] public int CharactersCountInWord { get; set; }
}

public sealed class OpenSpecificLetterTaskData : BaseDailyTaskData
{
    /// <summary>By the code of the player's language.</summary>
    [JsonProperty("letter")] public Dictionary<string, string> LetterLanguageDictionary { get; set; } = [];
}
