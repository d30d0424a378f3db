/*
 * Turns the data of an event into reports on its course and its leaderboard. Both senders skip
 * null data and meet in Send, which adds the version and the style before the parameters go out.
 * Both also carry the id from GetTournamentId, which ties the reports of one tournament together.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Streak;

/// <summary>Reports the streak tournament. Of an event that is gone nothing is told.</summary>
public sealed class StreakTournamentAnalytics(IAnalytics analytics, StreakTournamentProvider provider)
{
    public const string LoseTimeoutTournamentAction = "lose_timeout", OpenProgressPanelAction = "lobby_progress_animation";

    /// <summary>
    /// Several tournaments of one day still differ, because the controller puts the count into the
    /// later event ids: X, then X-1, then X-2.
    /// </summary>
    public string GetTournamentId(EventStorageData data) => $"{TournamentReports.Day(data.StartDateTime)}-ST-{data.EventId}";

    public void SendTournamentEvent(EventStorageData? data, string action)
    {
        if (data is null) return;
        var settings = provider.GetRemoteData(data.EventId);
        var parameters = TournamentReports.Begin(GetTournamentId(data), "Classic", data.StartDateTime, data.EndDateTime, action);
        parameters["rewarded_positions"] = provider.GetAliveParticipantsCount();
        // Taken from the settings, so it doesn't fall as rivals drop out: 10 and 89 give 99.
        parameters["opponents"] = settings.MajorBotsCount + settings.RegularBotsCount;
        Send(TournamentReports.Event, data, parameters);
    }

    public void SendTournamentLeaderboardEvent(EventStorageData? data, float score)
    {
        if (data is not null) Send(TournamentReports.LeaderboardEvent, data, new() { ["id"] = GetTournamentId(data), ["score"] = score });
    }

    void Send(string name, EventStorageData data, Dictionary<string, object?> parameters)
    {
        parameters["event_version"] = provider.GetEventVersion(data.EventId);
        parameters["event_style"] = string.IsNullOrEmpty(data.StyleId) ? "default" : data.StyleId;
        analytics.CustomEvent(name, parameters);
    }
}
