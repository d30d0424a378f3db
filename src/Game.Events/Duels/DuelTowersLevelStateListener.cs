using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Duels;

/// <summary>Has the opponent wait whenever the player can't play. Who leaves the game in a duel, and doesn't come back, has lost it.</summary>
public sealed class DuelTowersLevelStateListener(
    SignalBus signals, DuelTowersEventController controller, DuelTowersLifetimeController lifetime, LevelModeProvider levelModeProvider,
    AnalyticsProvider analytics, EnergyController energy, UIManager uiManager, GameHost host) : IInitializable, ILateDisposable
{
    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>Empty while no duel is played.</summary>
    string m_currentLevelId = "";

    /// <summary>From a defeat until it is made good.</summary>
    bool m_isLost;

    /// <summary>The level counts as lost only because the player is elsewhere.</summary>
    bool m_isAway;

    bool IsActive => lifetime.IsEventActiveReactive.CurrentValue && levelModeProvider.GetCurrentLevelMode() == ELevelMode.DuelTowers;

    public void Initialize()
    {
        Listen<LevelEnterSignal>(signal => OnEntered(signal.LevelId));
        Listen<LevelFailedSignal>(_ => OnLost());
        Listen<LevelReviveSignal>(_ => OnRevived());
        Listen<LevelEndSignal>(signal => OnLevelEnded(resetsBot: signal.IsRestart));
        Listen<LevelExitSignal>(_ => OnLevelEnded(resetsBot: true));
        Listen<ShowPanelSignal>(signal => OnPanelChanged(signal.Panel, isShown: true));
        Listen<HidePanelSignal>(signal => OnPanelChanged(signal.Panel, isShown: false));
        Listen<AdsShowStatusChangedSignal>(signal => controller.SetPauseStatus(signal.IsAdsShowing));
        Listen<LevelEndMoveCompletedSignal>(_ => RenewFailEvents());
        Listen<LevelCompletedSignal>(_ => OnLevelCompleted());
        host.FocusChanged.Add(OnFocusChanged);
        host.Quitting.Add(OnQuitting);
        host.HoldsClosing.Add(AskBeforeClosing);
    }

    public void LateDispose()
    {
        m_subscriptions.Dispose();
        host.FocusChanged.Remove(OnFocusChanged);
        host.Quitting.Remove(OnQuitting);
        host.HoldsClosing.Remove(AskBeforeClosing);
    }

    void Listen<T>(Action<T> listener) where T : notnull => signals.Listen<T>(m_subscriptions, signal =>
    {
        if (IsActive) listener(signal);
    });

    void OnEntered(string levelId)
    {
        (m_currentLevelId, m_isLost, m_isAway) = (levelId, false, false);
        // The player may have gone elsewhere while the board was being built.
        if (!host.IsFocused) OnFocusChanged(false);
    }

    void OnLost()
    {
        m_isLost = true;
        controller.SetPauseStatus(true);
    }

    void OnRevived()
    {
        m_isLost = false;
        controller.SetPauseStatus(false);
        controller.ProcessRevive();
    }

    void OnLevelEnded(bool resetsBot)
    {
        controller.SetPauseStatus(true);
        if (resetsBot) controller.ResetLevelBot();
        m_currentLevelId = "";
    }

    void OnLevelCompleted()
    {
        CacheFailEvents(false);
        m_currentLevelId = "";
    }

    void OnPanelChanged(AbstractUiPanel panel, bool isShown)
    {
        if (panel is IGameplayPauseElement or HintFadePanel) controller.SetPauseStatus(isShown);
    }

    void OnFocusChanged(bool hasFocus)
    {
        if (m_currentLevelId == "" || !IsActive) return;
        controller.SetPauseStatus(!hasFocus);
        if (hasFocus) OnCameBack();
        else OnLeft();
    }

    /// <summary>To close the window costs what any way out of a duel does. Who closes it again means it.</summary>
    bool AskBeforeClosing()
    {
        if (m_currentLevelId == "" || m_isLost || !IsActive || controller.IsOvertaken || uiManager.IsShow<DuelTowersLevelExitPopupPanel>()) return false;
        uiManager.ShowPanel<DuelTowersLevelExitPopupPanel>(new DuelTowersLevelExitPopupPanelData(isLeaving =>
        {
            if (isLeaving) host.Quit();
        }));
        return true;
    }

    /// <summary>The window may be closed without having lost the focus.</summary>
    void OnQuitting()
    {
        if (m_currentLevelId != "" && IsActive) OnLeft();
    }

    void OnLeft()
    {
        if (controller.IsOvertaken && !m_isLost) return;
        energy.SetEnergySpent(true);
        if (m_isLost || m_isAway) return;
        m_isAway = true;
        CacheFailEvents(true);
        signals.TryFire(new LevelFailedStatusChangedSignal(m_currentLevelId, IsLevelFailed: true));
    }

    void OnCameBack()
    {
        if (m_isAway) signals.TryFire(new LevelFailedStatusChangedSignal(m_currentLevelId, IsLevelFailed: false));
        m_isAway = false;
        // What a defeat has marked stays so until it is made good.
        if (m_isLost) return;
        CacheFailEvents(false);
        energy.SetEnergySpent(false);
    }

    /// <summary>A duel is never taken up again, so its defeat lies ready to be reported, as the last move left it.</summary>
    void RenewFailEvents()
    {
        CacheFailEvents(false);
        CacheFailEvents(true);
    }

    void CacheFailEvents(bool isCached)
    {
        analytics.CacheLevelStageFailedEvent(isCached);
        analytics.CacheLevelFailedEvent(isCached);
    }
}
