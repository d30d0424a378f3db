/*
 * Takes the player from a lost level through a queue of offers to one of three ends: revived,
 * restarted or back in the menu. ShowRevive stores the defeat's controllers, fills the queue and
 * shows the first popup. Each popup's answer comes back to OnReviveAction, and giving up moves on
 * to the next offer while there is one. The three ends all finish in End, which hides the panels
 * and lets go of the level. Answers count only from the popup held in m_currentRevivePanel.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Flow;

/// <summary>Leads the player of a lost level through several offers to go on.</summary>
public interface IReviveController
{
    /// <summary>
    /// The endgame controller must have its LevelData, or the first read of it throws.
    /// </summary>
    void ShowRevive(BaseEndgameController endgameController, FieldCounterController fieldCounterController);
}

/// <summary>Shows the offers one after another, and carries out their answers. Giving up leads to the next one, and after the last begins the level anew.</summary>
public sealed class MultistageReviveController(
    UIManager uiManager, ReviveRemoteConfig remoteConfig, ReviveLocalConfig localConfig, ReviveProcessorsContainer reviveContainer, EnergyController energyController,
    AnalyticsProvider analyticsProvider, EndGameProcessorsContainer endGameProcessorsContainer, GameModel gameModel,
    ReviveAnalytics reviveAnalytics, IGameBoosterCore gameBoosterCore, ISkipItsCounter skipItsCounter, ISkipItPlacementProvider skipItPlacementProvider,
    IFirstSkipItsReviveStatus skipItsReviveStatus, DefeatLevelFactory defeatLevelFactory, IRaycastBlockerService raycastBlockerService) : IReviveController
{
    public const string RewardedRevivePlacement = "revive_level";

    // Those of the present defeat.
    Queue<RevivePanelAsset> m_queue = [];
    /// <summary>
    /// Null before the first offer and after the end. Late answers are recognised by comparing with
    /// it, and IsAtTimer depends on it.
    /// </summary>
    RevivePanelAsset? m_currentRevivePanel;
    IDefeatLevelController m_defeatLevelController = null!;
    BaseEndgameController m_endgameController = null!;
    FieldCounterController m_fieldCounterController = null!;
    /// <summary>
    /// Fetched once per defeat, and run only if the player is revived.
    /// </summary>
    IReviveProcessor[] m_currentReviveProcessors = [];

    ReviveRemoteData Settings => remoteConfig.ReviveRemoteData;
    BaseLevelData LevelData => m_endgameController.LevelData ?? throw new InvalidOperationException("No level was lost.");
    bool IsAtTimer => m_currentRevivePanel?.RevivePopupType == RevivePopupType.Timer;

    public void ShowRevive(BaseEndgameController endgameController, FieldCounterController fieldCounterController)
    {
        (m_defeatLevelController, m_endgameController, m_fieldCounterController) = (defeatLevelFactory.CreateDefeatLevelController(), endgameController, fieldCounterController);
        m_currentReviveProcessors = reviveContainer.GetRequiredProcessors();
        // Counts as spent from the start; only OnRevived takes it back.
        energyController.SetEnergySpent(true);
        SendAnalytics();

        m_queue = new(localConfig.GetQueue(Settings));
        // With no offers the defeat ends in the menu at once. No popup is current then, so the
        // exit uses the placement None and reports no closed popup.
        if (m_queue.Count == 0)
        {
            ExitToMenu();
            return;
        }
        ShowBackdrop();
        if (skipItPlacementProvider.IsSkipItAvailableAtPlacement(SkipItPlacementType.Revive))
        {
            // Read before the mark below is set; the other way round it would never be the first.
            reviveAnalytics.IsFirstSkipItPopup = !skipItsReviveStatus.IsFirstReviveShown;
            skipItsReviveStatus.MarkFirstReviveAsShown();
        }
        reviveAnalytics.SetRevivesQueue(m_queue.Select(static asset => asset.RevivePopupType));
        ShowNextPopup();
    }

    /// <summary>The reports of a lost level are kept ready, in case the game is closed before the player decides.</summary>
    void SendAnalytics()
    {
        analyticsProvider.CacheLevelStageFailedEvent(true);
        analyticsProvider.CacheLevelFailedEvent(true);
        analyticsProvider.SendFailScreenUiEvent("show");
        analyticsProvider.SendGameResultScreenEvent("fail_screen");
        // A finished processor may name its own placement; without one, "revive_level" is used.
        analyticsProvider.SendRewardedRequestEvent(endGameProcessorsContainer.GetFinishedProcessorByPriority()?.AnalyticsReviveRewardedPlacement ?? RewardedRevivePlacement);
    }

    /// <summary>
    /// Needs a filled queue, since the mask depends on the first offer.
    /// </summary>
    void ShowBackdrop()
    {
        if (!uiManager.IsShow<EnergyPanel>()) uiManager.ShowPanel<EnergyPanel>(new EnergyPanelData());
        uiManager.ShowPanel<ComplexLevelDefeatPanel>(new ComplexLevelDefeatPanelData(LevelData));

        // Where nothing can be restored, nothing is left out.
        var backdrop = new ReviveFadePanelData { PanelColor = localConfig.ReviveFadeColor, ShowMask = m_queue.Peek().RevivePopupType != RevivePopupType.Restart };
        // Until it is there, the level could be left from under it.
        raycastBlockerService.BlockDuring(uiManager.ShowPanel<ReviveFadePanel>(backdrop).Ended).Forget();
    }

    /// <summary>
    /// The queue must not be empty. The popup is taken out before the count is read, so only the
    /// last offer is told that it includes the restart: of two offers, the first gets false and the
    /// second true.
    /// </summary>
    void ShowNextPopup()
    {
        var popup = m_currentRevivePanel = m_queue.Dequeue();
        uiManager.ShowPanel(popup.Panel, new RevivePopupData(isRestartInclude: m_queue.Count == 0, LevelData, m_fieldCounterController, action =>
        {
            // One that is on its way out has had its answer.
            if (ReferenceEquals(popup, m_currentRevivePanel)) OnReviveAction(popup, action);
        }) { PopupId = reviveAnalytics.GetShownPopupId(popup.RevivePopupType) });
        reviveAnalytics.SendOfferShowPopupEvent(popup.RevivePopupType);
    }

    void OnReviveAction(RevivePanelAsset popup, RevivePopupAction action)
    {
        switch (action)
        {
            // If the video wasn't watched, OnRevived does nothing and the offer stays open.
            case RevivePopupAction.Revive: m_defeatLevelController.ReviveLevel(popup.Analytics.ReviveAnalyticsPlacement, isWatched => OnRevived(isWatched, "revive")); break;
            case RevivePopupAction.GiveUp: GiveUp(popup); break;
            case RevivePopupAction.Home: ExitToMenu(); break;
            case RevivePopupAction.FreeRevive: FreeRevive(); break;
            case RevivePopupAction.SkipItRevive: ReviveBySkipIt(popup.RevivePopupType); break;
            default: throw new ArgumentOutOfRangeException(nameof(action), action, null);
        }
    }

    void FreeRevive()
    {
        // The boosters are used only after the game has been revived.
        OnRevived(true, "revive");
        gameBoosterCore.UseBoosters();
    }

    void ReviveBySkipIt(RevivePopupType popupType)
    {
        analyticsProvider.SendFailScreenUiEvent("revive_skipit");
        if (!skipItPlacementProvider.TryGetSkipItsNeededCount(SkipItPlacementType.Revive, out var count)) return;
        // Asked before spending, which may use up the free one; it only decides the name in the
        // report.
        var isFree = skipItsCounter.IsFreeSkipItAvailable;
        if (!skipItsCounter.TrySpendSkipItsCount(count, ignoreFreeSkipIt: false))
        {
            // Too few tickets open the shop, and the current offer stays, so that the player can
            // come back and answer again.
            uiManager.ShowPanel<InAppHintShopPanel>(new InAppHintShopPanelData
            {
                ShopRequestPlacement = reviveAnalytics.GetPopupIdByType(popupType), CloseShopAfterFreeCollect = true, RequestSkipItsInfoPopup = true,
            });
            return;
        }
        analyticsProvider.SendGameSpendItemEvent("skipit", "skipit", count, "skipit_revive", includeInGameParameters: true);
        OnRevived(true, isFree ? "free" : "skipit_revive");
    }

    void GiveUp(RevivePanelAsset popup)
    {
        // Reported before the popup is hidden, because hiding the timer popup clears
        // IsTimerActive.
        reviveAnalytics.SendPopupAction(popup.RevivePopupType, IsAtTimer && reviveAnalytics.IsTimerActive && Settings.UseHonestRevive ? "time_is_up" : "give_up");
        if (m_queue.Count == 0)
        {
            // The popup stays until the outcome is known: OnLevelRestarted ends the defeat, and a
            // refused restart leaves the offer standing.
            m_defeatLevelController.RestartLevel(LevelData, popup.Analytics.InterRestartFromResultPlacement, OnLevelRestarted, ExitToMenu);
            return;
        }
        // Has to come before the hiding, which clears the current popup and with it IsAtTimer.
        CountDecline();
        HideCurrentRevivePanel();
        ShowNextPopup();
    }

    void OnLevelRestarted(bool isRestarted)
    {
        if (!isRestarted) return;
        m_endgameController.LooseLevel();
        CountDecline();
        End();
    }

    void ExitToMenu()
    {
        // The level data and the current popup are both needed here, so End comes last.
        m_defeatLevelController.LeaveToMenu(LevelData, m_currentRevivePanel?.Analytics.InterExitToMenuPlacement ?? EInterstitialShowPlacement.None);
        m_endgameController.ReturnToMenu();
        CountDecline();
        if (m_currentRevivePanel is { } popup) reviveAnalytics.SendPopupAction(popup.RevivePopupType, "closed");
        End();
    }

    /// <summary>However it was paid for, the level was not lost after all.</summary>
    void OnRevived(bool isRevived, string analyticsAction)
    {
        // Covers a video that wasn't watched as well as a result that arrives when no offer is
        // current any more.
        if (!isRevived || m_currentRevivePanel is not { } popup) return;
        // Takes back the spent energy and the two cached failure reports that ShowRevive had set.
        energyController.SetEnergySpent(false);
        analyticsProvider.CacheLevelFailedEvent(false);
        analyticsProvider.CacheLevelStageFailedEvent(false);
        foreach (var processor in m_currentReviveProcessors) processor.ProcessRevive(byOffer: false);
        m_endgameController.ReviveGame();
        // Only a revival from the timer popup resets the count that CountDecline raises.
        if (IsAtTimer)
        {
            gameModel.ResetReviveTimer();
            gameModel.Save();
        }
        reviveAnalytics.SendPopupAction(popup.RevivePopupType, analyticsAction);
        End();
    }

    /// <summary>
    /// Declines of other offers don't count. Restarting, leaving and moving on all call this while
    /// the popup is still current.
    /// </summary>
    void CountDecline()
    {
        if (!IsAtTimer) return;
        gameModel.IncreaseReviveTimer(Settings.CountDeclineReviveToSkipTimer);
        gameModel.Save();
    }

    void HideCurrentRevivePanel()
    {
        // Without a current popup there is nothing to hide, but the first-ticket flag is cleared
        // all the same.
        if (m_currentRevivePanel is { } popup) uiManager.HidePanel(uiManager.GetGuidByPanelType(popup.Panel));
        (m_currentRevivePanel, reviveAnalytics.IsFirstSkipItPopup) = (null, false);
    }

    /// <summary>
    /// Whatever needs LevelData must run before this, as the endgame controller is dropped at the
    /// end.
    /// </summary>
    void End()
    {
        HideCurrentRevivePanel();
        uiManager.HidePanel<ReviveFadePanel>();
        uiManager.HidePanel<ComplexLevelDefeatPanel>();
        uiManager.HidePanel<EnergyPanel>();
        // The whole board hangs on them, and the next defeat may be a long way off.
        (m_endgameController, m_fieldCounterController) = (null!, null!);
    }
}
