using MemoryPack;

namespace Zarnock.Game.Meta;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class UserStorage
{
    /// <summary>The size of the board that the player chose.</summary>
    [MemoryPackOrder(0)] public string FieldSizeId { get; set; } = "";
    [MemoryPackOrder(1)] public bool StartCoinsInited { get; set; }

    /// <summary>The version with which the player began.</summary>
    [MemoryPackOrder(2)] public string StartGameVersion { get; set => field = value ?? ""; } = "";
    [MemoryPackOrder(3)] public string LastGameVersion { get; set => field = value ?? ""; } = "";
}
