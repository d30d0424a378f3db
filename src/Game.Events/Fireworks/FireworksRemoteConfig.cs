using Zarnock.Game.App;

namespace Zarnock.Game.Events.Fireworks;

public static class FireworksConstants
{
    public const string EventName = "Fireworks";
    public const int EventPanelPriority = 40;
}

public sealed class FireworksRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("fireworks_remote_data", typeof(FireworksRemoteData))]
    public FireworksRemoteData RemoteData = new();
}
