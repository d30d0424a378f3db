/*
 * Builds two reports, one for a stage of the race and one for a change of the player's place. Both
 * look the race up by the stored id at the moment of the call, so they have to be sent while that
 * id is still stored.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Regatta;

/// <summary>Reports the running race; nothing while there is none.</summary>
public sealed class RegattaAnalytics(IAnalytics analytics, RegattaDataModel model, RegattaProvider provider, EventsModuleDataProvider events)
{
    EventStorageData? Running => events.GetEventById(model.Data.CurrentRegattaId);

    public void SendTournamentEvent(string action)
    {
        if (Running is not { } race) return;

        analytics.CustomEvent(TournamentReports.Event, new(TournamentReports.Begin(GetTournamentId(race), "Classic", race.StartDateTime, race.EndDateTime, action))
        {
            // Opponents are the bots without the player, and position 0 means that the player has
            // no boat or no place yet.
            ["rewarded_positions"] = provider.GetCountWinningPlaces(),
            ["opponents"] = model.Data.BotsProgressData.Count,
            ["position"] = model.User?.Position ?? 0,
            ["segment"] = model.Data.SegmentGroup,
            ["event_version"] = provider.GetEventVersion(race.EventId),
        });
    }

    /// <summary>
    /// The rating calls this before it overwrites the place, so the previous position is still the
    /// old one, and 0 at the first rating.
    /// </summary>
    public void SendTournamentLeaderboardEvent(int previousPosition, int newPosition, float score)
    {
        if (Running is not { } race) return;

        analytics.CustomEvent(TournamentReports.LeaderboardEvent, new()
        {
            ["id"] = GetTournamentId(race),
            ["previous_position"] = previousPosition,
            ["new_position"] = newPosition,
            ["score"] = score,
            ["event_version"] = provider.GetEventVersion(race.EventId),
        });
    }

    /// <summary>
    /// The event id at the end keeps two races of one day apart.
    /// </summary>
    static string GetTournamentId(EventStorageData race) => $"{TournamentReports.Day(race.StartDateTime)}-RR-{race.EventId}";
}
