/*
 * Gives operations on modules a check whether one may be shown, and a load that can be awaited,
 * built on the callback of BaseModule.LoadAssets.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

public abstract class ModuleOperation : Operation
{
    [Inject] protected ModulesLoader Loader { get; private set; } = null!;
    /// <summary>
    /// The list of loaded modules, not the container that injects.
    /// </summary>
    [Inject] protected ModulesContainer Container { get; private set; } = null!;

    /// <summary>
    /// A name without settings may not be shown.
    /// </summary>
    public bool CanShow(string moduleName, BaseModule.AbstractArgs? args = null) => Loader.GetLoadModuleConfig(moduleName)?.IsCanShow(args) ?? false;

    /// <summary>Loads a module with all that it needs. Null when that fails.</summary>
    protected async Task<Module?> LoadModuleAsync(string moduleName, BaseModule.AbstractArgs? args, CancellationToken token)
    {
        if (Container.TryGetModule(moduleName) is null) await Loader.GetModuleLoader(moduleName).Execute(token);
        var module = Container.GetModule(moduleName);
        var done = new TaskCompletionSource<bool>();
        // The module keeps this callback after calling it, so a later load result could reach it
        // again; TrySetResult ignores that.
        module.LoadAssets(args, (result, _) => done.TrySetResult(result));
        return await done.Task.WaitAsync(token) ? module : null;
    }
}
