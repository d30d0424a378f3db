/*
 * Checks the events that are sent once when a player reaches some mark: installation, levels,
 * revenue, watched videos. Each test runs a started game whose reports go to a HeardServices,
 * changes the saved data or fires signals, moves the clock by days and compares the names that
 * arrived. Restart closes the game and opens another on the same folder, while m_services stays,
 * so its notes span all runs of a test.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Analytics;

public sealed class MilestoneTests : IDisposable
{
    /// <summary>
    /// In seconds, the unit of Host.Step.
    /// </summary>
    const int Day = 24 * 60 * 60;

    readonly HeardServices m_services = new();
    readonly TestFolder m_folder = new();
    StartedGame m_game;

    public MilestoneTests() => m_game = Start();

    /// <summary>
    /// Resolved at each use, because Restart replaces the game and its container.
    /// </summary>
    AnalyticsData Data => m_game.Container.Resolve<AnalyticsModel>().Data;

    public void Dispose()
    {
        // The game goes before the folder in which it keeps its saves.
        m_game.Dispose();
        m_folder.Dispose();
    }

    [Fact]
    public void The_installation_is_told_once_and_a_start_on_a_later_day_counts_one_day()
    {
        // As if it had been three days ago.
        (Data.LastLaunch, Data.LastCountedDay) = (Data.LastLaunch.AddDays(-3), Data.LastCountedDay.AddDays(-3));
        // With the constructor's start this makes three sessions. The first restart finds the last
        // day three days back yet adds one active day, giving 2; the second falls on the same day
        // and adds none.
        for (var start = 0; start < 2; start++) Restart();
        Assert.Equal(["bi_install", "bi_install_aso"], m_services.Names(AnalyticsType.Firebase, "bi_install"));
        Assert.Equal((3, 2u), (Data.SessionsCount, Data.ActiveDaysCount));
        // Here the day changes while the game runs, and that counts as well.
        m_game.Host.Step(Day);
        Assert.Equal(3u, Data.ActiveDaysCount);
    }

    [Fact]
    public void Levels_are_told_once_each_and_those_of_the_first_week_only_in_it()
    {
        Complete(25);
        // Repeats the same progress, which must add nothing to the list below.
        Complete(25);
        // After this the first week is over, so level 30 brings its plain event but none that ends
        // in d7.
        m_game.Host.Step(7 * Day);
        Complete(30);
        Assert.Equal(["level_10_finished", "level_14_finished", "level_20_finished", "level_completed_20_d7", "level_30_finished"], Sent("level_"));
    }

    [Fact]
    public void Joint_milestones_are_told_once_and_only_in_the_first_week()
    {
        m_game.Container.Resolve<GeoData>().Country = "de";
        // Country and platform are written in another case here than in the second round, and both
        // must match. A revenue of 5 reaches the 5 of RevenueSegm10 but not the 9 of RevenueSegm5,
        // so segment 5 is missing below; the segments left unset are reached too.
        m_game.Container.Resolve<CombinedEventsJSONLoader>().Result.Add(new() { CountryCode = "DE", Platform = "android", RevenueSegm5 = 9, RevenueSegm10 = 5 });
        (Data.CumulativeRevenue, Data.RewardVideoWatchCount) = (5, 30);
        Complete(40);
        Assert.Equal(((int[])[10, 15, 20, 25, 50]).Select(segment => $"levels40_revenuesegm{segment}"), Sent("levels"));

        (Data.CumulativeRevenue, Data.RewardVideoWatchCount, Data.IntersWatchCount, Data.ActiveDaysCount) = (9, 90, 25, 7);
        // Saves the numbers set above and loads them in a new game. Country and list live in the
        // container, so they have to be given again.
        Restart();
        m_game.Container.Resolve<GeoData>().Country = "DE";
        m_game.Container.Resolve<CombinedEventsJSONLoader>().Result.Add(new() { CountryCode = "DE", Platform = "Android" });
        Complete(79);
        // Ends the week between levels 79 and 80, so the 16 events of level 80 never come.
        m_game.Host.Step(7 * Day);
        Complete(80);
        // All 154 but those of the eightieth level.
        Assert.Equal(154 - 16, Sent("levels", "rw").Distinct().Count());
        // Equal to the count of different names above, which proves that none was told twice, not
        // even across the restart.
        Assert.Equal(154 - 16, Sent("levels", "rw").Length);
    }

    [Fact]
    public void Videos_for_hints_and_revives_are_told_together_in_the_first_week()
    {
        // The seven revives come before the hints, so the hint milestone brings both revive5 and
        // revive7. Videos of the win screen lead to no event of their own here.
        Watch(ERewardedShowPlacement.ReviveLevel, 7);
        Watch(ERewardedShowPlacement.WinScreen, 9);
        Watch(ERewardedShowPlacement.Hint, 4);
        m_game.Host.Step(7 * Day);
        Watch(ERewardedShowPlacement.Hint, 4);
        Assert.Equal(["ad_rewarded_hint_3", "ad_rewarded_hint_3_revive5", "ad_rewarded_hint_3_revive7"], Sent("ad_rewarded_hint"));

        void Watch(ERewardedShowPlacement placement, int videos)
        {
            for (var video = 0; video < videos; video++) m_game.Container.Signals.Fire(new RewardedAdWatchedSignal(placement));
        }
    }

    [Fact]
    public void What_advertisements_brought_in_is_told_in_steps_from_a_threshold_on_for_some_days()
    {
        // Offer n brings in n. The first report is 1 + 2 + 3 = 6, up to the threshold of 3, and
        // the next is 4 + 5 = 9, a step of 2 later. The seventh offer would be next, but the eight
        // days that pass before the sixth exceed the 7 allowed.
        m_game.Container.Resolve<VelkAnalyticsRemoteConfig>().AdValueActualRemoteData = new() { IsEnabled = true, Threshold = 3, Step = 2, Days = 7 };
        for (var offer = 1; offer <= 8; offer++)
        {
            if (offer == 6) m_game.Host.Step(8 * Day);
            Data.AdsRevenue[offer] = offer;
            m_game.Container.Resolve<AnalyticsProvider>().SendRewardedRequestEvent("hint");
        }
        Assert.Equal(["6", "9"], m_services.Events.Where(heard => heard is { Name: "ad_value_actual_2", Service: AnalyticsType.Appsflyer })
            .Select(heard => heard.Parameters["af_revenue"]));
    }

    StartedGame Start()
    {
        var game = new StartedGame(m_folder, bindings: m_services.Bind);
        game.UntilMenu();
        return game;
    }

    void Restart()
    {
        // Writes down what the test changed in Data, before the game that holds it is closed.
        m_game.Container.Resolve<AnalyticsModel>().Save();
        m_game.Quit();
        m_game.Dispose();
        m_game = Start();
    }

    void Complete(int levels)
    {
        // No level is played: the progress is written straight into both models, then both
        // controllers are told. Complete(25) marks the levels 0 to 24.
        m_game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = levels;
        m_game.Container.Resolve<User>().Data.LevelsData.BundlesProgress["test"] = new() { CompletedLevels = [.. Enumerable.Range(0, levels)] };
        m_game.Container.Resolve<UAEventsController>().OnLevelComplete(levels);
        m_game.Container.Resolve<CombinedEvents>().OnLevelComplete(levels);
    }

    string[] Sent(params string[] beginnings) => m_services.Names(AnalyticsType.Appsflyer, beginnings);
}
