/*
 * Ties the menu button of the streak tournament to its data. The base class drives the button
 * through the overrides here: the provider supplies the running event and the time left, the
 * controller whether it is active, and the model the streak and whether it is over. A click opens
 * the popup that the provider describes.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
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
        // The arguments run from left to right, so the controller has its view before InMenu is
        // entered. The bubble is made earlier, because the view takes its widget.
        return ContestKit.InMenu(controller, OpenStreakTournamentWidget.Create(widget, out controller.m_view), bubble);
    }

    protected override EEventCategory EventCategory => EEventCategory.StreakTournament;
    protected override ReadOnlyReactiveProperty<bool> EventActivity => Controller.IsEventActiveReactiveProperty;

    protected override EventStorageData? GetEventStorage() => Provider.Running;
    protected override TimeSpan GetDurationToEnd() => Provider.GetDurationToEnd();
    protected override TimeSpan GetDurationToEnd(DateTime start, DateTime end) => Provider.GetDurationToEnd(start, end);
    /// <summary>
    /// One failed level is enough: the tournament then counts as over for the button, even if the
    /// model has not marked it finished.
    /// </summary>
    protected override bool IsFinished() => Model.IsTournamentFinished || Model.Data.IsLevelFailed;
    protected override void ShowEventPopup() => Popups.ForceShowPopup(Provider.GetTournamentPopupStackData(forceShow: true));
    protected override void OnActiveStateApplied(EventStorageData data) => View.SetLevelProgress(Model.Data.WinStreakCount);
    /// <summary>
    /// An event that is only previewed has no streak yet, so the stored count is not shown.
    /// </summary>
    protected override void OnUnlockPreview(EventScheduleData entry) => View.SetLevelProgress(0);
    /// <summary>
    /// A view without a palette simply keeps its colours.
    /// </summary>
    protected override void OnViewShowing() => View.Node.GetComponent<StreakTournamentPalette>()?.Apply();
}
