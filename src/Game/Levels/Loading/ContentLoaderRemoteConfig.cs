/*
 * Holds how many seconds a download of level content may take.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

public sealed class ContentLoaderRemoteConfig : RemoteConfig
{
    /// <summary>In seconds.</summary>
    [RemoteIntFieldGrowthbook("levels_loader_timeout")] public int LoaderTimeout = 30;
}
