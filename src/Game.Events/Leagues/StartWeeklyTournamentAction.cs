using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Begins the player's first week, and invites them.</summary>
public sealed class StartWeeklyTournamentAction(
    WeeklyTournamentModule module, WeeklyTournamentModel model, WeeklyTournamentProvider provider, WeeklyTournamentAnalytics analytics,
    PopupStackManager popups, IAchievementsModule achievements, SignalBus signals)
    : IWeeklyTournamentAction
{
    public void Execute()
    {
        if (module.IsActive) return;
        model.CreateUserData();
        model.UpdateActiveData();
        module.Initialize();
        model.UpdateUserLastLeaderboardPlace();

        popups.AddPopupToStack(provider.CreateStartPopupData(ignoreLimits: true));
        analytics.SendTournamentEvent(TournamentReports.Start);
        achievements.UpdateAchievementsTrackers();
        signals.TryFire(new AchievementProgressNeedUpdateSignal(AchievementType.WeeklyTournamentLeagueUp, 1));
    }
}
