/*
 * Plays the quote choice event from its invitation to its end: drawing a saying on three reels,
 * rerolling, spending and refilling ink, winning, and going over restarts. Begin creates the
 * EventPlayer and accepts the invitation, which leaves the test at the event panel with its reels
 * at rest. From there Play goes to the board and Win comes back to resting reels, so the two are
 * called in turn. What the panel shows is checked against the stored draw.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events;
using Zarnock.Game.Events.QuoteChoice;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class QuoteChoiceTests : IDisposable
{
    /// <summary>
    /// The run that is on at the date Begin starts with. A later one has another id, as the test of
    /// the next run shows.
    /// </summary>
    const string Run = "QuoteChoice_2026_04";

    static readonly string[] s_features =
        ["event_schedule_data_quote_choice", "quote_choice_remote_data", "quote_choice_loader_data", "addressables_catalog_data"];

    /// <summary>
    /// Set by Begin, or by the test itself where it needs another date or must see the first popup.
    /// The properties below work only after that.
    /// </summary>
    EventPlayer m_player = null!;

    PlayedGame Game => m_player.Game;
    /// <summary>
    /// Fetched anew at each use, so that after a restart it is the data of the game now running and
    /// not of the one before.
    /// </summary>
    QuoteChoiceStorage Stored => m_player.Get<QuoteChoiceStorageModel>().Data;
    (string, EQuoteChoiceLength, EQuoteChoiceMood) Drawn => (Stored.CurrentLevelData.BundleId, Stored.CurrentLevelData.Length, Stored.CurrentLevelData.Mood);
    /// <summary>
    /// Looked up at each use as well. There is none while a level or another screen has taken its
    /// place, so wait for it first.
    /// </summary>
    static QuoteChoiceEventPanel Panel => PlayedGame.Find<QuoteChoiceEventPanel>()!;
    static string BundleFolder => Path.Combine(Folders.Persistent, "remoteLevels", "QuoteChoice", "1", "Default");

    public void Dispose() => m_player.Dispose();

    [Fact]
    public void A_whole_run_of_the_shipped_game_gives_twelve_different_sayings_over_three_tiers_and_ends_by_itself()
    {
        Begin(PlayedGame.AllFeatures);
        HashSet<string> sayings = [];
        for (var level = 0; level < 12; level++)
        {
            // The refill button shows that the ink has run out. Four hours bring more, and a
            // little is added to be past that point.
            if (Panel.m_rewardedRefillWidget.Node.ActiveSelf)
            {
                m_player.Look("choice-dry");
                m_player.Restart(after: TimeSpan.FromHours(4.1));
                m_player.CloseAll();
                Enter();
            }

            // The tiers take 3, 4 and 5 levels: 0 to 2, 3 to 6, and 7 to 11.
            Assert.Equal(level < 3 ? 0 : level < 7 ? 1 : 2, Stored.CurrentTier);
            AssertReelsShowWhatIsDrawn();
            m_player.Look($"choice-panel-{level}");
            Play();
            // Add returns false for an id that is already in the set, so a repeated saying fails
            // at once.
            Assert.True(sayings.Add(LevelDataProvider.CurrentData!.GetLevelId()));
            Win();
        }

        m_player.See<QuoteChoiceEventPanel>("choice-completed");
        Game.Press(Key.Return);
        m_player.CloseAll();
        Assert.True(m_player.Get<EventsModuleDataProvider>().IsEventFinished(Run));
        // Twelve wins are kept in the total while the count for the run is back at 0. The 40 is
        // the level after the 39 solved at the start: event levels don't move the main game on.
        Assert.Equal((12, 0, 40), (Stored.AllCompletedLevels, Stored.AllCompletedLevelsInBundle, m_player.Get<EndlessStorageModel>().CurrentLevelNumber));
        Assert.False(Directory.Exists(BundleFolder));
    }

    [Fact]
    public void Each_theme_has_all_its_nine_sayings_and_those_with_something_on_the_board_can_be_played()
    {
        Begin(s_features);
        var themes = m_player.Get<QuoteChoiceEventBundleProvider>().GetAllBundles();
        // Eight themes with nine different pairs of mood and length each. A doubled pair would
        // lower the count of its theme.
        Assert.Equal(Enumerable.Repeat(9, 8), themes.Select(theme => theme.Levels.DistinctBy(level => (level.Mood, level.Length)).Count()));
        foreach (var theme in themes)
        foreach (var level in theme.Levels.Where(level => level.Mood > EQuoteChoiceMood.Deep))
        {
            // Puts the wanted level in place of the drawn one, so that no theme or pair depends on
            // luck.
            m_player.Get<IQuoteChoiceLevelGenerator>().DebugGenerateLevel(theme.BundleId, level.Length, level.Mood);
            Play();
            Assert.Equal(level.GetLevelId(), LevelDataProvider.CurrentData!.GetLevelId());
            Game.SolveLevel();

            // So that the event never comes to its end, or runs dry.
            (Stored.AllCompletedLevelsInBundle, Stored.TierCompletedLevels, Stored.CurrentInkCount) = (0, 0, 3);
            m_player.Get<EventsModuleDataProvider>().GetEventById(Run)!.CounterCurrency = 0;
            Game.Press(Key.Return);
            WaitForReels();
        }

        // The total is not among the values set back in the loop, so it counts the plays: 18
        // levels lie above the mood Deep.
        Assert.Equal(18, Stored.AllCompletedLevels);
    }

    [Fact]
    public void Rerolls_are_free_until_the_first_level_and_then_take_a_video_and_the_level_is_kept_over_a_restart()
    {
        Begin(s_features);
        Game.Tap(Panel.m_infoButton.Node);
        m_player.See<QuoteChoiceEventInfoPanel>("choice-info", seconds: 2);
        Game.Press(Key.Escape);

        // The hand shows how to, until the player has done so.
        Game.Press(Key.Escape);
        m_player.Restart();
        Game.WaitForMenu();
        Enter();
        // The event has been left and the game restarted without a reroll, so the hand must still
        // point at something. The first reroll below takes its target away.
        Assert.NotNull(Panel.m_spinController.m_tutorialHand.Target);

        var before = Drawn;
        Reroll(EQuoteChoiceSpinCategory.Length, widget => widget.m_freeButton);
        Assert.Null(Panel.m_spinController.m_tutorialHand.Target);
        // A reroll of one reel changes that reel and leaves the other two as they were.
        Assert.Equal((before.Item1, true, before.Item3), (Drawn.Item1, Drawn.Item2 != before.Item2, Drawn.Item3));

        Play();
        // One letter makes the board differ from a fresh one. Only then does finding the same
        // board after the restart prove that it was kept.
        Game.TapRightLetter();
        var (board, played) = (Game.BoardText, Drawn);
        m_player.Restart();
        Game.WaitForMenu();
        m_player.Look("choice-menu");
        Enter();
        Assert.Equal((played, 3), (Drawn, Stored.CurrentInkCount));
        Play();
        m_player.Look("choice-level");
        Assert.Equal((board, 1), (Game.BoardText, Stored.ProgressData.AttemptsCount));
        // Must be read before the reroll, which replaces the level. The id is needed afterwards to
        // look for its save.
        var levelId = LevelDataProvider.CurrentData!.GetLevelId();
        Game.Press(Key.Escape);
        WaitForReels();

        Reroll(EQuoteChoiceSpinCategory.Theme, widget => widget.m_adsButton);
        // The second reroll was paid for with a video: the free one and the video one are counted
        // apart, and the ink is untouched.
        Assert.Equal((true, 1, 1, 3), (Drawn.Item1 != played.Item1, Stored.FreeRerollUsedCount, Stored.RwRerollUsedCount, Stored.CurrentInkCount));
        // What was saved of the level that was rerolled away is gone, though it had been begun.
        Assert.Null(m_player.Get<SaveLevelsController>().GetSaveLevelData(levelId));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_reels_spin_as_soon_as_a_video_or_time_brings_ink(bool byVideo)
    {
        Begin(s_features);
        // The level that is already drawn can still be played without ink. Only the draw after the
        // win needs it.
        m_player.Get<QuoteChoiceInkRefillProcessor>().SetInk(0);
        Play();
        Win();
        Assert.True(Stored.CurrentLevelData.IsEmpty);

        // The way to more ink has taken the play button's place, also for the keys.
        if (byVideo) Array.ForEach([Key.Tab, Key.Return], key => Game.Press(key));
        else m_player.Clock.Advance(TimeSpan.FromHours(4));
        Game.WaitUntil(() => Panel.m_modeWidget.IsWithinReach(), "for a saying", seconds: 60);
        // The refill has already paid for the new saying, so two are left and not three.
        Assert.Equal(2, Stored.CurrentInkCount);
        AssertReelsShowWhatIsDrawn();
        // A level has been played by now, so the reels offer the reroll for a video.
        Assert.All(Panel.m_spinController.SpinElements, reel => Assert.True(reel.m_rerollWidget.m_adsButton.IsWithinReach()));
    }

    [Fact]
    public void Hasty_Enters_at_the_result_show_no_notice_for_more_ink()
    {
        Begin(s_features);
        m_player.Get<QuoteChoiceInkRefillProcessor>().SetInk(0);
        Play();
        Game.SolveLevel();
        // Forty presses, a tenth of a second apart, run from the result screen well into the event
        // panel. The last ones fall where the button for more ink has taken the place of the play
        // button.
        for (var press = 0; press < 40; press++)
        {
            Game.Press(Key.Return);
            Game.Wait(0.1);
        }
        // The ink is still 0 and its button in reach, so none of the presses has set off a refill.
        Assert.Equal((0, true), (Stored.CurrentInkCount, Panel.m_rewardedRefillWidget.m_getExtraInkButton.IsWithinReach()));
    }

    [Fact]
    public void A_level_that_is_won_after_the_end_leads_to_the_last_panel_and_the_next_run_begins_afresh()
    {
        Begin(s_features);
        Play();
        // Eight days from 7 April the run is over, while the level is still open on the board.
        m_player.Clock.Advance(TimeSpan.FromDays(8));
        Game.SolveLevel();
        Game.Press(Key.Return);
        Assert.Equal("1", m_player.See<QuoteChoiceFinishEventPanel>("choice-finish", seconds: 2).m_solvedText.RawText.ToString());
        m_player.CloseAll();
        Assert.Null(PlayedGame.Find<QuoteChoiceEventEnterButtonWidget>());

        // Leads from 15 April to 7 June, into the next run. The ink is full and the count of the
        // run starts at 0.
        m_player.Restart(after: TimeSpan.FromDays(53));
        Accept();
        Assert.Equal(("QuoteChoice_2026_06", 0, 3), (Stored.CurrentEventId, Stored.AllCompletedLevelsInBundle, Stored.CurrentInkCount));
    }

    [Fact]
    public void A_run_that_was_saved_without_its_ink_has_all_of_it_at_the_next_start()
    {
        m_player = new(month: 4, day: 7, solved: 39, s_features);
        m_player.Meet<QuoteChoiceStartNotificationPanel>("choice-start");
        // Saved with this marker in place of a number, so that the restart reads it back and has
        // to fill the ink up.
        Stored.CurrentInkCount = QuoteChoiceStorage.Never;
        m_player.Get<QuoteChoiceStorageModel>().Save();
        m_player.Restart();
        Assert.Equal(3, Stored.CurrentInkCount);
    }

    [Fact]
    public void Without_its_sayings_the_event_waits_and_they_are_asked_for_again()
    {
        m_player = new(month: 4, day: 2, solved: 39, s_features);
        var asked = 0;
        // The game starts before the run and is then moved five days on to 7 April. From there the
        // server answers every request for the sayings with "not found" and counts it.
        m_player.Restart(after: TimeSpan.FromDays(5), server => server.Answer("Zarnock/Levels/QuoteChoice/1/Default/English/quote_choice_bundle.txt", _ =>
        {
            asked++;
            return new(System.Net.HttpStatusCode.NotFound);
        }));
        Game.Wait(25);
        // Three requests within 25 seconds, and the player is still at the menu without an
        // invitation.
        Assert.Equal(("menu", 3), (Game.ScreenName, asked));
        Game.Errors.Clear();
        m_player.Restart();
        Accept();

        Game.Press(Key.Escape);
        m_player.CloseAll();
        var levels = m_player.Get<QuoteChoiceRemoteEventLevelsLoader>();
        levels.RemoveCurrentBundle();
        // The panel is opened while its sayings are missing, and the loading begins only
        // afterwards. So it is the open panel that has to notice their arrival and spin.
        m_player.Get<EventPanelShowProcessor>().ShowEventPanel(QuoteChoiceConstants.EventName, Run);
        Game.Wait(2);
        levels.LoadInBackground();
        WaitForReels();
        AssertReelsShowWhatIsDrawn();
    }

    [Fact]
    public void The_event_can_be_left_to_play_itself()
    {
        Begin(s_features);
        // A container on top of that of the game, so that the binding for the automatic play is
        // made here and not in the game's own.
        var levels = new Container(Game.Container);
        levels.Bind<AutoTestFactory>();
        var run = new LevelModeTestBehaviourFactory(levels).CreateTestBehaviour(ELevelMode.QuoteChoice)!;
        var speaker = m_player.Get<QuoteChoiceEventBundleProvider>().GetBundle("gardener")!;
        m_player.Get<QuoteChoiceEventBundleProvider>().SetCurrentBundles([speaker]);
        // The draw made at the start may be of another theme. It is repeated now that only one is
        // left to choose from.
        m_player.Get<IQuoteChoiceLevelGenerator>().RegenerateTheme();
        run.StartTest();
        Game.WaitUntil(() => Stored.AllCompletedLevelsInBundle == 2, "for two wins", seconds: 200);
        run.DeInitialize();
    }

    void Begin(string[] features)
    {
        m_player = new(month: 4, day: 7, solved: 39, features);
        Accept();
    }

    /// <summary>
    /// Expects the invitation as the next popup, so it can't be used where the run is already under
    /// way; Enter is for that.
    /// </summary>
    void Accept()
    {
        m_player.Meet<QuoteChoiceStartNotificationPanel>("choice-start");
        Game.Press(Key.Return);
        WaitForReels();
    }

    void Enter()
    {
        Game.Tap(Game.WaitFor<QuoteChoiceEventEnterButtonWidget>().Node);
        WaitForReels();
    }

    /// <summary>
    /// The panel has to be there before its progress is asked for, as the lookup would give null.
    /// Spinning may take long, hence the generous limit.
    /// </summary>
    void WaitForReels()
    {
        m_player.See<QuoteChoiceEventPanel>(seconds: 0.5);
        Game.WaitUntil(() => !Panel.IsGenerationInProgress, "for the reels", seconds: 60);
        Game.Wait(0.5);
    }

    /// <summary>
    /// The caller picks the button, since the free one and the one for a video sit on the same
    /// widget. A video is covered by the wait for the reels too.
    /// </summary>
    void Reroll(EQuoteChoiceSpinCategory category, Func<QuoteChoiceRerollWidget, UIButtonWidget> button)
    {
        Game.Tap(button(Panel.m_spinController[category].m_rerollWidget).Node);
        WaitForReels();
        AssertReelsShowWhatIsDrawn();
    }

    void Play()
    {
        Game.Tap(Panel.m_modeWidget.Node);
        m_player.ReachBoard();
    }

    void Win()
    {
        Game.SolveLevel();
        m_player.Look("choice-won");
        Game.Press(Key.Return);
        WaitForReels();
    }

    void AssertReelsShowWhatIsDrawn()
    {
        var (theme, length, mood) = Drawn;
        // The reels stand in the order theme, length, mood. They are compared by the keys of their
        // titles, which don't depend on the language.
        Assert.Equal(
            [m_player.Get<QuoteChoiceEventBundleProvider>().GetBundle(theme)!.ThemeName, QuoteChoiceVisualData.Of(length).NameKey, QuoteChoiceVisualData.Of(mood).NameKey],
            Panel.m_spinController.SpinElements.Select(reel => reel.Shown.CurrentData!.TitleKey));
        Assert.Equal(theme, Panel.m_spinController[EQuoteChoiceSpinCategory.Theme].Shown.m_iconImage.Sprite?.Name);
    }
}
