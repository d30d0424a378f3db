using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events;

/// <summary>Which sets of rewards the player has had, by the names of their events.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RewardStorage
{
    // These two stand in for the others in old saves.
    [MemoryPackOrder(0)] public Dictionary<EEventsType, List<string>> ReceivedRewardId { get; set; } = [];
    [MemoryPackOrder(1)] public Dictionary<EEventsType, string> LastRewardIdDictionary { get; set; } = [];

    [MemoryPackOrder(2)] public Dictionary<string, List<string>> ReceivedRewardIdDictionary { get; set; } = [];

    /// <summary>The set whose turn it was last, whether it was won or not.</summary>
    [MemoryPackOrder(3)] public Dictionary<string, string> LastReceivedRewardIdDictionary { get; set; } = [];

    public List<string> GetReceivedRewardList(string eventName) =>
        ReceivedRewardIdDictionary.TryGetValue(eventName, out var ids) ? ids : ReceivedRewardIdDictionary[eventName] = [];

    public void AddReward(string eventName, string id)
    {
        if (!GetReceivedRewardList(eventName).Contains(id)) GetReceivedRewardList(eventName).Add(id);
    }

    public string GetLastRewardId(string eventName) => LastReceivedRewardIdDictionary.GetValueOrDefault(eventName, "");
    public void SetLastRewardId(string eventName, string id) => LastReceivedRewardIdDictionary[eventName] = id;
}

[StoredAs("Project.SourceCode.EventsModule.Data.RewardStorageModel")]
public sealed class RewardStorageModel : BinaryDataModel<RewardStorage>, IAutoBindDataModel, IAutoLoadDataModel;
