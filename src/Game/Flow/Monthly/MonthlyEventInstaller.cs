/*
 * Registers the calendar's settings, its services, two sources of quotes, an effect, a debug page
 * and the definition of its level mode. InstallBindings does nothing but fill the container; the
 * work starts when something asks the container for one of these types. Those services take each
 * other through constructor parameters or injected properties, so a new one that others depend on
 * needs its binding here.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Game.Flow;

/// <summary>Binds the calendar, which has a level for every day.</summary>
public sealed class MonthlyEventInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<MonthlyEventLevelsConfig>();
        Container.Bind<MonthlyEventLevelLoaderPathCreator>();
        Container.Bind<MonthlyRemoteLevelsLoader>();
        Container.Bind<MonthlyMonths>();
        Container.Bind<MonthlyLevelBundleProvider>();
        // Both classes stand behind the same interface. Their Order values are 10 for today's
        // quote and 30 for a missed one, and each gives null from FindQuote when it has nothing to
        // offer.
        Container.Bind<IQuoteElsewhere, QuoteOfTheDay>();
        Container.Bind<IQuoteElsewhere, QuoteOfAMissedDay>();
        Container.Bind<MonthlyDateTimeProvider>();
        Container.Bind<MonthlyEventAvailableProvider>();
        Container.Bind<MonthlyEventBundleCompletedProvider>();
        Container.Bind<MonthlyEventBundleLoaderProvider>();
        Container.Bind<MonthlyRemoteLevelsLoaderManager>();
        Container.Bind<MonthlyRemoteLoaderFactory>();
        Container.Bind<MonthlyEventCurrentBundleProvider>();
        Container.Bind<MonthlyCurrentBundleLoader>();
        Container.BindAll<MonthlyEventBundlesInitializer>();
        Container.BindAll<MonthlyEventAnalyticsProvider>();
        Container.Bind<EffectData>().From(MonthlyPictureEffect.Data);
        Container.BindDebugPage<MonthlyEventDebugGameController>();

        // The mode's parts are lambdas that receive the container, so installing the bindings
        // creates none of them. GamePanel is given only as a type.
        Container.Bind<LevelModeDefinition>().From(new LevelModeDefinition(ELevelMode.MonthlyEvent)
        {
            Info = static container => container.Create<MonthlyEventLevelModeInfo>(),
            Levels = static container => container.Create<MonthlyLevelConfigController>(),
            Start = static container => container.Create<MonthlyModeLevelStartController>(),
            GamePanel = typeof(MonthlyGamePanel),
            AutoPlay = static container => container.Create<MonthlyEventModeTestBehaviour>(),
        });
    }
}
