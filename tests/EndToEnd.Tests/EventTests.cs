/*
 * Plays the books, the token events and their invitations from the first start to the farewell,
 * including lost levels, spoilt downloads and events that run out. A test calls Start or
 * StartCollecting, which puts the campaign at a given level and the clock at noon of a day in
 * 2026, then usually opens the event's panel with Enter and plays by keys and taps. The folder and
 * the clock outlive each Restart while the game is replaced, so saved progress carries over but
 * objects taken from the earlier game do not. Restart and Dispose both fail on errors that the
 * game has gathered, so a test that provokes some has to clear them first.
 */
using System.IO.Compression;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Chest;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Events.Stars;
using Zarnock.Game.Events.Thematic;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.LocalServices;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The shipped calendar of events, played by somebody who has just come far enough for them.</summary>
public sealed class EventTests : IDisposable
{
    /// <summary>
    /// Just enough for the events: with 13 solved levels nobody is invited, as the theory about
    /// invitations that come too early checks.
    /// </summary>
    const int Solved = 14;

    /// <summary>
    /// Handed over by Restart only. The first game in Start, which merely writes the campaign's
    /// progress, is not given them.
    /// </summary>
    static readonly string[] s_features =
    [
        "event_level_to_available", "event_schedule_data_list_thematics", "event_schedule_data_list_regular", "event_schedule_data_list_chest",
        "thematic_event_data_list", "thematics_event_bundle_loader_data",
    ];

    readonly TestFolder m_folder = new();
    readonly ManualClock m_clock = new();
    /// <summary>
    /// Empty until Start has run and replaced by each Restart, so whatever is needed after a
    /// restart must be fetched again.
    /// </summary>
    PlayedGame m_game = null!;

    /// <summary>
    /// Asks the current game at each use. The records are the game's own, so tests write into them
    /// to stand in for levels already won.
    /// </summary>
    List<EventStorageData> Running => Get<EventsModuleDataProvider>().GetCurrentEvents();
    static ThematicsEventPanel Book => PlayedGame.Find<ThematicsEventPanel>()!;

