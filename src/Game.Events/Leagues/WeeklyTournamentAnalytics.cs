/*
 * Builds the reports of the leagues and hands them to the analytics service. Dates and the week's
 * id come from the provider, places and leagues mostly from the model, as they stand at the moment
 * of the call. Callers therefore have to send at the right point: after ranking, for example, if
 * the new place is to be reported.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Leagues;

public sealed class WeeklyTournamentAnalytics(IAnalytics analytics, WeeklyTournamentModel model, WeeklyTournamentProvider provider)
{
    /// <summary>Empty for a player who has not come to the leagues yet, or has no week in them.</summary>
    public string GetTournamentId() => provider.IsTournamentAvailable && model.Data.LastActiveDateTimestamp > 0 ? GetTournamentId(provider.GetTournamentStartDate()) : "";

    public string GetTournamentId(DateTime startDate) => $"{TournamentReports.Day(startDate)}-WT";

    public string GetLeagueActionByDirection(int leagueChange) =>
        leagueChange switch { > 0 => "league_upgrade", < 0 => "league_downgrade", _ => "league_remain" };

    /// <summary>
    /// The position is that of the last rating, and the opponents are counted from the stored list,
    /// which is empty until the week's rivals are created.
    /// </summary>
    public void SendTournamentEvent(string action)
    {
        var parameters = TournamentReports.Begin(GetTournamentId(), "Weekly", provider.GetTournamentStartDate(), provider.GetTournamentFinishDate(), action);
        parameters["opponents"] = model.Data.BotsProgressData.Count;
        parameters["position"] = model.Player.Place;
        parameters["league"] = League(model.Data.CurrentLeagueIndex);
        analytics.CustomEvent(TournamentReports.Event, parameters);
    }

    public void SendTournamentLeaderboardEvent(int previousPosition, int newPosition) => analytics.CustomEvent(TournamentReports.LeaderboardEvent, new()
    {
        ["id"] = GetTournamentId(),
        ["previous_position"] = previousPosition,
        ["new_position"] = newPosition,
        ["score"] = model.Player.Score,
        ["previous_league"] = League(model.Data.PreviewLeagueIndex),
        ["new_league"] = League(model.Data.CurrentLeagueIndex),
    });

    /// <summary>
    /// The outcome comes from the caller, but the id is read here, so it names the week that the
    /// provider holds at the time of the call.
    /// </summary>
    public void SendTournamentResultsEvent(int leagueChange, int previewLeague, int newLeague, int userPlace, int userScore) =>
        analytics.CustomEvent("tournament_results", new()
        {
            ["id"] = GetTournamentId(),
            ["previous_league"] = League(previewLeague),
            ["new_league"] = League(newLeague),
            ["position"] = userPlace,
            ["action"] = GetLeagueActionByDirection(leagueChange),
            ["score"] = userScore,
        });

    /// <summary>
    /// Counts from 0, unlike the debug page: the lowest league is league_0. A negative index is
    /// sent as the text null.
    /// </summary>
    static string League(int index) => index < 0 ? "null" : $"league_{index}";
}
