/*
 * Binds the remote field "achievements_remote_data" to a typed object that holds the list of
 * achievement configs; the object and its list may both be null.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Leagues;

public sealed class AchievementsRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("achievements_remote_data", typeof(AchievementsRemoteData))] public AchievementsRemoteData? AchievementsRemoteData;
}

public sealed class AchievementsRemoteData
{
    /// <summary>In the order in which they are listed.</summary>
    public AchievementConfig[]? AchievementConfigs { get; set; }
}
