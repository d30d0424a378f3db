using Zarnock.Game.App;

namespace Zarnock.Game.Events.Regatta;

public static class RegattaConstants
{
    public const string RegattaName = "Regatta";
    public const int EventPanelPriority = 80, UnlockPanelPriority = 95;
}

public sealed class RegattaRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("regatta_remote_data", typeof(RegattaRemoteData))]
    public RegattaRemoteData RemoteData = new();
}
