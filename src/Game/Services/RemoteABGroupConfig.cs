using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>What only some of the players see.</summary>
public sealed class RemoteABGroupConfig : RemoteConfig
{
    [field: RemoteBoolFieldGrowthbook("enable_buttons_glare")]
    public bool ButtonsGlareEnabled { get; internal set; }
}
