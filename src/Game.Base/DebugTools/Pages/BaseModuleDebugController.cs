/*
 * Gives modules a common way to publish a console page: Initialize creates it, injects its
 * dependencies and then adds it to OptionsService.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.DebugTools;

public interface IDebugGameController
{
    string DebugName { get; }

    void Initialize();
}

/// <summary>Makes a page and hands it to the debug console.</summary>
public abstract class BaseModuleDebugController<TPage>(Container container) : IDebugGameController where TPage : BaseModuleDebug, new()
{
    public virtual string DebugName => GetType().Name;

    protected TPage? ModuleDebug { get; set; }

    public virtual void Initialize()
    {
        var options = container.Resolve<OptionsService>();
        container.Inject(ModuleDebug = new());
        // Comes after the injection, so a listed page already has its dependencies. Each call adds
        // another page.
        options.AddContainer(ModuleDebug);
    }
}
