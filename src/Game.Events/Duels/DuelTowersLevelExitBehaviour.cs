/*
 * Lets the player out of a duel, at the price of a defeat. ExitLevel asks through Ask, charges a
 * life unless the opponent has won, reports the defeat, and then requests an interstitial. The
 * clean-up and the return to the menu run in the ad's callback, so true is returned without
 * waiting for them.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Exit;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Duels;

/// <summary>A duel can't be put off: who leaves it gives it up, and is asked first, unless the opponent has won already.</summary>
public sealed class DuelTowersLevelExitBehaviour(
    UIManager uiManager, LevelModeProvider levelModeProvider, EnergyController energy, AnalyticsProvider analytics, IAdsModule ads,
    SignalBus signals, SaveLevelsController saveLevels, ILevelExit levelExit, DuelTowersEventController duel) : ILevelExitBehaviour
{
    bool m_isAsking;

    public int Priority => 1;

    public bool IsAvailable() => levelModeProvider.GetCurrentLevelMode() == ELevelMode.DuelTowers;

    public async Task<bool> ExitLevel(CancellationToken token)
    {
        // A second call while the question is open gets false. An overtaken player skips the
        // question; anyone else must agree to it.
        if (m_isAsking || !duel.IsOvertaken && !await Ask(token)) return false;
        // Read again, since the opponent may have won while the question stood open; then leaving
        // costs no life.
        if (!duel.IsOvertaken)
        {
            if (!energy.IsInfinityLife) energy.RemoveLife(1, updateView: true);
            analytics.SendGameSpendItemEvent("life", "life", 1, "ingame_spend", includeInGameParameters: true);
        }
        ReportDefeat();
        // Taken before the ad, so that the callback clears the level being left, whatever
        // CurrentData holds by then.
        var levelId = LevelDataProvider.CurrentData?.GetLevelId() ?? "";
        ads.InterstitialAdsModule.ShowInterstitial(EInterstitialShowPlacement.FailExitLevel, ELevelMode.DuelTowers, () =>
        {
            signals.TryFire(new LevelSaveClearSignal(levelId, IsWin: false));
            signals.TryFire(new LevelExitSignal(IsLevelLose: false, levelId));
            saveLevels.RemoveLevelData(levelId);
            levelExit.OnReturnToMenu();
        });
        return true;
    }

    async Task<bool> Ask(CancellationToken token)
    {
        var answer = new TaskCompletionSource<bool>();
        var data = new DuelTowersLevelExitPopupPanelData(answer.SetResult);
        m_isAsking = true;
        try
        {
            uiManager.ShowPanel<DuelTowersLevelExitPopupPanel>(data).Completed += (_, isShown) =>
            {
                // A panel that never appeared can't answer, and without this the await would go on
                // and m_isAsking would block further exits.
                if (!isShown) data.FireResultAction(false);
            };
            // Cancelling throws out of here, and the finally block still clears m_isAsking.
            return await answer.Task.WaitAsync(token);
        }
        finally
        {
            m_isAsking = false;
        }
    }

    void ReportDefeat()
    {
        // What lay ready for a game that is closed would tell of the same defeat again.
        analytics.CacheLevelStageFailedEvent(false);
        analytics.CacheLevelFailedEvent(false);
        analytics.SendLevelStageFailedEvent(EAnalyticsFailState.GiveUp);
        analytics.SendFailLevelEvent(EAnalyticsFailState.GiveUp);
    }
}
