using System.Runtime.InteropServices;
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
    // When the player logs out or presses Ctrl+C, the game ends as by its window's button: everything is saved first.
    var mainThread = SynchronizationContext.Current!;
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
    void Quit(PosixSignalContext signal)
    {
        signal.Cancel = true;
        mainThread.Post(_ => host.Quit(), null);
    }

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
