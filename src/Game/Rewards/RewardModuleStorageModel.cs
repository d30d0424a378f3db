using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Rewards;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RewardModuleStorage
{
    /// <summary>What is in the gift that the player has not opened yet.</summary>
    [MemoryPackOrder(0)] public List<RewardData> RewardDataList { get; set; } = [];

    /// <summary>The codes whose gifts were put in. They are kept beside the gift, so that neither is ever stored without the other.</summary>
    [MemoryPackOrder(1)] public List<string> TakenCodes { get; set; } = [];
}

[StoredAs("Project.RewardsModule.Storage.RewardModuleStorageModel")]
public sealed class RewardModuleStorageModel : BinaryDataModel<RewardModuleStorage>, IAutoBindDataModel, IAutoLoadDataModel;
