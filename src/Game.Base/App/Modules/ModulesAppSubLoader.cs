/*
 * Runs the modules' share of the start as one command: it preloads assets, loads the modules meant
 * for the start, waits until they are ready and begins to show the main one. Progress moves in
 * fixed steps between these.
 */
using R3;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>Loads what belongs to the start, and shows the module that the game opens with.</summary>
sealed class ModulesAppSubLoader(ModulesController modules, AssetsProvider assets) : IAppSubLoader
{
    readonly ReactiveProperty<float> m_loadingProgress = new(0);

    public int Order => int.MaxValue;
    public ReadOnlyReactiveProperty<float> LoadingProgress => m_loadingProgress;

    public AbstractCommand GetLoader() => new TaskCommand(Load) { OverrideName = GetType().FullName! };

    async Task<bool> Load(CancellationToken token)
    {
        m_loadingProgress.Value = 0.45f;
        await assets.PreloadAssets();
        m_loadingProgress.Value = 0.75f;
        await modules.Loader.GetModulesLoader(onStart: true).Execute(token);
        // The copy lets modules come and go during the waits without breaking the loop.
        foreach (var waiter in modules.Container.GetModulesRealisation<IModuleLoadingWaiter>().ToArray())
            await Wait.Until(() => !waiter.NeedWaitLoadingScreen(), token);
        m_loadingProgress.Value = 0.95f;
        if (modules.MainModuleConfig is { } main) modules.TryShowModule(main.Name);
        // Showing only begins in the next frame, so that frame is let by before progress reaches
        // 1.
        await Wait.NextFrame(token);
        m_loadingProgress.Value = 1;
        return true;
    }
}
