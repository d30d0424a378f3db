/*
 * Holds the event and action names for tournament reports, and builds the fields with which such a
 * report begins.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Shared;

/// <summary>What the reports of all tournaments have in common.</summary>
public static class TournamentReports
{
    public const string Event = "tournament", LeaderboardEvent = "tournament_leaderboard";
    public const string Start = "tournament_start", PopupShow = "popup_show", OpenLobby = "open_lobby_screen", Win = "win", Lose = "lose";

    /// <summary>As ids begin: "2025-3-5".</summary>
    public static string Day(DateTime date) => TimeExtensions.GetDateTimeString(date, "yyyy-M-d");

    /// <summary>
    /// Pads month and day with zeros, unlike Day: 5 March gives "03-05" here, "3-5" there. Each
    /// call makes a new dictionary, so a caller can add fields of its own.
    /// </summary>
    public static Dictionary<string, object?> Begin(string id, string type, DateTime start, DateTime end, string action) => new()
    {
        ["id"] = id,
        ["type"] = type,
        ["start"] = TimeExtensions.GetDateTimeString(start, "yyyy-MM-dd"),
        ["end"] = TimeExtensions.GetDateTimeString(end, "yyyy-MM-dd"),
        ["action"] = action,
    };
}
