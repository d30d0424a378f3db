using MemoryPack;

namespace Zarnock.Game.Play.Timer;

/// <summary>The time spent in a level that is not over.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelTimerData
{
    [MemoryPackOrder(0)] public int CurrentSeconds { get; set; }

    /// <summary>It was lost and not revived: the next time begins at 0.</summary>
    [MemoryPackOrder(1)] public bool LevelFailed { get; set; }

    public void Clear() => CurrentSeconds = 0;

    public void UpdateTimer(int seconds) => CurrentSeconds += seconds;
}
