/*
 * Registers the rating prompt with the container: its two settings, the classes that decide and
 * carry out what it does, its element among the win panels, and two debug panels. One of these
 * panels drives the prompt directly, the other goes through the modules controller.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

public sealed class RateUsModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<RateUsRemoteConfig>();
        Container.BindSettings<RateUsConfig>();
        Container.Bind<RateUsAnalyticsProvider>();
        Container.Bind<RateUsActions>();
        Container.Bind<RateUsShowProcessor>();
        Container.BindInterfaces<InGameRateUsModule>();
        Container.BindInterfaces<ShowRateUsWinPanelElement>();
        Container.BindDebugPanel<RateUsModuleDebug>();
        Container.BindDebugPanel<StoreReviewDebug>();
    }
}

/// <summary>Has the store ask, as after a level.</summary>
public sealed class StoreReviewDebug(ModulesController modulesController) : ModuleDebugShow(modulesController)
{
    /// <summary>
    /// The controller is given the module's class name as a string; nameof makes it follow a
    /// rename.
    /// </summary>
    [Category(DebugCategory)] public void ShowStoreReview() => ModulesController.TryShowModule(nameof(RateUsModule));
}
