using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.App;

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
