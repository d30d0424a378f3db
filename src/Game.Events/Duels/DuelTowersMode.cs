/*
 * Gathers what plugs a duel into the shared level code: the mode's description, its level source,
 * its start controller and the parts used during play. DuelTowersGameplayInstaller binds the
 * end-game, save and initializer classes over the default bindings. DuelTowersEndGameController
 * takes the result from DuelTowersEventController and writes wins and revives to two separate
 * stores, the user's record and the duel storage.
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

namespace Zarnock.Game.Events.Duels;

// What the game needs to know in order to play a duel.

public sealed class DuelTowersLevelModeInfo(DuelTowersStorageModel storage, DuelTowersLifetimeController lifetime) : ILevelModeInfo
{
    DuelTowersProgressData Progress => storage.ProgressData;

    public int GetAllCompletedLevelsCount() => storage.Data.AllCompletedLevelsCount;
    public int GetAttemptsNumber() => Progress.AttemptsCount;
    /// <summary>
    /// Turns the stored index, which counts from 0, into a number from 1: index 0 gives 1.
    /// </summary>
    public int GetCurrentLevelNumber() => Progress.CurrentLevelIndex + 1;
    public int GetCurrentThemeNumber() => GetCurrentLevelNumber();
    public int GetCompletedLevelsCountInChain() => GetCurrentLevelNumber();
    /// <summary>
    /// Unlike the current level number, this doesn't start over with a run, as resetting the
    /// progress keeps the total of wins.
    /// </summary>
    public int GetLevelThemeSerialNumber() => storage.Data.AllCompletedLevelsCount + 1;
    /// <summary>
    /// The pattern rejects both null and the empty string, so the placement stands in for either.
    /// </summary>
    public string GetThemeName() => lifetime.EventId is { Length: > 0 } eventId ? eventId : DuelTowersConstants.Placement;
    public string GetBundleName() => DuelTowersConstants.Placement;
    public string GetConfigName() => storage.CustomData?.ConfigName ?? "";
    public string GetLevelGameplayTitle() => "";
    public int GetAttemptsAndRevivesCount() => Progress.AttemptsCount + Progress.RevivesCount;
}

public sealed class DuelTowersLevelConfigController(DuelTowersRemoteEventLevelsLoader levels) : ILevelConfigController
{
    public BaseLevelData? GetCurrentGameLevelConfig() => levels.GetLevelData();

    /// <summary>
    /// Passes the token on to the loader, whose request may still end in null.
    /// </summary>
    public async Task<BaseLevelData?> GetCurrentGameLevelConfig(CancellationToken token) => await levels.RequestLevelData(token);
}

public sealed class DuelTowersModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    /// <summary>
    /// The only thing set here; the whole start sequence comes from the base class.
    /// </summary>
    protected override ELevelMode LevelMode => ELevelMode.DuelTowers;
}

public sealed class DuelTowersGameplayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.DuelTowers;

    /// <summary>The opponent begins anew, and so does the player.</summary>
    protected override bool CheckCorrectSaveData(SaveLevelData save) => false;
}

public sealed class DuelTowersSaveController : BaseSaveController;

/// <summary>A full board ends a duel, but only the points tell who has won it.</summary>
public sealed class DuelTowersEndGameController(UIManager uiManager, DuelTowersStorageModel storage, DuelTowersEventController duel, User user)
    : BaseEndgameController
{
    /// <summary>Where the player's record keeps the duels.</summary>
    const string BundleId = "duel_towers_bundle";

    /// <summary>
    /// Looser than the check in InvokeEndGameEvent, which asks for IsPlayerWin: the two can differ
    /// for the same duel.
    /// </summary>
    public override bool IsWon => duel.IsWonOrDrawn;

    public override void CompleteLevel()
    {
        // The duel settles its own state first; the lines below only keep the user's record, which
        // has to be saved by itself.
        duel.CompleteLevel();
        var levels = user.Data.LevelsData;
        // Without an entry for the bundle the index counts as 0 and 1 is passed; with a stored
        // index of 4 it is 5.
        levels.CompleteLevel(BundleId, (levels.BundlesProgress.GetValueOrDefault(BundleId)?.CurrentLevelIndex.Value ?? 0) + 1);
        user.Save();
    }

    public override void ReviveGame()
    {
        base.ReviveGame();
        // Counted apart from attempts; GetAttemptsAndRevivesCount adds the two, so 2 attempts and
        // 1 revive make 3. Saved at once, so the count outlasts a closed game.
        storage.ProgressData.RevivesCount++;
        storage.Save();
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => uiManager.ShowPanel<DuelTowersWinPanel>(data);

    /// <summary>
    /// Won turns into Beaten when the player hasn't won the duel, because a full board alone
    /// doesn't decide it. Every other end passes unchanged.
    /// </summary>
    protected override void InvokeEndGameEvent(LevelEnd end, bool fromDebug) =>
        base.InvokeEndGameEvent(end == LevelEnd.Won && !duel.IsPlayerWin ? LevelEnd.Beaten : end, fromDebug);
}

public sealed class DuelTowersGameplayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, DuelTowersEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, DuelTowersSaveController>();
        // Bound under both types, so that asking for the base class or for the interface leads to
        // this initializer.
        Container.Bind(typeof(DuelTowersGameplayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
