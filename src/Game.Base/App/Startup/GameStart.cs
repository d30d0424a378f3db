using Halvane;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Save;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;

namespace Zarnock.Game.App;

/// <summary>Everything that happens before the first scene, in its order.</summary>
public static class GameStart
{
    static IEnumerable<StartHook> Hooks =>
    [
        new(StartStage.Earliest, MetaLogger.Reset),
        new(StartStage.Earliest, ProjectDebug.Reset),
        new(StartStage.Earliest, PellorOnlineUtils.Reset),
        new(StartStage.Earliest, static () => SaveUtils.SetStatusRecordingSavesToFile(true)),
        // From the beginning: a player who asks for help sends what the game has logged.
        new(StartStage.BeforeFirstScene, static () => LoggerWrapper.InitWithConfig(new())),
        new(StartStage.BeforeFirstScene, static () => ProjectContext.Installing += AddInstallers),
        new(StartStage.BeforeFirstScene, ReserveMemoryController.Initialize),
        new(StartStage.BeforeFirstScene, GameScenes.Define),
        new(StartStage.BeforeFirstScene, FieldMenu.Initialize),
    ];

    /// <summary>Begins, on another thread, with what needs neither a window nor a host. Nobody has to wait for it.</summary>
    public static void Prepare()
    {
        _ = Background.Run(SaveJson.Prepare);
        _ = Background.Run(BinaryRecords.Prepare);
        _ = Background.Run(RemoteConfigExtensions.Prepare);
    }

    /// <summary>Sets up the program and begins to load the game.</summary>
    /// <param name="services">Bind what stands for the services outside of the game.</param>
    public static void Run(GameHost host, params IInstaller[] services)
    {
        host.Start([.. HalvaneStart.Hooks, .. GlyphoraStart.Hooks, .. Hooks]);
        ProjectContext.Installing += context => context.Installers.AddRange(services);
        var container = ProjectContext.Start().Container;
        container.Resolve<SceneLoader>().Load(GameScenes.Start).Forget();
    }

    /// <summary>Ends when neither the splash nor the loading screen stands between the player and the game any more.</summary>
    public static async Task WhenOver() => await Wait.Until(static () => CoreLoader.IsOver);

    /// <summary>Puts the game's own installers before and between those that are there.</summary>
    internal static void AddInstallers(ProjectContext context)
    {
        context.Installers.InsertRange(0, [new CoreInstaller(), new CoreAddressablesInstaller()]);
        var parts = CoreLoaderConfigs.Load();
        Replace(context.AssetInstallers, [parts, LoaderConfigs.Load()]);
        Replace(context.InstallerTemplates, parts.GetActiveTemplateInstallers());

        static void Replace<T>(List<T> list, IEnumerable<T> added)
        {
            T[] sorted = [.. list.Concat(added).InOrder()];
            list.Clear();
            list.AddRange(sorted);
        }
    }
}
