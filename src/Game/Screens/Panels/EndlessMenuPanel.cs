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
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

public sealed class MenuPanelData : UIPanelData;

/// <summary>The main menu. Its one clear thing to do is the next level.</summary>
[Unfinished("the month's calendar, levels with pictures, and the pointing hand")]
public sealed class EndlessMenuPanel : BaseMenuPanel
{
    [Wired] internal EndlessModeWidget m_endlessModeWidget = null!;
    /// <summary>Locks that are seen while the player is still learning the game.</summary>
    internal Node[] m_tutorialLockerRoot = [];

    CancellationTokenSource? m_cancellationTokenSource;

    [Inject] EndlessTutorialProvider EndlessTutorialProvider { get; set; } = null!;
    [Inject] PopupStackController PopupStackController { get; set; } = null!;
    [Inject] GameModel GameModel { get; set; } = null!;
    [Inject] AppStoreUpdateController AppStoreUpdateController { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;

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
        ShowRest(m_cancellationTokenSource.Token).Forget();
    }

    public override void HidePanel(bool hideInstant)
    {
        m_cancellationTokenSource?.Cancel();
        m_cancellationTokenSource = null;
        base.HidePanel(hideInstant);
        Tweens.Kill(this);
        SignalBus.Unsubscribe<EventScheduleUpdatedSignal>(OnEventScheduleUpdated);
        SignalBus.Unsubscribe<InAppShopShowedSignal>(OnShopShowed);
    }

    public override void EmulationStartLevelClick() => m_endlessModeWidget.StartEndlessMode();

    protected override void ShowCountersPanel()
    {
        if (EndlessTutorialProvider.SkipUiElements()) UIManager.HidePanel<MenuCountersPanel>();
        else base.ShowCountersPanel();
    }

    protected override void OnDestroyed() => m_cancellationTokenSource?.Cancel();

    /// <summary>What may have to wait for the player.</summary>
    async Task ShowRest(CancellationToken token)
    {
        await AppStoreUpdateController.TryShowSoftUpdatePopup(token);
        token.ThrowIfCancellationRequested();
        PopupStackController.UpdatePopupStackState().Forget();
        foreach (var locker in m_tutorialLockerRoot) locker.ActiveSelf = EndlessTutorialProvider.IsTutorial();
        SignalBus.Subscribe<EventScheduleUpdatedSignal>(OnEventScheduleUpdated);
        SignalBus.Subscribe<InAppShopShowedSignal>(OnShopShowed);
    }

    void OnEventScheduleUpdated() => PopupStackController.UpdatePopupStackState().Forget();
}
