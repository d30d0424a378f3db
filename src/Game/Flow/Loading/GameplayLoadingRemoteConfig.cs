using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

public sealed class GameplayLoadingRemoteConfig : RemoteConfig
{
    /// <summary>The terms of what the player reads meanwhile, one after another.</summary>
    public List<string> SubTextList { get; set; } = ["loading.pencils"];
}
