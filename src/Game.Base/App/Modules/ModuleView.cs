using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>What a module shows besides its screen.</summary>
public abstract class ModuleViewBase : BaseModule
{
    protected sealed override Type BaseClass => typeof(ModuleViewBase);
}

/// <summary>Kept for its name: screens are panels, which <c>UIManager</c> shows.</summary>
public abstract class ModuleView<TModule> : ModuleViewBase where TModule : Module
{
    [Inject] public TModule Module { get; private set; } = null!;
}

public abstract class ModuleViewWithArgs<TModule, TShowArgs> : ModuleView<TModule> where TModule : ModuleWithArgs<TShowArgs> where TShowArgs : BaseModule.AbstractArgs
{
    protected TShowArgs? Args => Module.Args;
}
