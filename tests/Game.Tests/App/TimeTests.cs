/*
 * Checks how the game treats time when the device's clock is wrong, is moved, lies in another zone
 * or passes the range of 32 bits. Most tests set the ManualClock behind game.Host.Time and compare
 * what models and providers then say. After a jump in a running game they make two steps of a
 * second, so that the game can notice it and move what it has stored. The last two tests need no
 * started game: they check the stored form of a timestamp and the arithmetic of TimeExtensions.
 */
using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine.Loop;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Excavation;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.ThematicForCurrency;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.App;

public sealed class TimeTests
{
    [Fact]
    public void The_clock_follows_the_server_and_not_the_device()
    {
        using var game = new StartedGame(isOnline: false);
        game.Until(() => game.IsLoaded);
        var time = game.Container.Resolve<TimeController>();
        var clock = (ManualClock)game.Host.Time.Clock;
        // Nobody has answered yet, so the time is the device's, with a difference of 0, and is
        // marked as only possibly valid.
        Assert.Equal((TimeStatus.PossibleValid, 0L), (time.CurrentTimeStatus.CurrentValue, time.GetCurrentTimestamp() - TimeExtensions.GetNowTimestamp()));

        // It asks again every half a minute until somebody answers.
        game.Server.IsOnline = true;
        // Two seconds more than the half minute between two questions.
        for (var second = 0; second < 32; second++) game.Host.Step(1);
        Assert.Equal(TimeStatus.Valid, time.CurrentTimeStatus.CurrentValue);

        var before = time.GetCurrentTimestamp();
        clock.UtcNow += TimeSpan.FromDays(1);
        game.Host.Step(1);
        game.Host.Step(1);
        // The device leapt by 86400 seconds, but the game's timestamp grows only by the two steps
        // of one second.
        Assert.Equal((2L, TimeStatus.Valid), (time.CurrentTimestamp.CurrentValue - before, time.CurrentTimeStatus.CurrentValue));
    }

    [Fact]
    public void A_clock_that_was_ahead_once_costs_nothing_and_gives_nothing()
    {
        using var folder = new TestFolder();
        DateTimeOffset today = new(2026, 8, 3, 20, 0, 0, TimeSpan.Zero), ahead = today.AddYears(5);
        // Everything below is noted while the clock is five years ahead. The next start has the
        // right date and must treat these notes as just made, neither locked for years nor already
        // over.
        using (var game = Play(ahead))
        {
            var (shop, lives, ads) = (game.Container.Resolve<InAppShopStorageModel>(), game.Container.Resolve<EnergyController>(), game.Container.Resolve<NoAdsStorageModel>());
            shop.Data.SetClaimFreeDate("free");
            shop.Data.SetClaimAdDate("free");
            shop.Save();
            lives.RemoveLife(2, updateView: false);
            ads.Data.NoAdsEndTimestamp = TimeExtensions.GetNowTimestamp() + 7200;
            ads.Save();
            var user = game.Container.Resolve<User>();
            user.Data.SetBonusTime(150, 7200);
            user.Save();
            var league = game.Container.Resolve<WeeklyTournamentModel>();
            league.UpdateActiveData();
            league.Save();
            game.Quit();
        }
        using (var game = Play(today))
        {
            var (shop, lives, ads) = (game.Container.Resolve<InAppShopStorageModel>(), game.Container.Resolve<EnergyController>(), game.Container.Resolve<NoAdsStorageModel>());
            foreach (var taken in (DateTime[])[shop.Data.FreeRewardedProduct!.PurchaseTime, shop.Data.GetAdRewardedClaimDate("free")])
                Assert.InRange(new InAppCooldownTimer(60, taken).TimeLeft.TotalMinutes, 58, 60);
            // Of the 7200 seconds granted under the wrong clock nearly all must be left, counted
            // from the new date.
            Assert.InRange(ads.Data.NoAdsEndTimestamp - TimeExtensions.GetNowTimestamp(), 7000, 7260);
            Assert.InRange(game.Container.Resolve<User>().Data.BonusTimeLeft.TotalSeconds, 7000, 7260);
            Assert.False(game.Container.Resolve<WeeklyTournamentProvider>().IsWeekOver);
            // Its end lies five years ahead, but so does its start. An event that has not begun by
            // the present clock counts as expired, so it can't hold its place until then.
            Assert.True(new EventStorageData { StartDateTime = ahead.UtcDateTime, EndDateTime = ahead.UtcDateTime.AddDays(7) }.IsEventExpired());

            // The same while the game runs. What goes by the game's own clock, which stays, does so until the next start.
            var count = lives.CurrentEnergyCount;
            var clock = (ManualClock)game.Host.Time.Clock;
            clock.UtcNow -= TimeSpan.FromDays(30);
            game.Host.Step(1);
            game.Host.Step(1);
            Assert.InRange(game.Container.Resolve<User>().Data.BonusTimeLeft.TotalSeconds, 7000, 7260);
            // Measured against the TimeController, which does not follow the jump of 30 days; the
            // device's time would be off by just that much.
            Assert.InRange(ads.Data.NoAdsEndTimestamp - game.Container.Resolve<TimeController>().GetCurrentTimestamp(), 7000, 7260);
            // Sixty steps of a minute make an hour, in which a life must come back although it was
            // lost under the clock that was ahead.
            for (var minute = 0; minute < 60; minute++) game.Host.Step(60);
            Assert.True(lives.CurrentEnergyCount > count);
            game.Quit();
        }
        // The clock stays 30 days back and is an hour further on, like the hour stepped above. Of
        // the 7200 seconds 3600 are left, with some room for the starts.
        using (var game = Play(today.AddDays(-30).AddHours(1)))
            Assert.InRange(game.Container.Resolve<NoAdsStorageModel>().Data.NoAdsEndTimestamp - game.Container.Resolve<TimeController>().GetCurrentTimestamp(), 3400, 3660);

        StartedGame Play(DateTimeOffset date)
        {
            // The date is set after the game is built and before its first step, so the saves are
            // loaded under it.
            var game = new StartedGame(folder);
            ((ManualClock)game.Host.Time.Clock).UtcNow = date;
            game.UntilMenu();
            return game;
        }
    }

