using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>The parts of one module that is loaded.</summary>
public sealed record ModuleRecord(Module Module, ModuleViewBase? View, DependedUiBase? Ui);

/// <summary>All modules that are loaded, in the order in which they came.</summary>
public sealed class ModulesContainer
{
    readonly List<(Container Container, ModuleRecord Record)> m_records = [];

    public int ModuleContainersCount => m_records.Count;

    public void AddModuleFromContainer(Container container, ModuleRecord record)
    {
        if (TryGetContainer(record.Module.TypeName) is not null)
            throw new InvalidOperationException($"A module called \"{record.Module.TypeName}\" is already loaded.");
        m_records.Add((container, record));
    }

    public void RemoveContainer(Container container) => m_records.RemoveAll(r => r.Container == container);

    public ModuleRecord? TryGetContainer(string name) => m_records.Find(r => r.Record.Module.TypeName == name).Record;
    public Module? TryGetModule(string name) => TryGetContainer(name)?.Module;

    /// <exception cref="KeyNotFoundException">No such module is loaded.</exception>
    public ModuleRecord GetContainer(string name) => TryGetContainer(name) ?? throw NotFound<ModuleRecord>(name);
    public Module GetModule(string name) => TryGetModule(name) ?? throw NotFound<Module>(name);
    public Module GetModule(Container container) => m_records.Find(r => r.Container == container).Record?.Module ?? throw NotFound<Module>(container);

    /// <summary>The first that is shown.</summary>
    public Module? GetActiveModule() => m_records.Find(r => r.Record.Module.IsShowed.Value).Record?.Module;

    /// <summary>Those that are of a class or have an interface.</summary>
    public IEnumerable<T> GetModulesRealisation<T>() => m_records.Select(r => r.Record.Module).OfType<T>();

    static KeyNotFoundException NotFound<T>(object key) => new($"{typeof(T).FullName} '{key}' not found");
}
