using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

public class OutOfMistakesDefeatLevelController(
    AnalyticsProvider analyticsProvider, IStatisticsLevelFailedListener statisticsLevelFailedListener, EnergyController energyController,
    EventCurrencyController eventCurrencyController, SignalBus signals, IAdsModule adsModule, StateManagerProxy stateManagerProxy,
    LevelModeProvider levelModeProvider, EnergyStartProcessor energyStartProcessor, FieldCounterStorageModel fieldCounterStorageModel) : IDefeatLevelController
{
    public virtual void LeaveToMenu(BaseLevelData levelData, EInterstitialShowPlacement showPlacement) =>
        ShowInterstitial(showPlacement, () => LeaveToMenu(levelData));

    public virtual void RestartLevel(
        BaseLevelData levelData, EInterstitialShowPlacement showPlacement, Action<bool>? successCallback, Action? leaveToMenuCallback) => RestartLevel(levelData, isRestarted =>
    {
        if (isRestarted) ShowInterstitial(showPlacement, () => successCallback?.Invoke(true));
        else successCallback?.Invoke(false);
    });

    public virtual void RestartLevelFromGameplay(BaseLevelData levelData, EInterstitialShowPlacement showPlacement, Action<bool>? successCallback)
    {
        energyController.PayNewStart();
        ProcessRestartLevel(levelData, ReportRestart, onRestartLevelEnded: () =>
        {
            ShowInterstitial(showPlacement, () => successCallback?.Invoke(true));
            stateManagerProxy.OnLevelRestart();
        }, onRestartDenied: () => successCallback?.Invoke(false)).Forget();
    }

    public virtual void ReviveLevel(string placement, Action<bool>? successCallback)
    {
        analyticsProvider.SendFailScreenUiEvent("revive_rv");
        ReviveForVideo(placement, successCallback).Forget();
    }

    async Task ReviveForVideo(string placement, Action<bool>? successCallback)
    {
        var isWatched = await adsModule.RewardedAdsModule.Watch(placement, ERewardedShowPlacement.ReviveLevel);
        if (isWatched)
        {
            energyController.SetEnergySpent(false);
            analyticsProvider.CacheLevelFailedEvent(false);
            analyticsProvider.CacheLevelStageFailedEvent(false);
        }
        successCallback?.Invoke(isWatched);
    }

    protected virtual void LeaveToMenu(BaseLevelData levelData)
    {
        var levelId = levelData.GetLevelId();
        ReturnToFirstStage(levelData);
        analyticsProvider.SendFailScreenUiEvent("home");
        statisticsLevelFailedListener.LevelFailed();
        energyController.SetEnergySpent(false);
        energyController.RemoveLife(1, updateView: true);
        ReportLostLevel(EAnalyticsFailState.Fail);
        eventCurrencyController.ResetClaimedCurrency(levelId);
        signals.TryFire(new LevelSaveClearSignal(levelId, IsWin: false));
        signals.TryFire(new LevelExitSignal(IsLevelLose: true, levelId));
        stateManagerProxy.OnReturnToMenu();
    }

    protected virtual void RestartLevel(BaseLevelData levelData, Action<bool>? successCallback)
    {
        var levelId = levelData.GetLevelId();
        energyController.PayNewStart();
        analyticsProvider.SendFailScreenUiEvent("restart");
        ProcessRestartLevel(levelData, onRestartLevelStarted: () =>
        {
            ReturnToFirstStage(levelData);
            statisticsLevelFailedListener.LevelFailed();
            energyController.SetEnergySpent(false);
            ReportRestart();
        }, onRestartLevelEnded: () =>
        {
            signals.TryFire(new LevelSaveClearSignal(levelId, IsWin: false));
            successCallback?.Invoke(true);
        }, onRestartDenied: () => successCallback?.Invoke(false)).Forget();
    }

    /// <summary>Begins the level anew if the player has a life for it, or gets one.</summary>
    protected virtual async Task ProcessRestartLevel(BaseLevelData levelData, Action onRestartLevelStarted, Action onRestartLevelEnded, Action onRestartDenied)
    {
        try
        {
            if (!await energyStartProcessor.TryStartLevel(levelData, levelModeProvider.GetCurrentLevelMode(), default))
            {
                Deny();
                return;
            }
            var levelId = levelData.GetLevelId();
            onRestartLevelStarted();
            fieldCounterStorageModel.ClearPurchaseData(levelId);
            eventCurrencyController.ResetClaimedCurrency(levelId);
            signals.TryFire(new LevelSaveClearSignal(levelId, IsWin: false));
            signals.TryFire(new LevelRestartedSignal(levelId));
            onRestartLevelEnded();
            energyController.EndNewStart(hasBegun: true);
        }
        catch (Exception e)
        {
            // The player is still at the popup, and must be able to choose again.
            Log.Exception(e);
            Deny();
        }

        void Deny()
        {
            energyController.EndNewStart(hasBegun: false);
            onRestartDenied();
        }
    }

    static void ReturnToFirstStage(BaseLevelData levelData) => levelData.GetCurrentLevelVariant()?.CurrentSubLevelIndex = 0;

    void ReportRestart() => ReportLostLevel(EAnalyticsFailState.Restart);

    void ReportLostLevel(EAnalyticsFailState state)
    {
        analyticsProvider.SendGameSpendItemEvent("life", "life", 1, "ingame_spend", includeInGameParameters: true);
        analyticsProvider.SendLevelStageFailedEvent(state);
        analyticsProvider.SendFailLevelEvent(state);
    }

    void ShowInterstitial(EInterstitialShowPlacement showPlacement, Action onClosed) =>
        adsModule.InterstitialAdsModule.ShowInterstitial(showPlacement, levelModeProvider.GetCurrentLevelMode(), onClosed);
}
