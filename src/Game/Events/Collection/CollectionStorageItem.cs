using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>A picture that the player has won.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CollectionStorageItem
{
    [MemoryPackOrder(0)] public string PictureId { get; set; } = "";
    [HappenedAt, MemoryPackOrder(1)] public DateTime ReceiveDate { get; set; }

    /// <summary>In which its event began; 0 where that is of no interest.</summary>
    [MemoryPackOrder(2)] public int EventYear { get; set; }

    public override string ToString() => $"Id [{PictureId}], Receive Date [{ReceiveDate:dd/MM/yyyy}]";
}
