/*
 * Offers the next tournament on a tile in the menu. The controller answers the base class from the
 * provider, the data model and the tournament controller: whether an event is active, whether
 * another may begin and how long that takes. The widget builds the tile and gives its time label
 * to the inherited timer field, and Create joins the two.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Streak;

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
        // The out argument sets the view while the arguments are evaluated, so InMenu receives a
        // controller that already has it.
        return ContestKit.InMenu(controller, UnlockStreakTournamentWidget.Create(out controller.m_view));
    }

    /// <summary>
    /// A stored tournament id rules out a restart, whatever the provider says; the id is emptied
    /// when the event finishes.
    /// </summary>
    protected override bool CanRestartEvent() => !Model.IsStreakTournamentActive && Provider.CanRestartStreakTournament();
    protected override TimeSpan GetDurationToRestart() => Provider.GetDurationToRestart();
    protected override void ShowUnlockPopup() => Controller.ShowTournamentUnlockPopup();
    /// <summary>
    /// The palette is optional: without that component the step is skipped.
    /// </summary>
    protected override void OnViewShowing() => View.Node.GetComponent<StreakTournamentPalette>()?.Apply();
}

public sealed class UnlockStreakTournamentWidget : UnlockEventMenuOfferWidget
{
    public static Node Create(out UnlockStreakTournamentWidget widget)
    {
        var tile = ContestKit.Tile(Kit.DeepBlue, out widget, Kit.Icon("restart", UiRect.Box(84, 84, 0, 12), Color.White), ContestKit.TileLabel("streak.short", out var time));
        widget.m_timerText = time;
        return tile.Colored("enter_button_color").InStreakStyle();
    }
}
