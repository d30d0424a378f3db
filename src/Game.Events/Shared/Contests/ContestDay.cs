namespace Zarnock.Game.Events.Shared;

public static class ContestDay
{
    /// <summary>No race or crossing lasts beyond the midnight after its start, but for a new player's: it comes once, and may begin in the last minutes of a day.</summary>
    public static DateTime EndWithDay(this IEventFirstStreamModule firstStream, DateTime start, DateTime end) =>
        end.Date <= start.Date || firstStream.IsActiveAndEnabled() ? end : start.Date.AddDays(1);
}
