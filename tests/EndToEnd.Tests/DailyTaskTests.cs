/*
 * Plays the game under a manual clock to check the daily tasks: how they open, their three tiers
 * of three tasks, the secret level behind them and the change of day. A test brings the game to a
 * state with Restart or Open, acts through taps, keys or the debug module, and lets the menu catch
 * up with Settle before it compares labels with stored data. The menu shows progress only as its
 * animations run, so some checks read it before settling. Play starts at noon on 10 February 2026,
 * so twelve hours on is the next day.
 */
using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>
/// xUnit builds a new instance for each case, so no test may rely on what another has played.
/// Within a test, Restart without a count goes on from the saved progress.
/// </summary>
public sealed class DailyTaskTests() : FeatureTests("daily_task_remote_data", "daily_task_first_list", "daily_task_all_list", "daily_task_level_loader_data")
{
    /// <summary>
    /// Looked up on each read, because a restart replaces the widgets. With no such widget in the
    /// scene, the next member access throws.
    /// </summary>
    static DailyTaskWidget Block => PlayedGame.Find<DailyTaskWidget>()!;
    static string Score => Read(PlayedGame.Find<DailyTaskCounterWidget>()!.m_iqCountText);

    /// <summary>
    /// Resolved from the game that runs now, so it stays right across a Restart, while a copy held
    /// in a local would belong to the game that has ended.
    /// </summary>
    DailyTaskStorage Storage => Get<DailyTaskStorageModel>().Data;
    IReadOnlyList<BaseDailyTaskBehavior> Tasks => Get<IDailyTaskModule>().GetCurrentTasks();

    [Fact]
    public void They_open_with_their_level_count_what_is_played_and_go_on_to_the_next_tier()
    {
        // The tasks open at eighteen solved levels. Seventeen is one short, so the block is locked
        // and the counter widget can't be found.
        Restart(solved: 17);
        Assert.Equal(("Opens after one more level", null), (Read(Block.m_lockedText), PlayedGame.Find<DailyTaskCounterWidget>()));

        SolveCampaignLevel();
        Settle();
        Assert.Equal(("100 IQ", "Win a level of any kind"), (Score, Read(Block.m_dailyTaskItemWidgets[0].m_descriptionText)));

        SolveCampaignLevel();
        // Read before Settle: on arrival the counter must still hold the old score, and it rises
        // only as the finished tasks are shown.
        Assert.Equal("100 IQ", Score);
        Settle();
        Assert.Equal($"{100 + Storage.TasksCompleted} IQ", Score);
        // The win completes the task that asks for any level. The other two may or may not be met
        // by it, hence a range.
        Assert.InRange(Storage.TasksCompleted, 1, 3);

        Get<IDebugDailyTaskModule>().CompleteCurrentTasks();
        Settle();
        Restart();
        // Three tasks at one point each turn 100 into 103. Three counts of zero after the restart
        // show that the second tier was saved with no progress carried over from the first.
        Assert.Equal(("103 IQ", "Part 2/3", 3), (Score, Read(Block.m_partWidget.m_partText), Tasks.Count(task => task.CurrentCount == 0)));

        // Each point is worth something.
        Played.Tap(Block.m_infoButton.Node);
        Assert.Equal("The town puts you ahead of 21.43% of its people.", Read(Played.WaitFor<DailyTaskInfoPopupPanel>().m_infoText));
    }

