/*
 * Starts the game and turns its outcome into an exit code: 2 for a mistake in the options, 1 for a
 * failure, 0 otherwise. Options are settled first, then the lock on the saves is taken, and only
 * its holder opens the content and builds a host. Headless runs share this path, but have a manual
 * clock and no window.
 */
using System.Runtime.InteropServices;
using Zarnock.Desktop;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Save;
using Zarnock.LocalServices;

Terminal.Attach();
var options = Options.Parse(args);
if (options.Mistake is not null)
{
    Console.Error.WriteLine($"{options.Mistake} --help tells all of them.");
    return 2;
}
if (options.Answer is not null)
{
    Console.WriteLine(options.Answer);
    return 0;
}
// Must come before the lock, which would otherwise be sought for the wrong folder.
if (options.Saves is not null) Folders.Root = options.Saves;
DebugSettings.IsEnabled = options.IsDebug;

Log.Written += Log.ToConsole;
if (!SavesLock.TryTake(out var savesLock))
{
    // Waits up to three seconds for an answer. A headless run answers no calls, so a start that
    // meets one ends with 1.
    var isShown = !options.IsHeadless && SecondStart.CallRunningGame();
    var message = $"Zarnock is already running with the saves in \"{Folders.Persistent}\". For a second player, add --saves FOLDER.";
    if (isShown) Log.Info($"{message} Its window has come to the front.");
    else Log.Error(message);
    return isShown ? 0 : 1;
}
try
{
    GameStart.Prepare();
    // Opened before there is a window, so damaged content ends in the catch below.
    AssetCatalog.OpenPack();
    using var host = options.IsHeadless
        ? new GameHost(new ManualClock(TimeProvider.System.GetUtcNow(), TimeProvider.System.LocalTimeZone))
        : new GameHost(platform: new DesktopPlatform(
            "Zarnock", new Vector2Int(1080, 2332), Path.Combine(Folders.Persistent, "window"), Path.Combine(Folders.Content, "program", "icon.png")));
    // What the game logs from here on is for those who work on it.
    if (options is { IsHeadless: false, IsDebug: false })
    {
        Log.Written -= Log.ToConsole;
        Log.Written += Terminal.Tell;
    }

    // When the player logs out, closes the terminal or presses Ctrl+C, the game ends as by its window's button: everything is saved first.
    var mainThread = SynchronizationContext.Current!;
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
    using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Quit);
    void Quit(PosixSignalContext signal)
    {
        signal.Cancel = true;
        // Signals arrive on another thread, so quitting is posted to the main one.
        mainThread.Post(_ => host.Quit(), null);
    }

    using var secondStart = options.IsHeadless ? null : SecondStart.Answer(() => host.Post(host.Platform.Window.BringToFront));

    WebCall.Handler = new LocalServer();
    GameStart.Run(host, new LocalServicesInstaller());
    if (options.IsHeadless)
    {
        host.Run(GameStart.WhenOver);
        Log.Info($"At the menu after {Environment.CpuUsage.TotalTime.TotalSeconds:0.00} s of processor time.");
        host.Quit();
    }
    return host.Run() ? 0 : 1;
}
catch (Exception e) when (e is PlatformException or InvalidDataException or TimeoutException)
{
    Log.Error(e.Message);
    if (!options.IsHeadless) Terminal.TellFailure(e.Message);
    return 1;
}
finally
{
    // Runs after the host and the registrations are disposed, so no other start gets the saves
    // before then.
    savesLock?.Dispose();
}
