using System.Diagnostics.CodeAnalysis;
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Game.Ui.Conditions;

namespace Zarnock.Game.Flow;

public sealed class FinisherSettingsConfig : RemoteConfig
{
    /// <summary>How many levels must be won before the first finisher.</summary>
    [field: RemoteIntFieldGrowthbook("finisher_passed_level")]
    public int LevelToAvailable { get; set; } = 3;
}

/// <summary>Chooses the finisher of a won level: a card that names one thing which the player has just reached.</summary>
public sealed class FinisherDataProvider(FinisherSettingsConfig config, List<AbstractFinisherConfig> finishers, ICompletedLevelsCountProvider completedLevelsCountProvider)
{
    public bool IsAvailable() => new LevelsCompletedCondition(config.LevelToAvailable, completedLevelsCountProvider).IsAvailable;

    public bool TryGetAvailableFinisherConfig([NotNullWhen(true)] out AbstractFinisherConfig? finisher) =>
        (finisher = finishers.OrderByDescending(static other => other.Priority).FirstOrDefault(static other => other.CanShowFinisher())) is not null;
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class FinisherStorage
{
    /// <summary>For each item, the last of its steps that was shown.</summary>
    [MemoryPackOrder(0)] public Dictionary<string, int> FinisherStepsCount { get; set; } = [];
    [MemoryPackOrder(1)] public string LastFinisherShowId { get; set; } = "";
}

[StoredAs("Zarnock.Flow.FinisherStorageModel")]
public sealed class FinisherStorageModel : BinaryDataModel<FinisherStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public int GetStepsCount(string id) => Data.FinisherStepsCount.GetValueOrDefault(id);

    public void SetStepsCount(string id, int count)
    {
        Data.FinisherStepsCount[id] = count;
        Save();
    }
}
