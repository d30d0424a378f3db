using System.Text.RegularExpressions;
using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.PictureClues;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Events.Streak;
using Zarnock.Game.Events.Tournament;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The three tournaments with their shipped values, played by taps and keys.</summary>
public sealed class ContestTests : IDisposable
{
    static readonly string[] s_leagues =
    [
        "bots_remote_data", "weekly_tournament_remote_data", "weekly_tournament_combo_data", "weekly_tournament_combo_feedback",
        "wt_encrypted_rezezad_ref_value", "achievements_remote_data",
    ];

    static readonly string[] s_events =
    [
        "bots_remote_data", "event_schedule_data_list_tournament", "tournament_bots_data", "tournament_reward_data",
        "event_schedule_data_list_streak_tournament", "streak_tournament_remote_data",
    ];

    readonly TestFolder m_folder = new();
    readonly ManualClock m_clock = new();
    string[] m_features = [];
    PlayedGame m_game = null!;

    WeeklyTournamentStorageData Week => Get<WeeklyTournamentModel>().Data;
    StreakTournamentData Streak => Get<StreakTournamentDataModel>().Data;
    int Hints => Get<HintStorageModel>().Data.HintCount;

    public void Dispose()
    {
        var errors = m_game.Errors;
        m_game.Dispose();
        m_folder.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void Letters_bring_points_and_a_place_and_the_week_a_league_and_an_achievement()
    {
        JoinLeagues();
        Assert.True(Week.BotsProgressData[0].Score > 0, "The rivals have played since Monday.");
        m_game.Tap(LeagueButton);
        Read<WeeklyTournamentInfoPanel>(Key.Return);
        Assert.True(Week.IsTutorialCompleted);
        Play<WeeklyTournamentPanel>();
        for (var i = 0; i < 13; i++) m_game.TapRightLetter();
        m_game.SolveLevel();
        var points = Week.UserProgressData.Score;
        Assert.True(points > 2 * Week.UserCompletedCharacters.Single(), "Combos count.");
        Assert.Equal($"{points}", PlayedGame.Find<WeeklyTournamentCounterWidget>()!.m_counterText.RawText.ToString());
        m_game.GoOn();

        Restart();
        m_game.Wait(2);
        if (PlayedGame.Find<WeeklyTournamentPanel>() is null) m_game.Tap(LeagueButton);
        var board = Settled<WeeklyTournamentPanel>().m_leaderboardWidget;
        Assert.Equal(Enumerable.Range(1, 20), board.Rows.Select(row => row.Place));
        Assert.Equal((points, true), (board.Rows[Week.UserProgressData.Place - 1].Entry.Points, board.Rows[Week.UserProgressData.Place - 1].Entry.IsPlayer));

        // The week ends before the player's eyes, with the rules open.
        Get<WeeklyTournamentModule>().AddUserScore(5000);
        m_game.Tap(PlayedGame.Find<WeeklyTournamentPanel>()!.m_lobby.m_infoButton.Node);
        Settled<WeeklyTournamentInfoPanel>();
        m_clock.Advance(TimeSpan.FromDays(7));
        Read<WeeklyTournamentChangeLeaguePanel>(Key.Return);
        Assert.Equal((1, 0), (Week.CurrentLeagueIndex, Week.UserProgressData.Score));
        Play<WeeklyTournamentPanel>();
        m_game.SolveLevel();
        m_game.Wait(1);
        Assert.NotNull(PlayedGame.Find<AchievementFinisherItemWidget>());
        Restart();
        CloseAll();

        Assert.True(Get<AchievementsProvider>().HasNewAchievements);
        m_game.Tap(PlayedGame.Find<FooterStatisticsButtonWidget>()!.Node);
        m_game.Tap(Settled<StatisticsPanel>().m_achievementsButton.Node);
        Assert.Equal(["2 / 5", "1 / 4", "1 / 4"], Scene.FindAll<AchievementWidget>().Select(card => card.m_levelsCounterText.RawText.ToString()));
        Assert.False(Get<AchievementsProvider>().HasNewAchievements);
    }

    [Fact]
    public void The_first_level_of_a_week_counts_for_it_also_for_who_left_the_menu_open_since_sunday()
    {
        JoinLeagues();
        m_game.WaitForMenu();
        m_clock.Advance(TimeSpan.FromDays(7));
        m_game.StartLevel();
        m_game.SolveLevel();
        m_game.TapNext();
        Read<WeeklyTournamentChangeLeaguePanel>(Key.Return);
        Assert.Equal(Get<WeeklyTournamentModel>().LastLevelScore, Week.UserProgressData.Score);
    }

    [Fact]
    public void A_menu_that_has_stood_open_over_night_tells_of_the_new_week()
    {
        JoinLeagues();
        CloseAll();
        m_clock.Advance(TimeSpan.FromDays(7));
        Read<WeeklyTournamentChangeLeaguePanel>(Key.Return);
    }

    [Theory]
    [InlineData(5000, 14, "English", "Good to have you back",
        "You ended your last week at number 1, and went up to Copper. Each week away costs a league, so you go on in Driftwood.")]
    [InlineData(0, 21, "English", "Good to have you back", "You ended your last week at number 20, in Driftwood.")]
    [InlineData(0, 7, "French", "Une nouvelle semaine", "Tu finis à la 20e place et restes en ligue Bois flotté.")]
    [InlineData(5000, 7, "French", "Une nouvelle semaine", "Tu finis à la 1re place et montes en ligue Cuivre.")]
    public void Who_comes_back_hears_how_the_last_week_ended_and_what_missed_ones_cost(int points, int days, string language, string greeting, string expected)
    {
        JoinLeagues();
        Week.IsTutorialCompleted = true;
        Get<WeeklyTournamentModule>().AddUserScore(points);
        m_clock.Advance(TimeSpan.FromDays(days));
        // Who closes the game on it hears it again.
        Restart();
        m_game.WaitFor<WeeklyTournamentChangeLeaguePanel>();
        Get<ChangeLanguageConfirmController>().ConfirmLanguage(language);
        Restart();
        var panel = m_game.WaitFor<WeeklyTournamentChangeLeaguePanel>();
        Assert.Equal((greeting, expected), (panel.m_greetingText.RawText.ToString(), Regex.Replace(PlayedGame.Read(panel.m_titleText), "<[^>]*>", "")));
    }

    [Fact]
    public void Who_has_climbed_before_the_first_look_sees_it_once_the_rules_are_read()
    {
        JoinLeagues();
        Get<WeeklyTournamentModule>().AddUserScore(5000);
        m_game.Tap(LeagueButton);
        var rules = m_game.WaitFor<WeeklyTournamentInfoPanel>();
        m_game.Wait(1);
        Assert.True(rules.m_closeButton.IsWithinReach());
        m_game.Wait(2);
        var rows = PlayedGame.Find<WeeklyTournamentPanel>()!.m_leaderboardWidget.Rows;
        Assert.True(rows[^1].Entry.IsPlayer);
        m_game.Press(Key.Return);
        m_game.WaitUntil(() => rows[0].Entry.IsPlayer, "for the climb");
    }

    [Fact]
    public void A_combo_goes_on_after_a_restart_waits_behind_popups_wanes_and_ends_with_a_mistake()
    {
        JoinLeagues();
        // The first three letters only lead to it.
        foreach (var letters in (int[])[3, 4])
        {
            Restart();
            m_game.StartLevel();
            for (var i = 0; i < letters; i++) m_game.TapRightLetter();
        }
        Assert.Equal((3, 1.4), Combo());
        Assert.Equal(2 + 2 + 2 + 3 + 3 + 3 + 3, Week.ScoreDictionary.Values.Single());

        Restart();
        Get<ChangeLanguageConfirmController>().ConfirmLanguage("French");
        m_game.StartLevel();
        Assert.Equal(18, Week.ScoreDictionary.Values.Single());
        m_game.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);
        m_game.WaitFor<SettingsPanel>();
        m_game.Wait(65);
        Assert.Equal((3, 1.4), Combo());
        m_game.Press(Key.Escape);
        m_game.Wait(65);
        Assert.Equal((2, 1.3), Combo());

        m_game.LoseLevel();
        Assert.Equal((-1, 1), Combo());
        Assert.True(PlayedGame.Find<WeeklyTournamentFailCurrencyContainer>()!.HasItems);
        m_game.StartAgain();
        Assert.Empty(Week.ScoreDictionary);

        (int, double) Combo() => (Get<IComboModuleCore>().GetCurrentComboValue(), Get<IComboModuleCore>().GetCurrentMultiplier());
    }

