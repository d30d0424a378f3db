/*
 * Fits bought levels into the game's level modes: where such a level is loaded from, and how it is
 * started, won, lost and restarted. Most types here just hand the level mode or the book
 * controller to a shared base class, which does the work. The defeat controller adds a rule of its
 * own: a restart has to be affordable before it is tried, and is paid for after the base has
 * reported that it took place. The installer at the end binds the parts of the gameplay under the
 * base types by which shared code asks for them.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.ThematicForCurrency;

// What the game needs to know in order to play the levels that are bought.

public sealed class ThematicForCurrencyRemoteEventLevelsLoader(
    SignalBus signals, LevelsLoaderController loader, ThematicForCurrencyEventController books, ThematicForCurrencyEventLevelLoaderPathCreator paths)
    : BaseBookLevelsLoader(signals, loader, books, paths);

public sealed class ThematicForCurrencyEventLevelLoaderPathCreator(
    ThematicForCurrencyEventRemoteConfig config, ThematicForCurrencyEventController books, LocalizationStorageModel localization)
    : BaseBookLevelLoaderPathCreator("ThematicForCurrency", "thematic_for_currency", books, localization)
{
    /// <summary>
    /// Read from the config at each call and not kept, so an address that comes with a later remote
    /// config is used by the same instance.
    /// </summary>
    protected override string RemoteFolder => config.LevelsLoaderUrl;
    protected override string Format => config.LevelFormat;
}

public sealed class ThematicForCurrencyLevelModeInfo(ThematicForCurrencyEventController books) : BaseBookLevelModeInfo(books, "candy_event");

public sealed class ThematicForCurrencyEventLevelConfigController(ThematicForCurrencyRemoteEventLevelsLoader levels) : ILevelConfigController
{
    /// <summary>
    /// The loader owns the level data. Its null is passed on as it is, so the caller has to be
    /// ready for having no level.
    /// </summary>
    public BaseLevelData? GetCurrentGameLevelConfig() => levels.GetLevelData();
}

public sealed class ThematicForCurrencyEventModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.ThematicForCurrencyEvent;
}

public sealed class ThematicForCurrencyEventGamePlayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.ThematicForCurrencyEvent;
}

public sealed class ThematicForCurrencySaveController : BaseSaveController;

public sealed class ThematicForCurrencyEventEndGameController(
    UIManager uiManager, ThematicForCurrencyEventController books, EventsStorageModel events, User user)
    : BaseBookEndGameController<ThematicForCurrencyEventWinPanel>(uiManager, books, events, user);

/// <summary>A lost level is bought anew. Who can't pay for it goes back to the book.</summary>
public sealed class ThematicForCurrencyDefeatLevelController(
    AnalyticsProvider analyticsProvider, IStatisticsLevelFailedListener statisticsLevelFailedListener, EnergyController energyController,
    EventCurrencyController eventCurrencyController, SignalBus signals, IAdsModule adsModule, StateManagerProxy stateManagerProxy,
    LevelModeProvider levelModeProvider, EnergyStartProcessor energyStartProcessor, FieldCounterStorageModel fieldCounterStorageModel,
    IThematicForCurrencyLevelPurchasing purchasing)
    : OutOfMistakesDefeatLevelController(analyticsProvider, statisticsLevelFailedListener, energyController, eventCurrencyController, signals, adsModule,
        stateManagerProxy, levelModeProvider, energyStartProcessor, fieldCounterStorageModel)
{
    /// <summary>
    /// Asks about the price before anything is started. Who can't pay is sent to
    /// leaveToMenuCallback, and successCallback is then not called at all, not even with false, so
    /// a caller must not wait for it alone.
    /// </summary>
    public override void RestartLevel(BaseLevelData levelData, EInterstitialShowPlacement showPlacement, Action<bool>? successCallback, Action? leaveToMenuCallback)
    {
        if (purchasing.IsLevelAvailableToPurchase()) base.RestartLevel(levelData, showPlacement, OnAnswer, leaveToMenuCallback);
        else leaveToMenuCallback?.Invoke();

        // Stands in for the caller's callback, so that the purchase can be put between the base's
        // answer and the caller. A restart that the base refuses comes here with false and costs
        // nothing.
        void OnAnswer(bool isRestarted)
        {
            // The purchase is tried before the caller hears of the restart, so whatever
            // successCallback reads or shows comes after it.
            if (isRestarted) purchasing.TryPurchaseLevel();
            successCallback?.Invoke(isRestarted);
        }
    }
}

public sealed class ThematicForCurrencyEventGamePlayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        // Shared gameplay code asks for the base type and gets the ending that knows the book. The
        // same holds for the save controller below.
        Container.Bind<BaseEndgameController, ThematicForCurrencyEventEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, ThematicForCurrencySaveController>();
        // Bound for its base class and its interface as well, so that code which asks for either
        // of them finds the initializer of this mode.
        Container.Bind(typeof(ThematicForCurrencyEventGamePlayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