    public void Dispose()
    {
        // The errors are taken before the game goes and checked last, so that the folder is
        // removed even when the check fails.
        var errors = m_game.Errors;
        m_game.Dispose();
        m_folder.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void A_book_can_be_left_to_play_itself()
    {
        Start(month: 1, day: 21);
        Enter<ThematicsEventPanel>();
        // The factory for automatic play is bound in a container laid over the game's own, so the
        // game itself stays as it was.
        var levels = new Container(m_game.Container);
        levels.Bind<AutoTestFactory>();
        var run = new LevelModeTestBehaviourFactory(levels).CreateTestBehaviour(ELevelMode.ThematicEvent)!;

        run.StartTest();
        m_game.WaitUntil(() => Get<ThematicsEventController>().GetCurrentCompletedLevelsCount() == 2, "for two wins", seconds: 150);
        run.DeInitialize();

        // The campaign's number is one above its solved levels, so 15 here means that the two wins
        // went to the book alone.
        Assert.Equal(Solved + 1, Get<EndlessStorageModel>().CurrentLevelNumber);
    }

    [Fact]
    public void A_book_that_was_turned_down_has_no_levels_for_the_tasks_of_the_day()
    {
        Start(month: 1, day: 21);
        var invitation = m_game.WaitFor<BookInvitationPanel>();
        PressWhenReachable(Key.Escape, () => invitation.m_closeButton);
        m_game.WaitForMenu();
        // Turning the invitation down leaves the book running. What must be missing is its levels,
        // so that no task of the day sends the player there.
        Assert.Single(Running);
        Assert.Empty(m_game.Container.Create<ThematicsOpenLevels>().GetOpenLevels());
    }

    [Fact]
    public void A_chapter_is_read_with_the_keys_alone_gives_its_picture_and_leaves_the_campaign_where_it_was()
    {
        Start(month: 1, day: 21);
        Enter<ThematicsEventPanel>();
        // A chapter has four levels and gives one picture, so four wins bring the first picture
        // and no second.
        for (var level = 0; level < 4; level++)
        {
            PressWhenReachable(Key.Return, () => Book.m_levelModeWidget.m_startButtonWidget);
            m_game.WaitForScreen("level");
            while (!m_game.Field.IsFieldCompleted()) m_game.PressRightLetter();
            m_game.WaitForScreen("won");
            m_game.Wait(1);
            m_game.Press(Key.Return);
            m_game.WaitFor<ThematicsEventPanel>();
            m_game.Wait(1);
        }
        Assert.Equal(["Garden_1"], Pictures("Garden"));
        PressWhenReachable(Key.RightArrow, () => Book.m_nextChapterButton);
        m_game.Wait(1);
        PressWhenReachable(Key.Escape, () => Book.m_levelModeWidget.m_startButtonWidget);
        m_game.WaitForMenu();

        Restart();
        // The four wins must have been saved with the book's record, while the campaign still
        // stands at its 14.
        Assert.Equal(("Garden_2026_01", 4), (Running.Single().EventId, Running.Single().CurrentCurrency));
        Assert.Equal(Solved, Get<EndlessStorageModel>().Data.CurrentLevelIndex.Value);

        ComeBackInAugust();
        m_game.WaitFor<ThematicsEventFinishPanel>();
        CloseAll();
        Assert.DoesNotContain(Running, data => data.EventName == "Garden");
        // The farewell goes through the finished chapters too, and must not give the picture a
        // second time.
        Assert.Equal(["Garden_1"], Pictures("Garden"));
    }

    [Fact]
    public void A_book_that_returns_has_other_sayings()
    {
        var january = FirstBoard(month: 1);
        // Start puts a new game in the field without closing the old one, so that is done here.
        // The folder is deleted as well, or the second visit would go on with January's progress.
        m_game.Dispose();
        Directory.Delete(m_folder.Path, recursive: true);
        // Only the lengths are compared: texts of different length are certainly different.
        Assert.NotEqual(january.Length, FirstBoard(month: 3).Length);

        string FirstBoard(int month)
        {
            Start(month, day: 21);
            Enter<ThematicsEventPanel>();
            m_game.Tap(Book.m_levelModeWidget.m_startButtonWidget.Node);
            m_game.WaitForScreen("level");
            return m_game.BoardText;
        }
    }

    [Fact]
    public void A_new_chapter_opens_before_the_eyes_of_the_player_also_when_the_book_was_closed_before()
    {
        Start(month: 1, day: 21);
        Enter<ThematicsEventPanel>();
        CloseAll();
        // Stands in for four won levels that the book has not yet shown. The panel moves this
        // counter into CurrentCurrency when it counts.
        Running.Single().CounterCurrency = 4;
        Enter<ThematicsEventPanel>();
        // The arrow to the next chapter can be reached only once the finished one has been taken
        // in, and the book is left at that moment, before anybody turns the page.
        PressWhenReachable(Key.Escape, () => Book.m_nextChapterButton);
        m_game.WaitForMenu();
        m_game.Wait(1);

        m_game.Tap(PlayedGame.Find<BaseEventEnterButtonWidget>()!.Node);
        var page = m_game.WaitFor<ThematicsEventPanel>().m_thematicsEventBook.OpenPage!;
        // Has to be read as soon as the panel is there: the lock must still be visible and then
        // fade within the two seconds that follow.
        Assert.True(page.m_lockedState is { Alpha: > 0, Node.ActiveInHierarchy: true });
        m_game.Wait(2);
        Assert.Equal(0, page.m_lockedState.Alpha);
    }

    [Fact]
    public void Who_does_not_want_to_watch_tokens_being_counted_may_go()
    {
        Start(month: 2, day: 3);
        Enter<ChestEventPanel>();
        m_game.Press(Key.Escape);
        m_game.WaitForMenu();
        Running.Single().CounterCurrency = 20;
        m_game.Tap(PlayedGame.Find<BaseEventEnterButtonWidget>()!.Node);
        var panel = m_game.WaitFor<ChestEventPanel>();
        m_game.Wait(1.5);
        // Proves that the counting is still going on, as the close button is held back meanwhile.
        // Escape must work all the same, and the 20 tokens must be credited although the player
        // did not wait.
        Assert.False(panel.m_closeButton.IsWithinReach());
        m_game.Press(Key.Escape);
        m_game.WaitUntil(() => panel.IsDestroyed, "for the panel to go", seconds: 1);
        Assert.Equal(20, Running.Single().CurrentCurrency);
    }

    [Fact]
    public void A_book_that_is_begun_reminds_of_its_last_day()
    {
        Start(month: 1, day: 21);
        Enter<ThematicsEventPanel>();
        Get<CustomNotificationManager>().SetupNotifications();
        var window = m_game.Host.Platform.Window;
        // 24 * 11 gives 264 hours, which lead from noon of 21 January to noon of 1 February. A
        // reminder that never came would leave the clock in February and fail the check below.
        for (var hour = 0; hour < 24 * 11 && !window.Title.Contains("It ends soon", StringComparison.Ordinal); hour++)
        {
            m_clock.Advance(TimeSpan.FromHours(1));
            // Lets the game run a moment at each new hour, so that it can notice a reminder that
            // has fallen due.
            m_game.Wait(0.1);
        }
        Assert.Equal((1, 31), (m_clock.UtcNow.Month, m_clock.UtcNow.Day));
    }

    [Fact]
    public void A_tester_wins_a_level_of_a_book_without_playing_it()
    {
        Start(month: 1, day: 21);
        m_game.Tap(Enter<ThematicsEventPanel>().m_levelModeWidget.m_startButtonWidget.Node);
        m_game.WaitForScreen("level");
        m_game.Container.Create<LevelDebugGame>().CompleteCurrentLevel();
        m_game.WaitForScreen("won");
        Assert.Equal(1, Get<ThematicsEventController>().GetCurrentCompletedLevelsCount());
    }

    [Theory, InlineData(5, "Island"), InlineData(10, "Lanterns")]
    public void The_last_level_ends_a_book_with_all_its_pictures_given(int month, string name)
    {
        Start(month, day: 15);
        Enter<ThematicsEventPanel>();
        // Stands in for 19 won levels. With five pictures of four levels each the 20th is the
        // last, so a single win ends the book. Record and level index are set together and both
        // saved, since the restart reads them back.
        Running.Single().CurrentCurrency = Get<ThematicsEventStorageModel>().Data.Current.CurrentLevelIndex.Value = 19;
        Get<ThematicsEventStorageModel>().Save();
        Get<EventsStorageModel>().Save();
        Restart();
        m_game.Tap(Enter<ThematicsEventPanel>().m_levelModeWidget.m_startButtonWidget.Node);
        m_game.WaitForScreen("level");
        m_game.SolveLevel();
        m_game.Press(Key.Escape);
        m_game.WaitFor<ThematicsEventPanel>();
        m_game.Tap(Book.m_homeButton.Node);
        CloseAll();
        Assert.Equal(5, Pictures(name).Count);
        Assert.True(Get<EventsStorageModel>().IsEventCompleted($"{name}_2026_{month:00}"));
    }

    [Fact]
    public void A_picture_whose_last_level_was_won_without_another_look_at_the_book_is_kept_when_the_book_closes()
    {
        Start(month: 1, day: 21);
        Enter<ThematicsEventPanel>();
        CloseAll();
        // Four wins are waiting to be counted, and they are saved because the book is not opened
        // again before its time is over. The farewell must count them itself: four levels make one
        // picture of five.
        Running.Single().CounterCurrency = 4;
        Get<EventsStorageModel>().Save();
        ComeBackInAugust();
        Assert.Contains("1 of its 5", PlayedGame.Read(m_game.WaitFor<ThematicsEventFinishPanel>().m_completedText));
        CloseAll();
        // Shows that the picture was saved and not merely shown in the farewell.
        Restart();
        Assert.Equal(["Garden_1"], Pictures("Garden"));
    }

    [Fact]
    public void A_level_of_a_book_counts_its_attempts_goes_on_where_it_was_left_and_ends_with_the_book()
    {
        Start(month: 1, day: 21);
        Enter<ThematicsEventPanel>();
        m_game.Tap(Book.m_levelModeWidget.m_startButtonWidget.Node);
        m_game.WaitForScreen("level");
        m_game.LoseLevel();
        m_game.StartAgain();
        // Losing and starting again makes a second attempt in the book, and the campaign's own
        // count must not move.
        Assert.Equal((2, 0), (Get<ThematicsEventStorageModel>().Data.Current.AttemptsCount, Get<EndlessStorageModel>().Data.AttemptsCount));
        // One letter makes the board differ from a fresh one, so the comparison after the restart
        // can tell a resumed level from a new one.
        m_game.TapRightLetter();
        var board = m_game.BoardText;

        Restart();
        Enter<ThematicsEventPanel>();
        m_game.Tap(Book.m_levelModeWidget.m_startButtonWidget.Node);
        m_game.WaitForScreen("level");
        Assert.Equal(board, m_game.BoardText);

        // The book's time runs out while its level is open. The level may still be won, but the
        // way back leads to the farewell and not to the book.
        m_clock.Advance(TimeSpan.FromDays(11));
        m_game.SolveLevel();
        m_game.Press(Key.Escape);
        m_game.WaitFor<ThematicsEventFinishPanel>();
        CloseAll();
        Assert.DoesNotContain(Running, data => data.EventName == "Garden");
    }

    [Fact]
    public void A_chapter_whose_last_level_was_won_as_the_book_closed_gives_its_picture_all_the_same()
    {
        Start(month: 1, day: 21);
        Enter<ThematicsEventPanel>();
        // Three levels count as won, so the next win completes the first chapter.
        Running.Single().CurrentCurrency = Get<ThematicsEventStorageModel>().Data.Current.CurrentLevelIndex.Value = 3;
        Get<ThematicsEventStorageModel>().Save();
        Get<EventsStorageModel>().Save();
        Restart();
        m_game.Tap(Enter<ThematicsEventPanel>().m_levelModeWidget.m_startButtonWidget.Node);
        m_game.WaitForScreen("level");
        m_game.SolveLevel();
        // Winning alone gives nothing; the picture comes when the book is looked at or closes.
        // This pins down that the farewell is what hands it over below.
        Assert.Empty(Pictures("Garden"));
        m_clock.Advance(TimeSpan.FromDays(11));
        m_game.Press(Key.Escape);
        m_game.WaitFor<ThematicsEventFinishPanel>();
        CloseAll();
        Assert.Equal(["Garden_1"], Pictures("Garden"));
    }

    [Fact]
    public void A_spoilt_archive_starts_no_book_and_is_fetched_anew()
    {
        // PK is only how a zip archive begins, so the download arrives but cannot be opened.
        Start(month: 1, day: 21, server => server.Answer("Zarnock/Bundles/ThematicsEvent/Garden.zip", _ => new() { Content = new StringContent("PK") }));
        m_game.Wait(3);
        Assert.Equal(("menu", 0), (m_game.ScreenName, Running.Count));
        // The failed archive has left errors, and Restart would fail on them. The answer was set
        // on the server of the game that is now closed, so the next one serves the shipped
        // archive.
        m_game.Errors.Clear();

        Restart();
        Enter<ThematicsEventPanel>();
        Assert.Equal("Garden", Running.Single().EventName);
    }

    [Fact]
    public void A_book_that_has_lost_a_file_is_fetched_anew_and_goes_on()
    {
        Start(month: 1, day: 21);
        Enter<ThematicsEventPanel>();
        File.Delete(Path.Combine(Get<ThematicsEventBundleLoaderProvider>().GetLocalPathToConfigs("Garden"), "StyleConfig.txt"));
        // Two restarts are needed: the first finds the file missing and leaves errors, which are
        // cleared, and the second has the whole book again.
        Restart();
        m_game.Wait(3);
        m_game.Errors.Clear();

        Restart();
        Enter<ThematicsEventPanel>();
        Assert.Equal("Garden", Running.Single().EventName);
    }

    [Fact]
    public void A_book_without_texts_of_its_own_and_with_a_file_that_nobody_needs_begins_like_any_other()
    {
        Start(month: 1, day: 21, server => server.Answer("Zarnock/Bundles/ThematicsEvent/Garden.zip", _ => new() { Content = new ByteArrayContent(Repack()) }));
        Enter<ThematicsEventPanel>();
        Assert.Equal("Garden", Running.Single().EventName);

        static byte[] Repack()
        {
            using var bundle = new MemoryStream();
            bundle.Write(File.ReadAllBytes(Path.Combine(Folders.Content, "server/Zarnock/Bundles/ThematicsEvent/Garden.zip")));
            // The archive is written back only when it is disposed, so this block must end before
            // the bytes are taken. The stream is left open for that.
            using (var archive = new ZipArchive(bundle, ZipArchiveMode.Update, leaveOpen: true))
            {
                archive.GetEntry("Garden/Config/Localization.csv")!.Delete();
                archive.CreateEntry("Garden/Config/.DS_Store");
            }
            return bundle.ToArray();
        }
    }

    [Theory, InlineData(3, "Constellations"), InlineData(6, "Chest")]
    public void Tokens_are_picked_from_cells_count_when_the_level_is_won_and_bring_the_prize_once(int month, string name)
    {
        StartCollecting(month);
        m_game.Tap(Enter<BaseCurrencyEventPanel>().m_playButton.Node);
        m_game.WaitForScreen("level");
        // The tokens are added up before the level is solved, while they still lie on the board,
        // and one token may be worth more than one.
        var (record, tokens) = (Running.Single(), Scene.FindAll<CellEventCurrencyWidget>().Sum(token => token.CurrencyCount));
        Assert.True(tokens > 0);
        m_game.SolveLevel();
        m_game.Press(Key.Escape);
        var panel = Enter<BaseCurrencyEventPanel>();
        Assert.Equal((name, tokens), (record.EventName, record.CurrentCurrency));

        // One short of the goal, so that any token of the next level completes it.
        record.CurrentCurrency = record.MaxCurrency - 1;
        var before = Owned();
        m_game.Tap(panel.m_playButton.Node);
        m_game.WaitForScreen("level");
        m_game.SolveLevel();
        m_game.Press(Key.Escape);
        Enter<BaseCurrencyEventPanel>();
        m_game.Wait(6);
        CloseAll();
        var after = Owned();
        // The prize may be a picture or a reward, so both counts are compared as a pair and either
        // may have grown.
        Assert.NotEqual(before, after);

        Restart();
        CloseAll();
        // The same pair after a restart shows that the prize was saved and is not handed out a
        // second time.
        Assert.Equal(after, Owned());
        Assert.True(Get<EventsStorageModel>().IsEventCompleted(record.EventId));

        (int, int) Owned() => (Pictures(name).Count, Get<RewardStorageModel>().Data.GetReceivedRewardList(name).Count);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Tokens_are_taken_back_when_the_level_is_lost_or_cleared_for_another_language(bool isLost)
    {
        StartCollecting(month: 3);
        m_game.Tap(Enter<BaseCurrencyEventPanel>().m_playButton.Node);
        m_game.WaitForScreen("level");
        while (Claimed() == 0) m_game.TapRightLetter();
        if (isLost)
        {
            m_game.LoseLevel();
            m_game.StartAgain();
        }
        else
        {
            // One of an older version, which doesn't tell its text.
            Get<LevelsSaveStorageModel>().Data.SaveLevelsData.Values.Single().LevelTextEncrypted = "";
            Get<SaveLevelsClearAfterChangeLocalizationProcessor>().ClearSavesAfterChangeLocalization();
        }
        // Neither the tokens picked in the unfinished level nor the event's total may keep
        // anything of it.
        Assert.Equal((0, 0), (Claimed(), Running.Single().GetCurrentCurrencyCount()));

        // What has been picked in levels that are not yet won, added up over the entries of the
        // record.
        int Claimed() => Running.Single().ClaimCurrencyDictionary.Values.Sum();
    }

    [Theory, InlineData(3, "Constellations"), InlineData(6, "Chest")]
    public void An_event_whose_time_runs_out_says_how_far_the_player_came_and_gives_nothing(int month, string name)
    {
        StartCollecting(month);
        Enter<BaseCurrencyEventPanel>();
        var (id, goal) = (Running.Single().EventId, Running.Single().MaxCurrency);
        Running.Single().CounterCurrency = 7;
        // Fourteen days from the third lead to the seventeenth, past the end of both events, while
        // the game stays open.
        m_clock.Advance(TimeSpan.FromDays(14));
        var farewell = m_game.WaitFor<BaseEventFinishPanel>();
        // Meant for the panel that was there before.
        m_game.Press(Key.Return);
        m_game.Wait(1);
        Assert.StartsWith($"You gathered 7 of {goal}.", PlayedGame.Read(farewell.m_reachedText!));
        // The bar must agree with the sentence: 7 tokens towards a goal of 70, say, would fill a
        // tenth of it.
        Assert.All(farewell.Node.FindAllBelow<EventPictureWidget>(), picture => Assert.Equal(7f / goal, picture.m_uiLine.EndRatio));
        CloseAll();
        Assert.True(Get<EventsModuleDataProvider>().IsEventFinished(id));
        Assert.Empty(Pictures(name));
    }

    /// <summary>
    /// Each case breaks one condition alone: on the third the time is right but a level is missing,
    /// on the thirteenth the level is reached but the event is too far gone.
    /// </summary>
    [Theory, InlineData(3, Solved - 1), InlineData(13, Solved)]
    public void Nobody_is_invited_too_early_in_the_campaign_or_too_late_in_the_event(int day, int solved)
    {
        Start(month: 4, day, solved: solved);
        m_game.Wait(3);
        Assert.Equal(("menu", 0), (m_game.ScreenName, Running.Count));
    }

    T Get<T>() where T : class => m_game.Container.Resolve<T>();

    List<string> Pictures(string eventName) => Get<CollectionController>().GetUnlockedCollectionPicturesIdsByEventType(eventName);

    /// <summary>
    /// Needs two games: the first creates the save and gets the solved levels written into it, the
    /// second reads them and gets the remote values. So the server is prepared only for the second.
    /// </summary>
    void Start(int month, int day, Action<LocalServer>? prepare = null, int solved = Solved)
    {
        m_clock.UtcNow = new(2026, month, day, 12, 0, 0, TimeSpan.Zero);
        (m_game = new(m_folder.Path, clock: m_clock)).WaitForMenu();
        var campaign = Get<EndlessStorageModel>();
        campaign.Data.CurrentLevelIndex.Value = campaign.Data.CurrentLevelPointer.Value = solved;
        campaign.Save();
        Restart(prepare);
    }

    /// <summary>July's book is over. What is new, the chest, comes before its goodbye.</summary>
    void ComeBackInAugust()
    {
        // Its callers start at noon of 21 January, so this leads to 1 February, when the book is
        // over and the chest has begun. After the chest's invitation another visit an hour later
        // is needed to bring the farewell, for which the callers then wait.
        m_clock.Advance(TimeSpan.FromDays(11));
        Restart();
        m_game.WaitFor<ChestInvitationPanel>();
        CloseAll();
        m_clock.Advance(TimeSpan.FromHours(1));
        Restart();
    }

    /// <summary>An event that gives a picture fetches it first, and begins the next time that the player comes to the menu.</summary>
    void StartCollecting(int month)
    {
        Start(month, day: 3);
        m_game.Wait(3);
        // Restarts only when the picture had to be fetched first; an event that has already begun
        // is left alone.
        if (Running.Count == 0) Restart();
    }

    void Restart(Action<LocalServer>? prepare = null)
    {
        m_game.Quit();
        // Checked before the game is replaced, as its errors would otherwise be lost with it.
        Assert.Empty(m_game.Errors);
        m_game.Dispose();
        m_game = new(m_folder.Path, clock: m_clock, features: s_features);
        prepare?.Invoke(m_game.Server);
        m_game.WaitFor<EndlessMenuPanel>();
    }

    /// <summary>Opens the panel of the event unless it comes by itself, and reads what is said over it.</summary>
    T Enter<T>() where T : BaseEventPanel
    {
        var button = m_game.WaitFor<BaseEventEnterButtonWidget>();
        // Gives an invitation or the panel itself time to come up, because the next steps depend
        // on which of them is there.
        m_game.Wait(5);
        if (PlayedGame.Find<EventInvitationPanel>() is { } invitation)
        {
            // That of tokens leads past the event's panel, into the campaign.
            m_game.Press(invitation is CampaignInvitationPanel ? Key.Escape : Key.Return);
            m_game.Wait(3);
        }
        // The panel may already be open after the invitation, and then the button beneath it must
        // not be tapped.
        if (PlayedGame.Find<T>() is null) m_game.Tap(button.Node);
        var panel = m_game.WaitFor<T>();
        // Return turns the pages of the rules until none are left. Five passes are the limit, and
        // an event without rules leaves at the first.
        for (var page = 0; page < 5; page++)
        {
            m_game.Wait(2);
            if (PlayedGame.Find<BaseEventTutorialPanel>() is null) break;
            m_game.Press(Key.Return);
        }
        return panel;
    }

    void PressWhenReachable(Key key, Func<UiComponent> control)
    {
        // The control is passed as a function so that it is looked up again at each try, since it
        // may appear only while the wait is going on.
        m_game.WaitUntil(() => control().IsWithinReach(), $"to press {key}");
        m_game.Press(key);
    }

    /// <summary>Escape leads out of everything.</summary>
    void CloseAll()
    {
        for (var popup = 0; popup < 10; popup++)
        {
            m_game.Wait(4);
            // Looks before it presses, so Escape is not sent to the bare menu. Ten popups are the
            // limit, after which the test fails instead of going round for ever.
            if (m_game.ScreenName == "menu") return;
            m_game.Press(Key.Escape);
        }
        Assert.Fail("The menu is out of reach.");
    }
}