    [Fact]
    public void The_cup_is_climbed_under_a_new_name_and_its_chest_is_given_once()
    {
        JoinCup();
        var board = Settled<TournamentEventPanel>().m_leaderboardWidget;
        m_game.Tap(board.Rows[^1].Node);
        Settled<ChangeUsernamePanel>();
        m_game.Type("Pip");
        m_game.Press(Key.Return);
        Play<TournamentEventPanel>();
        m_game.SolveLevel();
        m_game.GoOn();
        Assert.Equal(20, Get<TournamentController>().GetCurrentPlayerPoints());

        Get<TournamentController>().AddPlayerPoints(1000);
        Restart();
        m_game.Tap(m_game.WaitFor<BaseEventEnterButtonWidget>().Node);
        board = m_game.WaitFor<TournamentEventPanel>().m_leaderboardWidget;
        Assert.True(board.Rows[^1].Entry.IsPlayer);
        Settled<TournamentEventPanel>();
        Assert.Equal(new("Pip", 1020, IsPlayer: true), board.Rows[0].Entry);
        Assert.Equal(Enumerable.Range(1, 20), board.Rows.Select(row => row.Place));
        Assert.Equal(20, board.Rows.DistinctBy(row => row.Entry.Username).Count());

        var hints = Hints;
        m_clock.Advance(TimeSpan.FromDays(4));
        Read<TournamentFinishEventPanel>(Key.Return);
        Restart();
        CloseAll();
        Assert.Equal((hints + 6, false), (Hints, Get<TournamentController>().IsTournamentActive()));
    }

