/*
 * Binds the flag client, its settings and the steps that load and apply the flags. Two switches,
 * the debug mode and EnableDebug in GrowthbookConfig, decide between the plain steps and their
 * debug versions. CustomGrowthbookInstaller runs these bindings first and then puts its own on
 * top.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Binds the feature flags, with the attributes that any game has.</summary>
class GrowthbookInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<GrowthbookConfig>();
        Container.BindAll<FeatureClient>();
        Container.Bind<GrowthbookCache>();
        Container.Bind<IGrowthbookAttributesProvider, GrowthbookAttributesProvider>();
        Container.Bind<IRemoteConfigsMapper, GrowthbookRemoteConfigsMapper>();
        // GrowthbookHistoryIniter stops listening after the first group, and this installer alone
        // doesn't bind it, so the signal can be fired with nobody there.
        Container.Signals.Declare<GrowthbookGroupAssignedSignal>(SignalRule.Optional);
        Container.Bind<GrowthbookDeserializer>();
        Container.Bind<GrowthbookErrorLogger>();
        Container.Bind<GrowthbookFeaturesProvider>();
        Container.Bind<GrowthbookDataMigration>();

        if (DebugSettings.IsEnabled && GameSettings.Get<GrowthbookConfig>().EnableDebug) BindSteps<GrowthbookWaiterDebug, GrowthbookLoaderDebug, GrowthbookIniterDebug>();
        else BindSteps<GrowthbookWaiter, GrowthbookLoader, GrowthbookIniter>();
        // The mapper asks for IFeatureClient and so evaluates through the decorator, while
        // GrowthbookIniter asks for FeatureClient by its class.
        if (DebugSettings.IsEnabled) Container.Decorate<IFeatureClient, GrowthbookABTestDecorator>();
        Container.BindDebugPanel<GrowthbookDebugPanel>();
        Container.BindDebugPanel<ABDebugTools>();
    }

    /// <summary>
    /// Loader and initer are bound under their base types, so classes that inject GrowthbookIniter
    /// get the debug version without knowing of it.
    /// </summary>
    void BindSteps<TWaiter, TLoader, TIniter>() where TWaiter : GrowthbookWaiter where TLoader : GrowthbookLoader where TIniter : GrowthbookIniter
    {
        Container.Bind<IWaiter, TWaiter>();
        Container.Bind<GrowthbookLoader, TLoader>();
        Container.Bind<GrowthbookIniter, TIniter>();
    }
}

/// <summary>Adds what this game knows of its player, and the history of his groups.</summary>
sealed class CustomGrowthbookInstaller : GrowthbookInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        // Must follow the base call, which makes the binding that is replaced here.
        Container.Rebind<IGrowthbookAttributesProvider, CustomAttributesProvider>();
        Container.BindAll<GrowthbookHistoryIniter>();
    }
}
