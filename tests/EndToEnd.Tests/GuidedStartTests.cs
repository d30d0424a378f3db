/*
 * Plays the guided start in several ways: with taps or keys, killed, skipped, in other languages,
 * with mistakes and with random input. Start opens a game on the test's one folder, so a second
 * Start in the same test carries on from what the first has saved. FollowTo lets the guide run up
 * to a given position, counted from 0 to 4, and LevelId tells from the field on screen which level
 * that is. Most tests end by checking that the game has reported no errors.
 */
using System.Net;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The first five minutes.</summary>
public sealed class GuidedStartTests : IDisposable
{
    readonly TestFolder m_folder = new();

    /// <summary>
    /// Empty as long as no guided field is on screen, which the tests use to wait for the first
    /// one.
    /// </summary>
    static string LevelId => PlayedGame.Find<GameplayTutorialFieldController>()?.LevelId ?? "";

    public void Dispose() => m_folder.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_player_is_led_through_five_levels_and_then_shown_the_hints(bool usesKeys)
    {
        using var game = Start();
        game.UsesKeys = usesKeys;
        var won = new List<string>();
        // Subscribed before the guide is followed, so the list holds the wins from the first on
        // and in their order.
        game.Container.Signals.Subscribe<LevelCompletedSignal>(level => won.Add(level.LevelId));

        game.FollowGuideUntil(() => game.ScreenName == "menu");

        Assert.Equal(Enumerable.Range(0, 5).Select(IdOf), won);
        var campaign = game.Container.Resolve<EndlessStorageModel>().Data;
        // Counted from zero, 3 is the level that CurrentLevelNumber calls 4 in the tests below.
        Assert.Equal((3, 3, 0), (campaign.CurrentLevelIndex.Value, campaign.CurrentLevelPointer.Value, campaign.AttemptsCount));

        game.Press(Key.Return);
        game.FollowLessons();
        game.Wait(0.5);
        // The hint needs a cell: Return accepts the one already chosen, while a tap picks the
        // first that can be selected.
        if (usesKeys) game.Press(Key.Return);
        else game.Tap(game.Field.GetCellControllers().Find(cell => cell.IsSelectable())!.Node);
        game.WaitForScreen("level");
        // One open letter and no hint left show that the single hint was spent on the board.
        Assert.Equal((1, 0), (game.Field.GetOpenCharactersCount(), PlayedGame.Find<HintController>()!.GetCurrentHintCount()));
        Assert.Empty(game.Errors);
    }

