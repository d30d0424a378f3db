/*
 * Turns a module's settings into a sequence of load commands and runs it. A valid template
 * reference wins, and the scenes are then ignored; otherwise there is one command for each scene,
 * in the order of the settings.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Loads the content of a module in the way that its settings say.</summary>
public sealed class LoadModuleByConfigCommand(LoadingModuleConfig config, bool onStart, LoadModuleSceneCommand.Factory scenes,
    LoadModuleTemplateCommand.Factory templates) : AbstractCommand
{
    protected override Task<bool> ExecuteInternal(CancellationToken token)
    {
        var sequence = new SequenceCommand();
        // Being skipped at the start is no failure, hence true.
        if (onStart && !config.LoadOnStart) return Task.FromResult(true);
        if (config.IsAssetRefValid) sequence.Add(templates.Create(config.ModuleRef));
        else foreach (var scene in config.Scenes) sequence.Add(scenes.Create(scene));
        return sequence.Execute(token);
    }

    public sealed class Factory : Factory<LoadingModuleConfig, bool, LoadModuleByConfigCommand>;
}
