using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Ends a level of the guided start. No result is shown: it is taken into the player's progress with its last letter.</summary>
public sealed class GameplayTutorialEndGameController(
    GameplayTutorialDataModel dataModel,
    GameplayTutorialProvider provider,
    SaveLevelsController saveLevelsController,
    ILevelCompleteListener[] completeListeners,
    IAttemptsCountProvider attemptsCountProvider,
    GameplayProvider gameplayProvider,
    AnalyticsProvider analyticsProvider,
    User user,
    SignalBus signalBus) : EndlessEndGameController
{
    /// <summary>For the levels that end by a button.</summary>
    public void Win(BaseFieldController fieldController) => WinGame(fieldController, formDebug: false, skipStages: false);

    public override void CompleteLevel()
    {
        if (provider.Position == 0) dataModel.Data.IsSpecialLevelShown = true;
        else if (provider.IsFinishTutorialLevel()) dataModel.Data.IsTutorialFinishShown = true;
        else base.CompleteLevel();
        dataModel.Save();
    }

    protected override bool WinGame(BaseFieldController fieldController, bool formDebug, bool skipStages)
    {
        fieldController.DeselectCells();
        InvokeEndGameEvent(isWin: true, isRestart: false, formDebug, returnToMenu: false, needResetProgress: false);
        PrepareData(LevelData!, formDebug);
        dataModel.IsSpecialLevel = false;
        return true;
    }

    protected override void OnLevelFailed(IEndGameProcessor processor)
    {
        UnSubscribeFailLevelEvents();
        FireLevelFailedEvent(processor);
        if (provider.CanShowRevivePopup()) processor.ProcessEndGame(ShowDefeatPopup);
        // The player knows nothing of mistakes yet, and a board without any left takes no more letters.
        else (processor as IReviveProcessor)?.ProcessRevive(byOffer: false);
    }

    void PrepareData(BaseLevelData level, bool fromDebug)
    {
        var save = saveLevelsController.GetSaveLevelData(LevelId);
        var completed = new LevelCompletedSignal(
            LevelId, ELevelMode.Endless, Time: int.MaxValue, attemptsCountProvider.GetAttemptsCountCount(), save?.FieldCounterUsedCount ?? 0, UsedHints: 0,
            save?.UsedRevives ?? 0, gameplayProvider.GetEncryptedCharactersCount(level), level.GetCurrentLevelVariant()!.CurrentCodeType, fromDebug);
        if (!dataModel.IsSpecialLevel) analyticsProvider.SendCompletedLevelEvent(level);
        CompleteLevel();
        foreach (var listener in completeListeners) listener.OnLevelComplete(user.Data.CurrentLevelNumber);
        signalBus.TryFire(completed);
        signalBus.TryFire(new LevelSaveClearSignal(LevelId, IsWin: true));
    }
}
