/*
 * Plays the fireworks event through the running game: wins raise a stored progress, full progress
 * turns a booster on, and rockets then open letters in the next level that is entered. A test
 * first fills m_player, through Begin or with a player of its own, because Game, Stored and Module
 * read from it. The steps are taps, keys and waits, with Module as a short cut where the wins
 * themselves are not the subject. Restarts, a kill and jumps of the clock come between the steps,
 * and stored data, board text and open panels then show what has survived.
 */
using Zarnock.Engine.Input;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Fireworks;
using Zarnock.Game.Flow;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class FireworksTests : IDisposable
{
    /// <summary>
    /// These two keep a test to the event alone; the tests that begin with PlayedGame.AllFeatures
    /// meet it among the other features, where lessons and panels can get in the way.
    /// </summary>
    static readonly string[] s_features = ["event_schedule_data_list_fireworks", "fireworks_remote_data"];

    /// <summary>
    /// Filled by the test itself, since day, solved levels and features differ. xUnit makes a new
    /// instance of the class for each test, so no player is shared.
    /// </summary>
    EventPlayer m_player = null!;

    /// <summary>
    /// These three ask m_player at each read and keep nothing, so a read after Restart or Kill goes
    /// to what the player holds by then.
    /// </summary>
    PlayedGame Game => m_player.Game;
    FireworksStorageData Stored => m_player.Get<FireworksDataModel>().Data;
    IFireworksModule Module => m_player.Get<IFireworksModule>();

    public void Dispose() => m_player.Dispose();

    [Fact]
    public void In_the_shipped_game_five_wins_light_the_rockets_which_open_three_different_letters_once_in_a_level()
    {
        Begin(PlayedGame.AllFeatures);
        for (var level = 1; level <= 5; level++)
        {
            // The goal text ends in the number of wins still missing: 5 before the first level, 1
            // before the fifth.
            Assert.False(Stored.IsBoosterActive);
            Assert.EndsWith($": {6 - level}", Enter($"fireworks-panel-{level}"));
            m_player.ReachBoard();
            // The fifth level is left standing on its board, because its win lights the rockets
            // and is waited for in another way below.
            if (level == 5) break;

            Game.SolveLevel();
            m_player.Look($"fireworks-result-{level}");
            Assert.Equal(level, Stored.CurrentProgress);
            m_player.Restart();
            m_player.CloseAll();
        }

        // The fifth win is recognised by its effect. After the board is solved the stored flag is
        // looked at once a second, and as long as the screen is still "level" the board is solved
        // again.
        for (Game.SolveBoard(); !Stored.IsBoosterActive; Game.Wait(1))
            if (Game.ScreenName == "level") Game.SolveBoard();
        m_player.See<FireworksActivatePanel>("fireworks-lit", seconds: 3);
        m_player.Restart();
        m_player.CloseAll();
        m_player.Look("fireworks-menu");
        Enter("fireworks-panel-lit");
        // Waits about 30 seconds of play at most, in steps of 0.1. A lesson that is in the way is
        // followed; without one, every 50th step presses Escape, so a panel that blocks the level
        // is closed after five seconds.
        for (var step = 1; PlayedGame.Find<FireworksBoosterPanel>() is null; step++)
        {
            Assert.True(step < 300, "There are no rockets.");
            Game.Wait(0.1);
            if (!Game.FollowLesson() && step % 50 == 0) Game.Press(Key.Escape);
        }

        // Must be read before the panel is looked at for 0.7 seconds, or letters that rockets open
        // meanwhile would be missing from the comparison.
        var before = Game.BoardText;
        m_player.See<FireworksBoosterPanel>("fireworks-rockets", seconds: 0.7);
        m_player.ReachBoard();
        var after = Game.BoardText;
        // Compares the two texts place by place and keeps the new sign wherever they differ, which
        // gives the opened letters.
        var opened = after.Where((letter, index) => before[index] != letter).ToList();
        // Opened A, B and C give (3, 3); A, A and B would give (3, 2) and fail.
        Assert.Equal((3, 3), (opened.Count, opened.Distinct().Count()));

        m_player.Restart();
        m_player.CloseAll();
        Enter();
        m_player.ReachBoard();
        // Leaves time for a second volley. The equal text then shows both that the opened letters
        // were kept and that none were added.
        Game.Wait(3);
        Assert.Equal(after, Game.BoardText);
        // Proves that the board still takes letters, so that the equality above does not come from
        // a board that stands still.
        Game.TapRightLetter();
        Assert.NotEqual(after, Game.BoardText);
    }

    [Fact]
    public void Who_closes_the_game_before_the_rockets_have_arrived_sees_them_fly_at_the_next_visit()
    {
        Begin(s_features);
        Module.ActivateBooster();
        // The first pass closes the game as soon as the attempt is counted, the second when the
        // rockets' panel is already there. Neither may use the rockets up.
        foreach (var isOnTheWay in (bool[])[false, true])
        {
            Game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
            Game.WaitUntil(() => isOnTheWay ? PlayedGame.Find<FireworksBoosterPanel>() is not null : m_player.Get<EndlessStorageModel>().Data.AttemptsCount > 0, "for the level");
            m_player.Restart();
            Game.WaitForMenu();
        }
        Game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        Game.WaitFor<FireworksBoosterPanel>();
        // The level has open letters of its own. They are counted before a rocket lands, so with 4
        // given the test expects 7 in the end.
        var given = Game.Field.GetOpenCharactersCount();
        // An entry in ActivatedLevels is taken as the sign that the last rocket has landed, so the
        // count is read right after it.
        Game.WaitUntil(() => Stored.ActivatedLevels.Count > 0, "for the last rocket");
        Assert.Equal(given + 3, Game.Field.GetOpenCharactersCount());
    }

    /// <summary>
    /// The number says how many of the three rockets have landed when the process dies.
    /// </summary>
    [Theory, InlineData(0), InlineData(1), InlineData(2)]
    public void Who_comes_back_after_the_process_was_killed_has_the_letters_of_all_rockets(int arrived)
    {
        Begin(s_features);
        Module.ActivateBooster();
        Game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        Game.WaitFor<FireworksBoosterPanel>();
        var given = Game.Field.GetOpenCharactersCount();
        // With 0 this is fulfilled at once and the kill comes while all three are still on their
        // way.
        Game.WaitUntil(() => Game.Field.GetOpenCharactersCount() == given + arrived, "for a rocket");
        m_player.Kill();
        Game.StartLevel();
        Game.Wait(3);
        // The sum is the same in the three cases: letters already opened stay, and the missing
        // ones are made up for.
        Assert.Equal(given + 3, Game.Field.GetOpenCharactersCount());
    }

    [Fact]
    public void A_defeat_takes_nothing_before_the_rockets_are_lit_or_until_the_level_is_given_up()
    {
        Begin(s_features);
        // Gives the first defeat something it could take. The rockets are not lit yet, so the lost
        // level is left without a warning.
        Module.IncreaseProgress();
        Game.StartLevel();
        Game.LoseLevel();
        Game.LeaveLostLevel();
        Assert.Equal(1, Stored.CurrentProgress);

        Module.ActivateBooster();
        Game.StartLevel();
        Game.LoseLevel();
        // A defeat that is answered with a revival must leave the rockets lit, even over the
        // restart that follows.
        Game.Revive();
        m_player.Restart();
        Game.WaitForMenu();
        Assert.True(Module.IsBoosterActive.CurrentValue);

        // Closing the game is no answer.
        Game.StartLevel();
        Game.LoseLevel();
        m_player.Restart();
        Game.WaitForMenu();
        Assert.True(Module.IsBoosterActive.CurrentValue);
        // The button is tapped directly, since the level comes back as lost and not with a board
        // to play on.
        Game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        Game.WaitForScreen("lost");
        Game.Tap(PlayedGame.Find<OutOfMistakesPopupPanel>()!.m_menuButton.Node);
        // Only this confirmation takes the rockets and the progress; the defeat and the restart
        // before it have left both alone.
        Game.Tap(m_player.See<FireworksLoseProgressPanel>().m_loseButton.Node);
        Game.WaitForMenu();
        Assert.Equal((0, false), (Stored.CurrentProgress, Module.IsBoosterActive.CurrentValue));
    }

    [Fact]
    public void Who_gives_up_is_warned_and_then_loses_the_rockets()
    {
        Begin(PlayedGame.AllFeatures);
        Module.ActivateBooster();
        Enter();
        m_player.ReachBoard();
        Game.LoseLevel();
        Game.Tap(Game.WaitFor<OutOfMistakesPopupPanel>().m_noThanksButton.Node);
        var warning = m_player.See<FireworksLoseProgressPanel>("fireworks-warning");
        // While the warning is open nothing is taken yet; that happens only after its button is
        // tapped.
        Assert.True(Stored.IsBoosterActive);
        Game.Tap(warning.m_loseButton.Node);
        Game.WaitUntil(() => !Stored.IsBoosterActive, "for the rockets to go");
        Assert.Equal(0, Stored.CurrentProgress);
    }

    [Fact]
    public void The_rockets_burn_down_in_an_hour_and_the_run_goes_with_the_first_win_after_its_end()
    {
        Begin(s_features);
        Module.ActivateBooster();
        // The hour also runs while the game is closed: 59 minutes pass that way and the last one
        // in the running game. Burning down sets the progress back to 0 as well.
        m_player.Restart(after: TimeSpan.FromMinutes(59));
        Game.Wait(2);
        Assert.True(Stored.IsBoosterActive);
        m_player.Clock.Advance(TimeSpan.FromMinutes(1));
        Game.Wait(2);
        Assert.Equal((false, 0), (Stored.IsBoosterActive, Stored.CurrentProgress));

        // Now the run itself is over. It is marked as finished after the next win, and its button
        // is gone from the menu.
        m_player.Restart(after: TimeSpan.FromDays(4));
        Game.WaitForMenu();
        Game.StartLevel();
        Game.SolveLevel();
        Game.GoOn();
        Assert.True(m_player.Get<EventsModuleDataProvider>().IsEventFinished("Fireworks_2026_04"));
        Assert.Null(PlayedGame.Find<OpenFireworksWidget>());
    }

    [Fact]
    public void A_run_whose_panel_was_never_opened_counts_and_goes_like_any_other()
    {
        // Begin is not used here because it opens the event's panel, which this test must leave
        // untouched.
        m_player = new(month: 4, day: 24, solved: 39, s_features);
        m_player.Meet<FireworksInvitationPanel>();
        m_player.CloseAll();
        Win();
        Assert.Equal(1, Stored.CurrentProgress);
        m_player.Restart(after: TimeSpan.FromDays(4));
        Game.WaitForMenu();
        Win();
        Assert.True(m_player.Get<EventsModuleDataProvider>().IsEventFinished("Fireworks_2026_04"));

        void Win()
        {
            Game.StartLevel();
            Game.SolveLevel();
            Game.GoOn();
        }
    }

    [Fact]
    public void A_run_in_which_nothing_was_won_goes_at_its_end_and_makes_room_for_the_next()
    {
        m_player = new(month: 4, day: 24, solved: 39, s_features);
        m_player.Meet<FireworksInvitationPanel>();
        m_player.CloseAll();
        // With no win to its name the run needs no further level: its button is gone after the
        // restart alone.
        m_player.Restart(after: TimeSpan.FromDays(5));
        m_player.CloseAll();
        Assert.Null(PlayedGame.Find<OpenFireworksWidget>());
        // Day 24 of month 4 plus 5 and 25 days is day 24 of month 5, when the next run invites and
        // its id replaces the old one.
        m_player.Restart(after: TimeSpan.FromDays(25));
        m_player.Meet<FireworksInvitationPanel>();
        Assert.Equal("Fireworks_2026_05", Stored.EventId);
    }

    [Fact]
    public void Who_lights_the_rockets_before_being_invited_is_invited_no_more()
    {
        // The player starts two days early and the clock is moved while the game runs, so the
        // event begins without its invitation having been met.
        m_player = new(month: 4, day: 22, solved: 39, s_features);
        m_player.CloseAll();
        m_player.Clock.Advance(TimeSpan.FromDays(2));
        Game.StartLevel();
        // Four steps are given directly and the fifth is a real win, so the rockets are lit in the
        // usual way at the end of a level.
        for (var level = 1; level < 5; level++) Module.IncreaseProgress();
        Game.SolveLevel();
        m_player.See<FireworksActivatePanel>();
        Assert.Null(PlayedGame.Find<FireworksInvitationPanel>());
        Game.Press(Key.Return);
        Game.WaitForScreen("won");
        Game.TapBack();
        Game.WaitFor<OpenFireworksWidget>();
        // Gives a late invitation four seconds in the menu to show itself before its absence
        // counts.
        Game.Wait(4);
        Assert.Null(PlayedGame.Find<FireworksInvitationPanel>());
    }

    [Fact]
    public void A_level_with_cards_counts_and_has_its_rockets()
    {
        m_player = new(month: 4, day: 24, solved: 61, s_features);
        m_player.Meet<FireworksInvitationPanel>();
        m_player.CloseAll();
        Game.StartLevel();
        Assert.NotNull(PlayedGame.Deck);
        Game.SolveLevel();
        Assert.Equal(1, Stored.CurrentProgress);

        // Both values go back to 61 so that the restarted game offers a level with cards again.
        // They must be saved first, as the restart reads what is stored.
        var campaign = m_player.Get<EndlessStorageModel>();
        campaign.Data.CurrentLevelIndex.Value = campaign.Data.CurrentLevelPointer.Value = 61;
        campaign.Save();
        m_player.Restart();
        m_player.CloseAll();
        Module.ActivateBooster();
        Game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        m_player.See<FireworksBoosterPanel>("fireworks-cards", seconds: 0.7);
        m_player.ReachBoard();
        m_player.Look("fireworks-cards-after");
        Assert.NotNull(PlayedGame.Deck);
        // A win with the rockets already lit must not announce them a second time.
        Game.SolveLevel();
        Game.Wait(2);
        Assert.Null(PlayedGame.Find<FireworksActivatePanel>());
    }

    [Fact]
    public void A_run_that_has_ended_meanwhile_keeps_its_button_until_that_has_been_seen()
    {
        Begin(s_features);
        m_player.Restart(after: TimeSpan.FromDays(4));
        Game.WaitForMenu();
        // The button outlives the run, but now leads to the notice of its end. Closing that notice
        // empties the stored id and removes the button.
        Game.Tap(Game.WaitFor<OpenFireworksWidget>().Node);
        m_player.See<FireworksExpiredPanel>("fireworks-expired-button");
        m_player.CloseAll();
        Assert.Equal(("", false), (Stored.EventId, PlayedGame.Find<OpenFireworksWidget>() is not null));
    }

    [Fact]
    public void A_run_that_ends_before_the_player_s_eyes_says_so()
    {
        Begin(s_features);
        Game.Tap(Game.WaitFor<OpenFireworksWidget>().Node);
        m_player.See<FireworksEventPanel>();
        // The panel stays open while the clock jumps, so the notice has to appear without a tap.
        m_player.Clock.Advance(TimeSpan.FromDays(4));
        m_player.See<FireworksExpiredPanel>("fireworks-expired");
        m_player.CloseAll();
        Assert.Equal("", Stored.EventId);
    }

    /// <summary>
    /// Leaves the player in the menu with invitation and explanation behind him. The first tap on
    /// the button brings the explanation, so it is used up here and Enter can rely on finding the
    /// event's panel.
    /// </summary>
    void Begin(string[] features)
    {
        m_player = new(month: 4, day: 24, solved: 39, features);
        m_player.Meet<FireworksInvitationPanel>("fireworks-invitation");
        m_player.CloseAll();
        Game.Tap(Game.WaitFor<OpenFireworksWidget>().Node);
        m_player.See<FireworksInfoPanel>("fireworks-info");
        m_player.CloseAll();
    }

    /// <returns>What is said to be left to do.</returns>
    string Enter(string picture = "")
    {
        Game.Tap(Game.WaitFor<OpenFireworksWidget>().Node);
        // The goal is read before Return is pressed, since that key leaves the panel for the
        // level.
        var goal = PlayedGame.Read(m_player.See<FireworksEventPanel>(picture, seconds: 1.5).Node.FindBelow<FireworksProgressWidget>()!.m_goalText);
        Game.Press(Key.Return);
        return goal;
    }
}
