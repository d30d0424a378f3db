/*
 * Makes the event category and its level mode known to the game. The book, its bundles and its
 * currency are bound first; two definitions then tell the game which parts serve the category and
 * the mode. The definitions hold factories, not objects, so a part is made when the game asks for
 * it and not during installation. A new part of the event belongs in one of the three Bind methods
 * if others have it injected, or in a definition if the game asks for it by category or mode.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The picture book whose levels are bought one by one, with what is found on the boards of other modes.</summary>
public sealed class ThematicForCurrencyInstaller : Installer
{
    public override void InstallBindings()
    {
        BindBook();
        BindBundles();
        BindCurrency();
        Container.BindPart(ScreenPlace.ResultProgress, ThematicForCurrencyResultWidget.Create);
        Container.BindDebugPage<ThematicForCurrencyDebugInitializer>();

        // Parts that other classes have injected, such as the event controller, are bound below
        // and fetched with Resolve, so that the definition works with what they use. Those named
        // nowhere else, such as the start behaviour, are built with Create. HasQuotes asks about
        // the price at each call, since the answer changes with the wallet.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.ThematicForCurrency)
        {
            Schedule = static container => container.Create<ThematicForCurrencyEventScheduleDataProvider>(),
            HasQuotes = static container => container.Resolve<IThematicForCurrencyLevelPurchasing>().IsLevelAvailableToPurchase(),
            Start = static container => container.Create<ThematicForCurrencyStartBehaviour>(),
            Finish = static container => container.Create<ThematicForCurrencyEventFinishBehaviour>(),
            Fixation = static container => container.Create<ThematicForCurrencyEventSettingsFixationController>(),
            Goal = static container => container.Resolve<ThematicForCurrencyEventController>(),
            Bundles = static container => container.Resolve<ThematicForCurrencyEventBundleLoaderProvider>(),
        });
        // The mode must be the one that the start controller, the gameplay initializer and the
        // event controller give to their base classes; otherwise the game would look for these
        // parts under another mode.
        Container.Bind<LevelModeDefinition>().From(new LevelModeDefinition(ELevelMode.ThematicForCurrencyEvent)
        {
            Info = static container => container.Create<ThematicForCurrencyLevelModeInfo>(),
            Levels = static container => container.Create<ThematicForCurrencyEventLevelConfigController>(),
            Start = static container => container.Create<ThematicForCurrencyEventModeStartLevelController>(),
            Defeat = static container => container.Create<ThematicForCurrencyDefeatLevelController>(),
            GamePanel = typeof(ThematicForCurrencyEventGamePanel),
            AutoPlay = static container => container.Create<ThematicForCurrencyModeTestBehaviour>(),
        });
    }

    void BindBook()
    {
        Container.BindSettings<ThematicForCurrencyEventRemoteConfig>();
        Container.Bind<ThematicForCurrencyRemoteDataProvider>();
        // The offer, the free gift and the settings provider take this controller by its class, so
        // binding its interfaces alone would not do.
        Container.BindAll<ThematicForCurrencyLifetimeController>();
        Container.BindAll<ThematicForCurrencyEventController>();
        Container.BindAll<ThematicForCurrencyRemoteEventLevelsLoader>();
        Container.Bind<ThematicForCurrencyEventLevelLoaderPathCreator>();
        // Bound with the level mode as its key, because other modes can have palette loaders under
        // the same interface.
        Container.Bind<IPellorPaletteLoader, VelkPaletteThematicForCurrencyEventVisualLoader>(ELevelMode.ThematicForCurrencyEvent);
    }

    void BindBundles()
    {
        Container.BindInterfaces<ThematicForCurrencyEventPreloadScheduleList>();
        Container.Bind<ThematicForCurrencyEventBundleLoaderProvider>();
        Container.BindAll<ThematicForCurrencyEventBundleLoaderController>();
        Container.Bind<ThematicForCurrencyEventExpiredEventsChecker>();
        Container.BindAll<ThematicForCurrencyEventModuleBundlePreLoadInit>();
        Container.Bind<IWaiter, ThematicForCurrencyEventModuleBundleWaiter>();
        // This cleaner and the next go into the constructor of the force finish process, which
        // can't be built without them.
        Container.Bind<ThematicForCurrencyEventDirectoryCleaner>();
        Container.Bind<ThematicForCurrencyEventLevelSaveCleaner>();
        Container.Bind<ThematicForCurrencyEventForceFinishProcess>();
    }

    void BindCurrency()
    {
        // The controllers of the free gift, the offer and the welcome pack all read their terms
        // through this provider, which keeps the parsed settings in the storage model.
        Container.Bind<ThematicForCurrencySettingsProvider>();
        Container.BindInterfaces<ThematicCurrencyDataProvider>();
        Container.BindInterfaces<ThematicForCurrencyDataMediator>();
        Container.BindAll<ThematicForCurrencyAnalyticsParameters>();
        Container.BindAll<ThematicForCurrencyFreeRewardController>();
        Container.BindAll<ThematicForCurrencyOfferController>();
        Container.Bind<ThematicForCurrencyOfferUxFlowController>();
        Container.Bind<ThematicForCurrencyWelcomePackController>();
        // Ties the reward type to the behaviour that applies it. Both the offer and the welcome
        // pack give their currency as this type, so they depend on this line.
        Container.BindReward<ThematicCurrencyRewardApplyBehaviour>(RewardType.ThematicCurrency);
    }
}
