using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Streak;

/// <summary>Drives the menu's button of a running streak tournament.</summary>
public sealed class OpenStreakTournamentButtonController : OpenEventMenuOfferButtonController<OpenStreakTournamentWidget>
{
    [Inject] StreakTournamentController Controller { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] StreakTournamentDataModel Model { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;

    public static OpenStreakTournamentButtonController Create()
    {
        var controller = new OpenStreakTournamentButtonController();
        var bubble = BaseBoosterBubbleWidget.Create<LockedBubbleWidget>(out var widget);
        return ContestKit.InMenu(controller, OpenStreakTournamentWidget.Create(widget, out controller.m_view), bubble);
    }

    protected override EEventCategory EventCategory => EEventCategory.StreakTournament;
    protected override ReadOnlyReactiveProperty<bool> EventActivity => Controller.IsEventActiveReactiveProperty;

    protected override EventStorageData? GetEventStorage() => Provider.Running;
    protected override TimeSpan GetDurationToEnd() => Provider.GetDurationToEnd();
    protected override TimeSpan GetDurationToEnd(DateTime start, DateTime end) => Provider.GetDurationToEnd(start, end);
    protected override bool IsFinished() => Model.IsTournamentFinished || Model.Data.IsLevelFailed;
    protected override void ShowEventPopup() => Popups.ForceShowPopup(Provider.GetTournamentPopupStackData(forceShow: true));
    protected override void OnActiveStateApplied(EventStorageData data) => View.SetLevelProgress(Model.Data.WinStreakCount);
    protected override void OnUnlockPreview(EventScheduleData entry) => View.SetLevelProgress(0);
    protected override void OnViewShowing() => View.Node.GetComponent<StreakTournamentPalette>()?.Apply();
}

public sealed class OpenStreakTournamentWidget : OpenEventMenuOfferView
{
    [Wired] internal Glyphora m_currentLevelText = null!;

    public static Node Create(BaseBoosterBubbleWidget bubble, out OpenStreakTournamentWidget widget)
    {
        var locked = new LockedEventMenuOfferWidget { m_lockedBubbleWidget = bubble, m_canvasGroup = new() };
        var unlocked = new Node("Unlocked", rect: UiRect.Fill())
        {
            EventEnterButtonTemplates.Sign("bolt"), EventEnterButtonTemplates.Count(out var wins), ContestKit.TileLabel("streak.short", out var time),
        };
        var tile = ContestKit.Tile(Kit.BlueEdge, out widget, unlocked, new Node("Locked", active: false, rect: UiRect.Fill())
        {
            locked, locked.m_canvasGroup, new Shape { Color = Kit.SoftInk, Corners = 44, RaycastTarget = false },
            EventLock.Create(UiRect.Box(84, 84, 0, 12), Color.White, out locked.m_eventUnlockAnimation), ContestKit.TileLabel("streak.short", out locked.m_noteText),
        });
        (widget.m_unlockedRoot, widget.m_lockedEventMenuOfferWidget, widget.m_currentLevelText, widget.m_timerField) = (unlocked, locked, wins, time);
        widget.PointerDown += () => bubble.Node.PointAt(tile.Rect!);
        return tile.Colored("enter_button_color").InStreakStyle();
    }

    public void SetLevelProgress(int wins) => m_currentLevelText.SetText(StreakTournamentKit.Wins(wins));
}

/// <summary>Drives the button that stands in its place until the next one of the day begins.</summary>
public sealed class UnlockStreakTournamentButtonController : UnlockEventButtonController<UnlockStreakTournamentWidget>
{
    [Inject] StreakTournamentController Controller { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] StreakTournamentDataModel Model { get; set; } = null!;

    protected override ReadOnlyReactiveProperty<bool> EventActivity => Controller.IsEventActiveReactiveProperty;

    public static UnlockStreakTournamentButtonController Create()
    {
        var controller = new UnlockStreakTournamentButtonController();
        return ContestKit.InMenu(controller, UnlockStreakTournamentWidget.Create(out controller.m_view));
    }

    protected override bool CanRestartEvent() => !Model.IsStreakTournamentActive && Provider.CanRestartStreakTournament();
    protected override TimeSpan GetDurationToRestart() => Provider.GetDurationToRestart();
    protected override void ShowUnlockPopup() => Controller.ShowTournamentUnlockPopup(ignoreLevelMode: true, forceShow: true);
    protected override void OnViewShowing() => View.Node.GetComponent<StreakTournamentPalette>()?.Apply();
}

public sealed class UnlockStreakTournamentWidget : UnlockEventMenuOfferWidget
{
    public static Node Create(out UnlockStreakTournamentWidget widget)
    {
        var tile = ContestKit.Tile(Kit.BlueEdge, out widget, Kit.Icon("restart", UiRect.Box(84, 84, 0, 12), Color.White), ContestKit.TileLabel("streak.short", out var time));
        widget.m_timerText = time;
        return tile.Colored("enter_button_color").InStreakStyle();
    }
}