    [Theory, InlineData(Key.Escape), InlineData(Key.Return)]
    public void The_key_that_declines_a_first_hint_or_asks_for_it_does_nothing_else(Key key)
    {
        using var game = PlayedGame.AtLevel(5, m_folder.Path, features: ["gameplay_tutorial_remote_data"], lessons: [LevelLessons.Hints]);
        // Marks the farewell as already shown, so that it does not come between the menu and the
        // lesson.
        game.Container.Resolve<GameplayTutorialDataModel>().Data.IsTutorialFinishShown = true;
        game.Press(Key.Return);
        game.WaitUntil(() => game.IsInLesson, "for the lesson");
        game.Wait(1);
        var board = game.BoardText;
        game.Press(key);
        game.Wait(1);
        // Asking for the hint ends the lesson too, but must not open a letter yet, so the board is
        // the same for both keys.
        Assert.Equal((false, board), (game.IsInLesson, game.BoardText));
        // After Return the choice of a cell is still open and has to be left before the screen is
        // the plain level again.
        if (key == Key.Return) game.Press(Key.Escape);
        game.WaitForScreen("level");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void It_goes_on_at_its_level_after_the_game_was_killed_and_never_comes_again_once_it_is_over()
    {
        // Each pass opens the game where the one before was ended: it checks position - 1, plays
        // on to position and is disposed there, which lets the next pass use the folder.
        for (var position = 1; position < 5; position++)
        {
            using var killed = Start();
            killed.FollowGuideUntil(() => LevelId != "");
            Assert.Equal(IdOf(position - 1), LevelId);
            FollowTo(killed, position);
        }
        // The block disposes this game before the last one starts on the same folder.
        using (var last = Start())
        {
            last.FollowGuideUntil(() => last.ScreenName == "menu");
            last.Wait(0.1);
        }

        using var game = Start();
        // Nobody follows a guide here, so the menu is reached only if the guide stays away.
        game.WaitForMenu();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_types_the_first_letter_before_choosing_its_cell_is_understood()
    {
        using var game = Start();
        // Waits until the explanation of the field is fully visible, the moment at which the
        // player is asked to choose a cell but has not done so.
        game.FollowGuideUntil(() => LevelId == IdOf(1) && PlayedGame.Find<GameplayTutorialPanel>()!.m_fieldTutorialCanvasGroup.Alpha == 1);
        var first = PlayedGame.Find<GameplayTutorialFieldController>()!.EmptyCells.First();
        game.Press(Key.E);
        // The letter must land in the first empty cell although that was never tapped.
        game.WaitUntil(first.IsCompleted, "for the letter", seconds: 2);
        Assert.Empty(game.Errors);
    }

    [Theory, InlineData(15), InlineData(1)]
    public void In_each_language_its_sentences_are_won_by_who_types_them_as_they_are_written(int lettersPerSecond)
    {
        foreach (var (name, language) in (ReadOnlySpan<(string, string)>)[("English", "English"), ("Français", "French"), ("Deutsch", "German"), ("Português", "Portuguese"),
            ("Русский", "Russian"), ("Español", "Spanish")])
        {
            // A folder for each language, so that each begins as a new player and not where the
            // last one stopped.
            using var folder = new TestFolder();
            // Who types slowly also looks at the screens.
            Vector2Int? size = lettersPerSecond == 1 ? new(540, 1166) : null;
            using var game = new PlayedGame(folder.Path, size, features: ["gameplay_tutorial_remote_data"], lessons: [LevelLessons.Hints]);
            var (won, mistakes) = (new List<string>(), 0);
            game.Container.Signals.Subscribe<LevelCompletedSignal>(level => won.Add(level.LevelId));
            game.Container.Signals.Subscribe<LevelMistakeMadeSignal>(_ => mistakes++);
            game.FollowGuideUntil(() => LevelId != "");
            // The game begins in English, so only the others are chosen from the list, by the name
            // they have in their own language.
            if (language != "English")
            {
                game.Tap(PlayedGame.Find<DropdownAnimatedWidget>()!.m_openButton.Node);
                game.Wait(0.5);
                game.Tap(Scene.FindAll<DropdownAnimatedItem>().Find(item => item.Value == name)!.Node);
                game.Wait(3);
            }
            for (var position = 1; position < 4; position++)
            {
                FollowTo(game, position);
                // The field is ready either when its explanation is fully shown or when a cell is
                // already chosen; typing earlier could lose letters.
                game.WaitUntil(static () => PlayedGame.Find<GameplayTutorialPanel>()!.m_fieldTutorialCanvasGroup.Alpha == 1
                    || PlayedGame.Find<GameplayTutorialFieldController>()!.PrimarySelectedCell is not null, "for the board", seconds: 20);
                Read();
                // Both are kept before typing, since they are read from the current level and the
                // last letter may end it.
                var (text, level) = (game.Field.LevelData!.GetCurrentLevelVariant()!.CurrentTextOriginal, LevelId);
                // Nobody types on once the level is won.
                foreach (var sign in text)
                    if (!won.Contains(level)) game.Host.Type($"{sign}", lettersPerSecond);
                // The text stands on both sides only so that a failure names the sentence. The
                // mistakes are never set back, so one in an earlier level fails here as well.
                Assert.Equal((text, 0, true), (text, mistakes, won.Contains(level)));
                game.Wait(1.5);
                Read();
            }
            Assert.Empty(game.Errors);

            void Read()
            {
                // Only the slow typist has a window size, so the screens are looked at in that
                // case alone.
                if (size is not null) Assert.Empty(Eye.Look());
            }
        }
    }

    [Fact]
    public void What_the_Librarian_says_of_a_saying_stays_for_who_types_it_to_its_end()
    {
        using var game = Start();
        FollowTo(game, 2);
        game.WaitUntil(static () => PlayedGame.Find<GameplayTutorialFieldController>()!.PrimarySelectedCell is not null, "for the board", seconds: 20);
        var level = LevelId;
        game.Host.Type(game.Field.LevelData!.GetCurrentLevelVariant()!.CurrentTextOriginal, lettersPerSecond: 1);
        // The board is complete but the level is still the same: it waits for Return and does not
        // go on by itself.
        Assert.Equal((true, level), (game.Field.IsFieldCompleted(), LevelId));
        game.Press(Key.Return);
        game.WaitUntil(() => LevelId != level, "for the next level", seconds: 2);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Mistakes_cost_nothing_before_they_are_shown_and_the_first_defeat_is_forgiven()
    {
        using var game = Start();
        // At position 2 even four mistakes bring no defeat; from position 3 on, three are enough.
        FollowTo(game, 2);
        MakeMistakes(game, 4);
        Assert.Null(PlayedGame.Find<GameplayTutorialRevivePopup>());

        FollowTo(game, 3);
        MakeMistakes(game, 3);
        Assert.NotNull(PlayedGame.Find<GameplayTutorialRevivePopup>());
        game.Press(Key.Escape);
        game.Wait(0.5);
        // After the popup is closed the counter stands above zero again, so the level can be
        // played on.
        Assert.True(PlayedGame.Find<FieldCounterController>()!.CurrentCount > 0);

        FollowTo(game, 4);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The Russian letter is the Cyrillic one, not the Latin e, and is compared with the solution
    /// as it stands.
    /// </summary>
    [Theory]
    [InlineData("Русский", "Russian", "е")]
    [InlineData("Deutsch", "German", "e")]
    public void Another_language_begins_the_level_anew_and_the_seven_stays_its_e(string name, string language, string letter)
    {
        using var game = Start();
        FollowTo(game, 1);

        var list = PlayedGame.Find<DropdownAnimatedWidget>()!;
        game.Tap(list.m_openButton.Node);
        // Escape must close the list and nothing else, so it can be opened again right afterwards.
        game.Press(Key.Escape);
        game.Wait(0.5);
        Assert.False(list.IsDropdownOpen.CurrentValue);
        game.Tap(list.m_openButton.Node);
        game.Wait(0.5);
        game.Tap(Scene.FindAll<DropdownAnimatedItem>().Find(item => item.Value == name)!.Node);
        game.Wait(3);

        Assert.Equal((language, $"{language.ToLowerInvariant()}_tutorial_1"), (Terms.CurrentLanguage, LevelId));
        // Holds in both directions: each cell with the letter has the 7, and no other cell has it.
        Assert.All(game.Field.GetCellControllers(), cell => Assert.Equal(cell.Data.SymbolData.ResultValue == letter, cell.Data.EncryptedSymbolData!.Index == 7));
        game.FollowGuideUntil(() => game.ScreenName == "menu");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_chooses_a_language_in_the_farewell_and_presses_Enter_at_once_gets_to_the_menu()
    {
        using var game = Start();
        FollowTo(game, 4);
        game.Tap(PlayedGame.Find<DropdownAnimatedWidget>()!.m_openButton.Node);
        game.Wait(0.5);

        game.Tap(Scene.FindAll<DropdownAnimatedItem>().Find(item => item.Value == "Deutsch")!.Node);
        // Pressed without a wait after the choice, so the key arrives while the change of language
        // may still be going on.
        game.Press(Key.Return);

        game.FollowGuideUntil(() => game.ScreenName == "menu");
        Assert.Equal("German", Terms.CurrentLanguage);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// An archive that is not there is no error; one that arrives but cannot be read is reported
    /// once. Both cases start with the built-in first level.
    /// </summary>
    [Theory]
    [InlineData(HttpStatusCode.NotFound, 0)]
    [InlineData(HttpStatusCode.OK, 1)]
    public void Without_a_sound_archive_the_levels_that_came_with_the_program_are_played(HttpStatusCode status, int errors)
    {
        using var game = Start();
        game.Server.Answer("tutorial/1/Tutorial.zip", _ => new(status) { Content = new StringContent("no archive") });

        game.WaitUntil(() => LevelId != "", "for the welcome");

        Assert.False(game.Container.Resolve<GameplayTutorialProvider>().IsTutorialLevelsLoaded());
        Assert.Equal((IdOf(0), errors), (LevelId, game.Errors.Count));
    }

    [Fact]
    public void Skipping_it_leads_to_the_fourth_level_and_later_takes_nobody_back_there()
    {
        using var game = Start();
        var (completer, campaign) = (game.Container.Resolve<TutorialCompleter>(), game.Container.Resolve<EndlessStorageModel>());
        FollowTo(game, 2);

        completer.CompleteTutorials();
        game.WaitForMenu();
        Assert.Equal(4, campaign.CurrentLevelNumber);

        game.StartLevel();
        game.SolveLevel();
        completer.CompleteTutorials();
        // The second call must not set the campaign back: after the win it stands at 5, and 4
        // would be the place where skipping leads.
        Assert.Equal(5, campaign.CurrentLevelNumber);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The seed fixes the sequence of random numbers, so the same choices can be drawn again when a
    /// case fails.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void No_hurried_or_stray_input_gets_it_stuck(int seed)
    {
        using var game = Start();
        var random = new RandomSource(seed);
        // Return stands here twice and is therefore drawn twice as often as each other key.
        Key[] keys = [Key.Return, Key.Return, Key.Escape, Key.Tab, Key.LeftArrow, Key.UpArrow, Key.DownArrow, Key.E, Key.O, Key.X];
        for (var position = 0; position < 5; position++)
        {
            // The guide is followed to the next position before the stray input begins again. If
            // that input has already led out to the menu, the wait ends there.
            game.FollowGuideUntil(() => game.Container.Resolve<GameplayTutorialProvider>().Position >= position && PlayedGame.IsInGuidedStart || game.ScreenName == "menu");
            // Up to 150 deeds, about half of them keys and half taps on a button within reach. If
            // no button can be reached, that deed does nothing.
            for (var deed = 0; deed < 150 && PlayedGame.IsInGuidedStart; deed++)
            {
                if (random.Range(0, 2) == 0) game.Press(keys[random.Range(0, keys.Length)]);
                else if (Scene.FindAll<Button>().FindAll(button => button.IsWithinReach()) is [_, ..] buttons) game.Tap(buttons[random.Range(0, buttons.Count)].Node);
            }
            // Out of whatever was opened.
            game.Wait(0.5);
            game.Press(Key.Escape);
        }

        game.FollowGuideUntil(() => !PlayedGame.IsInGuidedStart);
        // Whatever was pressed, the campaign must stand where the regular way through the guide
        // leaves it.
        Assert.Equal(4, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// Built from the language at the time of the call, so an id expected before a change of
    /// language no longer fits after it.
    /// </summary>
    static string IdOf(int position) => $"{Terms.CurrentLanguage.ToLowerInvariant()}_tutorial_{position}";

    PlayedGame Start() => new(m_folder.Path, features: ["gameplay_tutorial_remote_data"], lessons: [LevelLessons.Hints]);

    static void FollowTo(PlayedGame game, int position)
    {
        // Only the ending is compared, so this works in each language. If the level is already
        // there, just the wait remains, which gives the field time to appear.
        game.FollowGuideUntil(() => LevelId.EndsWith($"_{position}", StringComparison.Ordinal));
        game.Wait(3);
    }

    static void MakeMistakes(PlayedGame game, int count)
    {
        for (var i = 0; i < count; i++)
        {
            game.TapWrongLetter();
            // Gives each mistake a second to take effect before the next.
            game.Wait(1);
        }
    }
}
