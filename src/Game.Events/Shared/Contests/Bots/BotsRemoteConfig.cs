/*
 * Holds the rivals of tournaments as an array under the key bots_remote_data, empty rather than
 * null until a value is set.
 */
using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Shared;

public sealed class BotsRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("bots_remote_data", typeof(BotsData[]))] public BotsData[]? BotsData = [];
}

/// <summary>The rivals that one tournament can field.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BotsData
{
    /// <summary>
    /// Serialized data finds members by these order numbers, so they must stay as they are.
    /// </summary>
    [MemoryPackOrder(0)] public string TournamentName { get; set; } = "";
    [MemoryPackOrder(1)] public BotsCategoryData[]? BotsCategoriesData { get; set; } = [];
}
