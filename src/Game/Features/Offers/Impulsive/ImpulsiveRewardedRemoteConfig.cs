/*
 * Holds the remote rules for impulsive offers; the initial ones have IsEnabled false, so they make
 * no offers.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Offers;

public sealed class ImpulsiveRewardedRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("impulsive_rw_remote_data", typeof(ImpulsiveRewardedRemoteData))] public ImpulsiveRewardedRemoteData RemoteData = new();
    [RemoteStringFieldGrowthbook("impulsive_rw_config_name")] public string ImpulsiveRewardedConfigName = "";
}
