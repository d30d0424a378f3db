/*
 * Loads a module's template and has the container instantiate it through a wrapper. The wrapper
 * adds a context and an installer to the node of the new module, and the installer binds the
 * module's parts in that tree.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

/// <summary>Makes a module from its template, with a container of its own.</summary>
public sealed class LoadModuleTemplateCommand(ModuleAssetReference reference, Container container) : AbstractCommand
{
    protected override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        try
        {
            container.Instantiate(new TemplateWithContext(await reference.TryLoad(token)));
            return true;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // A failed load is logged and becomes false, while cancellation passes through to the
            // caller as an exception.
            Log.Write(new(LogSeverity.Error, $"The module \"{reference}\" can't be loaded: {e.Message}", e));
            return false;
        }
    }

    sealed class TemplateWithContext(ITemplate<Module> template) : ITemplate
    {
        public Type ComponentType => template.ComponentType;

        public Component Create()
        {
            var module = template.Create();
            // Both are added before the module is handed back, so whoever called Create gets it
            // with its installer in place.
            module.Node.Add(new ObjectContext());
            module.Node.Add(new TemplateModuleInstaller());
            return module;
        }
    }

    public sealed class Factory : Factory<ModuleAssetReference, LoadModuleTemplateCommand>;
}