    [Fact]
    public void What_was_noted_by_the_players_own_clock_goes_back_with_it_wherever_they_live()
    {
        using var game = new StartedGame();
        var (clock, ahead) = ((ManualClock)game.Host.Time.Clock, TimeSpan.FromDays(2));
        (clock.Zone, clock.UtcNow) = (TimeZoneInfo.CreateCustomTimeZone("West", TimeSpan.FromHours(-10), "West", "West"), clock.UtcNow + ahead);
        game.UntilMenu();
        var (surveys, losses, announcer) = (Get<SurveyDataModel>(), Get<GameModel>(), Get<AnnouncerStorageModel>().Data);
        surveys.MarkSurveyAsShown("owls");
        losses.IncreaseReviveTimer(maxValue: 1);
        announcer.LastAnnouncerShowTimeStamp = TimeExtensions.GetTimestampFromDate(game.Host.Time.LocalNow);
        var tasks = Get<DailyTaskStorageModel>().Data;
        tasks.LastShowTime = game.Host.Time.LocalNow;
        // Two storages of different events behind one interface; each must move its own date.
        IEventOfferStorage[] offers = [Get<ThematicForCurrencyEventStorageModel>(), Get<WordsExcavationDataModel>()];
        foreach (var offer in offers) offer.SetAutoShowOfferDate(game.Host.Time.LocalNow);

        clock.UtcNow -= ahead;
        game.Host.Step(1);
        game.Host.Step(1);
        // The notes are kept partly as timestamps and partly as dates. All become dates here, to
        // be measured by one rule.
        var moments = ((long[])[surveys.GetSurveyData("owls")!.ShowDateTimestamp, losses.Data.ReviveTimerDeclineTimestamp, announcer.LastAnnouncerShowTimeStamp])
            .Select(static timestamp => TimeExtensions.GetDateTimeFromTimestamp(timestamp)).Concat(offers.Select(static offer => offer.OfferAutoShowDate))
            .Append(tasks.LastShowTime);
        // Below 0 a note would still lie in the future, about two days without the correction;
        // above 5 it would have been moved too far. The two steps account for about 2 seconds.
        Assert.All(moments, moment => Assert.InRange((game.Host.Time.LocalNow - moment).TotalSeconds, 0, 5));
        // The first launch took place under the clock that was ahead and has to move back as well.
        Assert.InRange(Get<AnalyticsModel>().SinceFirstLaunch.TotalSeconds, 0, 5);

        T Get<T>() => game.Container.Resolve<T>();
    }

