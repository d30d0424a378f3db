/*
 * Plays the whole game through PlayedGame and does things at an awkward instant: quitting while it
 * loads, leaving while a hint is opening letters, pressing keys as a popup comes up. Afterwards it
 * checks that progress, selection and payments are what the player would expect. Games of one test
 * share the save folder, so a second PlayedGame on the same path goes on from what the first one
 * left there. Many tests begin with StartSecondLevel, and the hint tests use OpenEverywhere and
 * IsHidden to catch a hint halfway.
 */
using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Duels;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Exit;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Things done at just the wrong moment.</summary>
public sealed class BadMomentTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance for each test case, so the folder is shared by the games within
    /// one case and by no other case.
    /// </summary>
    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Fact]
    public void A_game_that_is_closed_while_it_loads_ends_quietly()
    {
        // Quits after 0 to 7 frames, so the end falls on a different step of the loading each
        // time, and before the first step in round zero. The rounds share the folder, so a later
        // one starts on whatever the earlier ones left.
        for (var frames = 0; frames < 8; frames++)
        {
            var game = new PlayedGame(m_folder.Path);
            for (var i = 0; i < frames; i++) game.Host.Step();
            game.Quit();
            game.Dispose();
            Assert.Empty(game.Errors);
        }
    }

    [Fact]
    public void A_defeat_that_was_made_good_costs_nothing_when_the_game_is_killed()
    {
        string board;
        using (var game = StartSecondLevel())
        {
            game.TapRightLetter();
            game.LoseLevel();
            // The pause comes between the defeat and the revive, while the level still counts as
            // lost. Whatever is saved at that point must give way to the state after the revive.
            game.Host.SetPaused(true);
            game.Host.SetPaused(false);
            game.Revive();
            game.TapRightLetter();
            game.Wait(0.5);
            // Read last, before the game is disposed without Quit, which is how these tests kill a
            // game.
            board = game.BoardText;
        }
        using (var game = new PlayedGame(m_folder.Path))
        {
            game.WaitForMenu();
            game.StartLevel();
            Assert.Equal(board, game.BoardText);
        }
    }

    [Fact]
    public void A_hint_that_is_asked_for_on_the_way_out_leaves_nothing_over_the_menu()
    {
        using var game = StartSecondLevel();
        game.TapHint();
        // The exit is asked for directly after the hint button, with no Wait between, so the level
        // ends while the hint is still waiting for its cell. The two seconds that follow give a
        // late hint the time to show up over the menu.
        game.Host.Run(() => game.Container.Resolve<ILevelExitProcessor>().ExitLevel());
        game.Wait(2);
        Assert.Equal("menu", game.ScreenName);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Escape_leads_from_a_level_that_was_just_won_to_its_result_and_not_to_the_menu_as_well()
    {
        using var game = StartSecondLevel();
        // Escape comes 0.5, 1 and 1.5 seconds after the board is solved, to meet different stages
        // of the way to the result. Each round ends by starting the level that the next round
        // solves.
        foreach (var delay in (double[])[0.5, 1, 1.5])
        {
            game.SolveBoard();
            game.Wait(delay);
            game.Press(Key.Escape);
            game.WaitForScreen("won");
            // Reaching "won" does not prove that the menu stayed away, since its panel could be
            // shown as well, so the presenter is asked too.
            Assert.False(game.Container.Resolve<PoolablePanelsPresenter>().IsPanelShown<EndlessMenuPanel>(), $"After {delay} s the menu came, too.");
            game.GoOn();
            game.StartLevel();
        }
        Assert.Empty(game.Errors);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_hint_has_opened_all_its_letters_for_who_leaves_or_changes_their_size_before_they_are_seen(bool leaves)
    {
        using var game = StartSecondLevel();
        // Returns while at least one cell of the letter is still closed, so what follows cuts into
        // the opening. Both branches end on a level, where IsHidden can read the field.
        var letter = OpenEverywhere(game);
        if (leaves)
        {
            game.Press(Key.Escape);
            game.WaitForMenu();
            game.StartLevel();
        }
        else
        {
            game.Container.Resolve<FieldSizeController>().SelectFieldSize("x2");
            game.Wait(2);
        }
        Assert.False(IsHidden(letter, game));
        Assert.Empty(game.Errors);
    }

    /// <param name="killedAfter">Seconds; null for who closes the game.</param>
    [Theory, InlineData(null), InlineData(0.0), InlineData(0.05), InlineData(0.2)]
    public void A_hint_has_opened_all_its_letters_for_who_closes_the_game_before_they_are_seen(double? killedAfter)
    {
        string letter;
        using (var game = StartSecondLevel())
        {
            letter = OpenEverywhere(game);
            // Null becomes a wait of 0 and then a proper Quit. With a number the game is only
            // disposed after that many seconds, and the assertion in the other branch makes sure
            // that the letters were still opening then.
            game.Wait(killedAfter ?? 0);
            if (killedAfter is null)
            {
                game.Quit();
            }
            else Assert.True(IsHidden(letter, game));
            Assert.Empty(game.Errors);
        }
        using (var game = new PlayedGame(m_folder.Path))
        {
            game.WaitForMenu();
            // Read in the menu, before the level is entered: the save has to hold the hint as
            // spent, not only its letters as open.
            Assert.Equal(0, game.Container.Resolve<HintStorageModel>().Data.HintCount);
            game.StartLevel();
            // Too short for the letters to open one after another again, so they have to come open
            // out of the save.
            game.Wait(0.1);
            Assert.False(IsHidden(letter, game));
        }
    }

    [Fact]
    public void A_board_that_changes_its_size_keeps_the_selected_cell()
    {
        using var game = StartSecondLevel();
        for (var i = 0; i < 3; i++) game.Press(Key.RightArrow);
        var selected = game.Field.PrimarySelectedCell!.Data.Index;
        game.Container.Resolve<FieldSizeController>().SelectFieldSize("x2");
        game.Wait(2);
        // The ?. turns a lost selection into a null that fails the comparison instead of an
        // exception.
        Assert.Equal(selected, game.Field.PrimarySelectedCell?.Data.Index);
    }

    [Fact]
    public void A_board_that_changes_its_size_ends_the_choice_of_a_cell_for_a_hint()
    {
        using var game = StartSecondLevel();
        var before = game.BoardText;
        game.TapHint();
        game.Wait(1);
        game.Container.Resolve<FieldSizeController>().SelectFieldSize("x2");
        // Enter would pick a cell if the choice were still on. It is pressed right after the
        // change of size and again two seconds later, so both the change itself and the time after
        // it are covered.
        game.Press(Key.Return);
        game.Wait(2);
        game.Press(Key.Return);
        game.Wait(1);
        Assert.Equal((before, "level"), (game.BoardText, game.ScreenName));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_arrives_while_a_hint_waits_for_its_cell_leaves_the_player_where_they_were()
    {
        using var game = StartSecondLevel();
        for (var i = 0; i < 3; i++) game.Press(Key.RightArrow);
        var selected = game.Field.PrimarySelectedCell!;
        var hints = PlayedGame.Find<HintController>()!;
        // The hint from TapHint is still waiting for its cell when another kind is activated, and
        // the cell selected before must come back as the very same object.
        foreach (var kind in (EHintType[])[EHintType.TripleHint, EHintType.SameCiphersHint, EHintType.Default])
        {
            game.TapHint();
            game.Wait(0.5);
            hints.ActivateHint(kind);
            Assert.Same(selected, game.Field.PrimarySelectedCell);
        }

        game.TapHint();
        // The last selectable cell gets its own right letter in the name of a firework, with
        // selectNextCell on. Even so nothing may be selected while the hint waits; only Escape,
        // which ends the choice, brings back the earlier cell.
        var cell = game.Field.GetCellControllers().FindLast(cell => cell.IsSelectable())!;
        game.Field.SelectCell(cell, withFireEvent: true, focusOnCell: true);
        game.Field.TryToSetValueToSelectedCell(cell.Data.SymbolData.ResultValue, LetterSource.Firework, selectNextCell: true);
        // No hand points at the way back.
        game.Wait(game.Container.Resolve<HintConfig>().DelayToStartHintFinger + 0.5);
        Assert.Equal((0, null), (hints.TutorialFingerWidget.m_canvasGroup.Alpha, game.Field.PrimarySelectedCell));
        game.Press(Key.Escape);
        Assert.Same(selected, game.Field.PrimarySelectedCell);
    }

    [Fact]
    public void A_warning_that_comes_while_the_player_writes_has_the_keys_until_it_is_answered()
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        game.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);
        game.Tap(game.WaitFor<SettingsHelpCategoryWidget>().Node);
        game.Tap(game.WaitFor<NewSupportPanel>().m_supportButton.Node);
        var field = game.WaitFor<SupportMessagesPanel>().m_field;
        game.Type("My ");

        game.Container.Resolve<SignalBus>().Fire(new SaveFailedSignal());
        game.WaitFor<ConfirmPopupPanel>();
        // A popup lets keys go by in its first moments, as Hurry checks further down, so Return
        // has to wait until the warning takes it.
        game.Wait(0.7);
        game.Press(Key.Return);
        game.WaitUntil(() => PlayedGame.Find<ConfirmPopupPanel>() is null, "for the end of the warning");
        game.Wait(0.1);
        game.Type("disk");

        // The text is whole only if Return went to the warning and the field then got the keys
        // back without losing what it held.
        Assert.Equal("My disk", field.Text);
    }

    [Fact]
    public void What_the_player_has_to_be_told_lies_above_all_that_is_open_and_is_answered_by_itself()
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        // The shop stays open under the warning, and the gift opens over the shop before the game
        // is asked to close. An answer may take away only the topmost panel, so shop and gift must
        // both be there at the end.
        var shop = Open<InAppHintShopPanel>();
        game.Container.Resolve<SignalBus>().Fire(new SaveFailedSignal());
        Answer<ConfirmPopupPanel>(static warning => warning.m_button);
        var gift = Open<RewardPanel>();
        game.Host.Close();
        Answer<DialoguePopupPanel>(static question => question.m_declineButton);
        Assert.False(shop.IsDestroyed || gift.IsDestroyed);

        T Open<T>() where T : AbstractUiPanel
        {
            game.Container.Resolve<UIManager>().ShowPanel<T>();
            game.Wait(1);
            return game.WaitFor<T>();
        }

        void Answer<T>(Func<T, Button> find) where T : AbstractUiPanel
        {
            var panel = game.WaitFor<T>();
            game.Wait(0.7);
            Assert.True(find(panel).IsWithinReach());
            game.Press(Key.Escape);
            game.Wait(1);
            Assert.True(panel.IsDestroyed);
        }
    }

    [Fact]
    public void No_level_begins_below_a_screen_that_was_just_asked_for()
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        // No Wait comes between this request and Return. Had a level begun underneath, Escape
        // would close only the collection and leave the level as the screen.
        game.Container.Resolve<UIManager>().ShowPanel<CollectionPanel>();
        game.Press(Key.Return);
        game.Wait(3);
        game.Press(Key.Escape);
        game.Wait(1);
        Assert.Equal("menu", game.ScreenName);
    }

    [Fact]
    public void What_comes_up_by_itself_is_not_answered_by_a_key_or_a_click_that_was_meant_for_something_else()
    {
        using var game = PlayedGame.AtLevel(50, m_folder.Path, features: ["skip_it_remote_data"]);
        var (panels, revives) = (game.Container.Resolve<UIManager>(), game.Container.Resolve<ReviveRemoteConfig>().ReviveRemoteData);
        var tickets = game.Container.Resolve<ISkipItsCounter>();
        game.StartLevel();
        revives.NewReviveEnabled = false;

        // The first is free.
        tickets.TrySpendSkipItsCount(1, ignoreFreeSkipIt: false);
        tickets.AddSkipItsCount(9);
        // With a hint left, Enter would choose a cell. Here it would pay.
        game.Container.Resolve<HintStorageModel>().Data.HintCount = 0;
        game.Press(Key.F2);
        // Read after F2 has asked for a hint and before the other keys. The count must be the same
        // after Hurry and the Return that follows it, so neither may spend a ticket.
        var had = tickets.SkipItsCountReactive.CurrentValue;
        Hurry<HintsRefillBySkipItPanel>();
        game.Press(Key.Return);
        game.WaitForScreen("level");
        Assert.Equal(had, tickets.SkipItsCountReactive.CurrentValue);

        game.Container.Resolve<SignalBus>().Fire(new SaveFailedSignal());
        Hurry<ConfirmPopupPanel>();
        game.Press(Key.Escape);
        game.Container.Resolve<IRateUsModule>().ShowRateUs();
        Hurry<RateUsRatingPanel>();
        game.Press(Key.Escape);
        panels.ShowPanel<DuelTowersOvertakenPanel>();
        Hurry<DuelTowersOvertakenPanel>();
        game.Press(Key.Escape);
        game.WaitForScreen("level");
        Lose();
        Hurry<OutOfMistakesPopupPanel>();
        game.Revive();
        // The switch decides which panel a defeat brings: OutOfMistakesPopupPanel while it is off,
        // RevivePopup once it is on.
        revives.NewReviveEnabled = true;
        Lose();
        Hurry<RevivePopup>();
        Assert.Empty(game.Errors);

        void Lose()
        {
            while (PlayedGame.Find<FieldCounterController>()!.CurrentCount > 0) game.TapWrongLetter();
        }

        void Hurry<T>() where T : AbstractUiPanel
        {
            var panel = game.WaitFor<T>();
            // Three rounds of three keys and a click in the middle of the width, at 15, 35 and 50
            // percent of the height, with only 0.15 seconds of waiting in all.
            foreach (var place in (float[])[0.15f, 0.35f, 0.5f])
            {
                foreach (var key in (Key[])[Key.Return, Key.Space, Key.Escape]) game.Press(key);
                game.Click(UiScreen.PixelSize * new Vector2(0.5f, place));
                game.Wait(0.05);
            }
            var isOpen = panel is { IsDestroyed: false, State: PanelState.Show or PanelState.Showing } && EventSystem.Current!.SelectedNode is null;
            Assert.True(isOpen, $"{typeof(T).Name} was answered unseen.");
            // Gives the panel the time it lacked until now, so that the caller's next key can
            // answer it on purpose.
            game.Wait(0.5);
        }
    }

    [Fact]
    public void The_question_about_a_lost_level_is_not_answered_by_the_keys_that_open_the_gift_over_it()
    {
        using var game = PlayedGame.AtLevel(50, m_folder.Path, features: ["session_booster_data"]);
        game.StartLevel();
        while (PlayedGame.Find<FieldCounterController>()!.CurrentCount > 0) game.TapWrongLetter();
        var gift = game.WaitFor<SessionBoosterActivationPanel>();
        // The count moves only once the gift is gone. The Return that closes it makes it 1, and
        // four more follow at short intervals; these are the ones that must not reach the question
        // below.
        for (var after = 0; after < 5; after += gift.IsDestroyed ? 1 : 0)
        {
            game.Press(Key.Return);
            game.Wait(0.05);
        }
        game.Wait(1);
        Assert.Equal("lost", game.ScreenName);
    }

    /// <summary>Has a hint open the most frequent letter, whose cells then open one after another.</summary>
    static string OpenEverywhere(PlayedGame game)
    {
        PlayedGame.Find<HintController>()!.ActivateHint(EHintType.SameCiphersHint);
        // Takes the letter with the most open places left, so that its cells need some time to
        // open and the caller can step in between. The field must have at least one cell that is
        // not completed, or there is no group to take.
        var cell = game.Field.GetCellControllers().Where(cell => !cell.IsCompleted()).GroupBy(cell => cell.Data.SymbolData.ResultValue).MaxBy(same => same.Count())!.First();
        var letter = cell.Data.SymbolData.ResultValue;
        game.TapHint();
        game.Tap(cell.Node);
        Assert.True(IsHidden(letter, game));
        return letter;
    }

    /// <summary>
    /// True as long as a single cell with the letter is not completed, so a half-opened letter
    /// still counts as hidden. A letter that is not on the board gives false.
    /// </summary>
    static bool IsHidden(string letter, PlayedGame game) => game.Field.GetCellControllers().Exists(cell => cell.Data.SymbolData.ResultValue == letter && !cell.IsCompleted());

    /// <summary>
    /// Solves the first level and stops on the second. The caller owns the game and disposes it.
    /// </summary>
    PlayedGame StartSecondLevel()
    {
        var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        game.StartLevel();
        game.SolveLevel();
        game.GoOn();
        game.StartLevel();
        return game;
    }
}
