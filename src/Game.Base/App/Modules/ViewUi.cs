namespace Zarnock.Game.App;

/// <summary>Kept for its name: screens are panels, which <c>UIManager</c> shows. The screen of a view. The module does not wait for it.</summary>
public class ViewUi<TView, TModule> : DependedUi<TView> where TView : ModuleView<TModule> where TModule : Module
{
    protected TView View => DependObject;
    protected TModule Module => View.Module;

    protected override void OnInit()
    {
        base.OnInit();
        Follow(Module);
    }
}

public class ViewUiWithArgs<TView, TModule, TShowArgs> : ViewUi<TView, TModule>
    where TView : ModuleView<TModule> where TModule : ModuleWithArgs<TShowArgs> where TShowArgs : BaseModule.AbstractArgs
{
    protected TShowArgs? Args => Module.Args;
}
