using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;

Log.Written += Log.ToConsole;
try
{
    using var host = new GameHost(platform: new DesktopPlatform("Zarnock", new Vector2Int(1080, 2332)));
    host.Run();
    return 0;
}
catch (PlatformException e)
{
    Log.Error(e.Message);
    return 1;
}
