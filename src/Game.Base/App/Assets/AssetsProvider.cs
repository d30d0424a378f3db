using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>The assets that came with the game, for those who know them by name or id.</summary>
public sealed class AssetsProvider
{
    /// <summary>Marks what must be at hand before the game begins.</summary>
    public const string PRELOAD_LABEL = "Preload";

    public event Action? PreloadCompleted;

    /// <summary>Has everything with the label at hand. What can't be had is reported when somebody wants it.</summary>
    public async Task PreloadAssets()
    {
        try
        {
            await AssetCatalog.DownloadAsync(PRELOAD_LABEL);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
        PreloadCompleted?.Invoke();
    }

    public AssetHandle<T> LoadByGuid<T>(string guid) where T : class => AssetCatalog.Load<T>(guid);
    public AssetHandle<T> LoadByName<T>(string name) where T : class => AssetCatalog.Load<T>(name);
}

sealed class CoreAddressablesInstaller : Installer
{
    public override void InstallBindings() => Container.Bind<AssetsProvider>();
}
