using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>What only some of the players see.</summary>
[Unfinished("all but the glare of buttons")]
public sealed class RemoteABGroupConfig : RemoteConfig
{
    [field: RemoteBoolField("enable_buttons_glare")]
    public bool ButtonsGlareEnabled { get; internal set; }
}
