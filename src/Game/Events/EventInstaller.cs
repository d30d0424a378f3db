using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events;

/// <summary>What all timed events share. Each kind binds its definition in an installer of its own.</summary>
public sealed class EventInstaller : Installer
{
    public override void InstallBindings()
    {
        BindSettings();
        BindLife();
        BindSchedules();
        BindCategories();
        BindContent();
        BindStyles();
        BindScreens();
        DeclareSignals();
    }

    void BindSettings()
    {
        Container.BindSettings<EventScheduleRemoteConfig>();
        Container.BindSettings<EventFirstStreamRemoteConfig>();
        Container.BindSettings<EventAdaptiveRewardConfig>();
        Container.BindSettings<EventSettingsConfig>();
        Container.BindSettings<EventResourcesConfigContainer>();
        Container.BindSettings<EventVisualConfigContainer>();
        Container.BindSettings<RewardEventConfig>();
        Container.BindSettings<EventPictureConfig>();
        Container.BindSettings<EventsReskinConfig>();
        Container.BindSettings<CollectionPictureConfig>();
        Container.BindSettings<CollectionPictureVisualConfig>();
        Container.BindSettings<RemoteCollectionConfig>();
    }

    void BindLife()
    {
        Container.Bind<EventCategories>();
        Container.Bind<EventsModuleDataProvider>();
        Container.BindAll<EventModule>();
        Container.BindAll<EventModulePostLoadInit>();
        Container.Bind<IWaiter, EventModuleWaiter>();
        Container.Bind<EventModuleMigrationService>();
        Container.BindAll<PopupStackController>();
        Container.BindAll<EventStartProcessor>();
        Container.BindAll<EventFinishProcessor>();
        Container.BindAll<EventFarewells>();
        Container.BindInterfaces<Midnight>();
        Container.Bind<EventPanelShowProcessor>();
        Container.Bind<IQuoteElsewhere, EventQuotes>();
        Container.Bind<EventCurrencyProcessor>();
        Container.BindAll<EventSettingFixation>();
        Container.Bind<RestartableEventDataProvider>();
        Container.Bind<RewardEventController>();
        Container.Bind<CollectionController>();
        Container.Bind<EventVisualController>();
        Container.Bind<EventAnalyticsProvider>();
        Container.BindInterfaces<EventDefaultParametersProvider>();

        Container.BindAll<EventCurrencyController>();
        Container.Bind<RegularEventCurrencyGenerator>();
        Container.Bind<IEventCurrencyCount, DefaultEventCurrencyCount>();
    }

    void BindSchedules()
    {
        Container.Bind<IEventModuleAvailableProvider, EventModuleAvailableProvider>();
        Container.Bind<EventsDateTimeValidator>();
        Container.Bind<EventScheduleDataProviderFactory>();
        Container.Bind<IEventScheduleDataProvider, EventScheduleDataListProvider>();
        Container.Bind<IFirstUserEventController, FirstUserEventController>();
        Container.BindInterfaces<EventFirstStreamModule>();
        Container.Bind<EventFirstStreamDataProvider>();
        Container.Bind<FirstStreamEventUnlockProgressProvider>();
        Container.BindAll<EventFirstStreamAnalytics>();
    }

    void BindCategories()
    {
        // Such events are held no more, but old saves have them.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Special)
        {
            HasTokens = true,
            Finish = static container => container.Create<SpecialEventFinishBehaviour>(),
            Screens = new Dictionary<EEventResourcesType, ITemplate>
            {
                [EEventResourcesType.EventCurrency] = new CellEventCurrencyTemplate(),
                [EEventResourcesType.EventResultWidget] = new SpecialResultProgressCurrencyTargetTemplate(),
            },
        });
    }

    void BindContent()
    {
        Container.Bind<IEventBundleLoaderCore, EventBundleLoaderCore>();
        Container.Bind<BundleLoaderMigration>();
        Container.Bind<IWaiter, BundleLoaderWaiter>();
        Container.Bind<EventBundleLocalRecorder>();
        Container.BindInterfaces<EventCollectionInitialization>();
        Container.BindInterfaces<EventLocalizationInitialization>();
        Container.BindInterfaces<EventSettingsInitialization>();
        Container.BindInterfaces<EventDefinitionInitialization>();
        Container.Bind<IEventPictureLoaderCore, EventPictureLoaderCore>();
        Container.Bind<RegularEventImageController>();
    }

    void BindStyles()
    {
        Container.BindInterfaces<EventsReskinModule>();
        Container.Bind<IWaiter, ReskinEventsWaiter>();
        Container.Bind<EventsReskinProvider>();
        Container.Bind<EventsReskinFilesProvider>();
        Container.Bind<EventsReskinFactory>();
        Container.Bind<EventsReskinLocalizationCreator>();
        Container.Bind<EventsReskinStyleCreator>();
        Container.Bind<EventTokenNameProvider>();
    }

    void BindScreens()
    {
        Container.Bind<EventEnterButtonFactory>();
        Container.Bind<IEventEnterButtonSpawnController, ActiveEventEnterButtonSpawnController>();
        Container.Bind<IEventEnterButtonSpawnController, FirstStreamEventEnterButtonSpawnController>();
        Container.Bind<FirstStreamUnlock>();
        Container.BindDebugPage<EventModuleDebugController>();
    }

    void DeclareSignals()
    {
        Container.Signals.Declare<EventStartedSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventIsWaitingSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventAnnouncedSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventFinishedSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventPanelShowedSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventPanelClosedSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventUpdatedSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventScheduleUpdatedSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventCurrencyGeneratedSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventCurrencyCollectedSignal>(SignalRule.Optional);
        Container.Signals.Declare<EventCurrencyResultAwaiter>(SignalRule.Optional);
        Container.Signals.Declare<EventStyleHasBeenLoadedSignal>(SignalRule.Optional);
    }
}
