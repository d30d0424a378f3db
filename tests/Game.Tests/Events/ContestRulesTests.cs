using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Excavation;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Events.Streak;
using Zarnock.Game.Events.Tournament;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;

namespace Zarnock.Game.Tests.Events;

/// <summary>The rules of the leagues, the tournaments, combos and achievements, with small settings of their own.</summary>
public sealed class ContestRulesTests : IDisposable
{
    const string Level = "level";

    readonly StartedGame m_game = new();

    public ContestRulesTests()
    {
        m_game.UntilMenu();
        Clock.UtcNow = new(2026, 3, 2, 12, 0, 0, TimeSpan.Zero);
    }

    ManualClock Clock => (ManualClock)m_game.Host.Time.Clock;
    SignalBus Signals => m_game.Container.Signals;
    WeeklyTournamentStorageData Week => Get<WeeklyTournamentModel>().Data;
    EventsStorage Stored => Get<EventsStorageModel>().Data;
    StreakTournamentData Streak => Get<StreakTournamentDataModel>().Data;

    public void Dispose()
    {
        m_game.Dispose();
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void Rivals_measure_themselves_by_the_best_recent_week_and_follow_their_curves()
    {
        var (bots, monday) = (Get<BotsProvider>(), new DateTime(2026, 3, 2));
        foreach (var (daysAgo, levels) in ((int, int)[])[(15, 99), (14, 20), (8, 10), (7, 4), (1, 6), (0, 99)])
            Get<UserSegmentationModel>().Data.LevelsActivityData.Add(new()
            {
                DayTimestamp = TimeExtensions.GetTimestampFromDate(monday.AddDays(-daysAgo)), CompletedLevels = levels,
            });

        Assert.Equal([7, 10, 30], Enumerable.Range(0, 3).Select(weeks =>
            bots.GetCompletedLevelsForTournament(new() { AnalysisWeekCount = weeks, CompletedLevelsMin = 1 }, monday, monday.AddDays(7))));
        Assert.Equal([0, 4, 48], new[] { 1, 0, -9 }.Select(days =>
            bots.GetBotCompletedLevels(40, monday.AddDays(days), monday.AddDays(days + 1), new() { BoostCoefficient = 1.2f, CurveCoefficient = 2 })));
    }

    [Fact]
    public void Names_never_run_out_and_no_field_has_one_twice()
    {
        var pool = new NamePool(Get<TournamentBotsConfig>());
        for (var week = 0; week < 20; week++)
        {
            string[] field = [.. pool.Draw(19, except: "Jasper"), "Jasper"];
            Assert.DoesNotContain("", field);
            Assert.All(field, name => Assert.Single(field, other => NamePool.AreAlike(name, other)));
        }
        Assert.Equal("A|B C", string.Join('|', TournamentBotsConfig.ParseBotNames("head\r\nA,x,B\r\n\r\n,,C").Select(data => string.Join(' ', data.BotNamesList))).TrimEnd('|'));
    }

    [Fact]
    public void No_rival_has_the_name_that_the_player_has_taken()
    {
        JoinLeagues();
        Get<IContestantName>().SetUsername("Jasper");
        for (var week = 0; week < 20; week++)
            Assert.DoesNotContain(Get<WeeklyTournamentBotsController>().GetRandomNicknames(19), name => NamePool.AreAlike(name, "Jasper"));
    }

    [Fact]
    public void A_rival_is_one_person_in_all_languages()
    {
        var names = Get<TournamentBotsConfig>();
        foreach (var language in Terms.Languages)
        {
            Terms.CurrentLanguage = language;
            var own = names.GetBotNamesList(language)!.BotNamesList;
            Assert.All(Terms.Languages, other => Assert.Equal(own, names.GetBotNamesList(other)!.BotNamesList.Select(names.Translate)));
        }
        Assert.Equal("Pip", names.Translate("Pip"));
    }

    // The rivals end the week with 70, 141, 208 and 281 points. The first goes up, the last down.
    [Theory]
    [InlineData(2, 281, 1, 3)]
    [InlineData(2, 281, 2, 2)]
    [InlineData(2, 280, 1, 2)]
    [InlineData(2, 100, 3, 0)]
    [InlineData(2, 69, 1, 1)]
    [InlineData(1, 69, 1, 0)]
    [InlineData(3, 0, 2, 1)]
    [InlineData(4, 999, 1, 4)]
    [InlineData(0, 0, 5, 0)]
    public void A_week_ends_by_the_place_and_each_missed_one_costs_a_league(int league, int points, int weeksLater, int expected)
    {
        JoinLeagues();
        Week.CurrentLeagueIndex = league;
        Get<WeeklyTournamentModule>().AddUserScore(points);
        Clock.UtcNow = Clock.UtcNow.AddDays(7 * weeksLater);
        Get<WeeklyTournamentProcessor>().UpdatePopupStack();

        Assert.Equal((expected, league), (Week.CurrentLeagueIndex, Week.PreviewLeagueIndex));
        Assert.Equal((0, 5, 4), (Week.UserProgressData.Score, Week.UserProgressData.Place, Week.BotsProgressData.Count));
        Assert.Equal(points >= 281 ? 1 : 0, Get<IAchievementsModule>().GetAchievementProgress(AchievementType.WeeklyTournamentFirstPlaceCount));
    }

    [Fact]
    public void The_first_week_ends_also_for_who_has_closed_the_game_right_after_the_invitation()
    {
        JoinLeagues();
        Week.IsTutorialCompleted = false;
        Get<WeeklyTournamentModule>().AddUserScore(999);
        Clock.Advance(TimeSpan.FromDays(7));
        Get<WeeklyTournamentProcessor>().UpdatePopupStack();
        Assert.Equal((1, 0, 1), (Week.CurrentLeagueIndex, Week.UserProgressData.Score, Week.UntoldResult?.Place));
    }

    [Fact]
    public void What_is_won_before_the_invitation_is_seen_lasts_as_long_as_its_week()
    {
        JoinLeagues();
        Week.IsTournamentHasShown = false;
        Get<WeeklyTournamentModule>().AddUserScore(100);
        RestartAfter(days: 5);
        Assert.Equal((100, 5), (Week.UserProgressData.Score, Week.LastUserLeaderboardPlace));
        RestartAfter(days: 2);
        Assert.Equal((0, 1), (Week.UserProgressData.Score, Week.BotsProgressData.Max(static rival => rival.CompletedLevels)));

        void RestartAfter(int days)
        {
            Clock.Advance(TimeSpan.FromDays(days));
            Get<WeeklyTournamentModule>().LateDispose();
            Get<WeeklyTournamentProcessor>().UpdatePopupStack();
        }
    }

    [Fact]
    public void Who_flies_west_on_a_monday_has_but_one_new_week()
    {
        JoinLeagues();
        Get<WeeklyTournamentModule>().AddUserScore(100);
        foreach (var hours in (int[])[-13, 0])
        {
            Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Here", TimeSpan.FromHours(hours), "Here", "Here");
            Get<WeeklyTournamentProcessor>().UpdatePopupStack();
            Assert.Equal(100, Week.UserProgressData.Score);
        }
    }

    [Fact]
    public void A_week_keeps_its_settings_and_a_level_its_points_unless_it_stays_lost()
    {
        JoinLeagues();
        Solve(2);
        Get<WeeklyTournamentRemoteConfig>().RemoteData.ScorePerLetter = 100;
        Solve(1);
        foreach (var isFailed in (bool[])[true, true, false]) Signals.Fire(new LevelFailedStatusChangedSignal(Level, isFailed));
        Assert.Equal(3, Week.ScoreDictionary[Level]);

        Signals.Fire(new LevelFailedStatusChangedSignal(Level, true));
        Signals.Fire(new LevelFailedStatusChangedSignal("other", false));
        Assert.Equal(0, Week.ScoreDictionary.Values.Sum());
    }

    [Fact]
    public void A_combo_multiplies_the_letter_that_raises_it_and_lasts_until_its_level_begins_anew()
    {
        Get<ComboRemoteConfig>().ComboRemoteData = new()
        {
            IsEnabled = true,
            MultiplierSettings = new() { StartComboValue = 2, StartMultiplierValue = 1.1f, IncrementPerCombo = 0.125f },
        };
        JoinLeagues(scorePerLetter: 10);
        Signals.Fire(new LevelEnterSignal(Level));
        Solve(2);
        Signals.Fire(new LevelMistakeMadeSignal(Level, 0, 0, "", 1, 3));
        Solve(4);
        Assert.Equal(4 * 10 + 11 + 13, Week.ScoreDictionary[Level]);

        Signals.Fire(new LevelExitSignal(IsLevelLose: false, Level));
        Assert.Equal(1, Get<IComboModuleCore>().GetCurrentMultiplier());
        Signals.Fire(new LevelEnterSignal(Level));
        Assert.Equal(1, Get<IComboModuleCore>().GetCurrentComboValue());

        Signals.Fire(new LevelExitSignal(IsLevelLose: false, Level));
        Signals.Fire(new Zarnock.Game.Play.LevelStartedSignal(Level));
        Signals.Fire(new LevelEnterSignal(Level));
        Assert.Equal((-1, 0), (Get<IComboModuleCore>().GetCurrentComboValue(), Week.ScoreDictionary.Count));
    }

    [Theory, InlineData(5, "3 5 10 15 20"), InlineData(-5, "3 5 10 15 20"), InlineData(0, "3 5 10")]
    public void Praise_comes_at_milestones_and_then_at_intervals(int interval, string expected)
    {
        var feedback = new ComboFeedbackData { RepeatInterval = interval, MilestonesData = [new() { Value = 3 }, new() { Value = 10 }, new() { Value = 5 }] };
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, 22).Where(value => feedback.GetPhrases(value) is not null)));
    }

    [Fact]
    public void A_league_stays_reached_though_its_news_were_never_seen()
    {
        JoinLeagues();
        Week.CurrentLeagueIndex = 3;
        foreach (var points in (int[])[0, 0, 999])
        {
            Get<WeeklyTournamentModule>().AddUserScore(points);
            Clock.UtcNow = Clock.UtcNow.AddDays(7);
            Get<WeeklyTournamentProcessor>().UpdatePopupStack();
        }
        Assert.Equal((2, 4), (Week.CurrentLeagueIndex, Get<IAchievementsModule>().GetAchievementProgress(AchievementType.WeeklyTournamentLeagueUp)));
    }

    [Fact]
    public void Achievements_add_up_or_are_replaced_and_each_goal_is_named_once()
    {
        JoinLeagues();
        var (model, finisher) = (Get<AchievementsDataModel>(), new FinisherAchievementItemConfig(AchievementType.WeeklyTournamentScoreSum) { Id = "", Icon = "" });
        m_game.Container.Inject(finisher);
        Assert.False(finisher.IsAvailable());

        foreach (var type in Enum.GetValues<AchievementType>())
            foreach (var value in (int[])[4, 1]) Signals.Fire(new AchievementProgressNeedUpdateSignal(type, value));
        Assert.Equal([2, 2, 0], Enum.GetValues<AchievementType>().Select(type => model.GetOrCreateProgressData(type).AchievementLevel));

        Assert.Equal((true, "Points in the leagues: 5"), (finisher.IsAvailable(), finisher.GetDescription()));
        finisher.SetFinisherShowed();
        Assert.Equal((false, 1), (finisher.IsAvailable(), Get<AchievementsProvider>().GetNewAchievementsCount()));
    }

    [Fact]
    public void Rivals_with_dice_reach_their_aim_each_day_rest_at_night_and_stop_at_the_end()
    {
        var (config, controller) = (Get<TournamentRemoteConfig>(), Get<TournamentController>());
        config.TournamentBotRemoteData = new()
        {
            TournamentBotDifficultyDataList = [new() { LevelsPassedStart = 10, LevelsPassedEnd = 10 }],
            BotsCountData = [new() { Count = 3 }],
        };
        Run("Tournament", "cup", days: 3);
        controller.StartEvent("cup");
        config.TournamentLevelPointsCount = 1;
        Assert.Equal(4, controller.GetPlayerPlace());

        // Only the hour that has just begun is news: what was missed is made up for quietly.
        var news = 0;
        Signals.Subscribe<LeaderboardUpdatedSignal>(() => news++);
        Clock.Advance(TimeSpan.FromHours(1));
        Get<TournamentBotsFactory>().Tick();
        Assert.Equal(1, news);

        Assert.Equal([200, 200, 400], new[] { 8.5, 10, 14 }.Select(PointsAfter));
        Assert.Equal(1, news);
        controller.AddPlayerPoints(400);
        Assert.Equal(1, controller.GetPlayerPlace());

        // Nobody's points count any more, though the player is yet to be told.
        Assert.Equal(600, PointsAfter(hours: 200));
        controller.AddPlayerPoints(200);
        Assert.Equal((400, 4), (controller.GetCurrentPlayerPoints(), controller.GetPlayerPlace()));

        int PointsAfter(double hours)
        {
            Clock.Advance(TimeSpan.FromHours(hours));
            Get<TournamentBotsFactory>().Tick();
            return controller.GetStandings().Where(entry => !entry.IsPlayer).Select(entry => entry.Points).Distinct().Single();
        }
    }

    [Fact]
    public void A_cup_that_ends_without_its_last_panel_reports_the_last_place()
    {
        var reports = new Screens.SentEvents(m_game.Container);
        m_game.Container.Rebind<TournamentAnalyticsProvider, TournamentAnalyticsProvider>();
        Get<TournamentRemoteConfig>().TournamentBotRemoteData = new() { BotsCountData = [new() { Count = 3 }] };
        Run("Tournament", "cup", days: 1);
        Get<TournamentController>().AddPlayerPoints(20);
        Get<EventFinishProcessor>().GetBehaviour("Tournament").PutAway(Get<IEventModule>().GetEventById("cup")!);
        Assert.Equal([1], reports.Get("tournament", "position"));
    }

    [Theory]
    [InlineData(0, "9 6 3", "10(3)-2", 250)]
    [InlineData(3, "9 9 9", "10", 100)]
    [InlineData(7, "9 10 12", "10(3)-2", 77)]
    public void The_hints_that_were_used_decide_with_how_many_a_streak_is_shared(int hints, string lastCounts, string lastState, int share)
    {
        JoinStreak();
        Signals.Fire(new BoosterUsedSignal(Level, "scissors"));
        for (var i = 0; i < hints; i++) Signals.Fire(new BoosterUsedSignal(Level, HintsConstants.ClassicHintName));
        var counts = Enumerable.Range(0, 10).Select(_ => Win()).ToList();
        Assert.Equal(lastCounts, string.Join(' ', counts[7..]));
        Assert.Equal(counts[..8].OrderDescending(), counts[..8]);

        // Nothing takes it away any more.
        Win();
        Signals.Fire(new LevelExitSignal(IsLevelLose: true, Level));
        var provider = Get<StreakTournamentProvider>();
        Assert.Equal((10, false, share), (Streak.WinStreakCount, provider.IsPlayerLost, provider.GetShare().Value));
        Assert.Equal($"streak tournament players-{lastState}", StreakTournamentArena.GetStateName(10, provider.GetEliminatedBotsCount(), Streak.IsPreLastEliminated));
    }

    [Fact]
    public void Nothing_that_was_gathered_in_a_run_is_left_for_the_next()
    {
        OfferStreak();
        Get<TournamentRemoteConfig>().TournamentLevelPointsCount = 1;
        (string Name, Action Gather, Func<int> Count)[] events =
        [
            ("StreakTournament", () => Win(), () => Streak.WinStreakCount),
            ("Tournament", () => Win(), () => Get<TournamentController>().GetCurrentPlayerPoints()),
            ("WordsExcavation", () => Get<WordsExcavationDataModel>().SetCurrencyCount(1), () => Get<WordsExcavationDataModel>().CurrencyCount),
            ("Constellations", () => Stored.AddCounterCurrency("Constellations", 1), () => Stored.Events.Sum(static run => run.GetCurrentCurrencyCount())),
        ];
        foreach (var (name, gather, count) in events)
        {
            Run(name, "first", days: 1);
            gather();
            var gathered = count();
            Get<IEventModule>().FinishEvent("first", sendCompletedEvent: false);
            Run(name, "second", days: 1);
            Assert.Equal((name, 1, 0), (name, gathered, count()));
            Get<IEventModule>().FinishEvent("second", sendCompletedEvent: false);
        }
    }

    [Fact]
    public void What_is_played_after_its_end_changes_no_streak()
    {
        JoinStreak();
        Win();
        Clock.Advance(TimeSpan.FromHours(13));
        Win();
        Signals.Fire(new LevelRestartedSignal(Level));
        Assert.Equal((1, false), (Streak.WinStreakCount, Get<StreakTournamentProvider>().IsPlayerLost));
    }

    [Theory, InlineData(6, 59, 1, true), InlineData(7, 0, 1, false), InlineData(0, 0, 3, true), InlineData(0, 0, 4, false)]
    public void Another_streak_needs_enough_of_the_day_and_of_its_turns(int hours, int minutes, int played, bool expected)
    {
        JoinStreak();
        Assert.Equal(TimeSpan.FromHours(12), Get<StreakTournamentProvider>().GetDurationToEnd());
        Signals.Fire(new LevelRestartedSignal(Level));
        Assert.Equal((99, 0), (Win(), Streak.WinStreakCount));

        Clock.Advance(new(hours, minutes, 0));
        Streak.StreakTournamentActivityData.ActivityCount = played;
        Get<StreakTournamentController>().MarkAsFinished(isWin: false);
        Assert.Equal(expected, Get<StreakTournamentProvider>().CanRestartStreakTournament());
    }

    T Get<T>() where T : class => m_game.Container.Resolve<T>();

    void JoinLeagues(int scorePerLetter = 1)
    {
        BotData[] paces = [.. Enumerable.Range(1, 4).Select(boost => new BotData { BoostCoefficient = boost, CurveCoefficient = 1 })];
        Get<BotsRemoteConfig>().BotsData = [new() { TournamentName = "Weekly Tournament", BotsCategoriesData = [new() { CompletedLevelsMin = 1, BotsSettings = paces }] }];
        Get<AchievementsRemoteConfig>().AchievementsRemoteData = new()
        {
            AchievementConfigs = [.. Enum.GetValues<AchievementType>().Select(type => new AchievementConfig { AchievementType = type, AcvhievementGoals = [2, 5, 9] })],
        };
        Get<WeeklyTournamentRemoteConfig>().RemoteData = new()
        {
            IsEnabled = true,
            CompletedLevelsToUnlock = 0,
            ScorePerLetter = scorePerLetter,
            LeaguesData = [.. Enumerable.Repeat(new WeeklyTournamentLeagueData { BotsCategoryName = "Default", PlaceToLeagueUp = 1, PlaceToLeagueDown = 5 }, 5)],
        };
        Get<WeeklyTournamentProvider>().UpdateCachedSettings();
        Week.UserCompletedCharacters = [10];
        Get<WeeklyTournamentProcessor>().UpdatePopupStack();
        Week.IsTournamentHasShown = Week.IsTutorialCompleted = true;
    }

    void JoinStreak()
    {
        OfferStreak();
        Run("StreakTournament", "streak", days: 1);
    }

    void OfferStreak() => Get<StreakTournamentRemoteConfig>().RemoteData = new()
    {
        IsStreakTournamentEnabled = true,
        FirstRewardData = new()
        {
            RewardData = new() { Value = 1000 },
            Segmentation = [new() { WinningBotsCount = 3 }, new() { SpentBoostersCount = 1, WinningBotsCount = 9 }, new() { SpentBoostersCount = 4, WinningBotsCount = 12 }],
        },
    };

    void Run(string name, string id, int days)
    {
        var now = m_game.Host.Time.UtcNow;
        Stored.EventsToStart.Add(new() { EventName = name, EventId = id, StartDateTime = now, EndDateTime = now.Date.AddDays(days) });
        Get<IEventModule>().StartEvent(id);
    }

    void Solve(int letters)
    {
        for (var i = 0; i < letters; i++) Signals.Fire(new LetterDecryptSignal(Level, "A", 0, false, LetterSource.Player, null!));
    }

    /// <returns>The rivals who are left.</returns>
    int Win()
    {
        Signals.Fire(new LevelCompletedSignal(Level, ELevelMode.Endless, 1, 1, 0, 0, 0, 10, default, false));
        return Streak.BotsCount;
    }
}
