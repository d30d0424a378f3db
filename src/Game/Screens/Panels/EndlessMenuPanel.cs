using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <param name="goesOn">The player wants the next level, and stays in the menu only for something new.</param>
public sealed class MenuPanelData(bool goesOn) : UIPanelData
{
    public bool GoesOn => goesOn;
}

/// <summary>A part of the menu that may have something new to show: then nobody is led past it.</summary>
public interface IMenuNews
{
    bool HasNews { get; }
}

/// <summary>The main menu. Its one clear thing to do is the next level.</summary>
public sealed class EndlessMenuPanel : BaseMenuPanel
{
    [Wired] internal EndlessModeWidget m_endlessModeWidget = null!;
    [Wired] internal MonthlyEventPopupWidget m_monthlyEventPopup = null!;
    [Wired] internal MenuFooterWidget m_footer = null!;
    [Wired] internal GameplayTutorialMenuHandWidget m_gameplayTutorialMenuHandWidget = null!;
    /// <summary>What others put over the menu.</summary>
    [Wired] internal ScreenParts m_parts = null!;
    /// <summary>Their cards above the button into the next level.</summary>
    [Wired] internal ScreenParts m_cards = null!;
    /// <summary>Locks that are seen while the player is still learning the game.</summary>
    internal Node[] m_tutorialLockerRoot = [];

    readonly CompositeDisposable m_subscriptions = [];
    CancellationTokenSource? m_cancellationTokenSource;

    [Inject] EndlessTutorialProvider EndlessTutorialProvider { get; set; } = null!;
    [Inject] PopupStackController PopupStackController { get; set; } = null!;
    [Inject] GameModel GameModel { get; set; } = null!;
    [Inject] AppStoreUpdateController AppStoreUpdateController { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;
    [Inject] RewardModuleController RewardModuleController { get; set; } = null!;

    public override void Initialize(UIPanelData? data)
    {
        // The menu is kept: the second time they are there.
        m_uiWidgets = [.. m_uiWidgets.Union(PartsOf<UIWidget>())];
        m_footerButtons = [.. m_footerButtons.Union(m_footer.m_buttons)];
        base.Initialize(data);
    }

    public override void ShowPanel(bool showInstant)
    {
        m_cancellationTokenSource = new();
        LevelModeProvider.SetCurrentLevelMode(ELevelMode.Endless);
        base.ShowPanel(showInstant);
        if (!GameModel.MenuShowedAfterSession)
        {
            var isWin = GameModel.SessionData.IsSessionWin;
            SignalBus.TryFire(new OpenMenuSignal(IsLevelCompleted: isWin, IsAfterLevel: isWin));
            GameModel.MenuShowedAfterSession = true;
        }
        ShowCalendarCard();
        ShowRest(m_cancellationTokenSource.Token).Forget();
    }

    public override void HidePanel(bool hideInstant)
    {
        m_cancellationTokenSource?.Cancel();
        m_cancellationTokenSource = null;
        base.HidePanel(hideInstant);
        Tweens.Kill(this);
        m_subscriptions.Clear();
        m_monthlyEventPopup.OnPanelHiding();
        m_gameplayTutorialMenuHandWidget.HideWidget();
    }

    public override void DeInitialize()
    {
        m_monthlyEventPopup.DeInit();
        base.DeInitialize();
    }

    public override void EmulationStartLevelClick() => m_endlessModeWidget.StartEndlessMode();

    protected override void ShowCountersPanel()
    {
        if (EndlessTutorialProvider.SkipUiElements()) UIManager.HidePanel<MenuCountersPanel>();
        else base.ShowCountersPanel();
    }

    protected override void OnDestroyed() => m_cancellationTokenSource?.Cancel();

    void ShowCalendarCard()
    {
        try
        {
            m_monthlyEventPopup.Init();
        }
        catch (Exception e)
        {
            // A month that makes no sense costs the player the calendar, not the menu.
            Log.Exception(e, m_monthlyEventPopup);
            m_monthlyEventPopup.LeaveOut();
        }
    }

    /// <summary>What may have to wait for the player.</summary>
    async Task ShowRest(CancellationToken token)
    {
        await AppStoreUpdateController.TryShowSoftUpdatePopup(token);
        token.ThrowIfCancellationRequested();
        foreach (var locker in m_tutorialLockerRoot) locker.ActiveSelf = EndlessTutorialProvider.IsTutorial();
        SignalBus.Listen<EventScheduleUpdatedSignal>(m_subscriptions, OnEventScheduleUpdated);
        SignalBus.Listen<InAppShopShowedSignal>(m_subscriptions, OnShopShowed);
        m_gameplayTutorialMenuHandWidget.ShowWidget();
        // May lead on at once: what belongs to the menu has to be there by then, to go with it.
        UpdatePopupStack(token).Forget();
    }

    async Task UpdatePopupStack(CancellationToken token)
    {
        var hasGift = RewardModuleController.HasRewards;
        // An offer or an invitation would come up under it.
        if (hasGift) await UIManager.ShowUntilGone<RewardPanel>();
        token.ThrowIfCancellationRequested();
        foreach (var part in PartsOf<IBeforeMenuPopups>())
            if (!await part.Show(token)) return;
        await PopupStackController.UpdatePopupStackState();
        token.ThrowIfCancellationRequested();
        if (BaseData is MenuPanelData { GoesOn: true } && !hasGift && !HasNews()) m_endlessModeWidget.StartEndlessMode();
    }

    internal IEnumerable<T> PartsOf<T>() => m_parts.Of<T>().Concat(m_cards.Of<T>());

    bool HasNews() => PopupStackController.IsBusy || RewardModuleController.HasRewards || Node.FindAllBelow<IMenuNews>().Exists(static part => part.HasNews);

    void OnEventScheduleUpdated() => ShowNews(m_cancellationTokenSource?.Token ?? default).Forget();

    /// <summary>What comes by itself doesn't come over what the player has opened, or over a gift, which may still be on its way.</summary>
    async Task ShowNews(CancellationToken token)
    {
        if (!PopupStackController.IsBusy)
            await Wait.Until(() => !RewardModuleController.HasRewards && this.FindPanelInFront() is null or EndlessMenuPanel, token);
        await PopupStackController.UpdatePopupStackState();
    }
}
