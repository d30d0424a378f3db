using Zarnock.Game.App;

namespace Zarnock.Game.DebugTools;

/// <summary>The base for a page whose actions show and hide a module.</summary>
public abstract class ModuleDebugShow(ModulesController modulesController)
{
    protected const string DebugCategory = "Modules";

    protected ModulesController ModulesController => modulesController;
}
