/*
 * Brings a module to the panel that is its screen. ModuleUi makes the data around its module each
 * time it shows the panel, and the panel classes here read the module and its arguments back from
 * that data with their own types.
 */
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.App;

/// <summary>What a module's screen is shown with: the module.</summary>
public class ModuleUiPanelData(Module module) : UIPanelData
{
    public Module ModuleBase { get; } = module;
}

public class ModuleUiPanelData<TModule>(TModule module) : ModuleUiPanelData(module) where TModule : Module
{
    /// <summary>
    /// The same object as ModuleBase, but typed, so that panels need no cast.
    /// </summary>
    public TModule Module { get; } = module;
}

public class ModuleWithArgsUiPanelData<TModule, TModuleArgs>(TModule module) : ModuleUiPanelData<TModule>(module)
    where TModule : ModuleWithArgs<TModuleArgs> where TModuleArgs : BaseModule.AbstractArgs
{
    /// <summary>Null once the module is hidden.</summary>
    public TModuleArgs? Args => Module.Args;
}

/// <summary>A panel that is the screen of a module.</summary>
public abstract class ModuleUiPanel<TUiPanelData, TModule> : UiPanel<TUiPanelData> where TUiPanelData : ModuleUiPanelData<TModule> where TModule : Module
{
    /// <summary>
    /// Needs Data to be set: it throws while that is null.
    /// </summary>
    protected TModule Module => Data!.Module;
}

public abstract class ModuleUiPanel<TModule> : ModuleUiPanel<ModuleUiPanelData<TModule>, TModule> where TModule : Module;

public abstract class UiPanelWithArgs<TModule, TModuleArgs> : ModuleUiPanel<ModuleWithArgsUiPanelData<TModule, TModuleArgs>, TModule>
    where TModule : ModuleWithArgs<TModuleArgs> where TModuleArgs : BaseModule.AbstractArgs
{
    /// <summary>
    /// Read from the module at each call and not kept: the module drops its arguments when it
    /// hides, so a panel that outlasts it gets null.
    /// </summary>
    protected TModuleArgs? Args => Data!.Args;
}
