using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.App;

/// <summary>
/// Kept for its name: screens are panels, which <c>UIManager</c> shows.
/// The screen of a module, which counts as loaded and shown only with it.
/// </summary>
public class ModuleUi<TModule> : DependedUi<TModule> where TModule : Module
{
    protected TModule Module => DependObject;

    protected override void OnInit()
    {
        base.OnInit();
        Subscribe(Module.LoadingAssets, isLoading =>
        {
            if (isLoading && !LoadingAssets.Value) LoadAssets();
        });
        Follow(Module);
        Module.Dependent = true;
    }

    protected override UIPanelData CreatePanelData() => new ModuleUiPanelData<TModule>(Module);

    protected override void OnUILoaded(bool result)
    {
        base.OnUILoaded(result);
        Module.OnAssetsLoaded(result);
    }

    protected override void OnUIShowed()
    {
        base.OnUIShowed();
        Module.OnShowed();
    }
}

public class ModuleUiWithArgs<TModule, TShowArgs> : ModuleUi<TModule> where TModule : ModuleWithArgs<TShowArgs> where TShowArgs : BaseModule.AbstractArgs
{
    protected TShowArgs? Args => Module.Args;

    protected override UIPanelData CreatePanelData() => new ModuleWithArgsUiPanelData<TModule, TShowArgs>(Module);
}
