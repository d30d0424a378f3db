/*
 * Registers the event with the game's container. The single bindings cover its services, such as
 * settings, ink, level generation, content, analytics and the debug page. Two definitions then
 * hook the event in: one for the event category, with factories for schedule, start and finish,
 * and one for the level mode, with its info, level data, start controller and game panel. The
 * bindings for play itself are in QuoteChoiceGameplayInstaller.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The event in which three reels choose the next saying: its theme, its length and its mood.</summary>
public sealed class QuoteChoiceEventInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<QuoteChoiceRemoteConfig>();
        Container.Bind<QuoteChoiceDataProvider>();
        Container.Bind<QuoteChoiceEventController>();
        Container.BindAll<QuoteChoiceLifetimeController>();
        // Other classes ask for the processor by its class, while its start and its tick come
        // through IPreLoadInit and IEverySecondTickable, so it has to be bound for both.
        Container.BindAll<QuoteChoiceInkRefillProcessor>();
        Container.Bind<IQuoteChoiceLevelGenerator, QuoteChoiceLevelGenerator>();
        Container.Bind<QuoteChoiceRemoveSavesProcessor>();

        Container.Bind<QuoteChoiceEventBundleProvider>();
        Container.Bind<QuoteChoiceLevelLoaderPathCreator>();
        Container.BindAll<QuoteChoiceRemoteEventLevelsLoader>();
        Container.BindAll<QuoteChoiceContentLoader>();
        Container.BindInterfaces<QuoteChoicePreloadContentProcessor>();

        Container.BindAll<QuoteChoiceAnalyticsEventParametersProvider>();
        Container.BindInterfaces<QuoteChoiceInterstitialCooldownProvider>();
        Container.BindInterfaces<QuoteChoiceNotifications>();
        Container.BindDebugPage<QuoteChoiceDebugGameController>();

        // These are factories, so nothing is built here. HasQuotes and Goal resolve the data
        // provider that is bound above, while the behaviours are not bound in this method and are
        // created instead.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.QuoteChoice)
        {
            WaitsForInvitation = true,
            Schedule = static container => container.Create<QuoteChoiceScheduleDataProvider>(),
            HasQuotes = static container => container.Resolve<QuoteChoiceDataProvider>().HasQuotes,
            Start = static container => container.Create<QuoteChoiceStartBehaviour>(),
            Finish = static container => container.Create<QuoteChoiceFinishBehaviour>(),
            Fixation = static container => container.Create<QuoteChoiceSettingsFixationController>(),
            Goal = static container => container.Resolve<QuoteChoiceDataProvider>(),
        });
        // GamePanel is given as a type, not as a factory; the panel's template connects it to the
        // gameplay installer.
        Container.Bind<LevelModeDefinition>().From(new LevelModeDefinition(ELevelMode.QuoteChoice)
        {
            Info = static container => container.Create<QuoteChoiceLevelModeInfo>(),
            Levels = static container => container.Create<QuoteChoiceLevelConfigController>(),
            Start = static container => container.Create<QuoteChoiceModeStartLevelController>(),
            GamePanel = typeof(QuoteChoiceEventGamePanel),
            AutoPlay = static container => container.Create<QuoteChoiceModeTestBehaviour>(),
        });
    }
}

sealed class QuoteChoiceInterstitialCooldownProvider(QuoteChoiceRemoteConfig config) : IInterstitialCooldownProvider
{
    /// <summary>
    /// If the settings or the list in them are missing, the result is an empty list, so callers get
    /// no null.
    /// </summary>
    public IReadOnlyList<InterstitialAdCooldownData> GetCooldowns() => config.InterstitialCooldownData?.InterstitialAdCooldownDataList ?? [];

    public IReadOnlyList<InLevelInterstitialAdCooldownData> GetInLevelCooldowns() =>
        config.InterstitialCooldownData?.InLevelInterstitialAdCooldownDataList ?? [];
}
