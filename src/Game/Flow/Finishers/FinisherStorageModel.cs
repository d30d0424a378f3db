using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Flow;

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
