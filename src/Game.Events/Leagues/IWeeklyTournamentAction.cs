/*
 * Puts two steps of the weekly tournament behind one Execute: showing its tutorial, and letting
 * its module catch up.
 */
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Leagues;

public interface IWeeklyTournamentAction
{
    void Execute();
}

public sealed class ShowWeeklyTournamentTutorialAction(PopupStackManager popups, UIManager uiManager) : IWeeklyTournamentAction
{
    public void Execute()
    {
        // Clears the popups, the open one included, before the tutorial panel is shown.
        popups.CancelShowingPopups(resetCooldown: true, closeCurrentPopup: true);
        uiManager.ShowPanel<WeeklyTournamentTutorialPanel>();
    }
}

public sealed class UpdateBotsWeeklyTournamentAction(WeeklyTournamentModule module) : IWeeklyTournamentAction
{
    public void Execute() => module.CatchUp(needTryShowLeaderboard: true);
}
