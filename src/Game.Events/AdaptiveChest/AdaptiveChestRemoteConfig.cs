/*
 * Holds the remote switch that turns the adaptive chest on.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Events.AdaptiveChest;

public sealed class AdaptiveChestRemoteConfig : RemoteConfig
{
    [RemoteBoolFieldGrowthbook("adaptive_chest_enabled")] public bool AdaptiveChestEnabled;
}
