using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Gifts;

/// <summary>The stretch of the campaign from one gift to the next, by the numbers of its levels.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class FerrowispGiftStorage
{
    [MemoryPackOrder(0)] public bool IsInitialized { get; set; }

    /// <summary>Where the stretch began.</summary>
    [MemoryPackOrder(1)] public int LastClaimedLevel { get; set; } = -1;

    [MemoryPackOrder(2)] public int TargetGiftLevel { get; set; } = -1;
    [MemoryPackOrder(3)] public int LastGiftClaimedLevel { get; set; } = -1;

    /// <summary>The menu has not shown the last step yet.</summary>
    [MemoryPackOrder(4)] public bool IsNeedPlayProgressAnimation { get; set; }

    [MemoryPackOrder(5)] public bool IsNeedShowGift { get; set; }
    [MemoryPackOrder(6)] public bool NeedCalculateNextGift { get; set; }
}

[StoredAs("Project.SourceCode.FerrowispGift.FerrowispGiftStorageModel")]
public sealed class FerrowispGiftStorageModel : BinaryDataModel<FerrowispGiftStorage>, IAutoBindDataModel, IAutoLoadDataModel;
