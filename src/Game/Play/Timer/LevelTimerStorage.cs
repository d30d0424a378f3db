/*
 * Holds the seconds of unfinished levels by level id, in the form in which they are saved.
 */
using MemoryPack;
using Newtonsoft.Json;

namespace Zarnock.Game.Play.Timer;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LevelTimerStorage
{
    /// <summary>
    /// It can be null, so each reader has to allow for that.
    /// </summary>
    [MemoryPackOrder(0), MemoryPackInclude, JsonProperty] internal Dictionary<string, LevelTimerData>? m_levelTimers = [];

    /// <summary>−1 for a level without a time.</summary>
    public int GetSeconds(string levelId) => m_levelTimers?.GetValueOrDefault(levelId)?.CurrentSeconds ?? -1;
}
