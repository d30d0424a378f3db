using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

public sealed class ReviveRemoteConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("new_revive_remote_data", typeof(ReviveRemoteData))]
    public ReviveRemoteData ReviveRemoteData { get; set; } = new();
}
