using MemoryPack;

namespace Zarnock.Game.Play.Hints;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class HintStorage
{
    /// <summary>−1 until the player has got the first ones.</summary>
    [MemoryPackOrder(0)] public int HintCount { get; set; } = -1;
}
