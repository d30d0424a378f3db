using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Leagues;

public interface IWeeklyTournamentAction
{
    void Execute();
}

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

public sealed class ShowWeeklyTournamentTutorialAction(PopupStackManager popups, UIManager uiManager) : IWeeklyTournamentAction
{
    public void Execute()
    {
        popups.CancelShowingPopups(resetCooldown: true, closeCurrentPopup: true);
        uiManager.ShowPanel<WeeklyTournamentTutorialPanel>();
    }
}

public sealed class UpdateBotsWeeklyTournamentAction(WeeklyTournamentModule module) : IWeeklyTournamentAction
{
    public void Execute() => module.CatchUp(needTryShowLeaderboard: true);
}

/// <summary>Closes a week: the player goes up, stays or goes down, and meets new rivals.</summary>
public sealed class ChangeWeeklyTournamentLeagueAction(
    WeeklyTournamentModule module, WeeklyTournamentModel model, WeeklyTournamentProvider provider, WeeklyTournamentBotsController bots,
    WeeklyTournamentAnalytics analytics, PopupStackManager popups, SignalBus signals)
    : IWeeklyTournamentAction
{
    WeeklyTournamentStorageData Stored => model.Data;

    public void Execute()
    {
        var start = model.IsDebugWeekFinish ? provider.CurrentWeekStart : provider.GetTournamentStartDate();
        model.IsDebugWeekFinish = false;
        bots.UpdateBotsProgress(start, start.AddDays(7));
        module.UpdateRating(needTryShowLeaderboard: false);

        // A clock that was set back ends the week like any other, and wins no leagues.
        var missedWeeks = Math.Max((provider.CurrentWeekStart - provider.GetTournamentStartDate()).Days / 7 - 1, 0);
        UpdateCurrentLeague(missedWeeks);

        var change = Stored.CurrentLeagueIndex - Stored.PreviewLeagueIndex;
        analytics.SendTournamentResultsEvent(change, Stored.PreviewLeagueIndex, Stored.CurrentLeagueIndex, model.Player.Place, model.Player.Score);
        popups.AddPopupToStack(
            provider.CreateChangeLeaguePopupData(ignoreLimits: true, change, missedWeeks == 0 ? model.Player.Place : provider.GetParticipantCount()));

        ResetTournament();
        if (provider.IsTournamentActive) analytics.SendTournamentEvent(TournamentReports.Start);
        else module.LateDispose();
        module.RemoveLeaderboardPopup();
    }

    /// <summary>Each week in which the player did not come costs a league.</summary>
    void UpdateCurrentLeague(int missedWeeks)
    {
        var (league, direction) = (Stored.CurrentLeagueIndex, provider.GetLeagueDirection(model.Player.Place));
        if (direction == LeagueDirection.Up)
            Report(AchievementType.WeeklyTournamentLeagueUp, Stored.ReachedLeaguesIndexes.Append(league + 1).Max() + 1);
        if (model.Player.Place <= 1) Report(AchievementType.WeeklyTournamentFirstPlaceCount, 1);

        Stored.PreviewLeagueIndex = league;
        Stored.CurrentLeagueIndex = Math.Clamp(league - (int)direction - missedWeeks, 0, provider.GetLeaguesData().Length - 1);
    }

    void ResetTournament()
    {
        model.ResetData();
        model.UpdateActiveData();
        bots.CreateBots();
        module.UpdateRating(needTryShowLeaderboard: false);
        model.UpdateUserLastLeaderboardPlace();
    }

    void Report(AchievementType type, int value) => signals.TryFire(new AchievementProgressNeedUpdateSignal(type, value));
}