    [Theory, InlineData(-11), InlineData(13)]
    public void Days_and_weeks_begin_at_the_players_midnight_but_events_begin_and_end_everywhere_at_once(int hours)
    {
        using var game = new StartedGame();
        var clock = (ManualClock)game.Host.Time.Clock;
        clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Here", TimeSpan.FromHours(hours), "Here", "Here");
        // Midnight in the player's zone as a moment in UTC: for 13 hours it is Sunday 11:00, for
        // -11 it is Monday 11:00.
        var monday = new DateTimeOffset(2026, 3, 9, 0, 0, 0, clock.Zone.BaseUtcOffset).ToUniversalTime();
        clock.UtcNow = monday.AddMinutes(-1);
        game.UntilMenu();
        var (schedule, week, tasks, now) = (Get<EventScheduleRemoteConfig>(), Get<WeeklyTournamentProvider>(), Get<DailyTaskProvider>(), monday.UtcDateTime);
        schedule.LevelToAvailable = 0;
        // The events get the same moment as UTC, so one step of the clock decides all five
        // answers: the new week, the new day's tasks, the start of one event, its listing and the
        // end of another.
        var next = EventScheduleData.Between(now, now.AddDays(1), "Chest", "next");
        schedule.EventScheduleDataListChest.Add(next);
        var last = new EventStorageData { StartDateTime = now.AddDays(-1), EndDateTime = now };
        Get<WeeklyTournamentModel>().UpdateActiveData();
        // The tasks count as shown on the Sunday, so they are due again only when the local day
        // changes.
        Get<DailyTaskStorageModel>().Data.LastShowTime = game.Host.Time.LocalNow;

        clock.UtcNow = monday.AddSeconds(-1);
        // One second early nothing has come, and both countdowns below say 1.
        Assert.Equal((false, false, false, false, false), HaveCome());
        Assert.Equal((1, 1), (week.GetTimeToFinish().TotalSeconds, game.Host.Time.UntilLocal(tasks.GetResetTasksTime()).TotalSeconds));
        // The host makes no step in between, so the answers have to come from the clock at the
        // moment of asking. At midnight exactly all are true: the start and the end both include
        // their own moment.
        clock.UtcNow = monday;
        Assert.Equal((true, true, true, true, true), HaveCome());

        (bool Week, bool Tasks, bool Day, bool Start, bool End) HaveCome() => (week.IsWeekOver, tasks.NeedResetTasks,
            next.IsScheduleOnDate(), Get<IEventModule>().GetActiveEventScheduleDataList().Contains(next), last.IsEventExpired());

        T Get<T>() => game.Container.Resolve<T>();
    }

    [Fact]
    public void After_January_2038_the_clock_and_the_weeks_of_the_leagues_go_on()
    {
        using var game = new StartedGame();
        var clock = (ManualClock)game.Host.Time.Clock;
        // A Sunday, already past the 2,147,483,647 seconds that a signed 32-bit timestamp can
        // hold.
        clock.UtcNow = new(2038, 2, 7, 9, 0, 0, TimeSpan.Zero);
        game.UntilMenu();
        Assert.InRange(game.Container.Resolve<TimeController>().GetCurrentTimestamp() - clock.UtcNow.ToUnixTimeSeconds(), -1, 0);
        game.Container.Resolve<WeeklyTournamentModel>().UpdateActiveData();
        Assert.False(game.Container.Resolve<WeeklyTournamentProvider>().IsWeekOver);
        clock.UtcNow += TimeSpan.FromDays(1);
        // The day added leads from Sunday to Monday, where the week that was opened above ends.
        Assert.True(game.Container.Resolve<WeeklyTournamentProvider>().IsWeekOver);
    }