    [Fact]
    public void What_was_done_is_told_when_no_popup_lies_over_it()
    {
        Open();
        // Three things hold the score back in turn: this flag, the unlock that is acquired below,
        // and the info popup. Each is in place before the one ahead of it goes, as any gap would
        // let the animation run and the score rise too early.
        Get<PopupStackProvider>().IsPopupsShowInProgress.Value = true;
        SolveCampaignLevel();
        Played.Wait(3);
        Assert.Equal("100 IQ", Score);
        // Some popups lead away from the menu.
        Played.StartLevel();
        Played.Press(Key.Escape);
        Played.WaitForMenu();
        Assert.Equal("100 IQ", Score);
        // Nor when one is about to come.
        var unlocking = Get<FirstStreamEventUnlockProgressProvider>();
        unlocking.Acquire(Block);
        Get<PopupStackProvider>().IsPopupsShowInProgress.Value = false;
        Played.Wait(3);
        Assert.Equal("100 IQ", Score);
        Played.Tap(Block.m_infoButton.Node);
        unlocking.Release(Block);
        Played.Wait(3);
        Assert.Equal("100 IQ", Score);
        Played.Press(Key.Escape);
        Settle();
        Assert.Equal($"{100 + Storage.TasksCompleted} IQ", Score);
    }

    [Theory]
    [InlineData(true, "dt_2026_02_10")]
    [InlineData(false, "en_secret_")]
    public void All_nine_open_a_secret_level_once_a_day_with_or_without_the_server(bool isOnline, string levelId)
    {
        Open();
        // The server goes away only after Open, so the start still had it. The level then comes
        // with an en_secret_ id instead of a dated one.
        Played.Server.IsOnline = isOnline;
        Get<IDebugDailyTaskModule>().CompleteDaily();
        Settle();
        Played.Tap(Block.m_secretLevelWidget.m_dailyTaskModeWidget.m_startButtonWidget.Node);
        Played.WaitForScreen("level");
        Assert.StartsWith(levelId, LevelDataProvider.CurrentData!.GetLevelId(), StringComparison.Ordinal);
        Played.SolveLevel();
        Played.TapNext();
        // Read after the win and before the gift is opened, so that the difference is the gift's
        // one hint alone.
        var hints = Get<HintStorageModel>().Data.HintCount;
        Played.Tap(Played.WaitFor<RewardPanel>().m_rewardGiftWidget.m_openButton.Node);
        Played.WaitForMenu();
        Assert.Equal(hints + 1, Get<HintStorageModel>().Data.HintCount);

        Restart();
        Assert.True(Block.m_secretLevelWidget.m_completedRoot.ActiveInHierarchy);
        // Play has used up a little of the twelve hours from noon to midnight, which leaves eleven
        // whole ones.
        Assert.StartsWith("New ones in 11h", Read(Block.m_secretLevelWidget.m_nextTasksText), StringComparison.Ordinal);

        Clock.Advance(TimeSpan.FromHours(12));
        Settle();
        // A new day resets the tier and its completed tasks, while the count of secret levels and
        // the score live on. The bonus id is the dated one in both cases.
        Assert.Equal((true, 1, 0, "dt_2026_02_11"),
            (Block.m_unlockedRoot.ActiveSelf, Storage.CurrentTier, Storage.CurrentCompletedTasks, Get<IDailyTaskModule>().GetBonusLevelId()));
        Assert.Equal((false, 1, "114 IQ"), (Storage.IsFirstTaskNeedIssued, Storage.LevelsCompleted, Score));
    }

    /// <summary>
    /// A task begun at noon is due at 16:00 the same day. Five hours later that time has passed, so
    /// noon of the next day comes first, just as when nothing was begun.
    /// </summary>
    [Theory]
    [InlineData(false, 0, "2026-02-11 12:00")]
    [InlineData(true, 0, "2026-02-10 16:00")]
    [InlineData(true, 5, "2026-02-11 12:00")]
    public void A_minimised_game_tells_of_a_task_that_is_begun_while_there_is_time_and_else_of_the_next_days(bool isBegun, int hoursAfterNoon, string due)
    {
        Open();
        Clock.Advance(TimeSpan.FromHours(hoursAfterNoon));
        // Needs a goal above one, since a single step would otherwise finish the task instead of
        // leaving it begun.
        if (isBegun) Tasks.First(task => task.MaxCount > 1).IncreaseTaskCurrentValue();
        Played.Host.SetPaused(true);

        var first = ((string[])["task_begun", "tasks"]).Min(name => NotificationStatistics.GetDateTime($"NS_Received_Date_notification_{name}"));
        Assert.Equal(DateTime.Parse(due, CultureInfo.InvariantCulture), first);
    }

