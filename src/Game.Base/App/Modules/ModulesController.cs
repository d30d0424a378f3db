using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>Shows and hides modules by their names.</summary>
public sealed class ModulesController(LoaderConfigs configs, ModulesContainer container, ModulesLoader loader, SignalBus signals,
    HideModuleOperation.Factory hides, ShowModuleOperation.Factory shows)
{
    readonly Dictionary<Module, IDisposable> m_subscriptions = [];
    readonly Hook<Module> m_added = new(), m_removed = new(), m_shown = new(), m_hidden = new();

    public event Action<Module> ModuleAddedEvent { add => m_added.Add(value); remove => m_added.Remove(value); }
    public event Action<Module> ModuleRemoveEvent { add => m_removed.Add(value); remove => m_removed.Remove(value); }
    public event Action<Module> OnModuleShowEvent { add => m_shown.Add(value); remove => m_shown.Remove(value); }
    public event Action<Module> OnModuleHideEvent { add => m_hidden.Add(value); remove => m_hidden.Remove(value); }

    public ModulesContainer Container => container;
    public ModulesLoader Loader => loader;
    public LoadingModuleConfig? MainModuleConfig => configs.MainModuleConfig;

    /// <summary>Whether there is such a module, and nothing speaks against showing it.</summary>
    public bool IsCanShow(string moduleName, BaseModule.AbstractArgs? args = null) => loader.GetLoadModuleConfig(moduleName)?.IsCanShow(args) ?? false;

    /// <summary>
    /// Begins to show a module in the next frame: until then the operation can still be told more. Null when the module may not be shown.
    /// </summary>
    public ShowModuleOperation? TryShowModule(string moduleName, BaseModule.AbstractArgs? args = null)
    {
        if (!IsCanShow(moduleName, args)) return null;
        var operation = shows.Create(moduleName, args);
        operation.Execute().Forget();
        signals.TryFire(new ShowModuleSignal(operation, moduleName));
        return operation;
    }

    public HideModuleOperation HideModule(string moduleName) => HideModule(container.GetModule(moduleName));

    /// <summary>Begins to hide a module in the next frame: until then the operation can be told what to show instead.</summary>
    public HideModuleOperation HideModule(Module module)
    {
        var operation = hides.Create(module);
        operation.Execute().Forget();
        signals.TryFire(new HideModuleSignal(operation, module.TypeName));
        return operation;
    }

    public void UnloadModule(Module module) => loader.TryUnloadModule(module);

    internal void AddModuleFromContainer(Container moduleContainer)
    {
        var modules = moduleContainer.ResolveAll<Module>();
        if (modules.Length > 1) Log.Error($"Found many modules for {moduleContainer.GetHashCode()} that: {string.Join<Module>(", ", modules)}");
        var module = modules[0];
        container.AddModuleFromContainer(moduleContainer, new(module, moduleContainer.TryResolve<ModuleViewBase>(), moduleContainer.TryResolve<DependedUiBase>()));
        m_subscriptions[module] = module.IsShowed.Skip(1).Subscribe(isShowed => (isShowed ? m_shown : m_hidden).Run(module));
        m_added.Run(module);
    }

    internal void RemoveModule(Container moduleContainer)
    {
        var module = container.GetModule(moduleContainer);
        m_removed.Run(module);
        if (m_subscriptions.Remove(module, out var subscription)) subscription.Dispose();
        container.RemoveContainer(moduleContainer);
    }
}

public sealed record ShowModuleSignal(ShowModuleOperation Operation, string ModuleName);
public sealed record HideModuleSignal(HideModuleOperation Operation, string ModuleName);