    /// <summary>Saves of all versions have 32 bits for it.</summary>
    [Theory, InlineData(int.MinValue, "00000080"), InlineData(-1, "FFFFFFFF"), InlineData(0, "00000000"), InlineData(1_790_000_000, "803BB16A"),
        InlineData(int.MaxValue, "FFFFFF7F"), InlineData(int.MaxValue + 1L, "FEFFFFFF"), InlineData(4_294_967_293, "01000080")]
    public void A_stored_timestamp_keeps_its_form_and_lasts_until_2106(long timestamp, string bytes)
    {
        // Values that fit an int keep their usual four bytes, lowest first. Later ones count down
        // from -2: 2,147,483,648 is stored as -2 (FEFFFFFF) and 4,294,967,293 as -2,147,483,647
        // (01000080). So -1 and int.MinValue keep their own meaning, which a plain unsigned
        // reading would take from them, and the last row is the highest value with a place.
        StoredTimestamp stored = timestamp;
        Assert.Equal(bytes, Convert.ToHexString(MemoryPackSerializer.Serialize(stored)));
        Assert.Equal(timestamp, (long)MemoryPackSerializer.Deserialize<StoredTimestamp>(Convert.FromHexString(bytes)));
        // In JSON it is the plain number, without the folding into 32 bits.
        Assert.Equal($"{timestamp}", JsonConvert.SerializeObject(stored));
        Assert.Equal(timestamp, (long)JsonConvert.DeserializeObject<StoredTimestamp>($"{timestamp}"));
    }

    [Fact]
    public void Dates_are_counted_by_calendar_days()
    {
        // The clock stands still as long as nobody steps the host, so now and the calls that read
        // the clock again agree to the second.
        using var host = new GameHost(new ManualClock(new(2024, 3, 10, 12, 0, 0, TimeSpan.Zero)));
        static DateTime Date(string text) => TimeExtensions.ParseDateTime(text);
        static string Days(IEnumerable<DateTime> days) => string.Join(' ', days.Select(day => $"{day:MM-dd}"));

        // Half a second before 1970 is cut towards zero and gives 0, not -1.
        Assert.Equal(0, TimeExtensions.GetTimestampFromDate(new DateTime(1969, 12, 31, 23, 59, 59, 500)));
        // Two minutes apart, but on two dates, which counts as one day. The sign follows the order
        // of the arguments.
        Assert.Equal((1, -1), (TimeExtensions.GetDifferenceInDays(Date("10/03/2024 23:59:00"), Date("11/03/2024 00:01:00")),
            TimeExtensions.GetDifferenceInDays(Date("11/03/2024 00:01:00"), Date("10/03/2024 23:59:00"))));
        var now = TimeExtensions.GetNowTimestamp();
        // 36500 days are 3,153,600,000 seconds, more than an int holds, so the sum has to be made
        // in 64 bits.
        Assert.Equal((now + 172800, now + 3_153_600_000), (TimeExtensions.AddDays(now, 2), TimeExtensions.AddDays(now, 36500)));
        // 119 seconds are one whole minute in either direction; the rest is cut towards zero.
        Assert.Equal((1L, -1L), (TimeExtensions.GetDifferenceInMinutesFromNow(now + 119), TimeExtensions.GetDifferenceInMinutesFromNow(now - 119)));
        // A timestamp is expired only once it has passed, not in its own second.
        Assert.Equal((false, true), (TimeExtensions.IsExpired(now), TimeExtensions.IsExpired(now - 1)));

        // The hours are ignored: steps of 24 hours from 18:00 would miss 1 March, which ends at
        // 09:00.
        Assert.Equal("02-27 02-28 02-29 03-01", Days(TimeExtensions.EachDay(Date("27/02/2024 18:00:00"), Date("01/03/2024 09:00:00"))));
        // Each month is counted from the one before, so the 31st becomes 29 February and stays on
        // the 29th in March. The next, 29 April, lies after the end.
        Assert.Equal("01-31 02-29 03-29", Days(TimeExtensions.EachMonth(Date("31/01/2024"), Date("15/04/2024"))));
        // 10:30, 11:30 and 12:30: the end is included.
        Assert.Equal(3, TimeExtensions.EachHour(Date("05/11/2024 10:30:00"), Date("05/11/2024 12:30:00")).Count());
        // A date outside the range gives the first of the month of the nearer bound: 2 January
        // gives 1 March, although the range begins on the 15th, and 1 July gives 1 May.
        Assert.Equal("03-01 05-01", Days([TimeExtensions.GetClampedDate(Date("15/03/2024"), Date("20/05/2024"), Date("02/01/2024")),
            TimeExtensions.GetClampedDate(Date("15/03/2024"), Date("20/05/2024"), Date("01/07/2024"))]));
        Assert.Equal("05/11/2024 13:45:00", TimeExtensions.GetDateTimeString(Date("05/11/2024 13:45:00")));
        // Text that is not in the day-first form gives MinValue instead of an exception, so
        // callers have to look for that value.
        Assert.Equal(DateTime.MinValue, Date("2024-11-05"));
    }
}
