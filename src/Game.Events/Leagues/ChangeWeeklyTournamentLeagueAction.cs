/*
 * Settles a finished tournament week in one pass of Execute. The bots and the rating are first
 * brought up to the end of that week, since the player's place decides the move between leagues.
 * UpdateCurrentLeague then writes the old and the new league into the stored data, from which the
 * analytics and the untold result are filled. Only after that does ResetTournament begin anew with
 * other bots.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Closes a week: the player goes up, stays or goes down, and meets new rivals.</summary>
public sealed class ChangeWeeklyTournamentLeagueAction(
    WeeklyTournamentModule module, WeeklyTournamentModel model, WeeklyTournamentProvider provider, WeeklyTournamentBotsController bots,
    WeeklyTournamentAnalytics analytics, SignalBus signals)
    : IWeeklyTournamentAction
{
    WeeklyTournamentStorageData Stored => model.Data;

    public void Execute()
    {
        var start = model.IsDebugWeekFinish ? provider.CurrentWeekStart : provider.GetTournamentStartDate();
        model.IsDebugWeekFinish = false;
        bots.UpdateBotsProgress(start, start.AddDays(7));
        module.UpdateRating(needTryShowLeaderboard: false);

        // Whole weeks between the tournament's start and the current week, less the week being
        // closed: 21 days give 21 / 7 - 1 = 2, and 7 days give 0.
        var missedWeeks = (provider.CurrentWeekStart - provider.GetTournamentStartDate()).Days / 7 - 1;
        var earned = UpdateCurrentLeague(missedWeeks);

        // From league 2, a place that earns 3 with two missed weeks ends at 1, so the change is -1
        // while the earned league stays 3.
        var change = Stored.CurrentLeagueIndex - Stored.PreviewLeagueIndex;
        analytics.SendTournamentResultsEvent(change, Stored.PreviewLeagueIndex, Stored.CurrentLeagueIndex, model.Player.Place, model.Player.Score);
        Stored.UntoldResult = new() { Place = model.Player.Place, LeagueChange = change, EarnedLeague = earned, MissedWeeks = missedWeeks };

        ResetTournament();
        if (provider.IsTournamentActive) analytics.SendTournamentEvent(TournamentReports.Start);
        else module.LateDispose();
        module.RemoveLeaderboardPopup();
    }

    /// <summary>Each week in which the player did not come costs a league.</summary>
    /// <returns>The league that the player had earned before that.</returns>
    int UpdateCurrentLeague(int missedWeeks)
    {
        var (league, direction) = (Stored.CurrentLeagueIndex, provider.GetLeagueDirection(model.Player.Place));
        // The panel that tells of a new league may never have been seen.
        model.ReachLeague(league);
        if (direction == LeagueDirection.Up)
            Report(AchievementType.WeeklyTournamentLeagueUp, Stored.ReachedLeaguesIndexes.Append(league + 1).Max() + 1);
        if (model.Player.Place <= 1) Report(AchievementType.WeeklyTournamentFirstPlaceCount, 1);

        Stored.PreviewLeagueIndex = league;
        // The direction's number is subtracted, so -1 leads from league 2 to 3; the clamp stops at
        // the first and the last league.
        var earned = Math.Clamp(league - (int)direction, 0, provider.GetLeaguesData().Length - 1);
        Stored.CurrentLeagueIndex = Math.Max(earned - missedWeeks, 0);
        if (missedWeeks > 0) model.ReachLeague(earned);
        return earned;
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
