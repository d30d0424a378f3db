using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The leagues, in which the player meets new rivals each week; with the combos that multiply their points, and their achievements.</summary>
public sealed class WeeklyTournamentInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Create<ComboModuleInstaller>().InstallBindings();
        Container.Create<AchievementsInstaller>().InstallBindings();
        Container.BindSettings<WeeklyTournamentRemoteConfig>();
        Container.Bind<WeeklyTournamentCacheSettingsController>();
        Container.Bind<WeeklyTournamentProvider>();
        Container.Bind<WeeklyTournamentAnalytics>();
        Container.Bind<WeeklyTournamentBotsController>();
        Container.Bind<WeeklyTournamentFactory>();
        Container.BindAll<WeeklyTournamentProcessor>();
        Container.BindAll<WeeklyTournamentModule>();
        Container.BindPart(ScreenPlace.ResultProgress, WeeklyTournamentResultProgressWidget.Create);
        Container.BindPart(ScreenPlace.Menu, WeeklyTournamentOpenWidget.Create);
        Container.BindPart(ScreenPlace.Level, WeeklyTournamentCounterWidget.Create);
        Container.BindPart(ScreenPlace.AtStake, WeeklyTournamentFailCurrencyContainer.Create);
        Container.Bind<ILevelSaveListener>().From(static container => container.Resolve<WeeklyTournamentModel>());
        Container.BindDebugPage<WeeklyTournamentDebugInitializer>();

        // After what is reached only once, and now and then instead of the usual figures.
        Container.Bind<AbstractFinisherConfig>().From(static container =>
            new DefaultFinisherConfig(container, [new(new FinisherWeeklyTournamentNewPlaceItemConfig { Id = "weekly_place", Icon = "arrow-up" })])
            {
                Priority = 1,
            });
    }
}
