/*
 * Checks what depends on the passing of time: how reminders are spread out, what a minimised
 * window tells the player, when a notification fires and which seconds count as time online. The
 * arranging of reminders is given its own "now" and needs no game. The other tests step or set the
 * clock of a host, so hours pass at once and the results don't depend on the real time.
 */
using System.Globalization;
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;

namespace Zarnock.Game.Tests.Platform;

public sealed class ReminderTests
{
    /// <summary>Each is "day time", a wish with its priority after it. The first letter names the first wish.</summary>
    [Theory]
    [InlineData("1 12:30", "1 14:10 10, 1 14:40 80", "b 1 14:40, a 1 16:40")]
    [InlineData("1 12:30", "1 14:40 50, 1 14:10 50", "a 1 14:40, b 1 16:40")]
    [InlineData("1 12:30", "1 12:50 50", "a 1 13:30")]
    [InlineData("1 20:30", "1 20:50 50", "a 2 12:00")]
    [InlineData("1 08:00", "1 12:00 6, 1 12:00 5, 1 12:00 4, 1 12:00 3, 1 12:00 2, 1 12:00 1", "a 1 12:00, b 1 14:00, c 1 16:00, d 1 18:00, e 1 20:00, f 2 12:00")]
    public void Reminders_keep_their_distance_from_now_from_the_night_and_from_each_other(string now, string wishes, string expected)
    {
        // A wish such as "1 14:10 10" is cut at fixed places, seven characters of time and then
        // the priority, so days need one digit and hours two. In the first case b has priority 80
        // and keeps 14:40, while a, only half an hour away, moves to 16:40, two hours after b.
        // Equal priorities go in the order given. A wish 20 minutes from now waits until a full
        // hour has passed, and one that would fall in the night moves to 12:00 the next day.
        var arranged = new NotificationSchedule(new(), Time(now))
            .Arrange(wishes.Split(", ").Select((wish, i) => ((char)('a' + i), int.Parse(wish[8..], CultureInfo.InvariantCulture), Time(wish[..7]))));
        Assert.Equal(expected, string.Join(", ", arranged.Select(placed => FormattableString.Invariant($"{placed.Item} {placed.Time:d HH:mm}"))));

        static DateTime Time(string text) => DateTime.ParseExact($"2026-03-{text}", "yyyy-MM-d HH:mm", CultureInfo.InvariantCulture);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_minimised_game_tells_of_its_lives_if_the_player_wants_it(bool isWanted)
    {
        using var game = new StartedGame();
        game.UntilMenu();
        var (window, manager, followed) = (game.Host.Platform.Window, game.Container.Resolve<CustomNotificationManager>(), new List<string>());
        (window.Title, manager.IsActive) = ("Zarnock", isWanted);
        manager.EventLocalNotificationOpened += opened => followed.Add(opened.IntentData);
        // A life must be missing, or there would be nothing to tell of when lives are full again.
        game.Container.Resolve<EnergyController>().RemoveLife(1, updateView: false);

        game.Host.SetPaused(true);
        game.Host.Step(600);
        // Ten minutes are too short for the message; it is in the title only after the 20 hours
        // that follow.
        Assert.Equal("Zarnock", window.Title);
        game.Host.Step(20 * 3600);
        Assert.Equal(isWanted, window.Title.StartsWith("Your lives are back"));

        game.Host.SetPaused(false);
        // Coming back restores the title and counts as the second session in all, but the first of
        // its day.
        Assert.Equal(("Zarnock", 2, 1), (window.Title, NotificationStatistics.SessionsCount, NotificationStatistics.DailySessionsCount));
        // Returning while the title carries the message counts as opening the notification;
        // without the player's wish nothing is reported.
        Assert.Equal(isWanted ? ["notification_lives"] : [], followed);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Fire_times_lie_ahead()
    {
        // A Thursday.
        using var host = new GameHost(new ManualClock(new(2026, 12, 31, 15, 0, 0, TimeSpan.Zero), TimeZoneInfo.Utc));
        // The clock stands at 15:00:00. A time one second later is still today's, while 14:59:59
        // has passed and moves to tomorrow, here into the next year.
        Assert.Equal(new(2026, 12, 31, 15, 0, 1), new ScheduleFireTimeData { Time = new(15, 0, 1) }.GetFireTime());
        Assert.Equal(new(2027, 1, 1, 14, 59, 59), new ScheduleFireTimeData { Time = new(14, 59, 59) }.GetFireTime());
        Assert.Equal(new(2026, 12, 31, 16, 0, 0), new DeltaFireTimeData(DayOfWeek.Thursday) { Time = new(1, 0, 0) }.GetFireTime());
        // Here the time is a delay: one hour ahead is still Thursday and stands, but ten hours
        // ahead is 01:00 on Friday, so it waits for the next Thursday at 01:00.
        Assert.Equal(new(2027, 1, 7, 1, 0, 0), new DeltaFireTimeData(DayOfWeek.Thursday) { Time = new(10, 0, 0) }.GetFireTime());
    }

    [Fact]
    public void Only_time_with_the_players_attention_is_time_online()
    {
        using var game = new StartedGame();
        game.UntilMenu();
        var (counter, calls) = (game.Container.Resolve<UserOnlineCheckController>(), 0);
        // Loading has already taken some time, so the counts below are measured from here.
        var start = counter.GetSecondsSpendOnline();
        using var soon = new DateTimeAwaiter(game.Host.Time.LocalNow.AddMinutes(5));
        var dropped = new DateTimeAwaiter(game.Host.Time.LocalNow.AddMinutes(5));
        soon.Execute(() => calls += 100);
        // A second action takes the place of the first. Only this one runs, and only once, so
        // calls ends at 1; the first would have added 100 and the disposed awaiter 10.
        soon.Execute(() => calls++);
        dropped.Execute(() => calls += 10);
        dropped.Dispose();

        game.Host.Step(600);
        game.Host.SetFocused(false);
        game.Host.Step(7200);
        // The 7200 seconds without focus add nothing, and counting goes on with the first second
        // after focus returns.
        Assert.Equal(start + 600, counter.GetSecondsSpendOnline());
        game.Host.SetFocused(true);
        game.Host.Step(1);
        Assert.Equal((start + 601, 1), (counter.GetSecondsSpendOnline(), calls));
    }
}
