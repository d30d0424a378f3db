/*
 * Plays levels with boosters and checks what these change, how long they last and how grants from
 * different givers get along: timed boosters, the reel after a win and the session offered at a
 * defeat. Before brings a game to the menu in front of a chosen level, StartWith hands out timed
 * boosters and enters it, and Settle waits until their announcements are over. LoseAndTakeSession
 * plays up to a defeat and leaves the offer to TakeSession. Tests about longer spans share one
 * ManualClock between the games they start, so time can also pass while no game is running.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class BoosterTests : IDisposable
{
    /// <summary>Levels of the campaign without anything on their cells, with a lock, and with one that wants both neighbours.</summary>
    internal const int PlainLevel = 8, LockLevel = 14, DoubleLockLevel = 24;

    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    /// <summary>The menu before a level, for a player who has been taught all that there is.</summary>
    internal static PlayedGame Before(int level, string folder, string[]? features = null, ManualClock? clock = null, Vector2Int? pictureSize = null)
    {
        // The caller owns the game and disposes it. Without a clock of the caller's, time passes
        // only by waiting in the game.
        var game = new PlayedGame(folder, pictureSize, clock, features);
        game.WaitForMenu();
        var locks = game.Container.Resolve<GameStorageModel>();
        // Done before the level is set, so that no lesson steps in when a test enters it.
        locks.CompleteTutorial();
        locks.Save();
        // Progress is set by way of a LevelProgress reward whose id is a piece of JSON. In a
        // string with two dollar signs only double braces are filled in, so level 8 gives
        // {"endless_set_level": 8} with its outer braces intact.
        game.Container.Resolve<RewardApplyBehaviourFactory>().InstantApplyReward(RewardTests.Reward(RewardType.LevelProgress, id: $$"""{"endless_set_level": {{level}}}"""));
        game.Wait(1);
        return game;
    }

    /// <summary>Until the level has shown all that it has to show.</summary>
    internal static void Settle(PlayedGame game)
    {
        game.Wait(1);
        // Counts checks in a row that find the level without an announcement, and goes back to 0
        // when one turns up. After 7 calm checks a second popup starts the count again, so the gap
        // between two boosters is not taken for the end; 11 in a row are needed.
        var calmFrames = 0;
        game.WaitUntil(() => (calmFrames = game.ScreenName == "level" && PlayedGame.Find<AnnouncerPopupPanel>() is null ? calmFrames + 1 : 0) > 10, "for the boosters",
            seconds: 40);
    }

    static void StartWith(PlayedGame game, params string[] boosters)
    {
        // The boosters have to be there before the start button is tapped, because the level takes
        // them up as it begins. With no ids this just enters the level and waits until it is calm.
        foreach (var id in boosters) game.Container.Resolve<TimedBoosterCore>().AddBooster(id, minutes: 5);
        game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        Settle(game);
    }

    static void LoseAndTakeSession(PlayedGame game)
    {
        // Loses by wrong letters, one a second, until the counter is at zero. The session is
        // offered over the defeat, so the level is still to be revived when this returns.
        while (PlayedGame.Find<FieldCounterController>()!.CurrentCount > 0)
        {
            game.TapWrongLetter();
            game.Wait(1);
        }
        TakeSession(game);
    }

    static void TakeSession(PlayedGame game)
    {
        // The gift has to be opened before the yes button can be tapped. It works at a defeat as
        // well as in the menu, and fails by timeout if no offer comes.
        var offer = game.WaitFor<SessionBoosterActivationPanel>();
        game.Tap(offer.m_rewardGiftWidget.m_openButton.Node);
        game.Wait(1);
        game.Tap(offer.m_yesButton.Node);
        game.Wait(3);
    }

    /// <summary>
    /// Read from the counter of the level on screen, so a level must be open. The tests expect 3
    /// without help and 5 with "extra_mistakes".
    /// </summary>
    static int MistakesAllowed => PlayedGame.Find<MistakesFieldCounter>()!.MaxCount;

    [Fact]
    public void Boosters_change_a_level_once_stay_with_it_and_end_with_it()
    {
        using var game = Before(PlainLevel, m_folder.Path);
        var core = game.Container.Resolve<LevelBoosterCore>();
        // Nine ids go in and six come out, in the order given: "same_ciphers_hint", "bomb_timer"
        // and the unknown "no such" must be left out without an error.
        StartWith(game, "extra_mistakes", "scissors", "open_letter", "random_letters", "highlight", "triple_hint", "same_ciphers_hint", "bomb_timer", "no such");

        Assert.Equal(["extra_mistakes", "scissors", "open_letter", "random_letters", "highlight", "triple_hint"], core.GetActivatedLevelBoosters().Select(config => config.ID));
        Assert.Equal((5, 5), (MistakesAllowed, PlayedGame.Find<MistakesFieldCounter>()!.Mistakes.Count));
        Assert.IsType<TripleHintBehaviour>(PlayedGame.Find<BaseHintBehaviour>());
        Assert.All(PlayedGame.Find<BaseKeyboardController>()!.GetUnusedButtons(), key => Assert.Equal(EKeyStatus.Solved, key.KeyboardSymbolStatus));
        // Splits the encrypted cells by whether they hide an "e". Those that do must all be open,
        // and of the rest exactly three.
        var hidden = game.Field.GetCellControllers().Where(cell => cell.Data.EncryptedSymbolData?.Encrypted == true).ToLookup(cell => cell.Data.SymbolData.ResultValue == "e");
        Assert.All(hidden[true], cell => Assert.True(cell.IsCompleted()));
        Assert.Equal(3, hidden[false].Count(cell => cell.IsCompleted()));

        var board = game.BoardText;
        game.Press(Key.Escape);
        game.WaitForMenu();
        // Enters the same level again without new boosters. Were they applied a second time, more
        // letters would be open and the board would differ.
        StartWith(game);
        Assert.Equal((board, 5), (game.BoardText, MistakesAllowed));

        game.SolveLevel();
        game.GoOn();
        Assert.Empty(game.Container.Resolve<GameBoosterStorageModel>().Data.ActivatedBoosters);
        // 300 seconds, the five minutes that StartWith gave. Before that the timed
        // "extra_mistakes" would help in the next level, too, and 5 mistakes would be allowed
        // instead of 3.
        game.Wait(5 * 60);
        StartWith(game);
        Assert.Equal(3, MistakesAllowed);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Help_that_comes_to_a_full_board_covers_no_row_and_no_button()
    {
        using var game = Before(PlainLevel, m_folder.Path);
        game.StartLevel();
        // Twelve times the same four words make 48, enough to fill the board, so that a badge in
        // the wrong place has cells to cover.
        PlayedGame.Find<EndlessGamePanel>()!.Reinit(LevelScreen.Level(string.Join(' ', Enumerable.Repeat("The kettle sings again", 12)), given: "tea"));
        Settle(game);
        game.Container.Resolve<BoosterActivation>()
            .ActivateBooster(game.Container.Resolve<GameBoosterDataProvider>().GetLevelBoosterConfig("highlight")!, onActivated: null, onUsed: null).Forget();
        var badge = game.WaitFor<HighlightBoosterActivationPanel>().m_card;
        // The badge grows as it arrives. Measured before it has its full scale, its bounds would
        // come out too small.
        game.WaitUntil(() => badge.LocalScale == Vector3.One, "for the badge");

        var covered = badge.Children.Select(static part => part.Rect!).GetBoundsRectOfRects();
        var (board, hint) = (PlayedGame.Find<BaseFieldController>()!.ViewPortRoot.GetBounds(), PlayedGame.Find<BaseHintBehaviour>()!.m_openButton.Node.Rect!.GetBounds());
        var cells = game.Field.GetCellControllers().Select(static cell => cell.Rect.GetBounds());
        // Cells that lie wholly below the view port are left out, since nobody sees them covered.
        Assert.All(cells.Where(cell => cell.YMax > board.YMin), cell => Assert.False(cell.Overlaps(covered)));
        // The right edge has to end before the hint button begins, and the lower edge has to stay
        // above the highest key.
        Assert.InRange(covered.XMax, board.XMin, hint.XMin);
        Assert.InRange(covered.YMin, PlayedGame.Find<BaseKeyboardController>()!.KeyboardButtons.Max(static key => key.Rect.GetBounds().YMax), hint.YMax);
    }

    [Fact]
    public void What_lasts_for_a_while_shows_off_once_also_when_the_game_was_closed_meanwhile()
    {
        // Both games get this clock, so the 20 minutes of the booster go on counting from one to
        // the next.
        var clock = new ManualClock();
        using (var game = Before(PlainLevel, m_folder.Path, clock: clock))
        {
            game.Container.Resolve<TimedBoosterCore>().AddBooster("highlight", minutes: 20);
            Assert.True(ShowsOff(game));
            game.SolveLevel();
            game.GoOn();
            game.Quit();
        }
        using (var game = new PlayedGame(m_folder.Path, clock: clock))
        {
            game.WaitForMenu();
            // The booster still lasts here, as ShowsOff asserts, but it was shown off in the first
            // game. Only the one added after 20 more minutes is new and may be seen again.
            Assert.False(ShowsOff(game));
            game.SolveLevel();
            game.GoOn();
            clock.Advance(TimeSpan.FromMinutes(20));
            game.Wait(2);
            game.Container.Resolve<TimedBoosterCore>().AddBooster("highlight", minutes: 20);
            Assert.True(ShowsOff(game));
            Assert.Empty(game.Errors);
        }

        static bool ShowsOff(PlayedGame game)
        {
            var isSeen = false;
            game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
            // Looks after every single frame, because the panel may come and go within the 240 and
            // a look at the end would miss it.
            for (var frame = 0; frame < 240; frame++)
            {
                game.Host.Step();
                isSeen |= PlayedGame.Find<HighlightBoosterActivationPanel>() is not null;
            }
            // Checked whether or not the panel was seen, so that a false result means a quiet
            // booster and not a missing one.
            Assert.True(game.Container.Resolve<LevelBoosterCore>().IsBoosterActive(EGameBoosterType.HighlightSameCiphers));
            return isSeen;
        }
    }

    [Fact]
    public void What_the_reel_gave_is_not_offered_again_and_outlasts_a_session_with_the_same()
    {
        using var game = Before(PlainLevel, m_folder.Path);
        StartWith(game);
        // Offered for a while, and not taken.
        game.Container.Resolve<SessionBoosterStorageModel>().Data.ActivatedBoostersList = ["highlight"];
        var core = game.Container.Resolve<LevelBoosterCore>();
        // The same booster now has two givers. Taking the session's away below must leave the
        // reel's in force, which the 5 mistakes after entering again show.
        core.AddBooster("extra_mistakes", BoosterGivers.Reel);
        core.AddBooster("extra_mistakes", BoosterGivers.Session);
        // "highlight" was merely offered by a session, so the reel may still give it;
        // "extra_mistakes" is active and has to be left out.
        var offered = game.Container.Resolve<PreLevelBoosterCore>().GetFittingBoosters(game.Field.LevelData!, ELevelMode.Endless).ConvertAll(booster => booster.ID);
        Assert.Contains("highlight", offered);
        Assert.DoesNotContain("extra_mistakes", offered);

        core.RemoveBooster("extra_mistakes", BoosterGivers.Session);
        game.Press(Key.Escape);
        game.WaitForMenu();
        StartWith(game);
        Assert.Equal(5, MistakesAllowed);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_eased_lock_stays_eased_and_a_lifebuoy_serves_once()
    {
        using var game = Before(DoubleLockLevel, m_folder.Path);
        StartWith(game, "simple_locks", "free_revive");
        game.Press(Key.Escape);
        game.WaitForMenu();
        StartWith(game);
        // Cells without a blocker give null, which Max passes over. A result of 1 means that no
        // lock on the board wants both neighbours any more, even after leaving and coming back.
        Assert.Equal(1, game.Field.GetCellControllers().Max(cell => cell.CellLockerController.Blocker?.LockCount));

        game.LoseLevel();
        // Return takes the free revive and leads back into the level. At the second defeat its
        // button has to be gone.
        game.Press(Key.Return);
        game.WaitForScreen("level");
        game.LoseLevel();
        Assert.False(PlayedGame.Find<OutOfMistakesPopupPanel>()!.m_freeReviveButton.Node.ActiveSelf);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_reel_comes_after_a_level_gives_what_the_next_lacks_and_rests_until_another_evening()
    {
        var clock = new ManualClock();
        using var game = Before(26, m_folder.Path, ["pre_level_boost_remote_data"], clock);
        // Outlasts the first turn of the reel, so "extra_mistakes" is something the next level
        // does not lack and must not come up.
        game.Container.Resolve<TimedBoosterCore>().AddBooster("extra_mistakes", minutes: 60);
        game.StartLevel();
        Assert.Null(PlayedGame.Find<PreLevelBoosterPopupPanel>());
        var reel = WinAndSee();
        AssertTurnsOn();
        game.Press(Key.Return);
        // The button for another turn comes within reach only when the reel stands still; before
        // that the middle item may still change.
        game.WaitUntil(() => reel.m_reRollButton.IsWithinReach(), "for the reel to stop");
        var shown = reel.m_spinWidget.CenterItem!;
        Assert.Equal(0, shown.Rect.AnchoredPosition.Y, tolerance: 0.1);
        var booster = shown.CurrentData!;
        Assert.NotEqual(EGameBoosterType.ExtraMistakes, booster.BoosterType);
        game.Press(Key.Return);
        game.WaitForMenu();
        StartWith(game);
        // What the reel gave stands before the timed booster in the list.
        Assert.Equal([booster.ID, "extra_mistakes"], game.Container.Resolve<LevelBoosterCore>().GetActivatedLevelBoosters().Select(config => config.ID));

        game.SolveLevel();
        game.GoOn();
        clock.Advance(TimeSpan.FromHours(6));
        game.StartLevel();
        Assert.True(WinAndSee().m_rvRollButton.IsWithinReach());
        // It costs a notice: that is no way on.
        game.Press(Key.Return);
        game.WaitForMenu();

        clock.Advance(TimeSpan.FromDays(2));
        game.Container.Resolve<StatisticsStorageModel>().Data.Statistics.WinStreak = 5;
        game.StartLevel();
        game.SolveLevel();
        game.GoOn();
        Assert.Empty(game.Errors);

        // Another turn costs a notice, and must bring something else.
        void AssertTurnsOn()
        {
            var (core, next) = (game.Container.Resolve<PreLevelBoosterCore>(), game.Container.Resolve<LevelConfigController>().GetCurrentLevelData(ELevelMode.Endless)!);
            // Arguments are evaluated from left to right, so the assertion compares the previous
            // booster with the one just assigned. The first turn compares null with a booster, and
            // a hundred turns leave little room for a repeat to hide.
            LevelBoosterConfig? shown = null;
            for (var turn = 0; turn < 100; turn++)
                Assert.NotEqual(shown, shown = core.GenerateBooster(next, EPreLevelBoosterGetAction.Reroll, ELevelMode.Endless, shown));
        }

        PreLevelBoosterPopupPanel WinAndSee()
        {
            game.SolveLevel();
            game.Tap(PlayedGame.Find<EndlessWinPanel>()!.m_aDefaultNextButton.Node);
            // A panel that is not there yet gives null, which is not true, so the wait covers both
            // its coming and the end of its entrance.
            game.WaitUntil(() => PlayedGame.Find<PreLevelBoosterPopupPanel>()?.m_noThanksButton.IsWithinReach() == true, "for the reel");
            return PlayedGame.Find<PreLevelBoosterPopupPanel>()!;
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void What_the_reel_was_turned_for_is_there_although_the_game_was_closed_or_killed_while_it_turned(bool isKilled)
    {
        string[] features = ["pre_level_boost_remote_data"];
        using (var game = Before(26, m_folder.Path, features))
        {
            game.StartLevel();
            game.SolveLevel();
            game.TapNext();
            game.WaitUntil(() => PlayedGame.Find<PreLevelBoosterPopupPanel>()?.m_noThanksButton.IsWithinReach() == true, "for the reel");
            game.Press(Key.Return);
            // Half a second after Return the reel is still turning. What it will stop at must be
            // in the save by then, since a killed game gets no Quit.
            game.Wait(0.5);
            if (!isKilled)
            {
                game.Quit();
            }
            Assert.Empty(game.Errors);
        }
        using (var game = new PlayedGame(m_folder.Path, features: features))
        {
            game.WaitForMenu();
            StartWith(game);
            Assert.Single(game.Container.Resolve<LevelBoosterCore>().GetActivatedLevelBoosters());
        }
    }

    [Fact]
    public void What_was_taken_for_a_while_is_offered_once_more_when_it_is_over()
    {
        var clock = new ManualClock();
        using var game = Before(18, m_folder.Path, ["session_booster_data"], clock);
        // Fixes what the session will give. It has to be set before the defeat that offers it.
        game.Container.Resolve<SessionBoosterDataProvider>().Triggers[1].GameBoostersList[0] = "highlight";
        game.StartLevel();
        LoseAndTakeSession(game);
        game.Revive();
        game.SolveLevel();
        game.GoOn();
        // As the reel does, when it looks for what the next level lacks.
        game.Container.Resolve<LevelBoosterCore>().SetLevelData(game.Container.Resolve<LevelConfigController>().GetCurrentLevelData(ELevelMode.Endless));

        // Longer than a session lasts, so the first one ends in the menu and is offered once more.
        // After the second one ends in the same way, nothing may come.
        clock.Advance(TimeSpan.FromMinutes(21));
        game.WaitFor<SessionBoosterActivationPanel>();
        TakeSession(game);
        game.Wait(2);
        // What lights up is shown in the level, and not in the menu.
        Assert.Empty(game.Container.Resolve<GameBoosterStorageModel>().Data.ArrivedLasting);
        clock.Advance(TimeSpan.FromMinutes(21));
        game.Wait(3);
        Assert.Null(PlayedGame.Find<SessionBoosterActivationPanel>());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_ended_in_a_level_that_was_left_open_overnight_is_not_offered_on_top_of_the_next()
    {
        var clock = new ManualClock();
        using var game = Before(18, m_folder.Path, ["session_booster_data"], clock);
        game.StartLevel();
        // Eleven hours pass twice within one open level, so the session of the first round has
        // long ended when the second is taken. The three seconds after the win are the time a
        // leftover offer would have to appear.
        for (var day = 0; day < 2; day++)
        {
            clock.Advance(TimeSpan.FromHours(11));
            game.Wait(2);
            LoseAndTakeSession(game);
            game.Revive();
            Settle(game);
        }
        game.SolveLevel();
        game.GoOn();
        game.Wait(3);
        Assert.Equal("menu", game.ScreenName);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_session_taken_at_a_defeat_helps_at_once_and_is_over_after_its_time_although_the_game_was_closed()
    {
        var clock = new ManualClock();
        using (var game = Before(18, m_folder.Path, ["session_booster_data"], clock))
        {
            game.StartLevel();
            LoseAndTakeSession(game);
            // Once the session is taken, the body of the defeat popup has to be hidden, so that it
            // does not lie behind the help that was accepted.
            Assert.False(PlayedGame.Find<OutOfMistakesPopupPanelV2>()!.m_baseRoot!.ActiveSelf);
            game.Revive();
            Settle(game);
            Assert.Equal((5, true), (MistakesAllowed, game.Container.Resolve<EnergyController>().IsInfinityLife));
            game.Quit();
            Assert.Empty(game.Errors);
        }
        // Moves on between the two games. The second has to notice on loading that the session is
        // over, and allows 3 mistakes and finite lives again.
        clock.Advance(TimeSpan.FromMinutes(21));
        using (var game = new PlayedGame(m_folder.Path, clock: clock, features: ["session_booster_data"]))
        {
            game.WaitForMenu();
            StartWith(game);
            Assert.Equal((3, false), (MistakesAllowed, game.Container.Resolve<EnergyController>().IsInfinityLife));
            game.LoseLevel();
            Assert.Empty(game.Errors);
        }
    }
}
