/*
 * Holds the classes through which a saying is played as a level: progress numbers, level data,
 * start, play bindings and end. The start controller switches off free rerolls before the shared
 * start runs. The gameplay installer binds the endgame controller, which counts revives, records a
 * win and shows the win panel. They share QuoteChoiceStorageModel, and a direct change to its data
 * is followed by Save.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.QuoteChoice;

// What the game needs to know in order to play the saying that the reels have chosen.

public sealed class QuoteChoiceLevelModeInfo(QuoteChoiceStorageModel storage, QuoteChoiceDataProvider provider) : ILevelModeInfo
{
    QuoteChoiceStorage Stored => storage.Data;

    public int GetAllCompletedLevelsCount() => Stored.AllCompletedLevels;
    public int GetAttemptsNumber() => Stored.ProgressData.AttemptsCount;
    public int GetCurrentLevelNumber() => Stored.AllCompletedLevelsInBundle + 1;
    public int GetCurrentThemeNumber() => GetCurrentLevelNumber();
    public int GetLevelThemeSerialNumber() => GetCurrentLevelNumber();
    public int GetCompletedLevelsCountInChain() => Stored.AllCompletedLevelsInBundle;
    public string GetThemeName() => Stored.CurrentLevelData.BundleId;
    public string GetBundleName() => "pick-a-quote";
    public string GetConfigName() => provider.GetCustomData().ConfigName ?? "";
    public string GetLevelGameplayTitle() => "";
    /// <summary>
    /// With 3 attempts and 2 revives this gives 5. The counters are raised in different places:
    /// attempts by the game panel, revives by the endgame controller.
    /// </summary>
    public int GetAttemptsAndRevivesCount() => Stored.ProgressData.AttemptsCount + Stored.ProgressData.RevivesCount;
}

public sealed class QuoteChoiceLevelConfigController(QuoteChoiceRemoteEventLevelsLoader levels) : ILevelConfigController
{
    /// <summary>
    /// Takes what the loader can give without waiting, which may be null; the overload with a token
    /// awaits a request instead.
    /// </summary>
    public BaseLevelData? GetCurrentGameLevelConfig() => levels.GetLevelData();
    public async Task<BaseLevelData?> GetCurrentGameLevelConfig(CancellationToken token) => await levels.RequestLevelData(token);
}

public sealed class QuoteChoiceModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor, QuoteChoiceStorageModel storage)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.QuoteChoice;

    /// <summary>Free rerolls are for finding out how the reels work.</summary>
    protected override void OnStartLevel()
    {
        // The flag goes off with the first level that starts and is saved only when it changes, so
        // later starts write nothing here.
        if (storage.Data.IsFreeRerollEnabled)
        {
            storage.Data.IsFreeRerollEnabled = false;
            storage.Save();
        }

        base.OnStartLevel();
    }
}

public sealed class QuoteChoiceGameplayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.QuoteChoice;
}

public sealed class QuoteChoiceSaveController : BaseSaveController;

public sealed class QuoteChoiceEndGameController(
    UIManager uiManager, QuoteChoiceStorageModel storage, QuoteChoiceEventBundleProvider bundles, EventsStorageModel events, User user)
    : BaseEndgameController
{
    /// <summary>Where the player's record keeps the mode.</summary>
    const string BundleId = "quote_choice_event";

    /// <summary>Such a level goes by the name of its theme.</summary>
    public override string GetLevelTitle() => bundles.GetBundle(storage.CurrentLevelData.BundleId)?.ThemeName ?? "";

    public override void ReviveGame()
    {
        base.ReviveGame();
        // Saved right away, so the revive still counts in GetAttemptsAndRevivesCount if the game
        // is closed before the level ends.
        storage.Data.ProgressData.RevivesCount++;
        storage.Save();
    }

    /// <summary>
    /// A win goes to three places: the player's record, the event's counter and the mode's own
    /// storage. The first two are separate models, so each needs its own Save.
    /// </summary>
    public override void CompleteLevel()
    {
        // The key is this class's constant, not the BundleId of the saying, so wins of different
        // themes are recorded under one key.
        user.Data.LevelsData.CompleteLevel(BundleId, 1);
        user.Save();
        events.Data.AddCounterCurrency(QuoteChoiceConstants.EventName, 1);
        events.Save();
        storage.CompleteCurrentLevel();
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => uiManager.ShowPanel<QuoteChoiceEventWinPanel>(data);
}

public sealed class QuoteChoiceGameplayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, QuoteChoiceEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, QuoteChoiceSaveController>();
        // Registered for both the base class and the interface, so code that asks for either gets
        // this initializer.
        Container.Bind(typeof(QuoteChoiceGameplayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
