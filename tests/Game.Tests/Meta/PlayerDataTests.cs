/*
 * Checks the counts kept about a player: wins, defeats and revives by day, active days,
 * achievements, segmentation groups and versions. The constructor starts a game and waits until it
 * is loaded, and xUnit makes a new instance for each test case, so no counts carry over. Tests put
 * records into the storage models or fire signals on the game's bus, then ask the resolved
 * services for their sums. Timestamps are in seconds, and past days are made by subtracting
 * multiples of Day.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Save;
using Zarnock.Game.Tests.App;

namespace Zarnock.Game.Tests.Meta;

public sealed class PlayerDataTests : IDisposable
{
    const int Day = 24 * 60 * 60;

    readonly StartedGame m_game = new();
    readonly SignalBus m_signals;

    public PlayerDataTests()
    {
        m_game.Until(() => m_game.IsLoaded);
        m_signals = m_game.Container.Signals;
    }

    public void Dispose() => m_game.Dispose();

    T Get<T>() => m_game.Container.Resolve<T>();

    static BaseLevelData Level(string id, string original, string encrypted)
    {
        var level = new EndlessLevelData { LevelVariant = new() { Id = id, LevelTextOriginal = original, LevelTextEncrypted = encrypted } };
        level.ParseLevel();
        return level;
    }

    [Fact]
    public void Days_are_counted_in_windows()
    {
        var storage = Get<UserActivityStorageModel>().Data;
        // Pins the binary form of the untouched storage at 1 + 8 + 32 = 41 bytes, so it has to
        // come before anything is added. A change here means that the saved format has changed.
        Assert.Equal("08" + string.Concat(Enumerable.Repeat("04", 8)) + new string('0', 64), Convert.ToHexString(BinaryRecords.Write(storage)));

        var today = UserActivityStorageModel.Today;
        void Won(int daysAgo, int count, ELevelMode mode = ELevelMode.Endless) =>
            storage.LevelPassedActivityDataList.Add(new() { DateTimestamp = today - daysAgo * Day, Count = count, LevelMode = mode });
        Won(9, 3);
        Won(3, 4);
        Won(3, 1, ELevelMode.DailyTask);
        Won(1, 2);
        m_signals.Fire(new LevelCompletedSignal("", ELevelMode.Endless, 0, 1, 0, 0, 0, 0, LevelSegmentationCodeType.Unknown, false));
        storage.ActiveDaysList.AddRange([today - 3 * Day, today - 2 * Day, today - Day, today]);
        var won = Get<LevelPassedActivitySegment>();
        // Windows end with yesterday: one day gives 2, three days give 4 + 1 + 2 = 7, or 6 without
        // the daily task. The lifetime sum is 3 + 4 + 1 + 2 = 10, so the win fired for today is in
        // none of them.
        Assert.Equal((2, 7, 6, 10), (won.GetCountByDays(1), won.GetCountByDays(3), won.GetCountByDays(ELevelMode.Endless, 3), won.GetCountByLifetime()));
        // Today is on the list of active days but isn't counted, which leaves three days with 5, 0
        // and 2 wins: the sum is 7, the average 7 / 3 and the maximum 5. The wins of nine days ago
        // fall outside.
        Assert.Equal((7, 7f / 3, 5), (won.GetCountByActiveDays(7), won.GetAvgCountByActiveDays(7), won.GetMaxCountByActiveDays(7)));

        storage.LevelFailedActivityDataList.Add(new() { DateTimestamp = today - Day, Count = 14 });
        // Yesterday had 2 wins and 14 defeats: 2 / 16 is 12.5 percent, given as the whole number
        // 12.
        Assert.Equal(12, Get<WinRateActivitySegment>().GetCountByDays(1));
        // A level that is revived was not lost.
        m_signals.Fire(new LevelReviveSignal("", null));
        Assert.Empty(m_game.Errors);
        // Unlike today's win above, a revive fired today already counts in a window of one day.
        // The defeat added by hand stays the single entry.
        Assert.Equal((1, 1), (storage.LevelFailedActivityDataList.Count, Get<ReviveUseActivitySegment>().GetCountByDays(1)));
    }

    [Fact]
    public void A_day_is_active_after_a_level_and_half_a_minute()
    {
        var checker = Get<ActiveDayChecker>();
        m_signals.Fire(new LevelEnterSignal("a"));
        for (var second = 0; second < 40 && !checker.IsTodayActiveDay; second++)
        {
            // Ends the test on the 33rd pass, so the day must be active after at most 32 steps;
            // the bound of 40 only keeps the loop finite.
            Assert.True(second <= 31);
            m_game.Host.Step(1);
        }
        Assert.True(checker.IsTodayActiveDay);
    }

    /// <summary>Seconds and attempts of levels won one after another; "x" is a defeat.</summary>
    [Theory]
    [InlineData("30:1 0:1 12:3", "won 3, first 2, best 1, total 43, streak 1 of 2")]
    [InlineData("-1:1 x 7:1", "won 2, first 2, best 7, total 7, streak 1 of 1")]
    public void Achievements_are_counted(string levels, string expected)
    {
        foreach (var level in levels.Split(' '))
        {
            if (level == "x")
            {
                Get<IStatisticsLevelFailedListener>().LevelFailed();
                continue;
            }
            var parts = level.Split(':').Select(int.Parse).ToArray();
            Get<IStatisticsLevelCompletedListener>().LevelCompleted(new(parts[0], Level("a", "a bc", "# b#"), parts[1], SaveTimer: true));
        }
        var s = Get<StatisticsStorageModel>().Data.Statistics;
        // In the first case 0 seconds count as 1, hence best 1 and total 30 + 1 + 12 = 43, and the
        // win at the third attempt starts the streak again at 1. In the second the time of -1 is
        // left out of best and total, though the win counts, and the defeat breaks the streak.
        Assert.Equal(expected, $"won {s.LevelsCompleted}, first {s.LevelsCompletedOnFirstAttempt}, "
            + $"best {s.BestLevelTime}, total {s.TotalTime}, streak {s.WinStreak} of {s.MaxWinStreak}");
        Assert.Equal((s.LevelsCompleted, 2 * s.LevelsCompleted), (s.WordsCompleted, s.CharactersCompleted));
    }

    /// <summary>
    /// A group's bound belongs to the group: 5 reaches group 2, while 4.9 stays in group 1, which
    /// begins at 2.5.
    /// </summary>
    [Theory]
    [InlineData(2.4f, 0)]
    [InlineData(4.9f, 1)]
    [InlineData(5f, 2)]
    public void Players_are_in_the_highest_group_that_they_reach(float value, int group) =>
        Assert.Equal(group, new SegmentationCategoryData { GroupData = [new(0, 0), new(1, 2.5f), new(2, 5)] }.GetGroup(value));

    [Fact]
    public void Active_days_alone_make_the_average_of_levels()
    {
        Get<UserSegmentationConfig>().LevelActivitySegmentData = [new() { DaysActivityDuration = 3, GroupData = [new(0, 0), new(1, 2), new(2, 3)] }];
        var now = (int)m_game.Host.Time.Clock.GetUtcNow().ToUnixTimeSeconds();
        Get<UserSegmentationModel>().Data.LevelsActivityData.AddRange([new() { DayTimestamp = now - 3 * Day, CompletedLevels = 90 },
            new() { DayTimestamp = now - 2 * Day, CompletedLevels = 3 }]);
        m_signals.Fire(new LevelCompletedSignal("", ELevelMode.Endless, 0, 1, 0, 0, 0, 0, LevelSegmentationCodeType.Unknown, false));
        // The 90 levels of three days ago are outside the window. The two active days left have 3
        // and 1 levels, an average of 2 and so group 1; dividing by all three days would give 4 /
        // 3 and group 0.
        Assert.Equal(1, Get<IUserSegmentationModule>().GetUserSegment(SegmentationType.LevelActivity)!.GetGroup(SegmentationPlacement.Default));
    }

    [Fact]
    public void Only_boosters_used_since_the_regatta_began_count_for_it()
    {
        const SegmentationPlacement Placement = SegmentationPlacement.RegattaUsingBoosters;
        Get<UserSegmentationConfig>().BoosterUsingSegmentData = [new() { SegmentationPlacement = Placement, GroupData = [new(0, 0), new(1, 1), new(2, 2), new(3, 3)] }];
        var (segment, now) = (Get<IUserSegmentationModule>().GetUserSegment(SegmentationType.BoosterUsing)!, TimeExtensions.GetNowTimestamp());
        Get<UserSegmentationModel>().Data.BoosterUsingData.Add(new() { DateTimestamp = now, UsingDates = [now - 6, now - 5, now, now + 60] });
        // Without a stored regatta no use counts. The same segment is asked again below, so it
        // must work out its group at each call.
        Assert.Equal(0, segment.GetGroup(Placement));

        Get<EventsStorageModel>().Data.Events.Add(new() { EventName = "Regatta", StartDateTime = TimeExtensions.GetDateTimeFromTimestamp(now - 5) });
        // The use at now - 6 lies before the start at now - 5, and now + 60 is still to come,
        // which leaves two. Counting either of those as well would give group 3.
        Assert.Equal(2, segment.GetGroup(Placement));
    }

    [Fact]
    public void The_versions_tell_old_players_from_new_ones()
    {
        var (model, versions) = (Get<UserStorageModel>().Data, Get<IUserVersionProvider>());
        Assert.True(versions.IsUserNew() && model.StartGameVersion != "");
        (model.StartGameVersion, model.LastGameVersion) = ("2.11.3", "2.14.0");
        Assert.True(versions.IsUserOld() && versions.IsNewUserForVersion() && versions.IsUserEqualsOrHigherFromVersion(2, 11));
        // The version of the first start decides: 2.12 isn't reached from 2.11.3, although the
        // last version is 2.14.0.
        Assert.False(versions.IsUserEqualsOrHigherFromVersion(2, 12) || versions.IsNewUserForVersion(3));
        model.StartGameVersion = "x";
        // A start version that can't be read as numbers is taken for a new one, so even 9.9 counts
        // as reached.
        Assert.True(versions.IsNewUserForVersion(9) && versions.IsUserEqualsOrHigherFromVersion(9, 9));
    }
}
