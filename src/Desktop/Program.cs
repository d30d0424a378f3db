using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.LocalServices;

Log.Written += Log.ToConsole;
try
{
    AssetCatalog.OpenPack();
    using var host = new GameHost(platform: new DesktopPlatform("Zarnock", new Vector2Int(1080, 2332)));
    WebCall.Handler = new LocalServer();
    GameStart.Run(host, new LocalServicesInstaller());
    host.Run();
    return 0;
}
catch (Exception e) when (e is PlatformException or InvalidDataException)
{
    Log.Error(e.Message);
    return 1;
}
