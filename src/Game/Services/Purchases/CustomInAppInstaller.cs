/*
 * Adds the game's product settings, purchase processors, waiter, signals and debug page to what
 * InAppInstaller binds, and chooses the game's own manager and presenter in BindManager.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

public sealed class CustomInAppInstaller : InAppInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.BindSettings<InAppProductsConfig>();
        Container.Bind<InAppProductsProvider>();
        Container.Bind<CustomNonConsumablePurchaseProcessor>();
        Container.Bind<CustomInAppNoAdsPurchaseProcessor>();
        Container.Bind<CustomInAppProductPurchaseProcessor>();
        Container.Bind<IWaiter, CustomInAppWaiter>();
        Container.Signals.Declare<ProductPurchasedSignal>(SignalRule.Optional);
        Container.Signals.Declare<ProductPurchaseEndedSignal>(SignalRule.Optional);
        Container.Signals.Declare<InAppPurchaseStatusChangedSignal>(SignalRule.Optional);
        Container.BindDebugPage<InAppDebugGameController>();
    }

    /// <summary>
    /// The base version is not called, so whatever it binds has to be bound here as well. The
    /// manager is registered under its base class and two interfaces, so others ask for it by one
    /// of those.
    /// </summary>
    protected override void BindManager()
    {
        Container.Bind(typeof(CustomInAppManager), [typeof(InAppManager), typeof(IInAppDebug), typeof(ILateDisposable)]);
        Container.Bind<InAppUIPresenter, CustomInAppUIPresenter>();
    }
}