    [Fact]
    public void A_cup_that_ends_in_the_middle_of_a_level_ends_in_the_menu()
    {
        JoinCup();
        Play<TournamentEventPanel>();
        Get<TournamentController>().AddPlayerPoints(10);
        var hints = Hints;
        m_clock.Advance(TimeSpan.FromDays(4));
        m_game.SolveLevel();
        m_game.Press(Key.Escape);
        Read<TournamentFinishEventPanel>(Key.Escape);
        m_game.WaitForMenu();
        Assert.Equal((hints, false), (Hints, Get<TournamentController>().IsTournamentActive()));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Rules_that_lie_open_go_with_their_contest(bool isCup)
    {
        if (isCup)
        {
            JoinCup();
            m_game.Tap(Settled<TournamentEventPanel>().m_lobby.m_infoButton.Node);
            Settled<TournamentTutorialPanel>();
            m_clock.Advance(TimeSpan.FromDays(4));
            Read<TournamentFinishEventPanel>(Key.Return);
        }
        else
        {
            JoinStreak();
            Restart();
            m_game.Tap(m_game.WaitFor<OpenStreakTournamentWidget>().Node);
            m_game.Tap(Settled<StreakTournamentEventPanel>().m_lobby.m_infoButton.Node);
            Settled<StreakTournamentInfoPanel>();
            m_clock.Advance(TimeSpan.FromHours(12));
            Read<StreakTournamentLosePanel>(Key.Return);
        }
        m_game.Wait(1);
        Assert.Equal("menu", m_game.ScreenName);
    }

    [Theory, InlineData(0, "5 16:00"), InlineData(9, "")]
    public void The_end_of_a_cup_is_announced_before_it_or_not_at_all(int hoursEast, string due)
    {
        m_clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Here", TimeSpan.FromHours(hoursEast), "Here", "Here");
        JoinCup();
        Get<CustomNotificationManager>().SetupNotifications();
        Assert.Equal(due, $"{NotificationStatistics.GetDateTime("NS_Received_Date_notification_tournament_end"):d HH:mm}");
    }

    [Fact]
    public void Ten_wins_in_a_row_bring_a_share_and_a_video_the_next_crossing()
    {
        JoinStreak();
        m_game.SolveLevel();
        m_game.TapBack();
        Read<StreakTournamentEventProgressPanel>(Key.Return);
        m_game.WaitForMenu();
        Assert.Equal(1, Streak.WinStreakCount);
        Assert.InRange(Streak.BotsCount, 78, 98);

        for (var win = 1; win < 9; win++) Get<StreakTournamentBotsController>().AddWin();
        Restart();
        m_game.Tap(m_game.WaitFor<OpenStreakTournamentWidget>().Node);
        Play<StreakTournamentEventPanel>();
        m_game.SolveLevel();
        var hints = Hints;
        m_game.Press(Key.Return);
        m_game.Tap(Settled<StreakTournamentWinPanel>().m_okButton.Node);
        Assert.Equal(hints + 30 / 5, Hints);

        // The next level teaches something: the offer waits for a question.
        CloseAll();
        m_game.Tap(m_game.WaitFor<UnlockStreakTournamentWidget>().Node);
        for (var video = 0; video < 2; video++) WatchVideo(Settled<UnlockStreakTournamentPanel>().m_rwButton);
        Settled<StreakTournamentStartNotificationPanel>();
        Assert.Equal(("StreakTournament_2026_03_09-1", 0, 99), (Streak.TournamentId, Streak.WinStreakCount, Streak.BotsCount));
    }

    /// <summary>The countdown already has a way back to the menu.</summary>
    [Fact]
    public void Where_several_offers_follow_a_defeat_the_first_tells_what_is_at_stake_and_the_last_of_a_life_only_if_it_is_lost()
    {
        JoinStreak([.. s_events, "new_revive_remote_data"], solved: 59);
        var (boosters, met) = (Get<GameBoosterCore>(), new List<Type>());
        boosters.AddBooster("infinite_lives", BoosterGivers.Session);
        boosters.ActivateBoosters(EBoosterCategory.Global);
        m_game.LoseLevel();
        Assert.Contains(Settled<StreakTournamentLosePopup>().Node.FindAllBelow<GlyphoraBase>(), static text => text.RawText.ToString() == Terms.Translate("streak.at_stake_note"));
        while (PlayedGame.Find<RestartPopup>() is null)
        {
            var popup = PlayedGame.Find<BaseLosePopup>()!;
            met.Add(popup.GetType());
            m_game.Tap((popup as LosePopupWithTimer)?.m_sureButton.Node ?? popup.m_giveUpButton.Node);
            m_game.Wait(1);
        }
        Assert.Equal([typeof(StreakTournamentLosePopup)], met);

        // The crossing is lost, but no life.
        var last = PlayedGame.Find<RestartPopup>()!;
        Assert.Equal((false, false), (last.m_baseRoot!.ActiveSelf, last.m_infinityLifeRoot!.ActiveSelf));
        boosters.RemoveBooster("infinite_lives", BoosterGivers.Session);
        Assert.True(last.m_baseRoot.ActiveSelf);
    }

    [Fact]
    public void A_revived_level_counts_one_that_is_given_up_ends_the_streak_and_another_begins_by_itself()
    {
        JoinStreak();
        m_game.LoseLevel();
        m_game.Revive();
        m_game.SolveLevel();
        Assert.Equal(1, Streak.WinStreakCount);
        m_game.TapBack();
        m_game.WaitFor<StreakTournamentEventProgressPanel>();
        m_game.Wait(0.4);
        m_game.Press(Key.Escape);
        m_game.WaitForMenu();

        // Closing the game gives nothing up.
        m_game.StartLevel();
        m_game.LoseLevel();
        Restart();
        m_game.WaitForMenu();
        Assert.False(Get<StreakTournamentProvider>().IsPlayerLost);
        m_game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        m_game.WaitForScreen("lost");
        m_game.Tap(PlayedGame.Find<OutOfMistakesPopupPanel>()!.m_menuButton.Node);
        // Keys that are hit without a thought first show what they would do.
        var warning = Settled<StreakTournamentLoseProgressPanel>();
        foreach (var (key, button) in ((Key, UIButtonWidget)[])[(Key.Return, warning.m_reviveButtonWidget), (Key.Escape, warning.m_loseButton)])
        {
            m_game.Press(key);
            Assert.Equal(button.Node, EventSystem.Current!.SelectedNode);
        }
        m_game.Press(Key.Escape);
        m_game.WaitForMenu();
        // That was told before: the menu only shows when the next one begins.
        m_game.Wait(3);
        Assert.Equal("menu", m_game.ScreenName);
        Assert.NotNull(PlayedGame.Find<UnlockStreakTournamentWidget>());

        m_clock.Advance(TimeSpan.FromMinutes(61));
        Read<StreakTournamentStartNotificationPanel>(Key.Escape);
        Assert.Equal("StreakTournament_2026_03_09-1", Streak.TournamentId);

        // Who has turned it down hears no more of it.
        m_clock.Advance(TimeSpan.FromHours(12));
        Restart();
        m_game.Wait(3);
        Assert.Equal((null, false), (PlayedGame.Find<StreakTournamentLosePanel>(), Get<StreakTournamentProvider>().CanRestartStreakTournament()));
        Assert.NotEqual("StreakTournament_2026_03_09-1", Streak.TournamentId);
    }

    [Fact]
    public void Who_watches_the_wait_run_out_is_invited_to_the_next_crossing()
    {
        JoinStreak();
        m_game.SolveLevel();
        (Streak.IsEventFailed, Streak.IsLevelFailed) = (true, true);
        m_game.GoOn();
        m_game.Tap(m_game.WaitFor<UnlockStreakTournamentWidget>().Node);
        Settled<UnlockStreakTournamentPanel>();
        m_clock.Advance(TimeSpan.FromHours(1));
        var invitation = m_game.WaitFor<StreakTournamentStartNotificationPanel>();
        // That was still meant for the countdown.
        m_game.Press(Key.Escape);
        m_game.Wait(3);
        Assert.False(invitation.IsDestroyed);
    }

    [Fact]
    public void Escape_turns_down_the_first_crossing_and_who_comes_later_by_the_button_meets_the_town()
    {
        Start(day: 9, solved: 29, s_events);
        Read<StreakTournamentStartNotificationPanel>(Key.Escape);
        m_game.WaitForMenu();
        m_game.Wait(2);
        Assert.Null(PlayedGame.Find<StreakTournamentEventPanel>());

        m_game.Tap(m_game.WaitFor<OpenStreakTournamentWidget>().Node);
        Read<StreakTournamentMatchingPanel>(Key.Return);
        Read<StreakTournamentInfoPanel>(Key.Return);
        Play<StreakTournamentEventPanel>();
    }

    [Theory, InlineData(2, 13, false, false), InlineData(2, 49, true, true), InlineData(9, 29, true, false)]
    public void The_shipped_game_invites_those_who_have_come_far_enough_and_lets_them_play_on(int day, int solved, bool hasEvent, bool hasLeagues)
    {
        Start(day, solved, PlayedGame.AllFeatures);
        // One invitation at a time: with several events on the day, the contest's may take a few levels to come.
        for (var level = 0; level < (hasEvent ? 6 : 1) && !HasContestPoints(); level++)
        {
            CloseAll();
            m_game.StartLevel();
            m_game.SolveLevel();
            m_clock.Advance(TimeSpan.FromMinutes(30));
            m_game.GoOn();
        }
        CloseAll();
        Assert.Equal((hasEvent, hasLeagues), (HasContestPoints(), Week.UserProgressData.Score > 0));

        bool HasContestPoints() => Get<TournamentController>().GetCurrentPlayerPoints() + Streak.WinStreakCount > 0;
    }

    static Node LeagueButton => PlayedGame.Find<WeeklyTournamentOpenWidget>()!.m_button.Node;

    T Get<T>() where T : class => m_game.Container.Resolve<T>();

    [Fact]
    public void The_first_combo_is_explained_while_its_time_stands_still()
    {
        JoinLeagues();
        Get<TutorialStorageModel>().Data.CompletedTutorials.Remove(ComboModuleInstaller.LessonId);
        m_game.StartLevel();
        for (var i = 0; i < 4; i++) m_game.TapRightLetter();
        m_game.WaitUntil(() => m_game.IsInLesson, "for the lesson");
        m_game.Wait(5);
        var timer = Get<IComboModuleCore>().Timer;
        Assert.InRange(timer.GetCurrentTimerValue(), 0.95f, 1);

        m_game.FollowLessons();
        m_game.Wait(10);
        Assert.InRange(timer.GetCurrentTimerValue(), 0.5f, 0.9f);
        m_game.SolveLevel();
    }

    [Fact]
    public void A_first_combo_that_is_over_when_its_lesson_gets_its_turn_leaves_it_to_the_next()
    {
        JoinLeagues();
        m_game.StartLevel();
        Get<TutorialStorageModel>().Data.CompletedTutorials.RemoveAll(static lesson => lesson is ComboModuleInstaller.LessonId or LevelLessons.Plate);
        var given = new List<string>();
        m_game.Container.Signals.Subscribe<TutorialStartedSignal>(() => given.Add(Get<TutorialManager>().CurrentTutorialID));
        PlayedGame.Find<EndlessGamePanel>()!.Reinit(LevelScreen.Level("The kettle <block n=2>sings</block> low", given: "tea"));
        m_game.WaitUntil(() => m_game.IsInLesson, "for the lesson of the level");
        Get<IDebugComboModule>().DebugActivateCombo();
        m_game.Container.Signals.Fire(new LevelMistakeMadeSignal("", 0, 0, "", 1, 3));
        m_game.FollowLessons();
        Assert.Equal([LevelLessons.Plate], given);

        for (var i = 0; i < 4; i++) m_game.TapRightLetter();
        m_game.FollowLessons();
        Assert.Equal([LevelLessons.Plate, ComboModuleInstaller.LessonId], given);
    }

    [Fact]
    public void The_leagues_open_by_their_tile_also_when_a_lesson_of_the_menu_has_held_them_back()
    {
        Start(day: 3, solved: 60, [.. s_leagues, "picture_clues_remote_data", "picture_clues_bundle_loader_data"], PicturesLessonTemplate.Id);
        m_game.FollowLessons();
        m_game.Tap(LeagueButton);
        Read<WeeklyTournamentStartPanel>(Key.Return);
        Assert.True(Get<WeeklyTournamentModule>().IsActive);
    }

    void JoinLeagues()
    {
        Start(day: 3, solved: 49, s_leagues);
        Read<WeeklyTournamentStartPanel>(Key.Return);
    }

    void JoinCup()
    {
        Start(day: 3, solved: 29, s_events);
        Read<TournamentInvitationPanel>(Key.Return);
        Settled<TournamentTutorialPanel>();
        for (var card = 0; card < 3; card++)
        {
            m_game.Press(Key.Return);
            m_game.Wait(0.6);
        }
    }

    /// <summary>Ends in the first level.</summary>
    void JoinStreak(string[]? features = null, int solved = 29)
    {
        Start(day: 9, solved, features ?? s_events);
        Read<StreakTournamentStartNotificationPanel>(Key.Return);
        Read<StreakTournamentInfoPanel>(Key.Escape);
        Play<StreakTournamentEventPanel>();
    }

    /// <param name="day">Of March 2026, whose second is a Monday.</param>
    void Start(int day, int solved, string[] features, params string[] lessons)
    {
        (m_clock.UtcNow, m_features) = (new(2026, 3, day, 12, 0, 0, TimeSpan.Zero), features);
        (m_game = new(m_folder.Path, clock: m_clock)).WaitForMenu();
        m_game.SkipToLevel(solved + 1);
        Get<TutorialStorageModel>().Data.CompletedTutorials.RemoveAll(lessons.Contains);
        Get<TutorialStorageModel>().Save();
        Restart(lessons);
    }

    void Restart(params string[] lessons)
    {
        m_game.Quit();
        Assert.Empty(m_game.Errors);
        m_game.Dispose();
        m_game = new(m_folder.Path, clock: m_clock, features: m_features, lessons: lessons);
        m_game.WaitFor<EndlessMenuPanel>();
    }

    /// <summary>Waits for a panel, and for all that moves on it.</summary>
    T Settled<T>() where T : AbstractUiPanel
    {
        var panel = m_game.WaitFor<T>();
        m_game.Wait(3);
        return panel;
    }

    void Read<T>(Key answer) where T : AbstractUiPanel
    {
        var panel = Settled<T>();
        m_game.Press(answer);
        m_game.WaitUntil(() => panel.IsDestroyed, $"for {typeof(T).Name} to go");
    }

    void Play<T>() where T : AbstractUiPanel
    {
        Read<T>(Key.Return);
        m_game.WaitForScreen("level");
    }

    void WatchVideo(UIButtonWidget button)
    {
        var restart = Get<StreakTournamentProvider>().GetRestartDateTime();
        m_game.Tap(button.Node);
        m_game.WaitUntil(() => Get<StreakTournamentProvider>().GetRestartDateTime() < restart, "for the end of the video", seconds: 60);
    }

    /// <summary>Escape leads out of everything.</summary>
    void CloseAll()
    {
        for (var popup = 0; popup < 25; popup++)
        {
            m_game.Wait(2);
            if (m_game.ScreenName == "menu") return;
            if (!m_game.FollowLesson()) m_game.Press(Key.Escape);
        }
        Assert.Fail("The menu is out of reach.");
    }
}
