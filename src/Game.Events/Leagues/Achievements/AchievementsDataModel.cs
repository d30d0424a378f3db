using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Leagues;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AchievementsStorageData
{
    [MemoryPackOrder(0)] public List<AchievementProgressData> ProgressData { get; set; } = [];
    [MemoryPackOrder(1)] public List<AchievementFinisherData> ShowedAchievementFinishers { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AchievementProgressData
{
    [MemoryPackOrder(0)] public AchievementType AchievementType { get; set; }

    /// <summary>How many goals are reached.</summary>
    [MemoryPackOrder(1)] public int AchievementLevel { get; set; }

    [MemoryPackOrder(2)] public float Progress { get; set; }
}

/// <summary>A goal that the result of a level has named.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AchievementFinisherData
{
    [MemoryPackOrder(0)] public AchievementType AchievementType { get; set; }
    [MemoryPackOrder(1)] public int ProgressIndex { get; set; }

    /// <summary>The player has opened the list of achievements since.</summary>
    [MemoryPackOrder(2)] public bool IsAchievementHasViewed { get; set; }
}

/// <summary>Nothing here saves: whoever changes something does.</summary>
[StoredAs("Zarnock.Achievements.AchievementsDataModel")]
public sealed class AchievementsDataModel : BinaryDataModel<AchievementsStorageData>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>To look at: it stays empty, and out of the save, until there is something to keep.</summary>
    public AchievementProgressData GetProgressData(AchievementType type) =>
        Data.ProgressData.Find(data => data.AchievementType == type) ?? new() { AchievementType = type };

    public AchievementProgressData GetOrCreateProgressData(AchievementType type)
    {
        if (Data.ProgressData.Find(data => data.AchievementType == type) is not { } progress) Data.ProgressData.Add(progress = new() { AchievementType = type });
        return progress;
    }

    public bool IsFinisherShowed(AchievementType type, int progressIndex) =>
        Data.ShowedAchievementFinishers.Exists(shown => shown.AchievementType == type && shown.ProgressIndex == progressIndex);

    public void TrySetFinisherData(AchievementType type, int progressIndex)
    {
        if (!IsFinisherShowed(type, progressIndex)) Data.ShowedAchievementFinishers.Add(new() { AchievementType = type, ProgressIndex = progressIndex });
    }
}
