/*
 * Holds what the device saves of the purchase history: the list, the device it belongs to, whether
 * a fetch is due and which clock dates a purchase. PurchasesInSync is on the model and not in this
 * data, so it begins as false.
 */
using MemoryPack;
using R3;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class UserPurchasesLocalData
{
    /// <summary>The device that the history belongs to.</summary>
    [MemoryPackOrder(0)] public string UserID { get; set; } = "";

    /// <summary>The oldest first.</summary>
    [MemoryPackOrder(1)] public List<PurchasingInfo> PurchasingData { get; set; } = [];
    /// <summary>
    /// Raised by UserPurchaseHistory.Initialize and lowered by SynchronizeHistory once a history
    /// has arrived.
    /// </summary>
    [MemoryPackOrder(2), MemoryPackAllowSerialize] public ReactiveProperty<bool> PurchasingSynchronizeNeeded { get; set; } = new(false);
    [MemoryPackOrder(3)] public bool UseServerTime { get; set; } = true;
}

[StoredAs("Zarnock.Purchases.UserPurchaseModel")]
public sealed class UserPurchaseModel : BinaryDataModel<UserPurchasesLocalData>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>The remote service has answered the last fetch.</summary>
    public ReactiveProperty<bool> PurchasesInSync { get; } = new(false);
}
