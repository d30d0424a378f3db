using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.App;

/// <summary>Work with modules that begins in the frame after it was created, so that its creator can still change it.</summary>
public abstract class Operation : AbstractCommand
{
    [Inject] protected UIManager UiManager { get; private set; } = null!;
    [Inject] protected UILoadingAwaiter LoadingAwaiter { get; private set; } = null!;

    protected sealed override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        await Wait.NextFrame(token);
        return await ExecuteCommand(token);
    }

    protected abstract Task<bool> ExecuteCommand(CancellationToken token);

    /// <summary>Takes the loading panel down as soon as it may go. A panel that was never up is no wait.</summary>
    protected Task HideLoadingPanel()
    {
        var done = new TaskCompletionSource();
        LoadingAwaiter.Wait(() =>
        {
            UiManager.HidePanel<LoadingPanel>();
            done.TrySetResult();
        });
        return done.Task;
    }
}

public abstract class ModuleOperation : Operation
{
    [Inject] protected ModulesLoader Loader { get; private set; } = null!;
    [Inject] protected ModulesContainer Container { get; private set; } = null!;

    public bool CanShow(string moduleName, BaseModule.AbstractArgs? args = null) => Loader.GetLoadModuleConfig(moduleName)?.IsCanShow(args) ?? false;

    /// <summary>Loads a module with all that it needs. Null when that fails.</summary>
    protected async Task<Module?> LoadModuleAsync(string moduleName, BaseModule.AbstractArgs? args, CancellationToken token)
    {
        if (Container.TryGetModule(moduleName) is null) await Loader.GetModuleLoader(moduleName).Execute(token);
        var module = Container.GetModule(moduleName);
        var done = new TaskCompletionSource<bool>();
        module.LoadAssets(args, (result, _) => done.TrySetResult(result));
        return await done.Task.WaitAsync(token) ? module : null;
    }
}

/// <summary>Shows a module, behind the loading panel until it is there.</summary>
public sealed class ShowModuleOperation(string moduleName, BaseModule.AbstractArgs? args) : ModuleOperation
{
    bool m_hidesLoading = true;

    /// <summary>Leaves the loading panel up for a <see cref="HideLoadingOperation"/> that comes later.</summary>
    public void DontHideLoading() => m_hidesLoading = false;

    protected override async Task<bool> ExecuteCommand(CancellationToken token)
    {
        var loading = LoadModuleAsync(moduleName, args, token);
        // For a module that is there at once, the panel would be called off before it was made.
        if (!loading.IsCompleted || !m_hidesLoading) UiManager.ShowPanel<LoadingPanel>();
        Module? module = null;
        try
        {
            module = await loading;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e, this);
        }
        // A module that can't be loaded must not leave the player before the loading panel.
        if (m_hidesLoading || module is null) await HideLoadingPanel();
        if (!EngineObject.Exists(module) || !CanShow(moduleName, args)) return false;
        module.Show();
        return true;
    }

    public sealed class Factory : Factory<string, BaseModule.AbstractArgs?, ShowModuleOperation>;
}

/// <summary>Takes down a loading panel that was left up.</summary>
public sealed class HideLoadingOperation : Operation
{
    protected override async Task<bool> ExecuteCommand(CancellationToken token)
    {
        await HideLoadingPanel();
        return true;
    }

    public sealed class Factory : Factory<HideLoadingOperation>;
}
