namespace Zarnock.Game.Services;

/// <summary>Spreads reminders so that none comes too soon, at night, or close upon another.</summary>
sealed class NotificationSchedule(NotificationsRemoteConfig config, DateTime now)
{
    readonly TimeSpan m_delta = TimeSpan.FromHours(Math.Max(config.DailyDeltaHours, 1));

    /// <summary>The earliest first.</summary>
    public List<(T Item, DateTime Time)> Arrange<T>(IEnumerable<(T Item, int Priority, DateTime Time)> wishes)
    {
        var earliest = now + new TimeSpan(config.MinDelayHours, config.MinDelayMinutes, 0);
        var waiting = wishes.Select(wish => wish.Time < earliest ? wish with { Time = OutOfNight(earliest) } : wish).ToList();
        var placed = new List<(T Item, DateTime Time)>();
        while (waiting.Count > 0)
        {
            // The earliest hour goes to the most important of those who want it. The others try later.
            var hour = waiting.Min(wish => HourOf(wish.Time));
            var rivals = waiting.Where(wish => HourOf(wish.Time) == hour).OrderByDescending(wish => wish.Priority).ToList();
            waiting.RemoveAll(wish => HourOf(wish.Time) == hour);
            waiting.AddRange(rivals.Skip(1).Select(wish => wish with { Time = OutOfNight(wish.Time + m_delta) }));

            var (item, _, time) = rivals[0];
            if (placed is [.., var previous]) time = OutOfNight(time < previous.Time + m_delta ? previous.Time + m_delta : time);
            placed.Add((item, time));
        }
        return placed;
    }

    DateTime OutOfNight(DateTime time) => config.IsNight(time) ? time.Date.AddDays(1) + config.NightEnd : time;

    static DateTime HourOf(DateTime time) => time.Date.AddHours(time.Hour);
}
