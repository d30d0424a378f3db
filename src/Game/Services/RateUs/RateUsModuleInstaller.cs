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

public sealed class RateUsModuleDebug(IRateUsModule module, RateUsDataModel model)
{
    const string Group = "Rate Us";

    [Category(Group), DisplayName("Use Debug")] public bool UseDebug { get => Values.UseDebugValues; set => Keep(() => Values.UseDebugValues = value); }
    [Category(Group)] public int DebugLevelToShow { get => Values.DebugLevelToShow; set => Keep(() => Values.DebugLevelToShow = value); }
    [Category(Group)] public int RatingThanksAction { get => Values.RatingForThanksAction; set => Keep(() => Values.RatingForThanksAction = value); }
    [Category(Group)] public int RatingNativeAction { get => Values.RatingForOpenNativeAction; set => Keep(() => Values.RatingForOpenNativeAction = value); }

    RateUsDebugData Values => model.Data.RateUsDebugData;

    [Category(Group), DisplayName("Show Rate Us"), Sort(0)]
    public void ShowRateUs() => module.ShowRateUs();

    void Keep(Action change)
    {
        change();
        model.Save();
    }
}

/// <summary>Has the store ask, as after a level.</summary>
public sealed class StoreReviewDebug(ModulesController modulesController) : ModuleDebugShow(modulesController)
{
    [Category(DebugCategory)] public void ShowStoreReview() => ModulesController.TryShowModule(nameof(RateUsModule));
}