    [Fact]
    public void A_new_day_is_shown_also_to_who_goes_on_by_Enter_and_comes_once_however_far_west_they_travel()
    {
        Open();
        Played.StartLevel();
        Played.SolveLevel();
        // Midnight passes between the win and Enter. Enter must then lead to the menu, where the
        // new tasks stand at zero because the win belongs to the day before.
        Clock.Advance(TimeSpan.FromHours(12));
        Played.Press(Key.Return);
        Settle();
        Assert.Equal(("menu", 0), (Played.ScreenName, Tasks.Sum(task => task.CurrentCount)));

        Tasks[1].IncreaseTaskCurrentValue();
        // Just after midnight UTC on the 11th it is about 19:00 on the 10th in this zone. The
        // tasks of the 11th must stay, and they last the 5 hours to midnight plus 24 more, less
        // the minutes played: 28 whole hours.
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("West", TimeSpan.FromHours(-5), "West", "West");
        Restart();
        Settle();
        var module = Get<IDailyTaskModule>();
        Assert.Equal((1, "dt_2026_02_11", 28), (Tasks[1].CurrentCount, module.GetBonusLevelId(), (int)module.ResetCooldown.CurrentValue / 3600));

        Clock.Advance(TimeSpan.FromHours(28));
        Settle();
        Assert.Equal(1, Tasks[1].CurrentCount);
        // After 28 hours it is past 23:00 on the 11th in local time and the progress still stands.
        // This last hour crosses local midnight and brings the tasks of the 12th.
        Clock.Advance(TimeSpan.FromHours(1));
        Settle();
        Assert.Equal((0, "dt_2026_02_12"), (Tasks[1].CurrentCount, module.GetBonusLevelId()));
    }

    [Fact]
    public void Who_goes_on_by_Enter_stays_once_for_the_secret_level()
    {
        Open();
        Get<IDebugDailyTaskModule>().CompleteDaily();
        // Enter, just as it comes.
        Played.WaitUntil(() => Block.m_secretLevelWidget.Node.ActiveSelf, "for the secret level");
        // These are the screens expected after each win: the first Enter goes back to the menu,
        // the second straight on into a level.
        foreach (var screen in (string[])["menu", "level"])
        {
            Played.Press(Key.Return);
            Played.WaitForScreen("level");
            Played.SolveLevel();
            Played.Press(Key.Return);
            Played.Wait(5);
            Assert.Equal(screen, Played.ScreenName);
        }
    }

