/*
 * Sends two kinds of report, one for what happens to the tournament and one for a change of the
 * player's place. Both carry the same id and event version, so they can be matched.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Reports the tournament. Of an event that is gone nothing is told.</summary>
public sealed class TournamentAnalyticsProvider(IAnalytics analytics, TournamentStorageModel storage, TournamentProvider provider)
{
    /// <summary>
    /// Joins the start day and the event's id, so two events that start on one day still differ.
    /// </summary>
    public string GetTournamentId(EventStorageData data) => $"{TournamentReports.Day(data.StartDateTime)}-CT-{data.EventId}";

    public void SendTournamentEvent(EventStorageData? data, string action)
    {
        if (data is null) return;
        var parameters = TournamentReports.Begin(GetTournamentId(data), "Classic", data.StartDateTime, data.EndDateTime, action);
        parameters["rewarded_positions"] = provider.GetTournamentRewardRemoteData().Count;
        parameters["opponents"] = provider.GetTournamentBotRemoteData().GetBotsCount();
        // The place as it was stored last, not worked out here, so a caller must store it first,
        // as the finish panel does.
        parameters["position"] = storage.Data.PlayerPlace;
        parameters["event_version"] = provider.GetEventVersion(data.EventId);
        analytics.CustomEvent(TournamentReports.Event, parameters);
    }

    /// <summary>
    /// Both positions come from the caller, and the storage isn't asked.
    /// </summary>
    public void SendTournamentLeaderboardEvent(EventStorageData? data, int previousPosition, int newPosition, int score)
    {
        if (data is null) return;
        analytics.CustomEvent(TournamentReports.LeaderboardEvent, new()
        {
            ["id"] = GetTournamentId(data),
            ["previous_position"] = previousPosition,
            ["new_position"] = newPosition,
            ["score"] = score,
            ["event_version"] = provider.GetEventVersion(data.EventId),
        });
    }
}
