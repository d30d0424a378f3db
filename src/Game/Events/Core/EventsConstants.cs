namespace Zarnock.Game.Events;

public static class EventsConstants
{
    /// <summary>The events that come with the game. Others bring their names in their bundles.</summary>
    public static class EventsNames
    {
        public const string Tournament = "Tournament", WeeklyTournament = "WeeklyTournament", Chest = "Chest", Stars = "Constellations";
        public const string Birds = "Birds", Flowers = "Flowers", AdaptiveChest = "AdaptiveChest", StreakTournament = "StreakTournament";

        public static IReadOnlyList<string> Names { get; } =
            [Tournament, WeeklyTournament, Chest, Stars, Birds, Flowers, AdaptiveChest, StreakTournament];
    }
}
