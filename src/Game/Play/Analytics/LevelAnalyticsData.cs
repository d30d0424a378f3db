using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Game.Board;

namespace Zarnock.Game.Play;

// Wherever it is told, progress is the number of hidden letters that were found.

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelMistakesInfoData
{
    [MemoryPackOrder(0), JsonProperty("position")] public int Position { get; set; }
    [MemoryPackOrder(1), JsonProperty("progress")] public int Progress { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelHelpersInfoData
{
    [MemoryPackOrder(0), JsonProperty("helper_name")] public string HelperName { get; set; } = "";

    /// <summary>The cell that it solved; −1 for none.</summary>
    [MemoryPackOrder(1), JsonProperty("position")] public int Position { get; set; }
    [MemoryPackOrder(2), JsonProperty("progress")] public int Progress { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelLetterTimeInfoData
{
    [MemoryPackOrder(0), JsonProperty("letter")] public string Letter { get; set; } = "";

    /// <summary>Seconds of play.</summary>
    [MemoryPackOrder(1), JsonProperty("timer")] public int Timer { get; set; }
}

/// <summary>How a level, or its present stage, was played so far.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelAnalyticsData
{
    [MemoryPackOrder(0)] public List<LevelMistakesInfoData> MistakesInfoDataList { get; set; } = [];
    [MemoryPackOrder(1)] public List<LevelHelpersInfoData> HelpersInfoList { get; set; } = [];

    /// <summary>The first cell of each letter, and all the others.</summary>
    [MemoryPackOrder(2)] public List<LevelLetterTimeInfoData> UniqueLetterTimeDataList { get; set; } = [];
    [MemoryPackOrder(3)] public List<LevelLetterTimeInfoData> RepeatableLetterTimeDataList { get; set; } = [];

    /// <summary>How many letters were found in each minute of play.</summary>
    [MemoryPackOrder(4)] public Dictionary<int, int> ProgressTimeInfoDataList { get; set; } = [];
    [MemoryPackOrder(5)] public List<BlockerUnlockData> BlockerUnlockDataList { get; set; } = [];
    [MemoryPackOrder(6)] public int UsedMoves { get; set; }
}