    [Fact]
    public void A_day_on_which_the_clocks_are_put_forward_ends_an_hour_earlier()
    {
        Open();
        // Clocks jump from 2:00 to 3:00 on 11 February. At 0:30 that day 23.5 hours are left by
        // the dial but only 22.5 in truth, hence 22 whole hours.
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Summer", TimeSpan.Zero, "Summer", "Summer", "Summer", [TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(
            new(2026, 1, 1), new(2026, 12, 31), TimeSpan.FromHours(1), TimeZoneInfo.TransitionTime.CreateFixedDateRule(new(1, 1, 1, 2, 0, 0), 2, 11),
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new(1, 1, 1, 3, 0, 0), 10, 25))]);
        Clock.Advance(TimeSpan.FromHours(12.5));
        Settle();
        Assert.Equal(22, (int)Get<IDailyTaskModule>().ResetCooldown.CurrentValue / 3600);
    }

    [Fact]
    public void A_level_that_begins_after_midnight_counts_for_the_new_day_also_for_who_has_not_been_to_the_menu()
    {
        Open();
        Played.StartLevel();
        Clock.Advance(TimeSpan.FromHours(12));
        // The level was entered before midnight, so it is lost and begun again to get a start on
        // the new day without a visit to the menu.
        Played.LoseLevel();
        Played.StartAgain();
        Played.SolveLevel();
        Played.GoOn();
        Settle();
        Assert.Equal(Clock.UtcNow.Date, Storage.LastShowTime.Date);
        Assert.InRange(Storage.CurrentCompletedTasks, 1, 3);
    }

    [Fact]
    public void The_way_into_the_secret_level_speaks_the_language_that_was_just_chosen()
    {
        Open();
        Get<IDebugDailyTaskModule>().CompleteDaily();
        Settle();
        Get<ChangeLanguageConfirmController>().ConfirmLanguage("French");
        Assert.Equal("Commencer", Read(Block.m_secretLevelWidget.m_dailyTaskModeWidget.m_startButtonWidget.m_buttonText!));
    }

    [Fact]
    public void Leaving_while_they_open_loses_nothing_and_keeps_nobody_waiting()
    {
        Restart(solved: 17);
        SolveCampaignLevel();
        // Leaves without Settle, while the opening is still being shown. The flag has to drop at
        // once, or whatever waits for it would hang.
        Played.StartLevel();
        Assert.False(Get<DailyTaskProvider>().IsUnlockAnimationPlayInProgress.Value);

        Played.TapRightLetter();
        Played.Wait(1);
        Played.Press(Key.Escape);
        Played.WaitForMenu();
        Settle();
        // Only the one letter tapped after the opening counts towards the fifteen, not those of
        // the level that opened the tasks.
        Assert.Equal((true, "1/15"), (Block.m_unlockedRoot.ActiveInHierarchy, Read(Block.m_dailyTaskItemWidgets[1].m_dailyTaskProgressBarWidget.m_progressText)));
    }

    [Fact]
    public void Every_drawn_tier_has_three_different_tasks_that_can_be_done_and_have_a_text()
    {
        Open();
        var module = Get<IDailyTaskModule>();
        for (var day = 0; day < 20; day++)
        {
            for (var tier = 1; tier <= DailyTaskProvider.MaxTier; tier++)
            {
                Assert.Equal(3, Tasks.DistinctBy(task => task.DailyTaskType)
                    .Count(task => task.CanRunTask() && !task.GetDescription().StartsWith("No translation", StringComparison.Ordinal)));
                // The largest int reaches a goal of any size in one call. With all three done,
                // TryGenerateNextTasks can move on to the next tier, or end the day after the
                // last.
                foreach (var task in Tasks) task.IncreaseTaskCurrentValue(int.MaxValue);
                module.TryGenerateNextTasks();
            }
            Assert.True(module.IsDailyCompleted);
            Clock.Advance(TimeSpan.FromDays(1));
            module.TryGenerateNextTasks();
        }
    }

    [Fact]
    public void A_list_with_too_few_tasks_that_can_be_done_gives_those()
    {
        Open();
        (Storage.IsFirstTaskNeedIssued, Storage.CurrentTasks) = (false, []);
        // Of these three, the monthly task can't be run here and 99 is no defined type, so a
        // request for three tasks yields just one.
        Storage.CachedSettings!.AllTaskTierData = [new()
        {
            Tier = 1, TasksList = [Item(EDailyTaskType.CompleteMonthlyLevels), Item(EDailyTaskType.PlaceAnyLetter), Item((EDailyTaskType)99)],
        }];

        Assert.Equal([EDailyTaskType.PlaceAnyLetter], Get<DailyTaskGenerator>().GenerateTaskList(tier: 1, maxCount: 3).Select(task => task.DailyTaskType));
    }

    /// <summary>
    /// The limit of two minutes is inclusive: 120 seconds count and 121 don't. A second attempt
    /// spoils a first try but not a level without mistakes.
    /// </summary>
    [Theory]
    [InlineData(EDailyTaskType.CompleteEndlessLevels, ELevelMode.DailyTask, 1, 1, 0, 0)]
    [InlineData(EDailyTaskType.CompleteMonthlyLevels, ELevelMode.MonthlyEvent, 1, 1, 0, 1)]
    [InlineData(EDailyTaskType.CompleteLevelInByTime, ELevelMode.Endless, 120, 1, 0, 1)]
    [InlineData(EDailyTaskType.CompleteLevelInByTime, ELevelMode.Endless, 121, 1, 0, 0)]
    [InlineData(EDailyTaskType.CompleteLevelWithFirstTry, ELevelMode.Endless, 1, 2, 0, 0)]
    [InlineData(EDailyTaskType.CompleteLevelsWithoutMistakes, ELevelMode.Endless, 1, 2, 0, 1)]
    [InlineData(EDailyTaskType.CompleteLevelsWithoutMistakes, ELevelMode.Endless, 1, 1, 1, 0)]
    public void A_level_counts_only_for_the_tasks_that_it_meets(EDailyTaskType type, ELevelMode mode, int seconds, int attempts, int mistakes, int count)
    {
        Open();
        Assert.True(Get<IDebugDailyTaskModule>().TryReplaceActiveTask(1, Item(type)));

        Get<SignalBus>().Fire(new LevelCompletedSignal("level", mode, seconds, attempts, mistakes, 0, 0, 10, default, false));

        Assert.Equal((type, count), (Tasks[1].DailyTaskType, Tasks[1].CurrentCount));
    }

    /// <summary>
    /// One payload serves all types. A count of two keeps a task open after a single level, so its
    /// progress can be read as 0 or 1.
    /// </summary>
    static DailyTaskItemData Item(EDailyTaskType type) => new() { DailyTaskType = type, Task = """{"count":2,"iq":1,"minutes":2}""" };

    void Open()
    {
        Restart(solved: 18);
        Settle();
    }

    void Settle()
    {
        // The animation may not have begun yet, and the flag would then read as at rest. The
        // second wait leaves time for what follows it. The block must be on screen.
        Played.Wait(1.5);
        Played.WaitUntil(() => !Block.IsAnimationPlaying, "for the tasks to come to rest");
        Played.Wait(1.5);
    }

    [Fact]
    public void A_lesson_tells_of_them_and_of_their_score_once()
    {
        Forget(LevelLessons.DailyTasks);
        Restart(solved: 18);
        var said = new List<string>();
        // Attached after Restart, which replaces Played and would leave the handler on the old
        // one.
        Played.Answering += said.Add;
        // Who is waiting for the menu presses on, and still gets to see the first words.
        Played.WaitUntil(() => PlayedGame.Find<TutorialPopupWidget>()?.m_canvasGroup.Alpha > 0, "for the first words");
        Played.Press(Key.Return);
        Played.FollowLessons();
        Assert.Equal((2, true), (said.Count, said[0].StartsWith("New each day", StringComparison.Ordinal)));

        Restart();
        Played.Wait(3);
        Assert.False(Played.IsInLesson);
    }

    [Fact]
    public void The_statistics_tell_of_them_once_they_are_open()
    {
        Restart(solved: 17);
        Assert.DoesNotContain("secrets", Figures());

        Restart(solved: 18);
        Settle();
        Get<IDebugDailyTaskModule>().CompleteCurrentTasks();
        Assert.Contains("3 done, 0 secrets, 103 IQ", Figures());

        string Figures()
        {
            Played.Tap(PlayedGame.Find<FooterStatisticsButtonWidget>()!.Node);
            Played.Wait(1);
            var panel = PlayedGame.Find<StatisticsPanel>()!;
            // Hidden blocks are skipped, so a locked feature leaves no trace in the text. Labels
            // of an item are joined by spaces, items by commas and blocks by line breaks, as in "3
            // done, 0 secrets".
            var figures = panel.m_statisticsBlocksList.Where(block => block.Node.ActiveSelf)
                .Select(block => string.Join(", ",
                    block.m_itemWidgetList.Select(item => string.Join(' ', item.Node.FindAllBelow<Halvane.Glyphora>().Select(label => label.Text)))));
            return string.Join('\n', figures);
        }
    }
}
