/*
 * Keeps the state of the tracking offer between sessions: the promise itself, when it was last
 * made or paid, and the last known consent status. The offer popup writes the promise and the
 * reward popup clears it. MemoryPack matches members by their order number, so a new member needs
 * a new number, and existing numbers must stay with their members.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class IdfaProjectData
{
    /// <summary>Since when the present answer holds; −1 while it is a consent.</summary>
    [HappenedAt, MemoryPackOrder(0)] public StoredTimestamp TimestampStartNoIdfaStatus { get; set; } = -1;
    [HappenedAt, MemoryPackOrder(1)] public StoredTimestamp TimestampLastShowCooldownPopup { get; set; } = -1;
    [HappenedAt, MemoryPackOrder(2)] public StoredTimestamp TimestampLastReceivingAward { get; set; }

    /// <summary>Hints are promised, and due with the consent.</summary>
    [MemoryPackOrder(3)] public bool UserWentToSystemSettings { get; set; }
    /// <summary>
    /// Set together with the source when the player accepts, and back to 0 once claimed.
    /// </summary>
    [MemoryPackOrder(4)] public int RewardCount { get; set; }
    [MemoryPackOrder(5)] public SourceShowIdfaType SourceShowIdfaType { get; set; }
    [MemoryPackOrder(6)] public bool IdfaStatusInitialized { get; set; }
    [MemoryPackOrder(7)] public TrackingStatus LastIdfaStatus { get; set; }
}

[StoredAs("Zarnock.Ads.IdfaProjectDataModel")]
public sealed class IdfaProjectDataModel : BinaryDataModel<IdfaProjectData>, IAutoBindDataModel, IAutoLoadDataModel;
