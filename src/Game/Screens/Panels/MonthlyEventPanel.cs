using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>From where the player comes to the month.</summary>
public enum EMonthlyOpenState
{
    Menu = 0,
    Collection = 1,
    Result = 2,

    /// <summary>The menu leads to a day that the player has missed.</summary>
    MissedDay = 3,
}

public sealed class MonthlyEventPanelData(EMonthlyOpenState openState) : UIPanelData
{
    public EMonthlyOpenState OpenState => openState;
}

/// <summary>The calendar: a month with its levels, and the way to those before it.</summary>
public sealed class MonthlyEventPanel : UiPanelAnimated<MonthlyEventPanelData>
{
    [Wired] internal MonthlyCalendarController m_monthlyCalendarController = null!;
    [Wired] internal UIButtonWidget m_closeButton = null!;

    readonly CompositeDisposable m_subscriptions = [];

    [Inject] MonthlyStorageModel MonthlyStorageModel { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;
    [Inject] MonthlyCurrentBundleLoader MonthlyCurrentBundleLoader { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    NewDayAwaiter? m_newDay;

    EMonthlyOpenState OpenState => Data?.OpenState ?? EMonthlyOpenState.Menu;

    public override void ShowPanel(bool showInstant)
    {
        LevelModeProvider.SetCurrentLevelMode(ELevelMode.MonthlyEvent);
        MonthlyCurrentBundleLoader.TryLoadCurrentBundle();
        SignalBus.Listen<InAppShopShowedSignal>(m_subscriptions, OnClosePanel);
        SignalBus.Listen<RewardLevelProgressUpdatedSignal>(m_subscriptions, OnRewardLevelProgressUpdated);
        if (!UIManager.IsShow<MenuCountersPanel>()) UIManager.ShowPanel<MenuCountersPanel>();
        MonthlyStorageModel.Data.FirstOpen = false;

        m_monthlyCalendarController.OnReturnToMenu += Close;
        m_monthlyCalendarController.Init(OpenState);
        m_closeButton.AddListener(GoBack);
        m_closeButton.ShowWidget();
        base.ShowPanel(showInstant);
        AwaitNewDay();
    }

    public override void HidePanel(bool hideInstant)
    {
        m_subscriptions.Clear();
        m_newDay?.Dispose();
        base.HidePanel(hideInstant);

        m_monthlyCalendarController.OnReturnToMenu -= Close;
        m_monthlyCalendarController.DeInit();
        m_closeButton.RemoveListener(GoBack);
        m_closeButton.HideWidget();
    }

    void AwaitNewDay()
    {
        m_newDay = new();
        m_newDay.Execute(() =>
        {
            MonthlyCurrentBundleLoader.TryLoadCurrentBundle();
            m_monthlyCalendarController.ShowNewDay();
            AwaitNewDay();
        });
    }

    void Close()
    {
        PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();
        InvokeHidePanel();
    }

    void GoBack()
    {
        Close();
        if (OpenState != EMonthlyOpenState.Collection) return;
        UIManager.ShowPanel<CollectionPanel>(new CollectionPanelData(m_monthlyCalendarController.ShownMonth, isByKeys: !InputState.Current.PointerWentUp));
    }

    /// <summary>The shop wants the screen for itself.</summary>
    void OnClosePanel() => InvokeHidePanel();

    void OnRewardLevelProgressUpdated(RewardLevelProgressUpdatedSignal signal)
    {
        if (signal is not { LevelMode: ELevelMode.MonthlyEvent, IsEventProgressUpdated: false }) return;
        m_monthlyCalendarController.DeInit();
        m_monthlyCalendarController.Init(OpenState);
    }
}
