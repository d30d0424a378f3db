using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

/// <summary>Brings the content of modules and takes it away again.</summary>
public sealed class ModulesLoader(LoaderConfigs configs, LoadModuleByConfigCommand.Factory loads)
{
    /// <summary>Loads all modules, or only those that belong to the start.</summary>
    public AbstractCommand GetModulesLoader(bool onStart)
    {
        var sequence = new SequenceCommand();
        foreach (var config in configs.Configs) sequence.Add(loads.Create(config, onStart));
        return sequence;
    }

    public AbstractCommand GetModuleLoader(string moduleName) =>
        loads.Create(GetLoadModuleConfig(moduleName) ?? throw new KeyNotFoundException($"No module is called \"{moduleName}\"."), false);

    public LoadingModuleConfig? GetLoadModuleConfig(string moduleName) => configs.Configs.SingleOrDefault(config => config.Name == moduleName);

    /// <summary>Gives up a hidden module's content, if its settings say so.</summary>
    public void TryUnloadModule(Module module)
    {
        if (GetLoadModuleConfig(module.TypeName) is { } config && config.LoadMode.HasFlag(LoadingModuleConfig.Mode.UnloadOnHide)) UnloadModule(module, config);
    }

    static void UnloadModule(Module module, LoadingModuleConfig config)
    {
        if (config.IsAssetRefValid)
        {
            // Not at the end of the frame: who shows it again in this one would get what is about to end.
            module.Context.Node.DestroyNow();
            config.ModuleRef.ReleaseAsset();
        }
        foreach (var scene in config.Scenes) Scene.Find(scene.Name)?.Unload();
    }
}
