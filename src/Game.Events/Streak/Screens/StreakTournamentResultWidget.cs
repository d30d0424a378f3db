/*
 * Shows the streak on the level result as progress from the count before the level to the current
 * one. It appears only if the controller says that the player has moved on.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Streak;

/// <summary>On the result of a level that has brought the player a stone further.</summary>
public sealed class StreakTournamentResultWidget : EventResultItemWidget
{
    [Inject] StreakTournamentController Controller { get; set; } = null!;
    [Inject] StreakTournamentDataModel Model { get; set; } = null!;

    protected override (int Current, int Goal) Progress => (Model.Data.WinStreakCount, StreakTournamentRemoteConfig.StreakCountToComplete);
    /// <summary>
    /// The new win is already counted, so with 4 wins the progress runs from 3 to 4.
    /// </summary>
    protected override int CountBeforeLevel => Progress.Current - 1;

    public static StreakTournamentResultWidget Create()
    {
        var item = new StreakTournamentResultWidget();
        item.Build("bolt", Kit.Icon("gift", UiRect.Box(60, 60, -28, anchor: Anchor.Right), Kit.Gold));
        return item;
    }

    public override bool CanShow() => Controller.HasMovedOn;
}
