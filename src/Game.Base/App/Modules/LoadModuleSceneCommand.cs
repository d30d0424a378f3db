/*
 * Loads one scene and, in the callback given to the loader, binds the module parts below the
 * scene's roots in its container.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Loads a scene of a module.</summary>
public sealed class LoadModuleSceneCommand(SceneLoadingSettings settings, SceneLoader loader) : AbstractCommand
{
    protected override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        // Cancelling ends only this wait: the loader itself isn't given the token.
        await loader.Load(settings.Name, settings.IsAdditive, static container => ModuleBindings.Install(container, container.Resolve<Context>().Roots)).WaitAsync(token);
        return true;
    }

    public sealed class Factory : Factory<SceneLoadingSettings, LoadModuleSceneCommand>;
}
