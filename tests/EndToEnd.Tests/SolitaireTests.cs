/*
 * Plays levels whose letters are laid as cards from a hand and a deck, both in the timed event
 * with its book and in the campaign. Start makes a first game, brings the player to a chosen level
 * and restarts with the features under test; OpenBook and StartLevel then lead through the panels
 * to a board. The clock is set by hand, so a test can end an event or reach the next one. Restart
 * replaces the game but keeps folder and clock, which is how saved progress is tested. Dispose
 * checks the last game for errors, and Restart checks those before it.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Solitaire;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Levels with cards: the book of the shipped calendar, and those of the campaign.</summary>
public sealed class SolitaireTests : IDisposable
{
    /// <summary>
    /// With 34 levels solved the event invites the player, with 33 it does not. Level 62 is one of
    /// the campaign with a deck, while 61 and 63 have none, which the tests of lost and won levels
    /// rely on.
    /// </summary>
    const int Solved = 34, FirstWithCards = 62;

    static readonly string[] s_features = ["event_level_to_available", "event_schedule_data_list_solitaire", "solitaire_remote_data"];

    readonly TestFolder m_folder = new();
    readonly ManualClock m_clock = new();
    /// <summary>
    /// Read only by Restart, so a test has to set it before Start; a later change shows in the next
    /// game. The lessons below are passed to the first game as well.
    /// </summary>
    string[] m_features = s_features;
    string[]? m_lessons;
    PlayedGame m_game = null!;

    /// <summary>
    /// Looked up at each use, like the others below, because a restart or a new level puts other
    /// objects in their place. Outside a level with cards there is none.
    /// </summary>
    static SolitaireDeckController Deck => PlayedGame.Deck!;
    /// <summary>
    /// Null while the book is closed, whatever the type says; OpenBook depends on that.
    /// </summary>
    static SolitaireEventPanel Book => PlayedGame.Find<SolitaireEventPanel>()!;
    static string Cards => PlayedGame.CardsText;
    static int Streak => PlayedGame.Find<SolitaireStreakController>()!.Model.StreakCounter;
    static Node UndoButton => PlayedGame.Find<SolitaireDeckUndoHintView>()!.Node;
    static Node CardHintButton => PlayedGame.Find<SolitaireSelectCardFromHandHintView>()!.Node;

    SolitaireEventStorageModel Storage => Get<SolitaireEventStorageModel>();
    (int Card, int Undo) Hints => (Storage.GetHintsCount(SolitaireHintType.PickFromHand), Storage.GetHintsCount(SolitaireHintType.DeckUndo));
    List<string> Pictures => Get<CollectionController>().GetUnlockedCollectionPicturesIdsByEventType("Cards");
    bool IsRunning => Get<EventsModuleDataProvider>().IsEventStartedByName("Cards");

    public void Dispose()
    {
        // Taken before the game is gone and checked last, so that the folder is removed even when
        // the check fails.
        var errors = m_game.Errors;
        m_game.Dispose();
        m_folder.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void The_shipped_game_leads_by_taps_from_the_menu_to_a_picture_keeps_it_and_comes_round_again()
    {
        m_features = PlayedGame.AllFeatures;
        Start();
        for (var level = 1; level <= 6; level++)
        {
            StartLevel();
            // One gift comes with the second level, another for the first three.
            Assert.Equal(level < 2 ? (0, 0) : level < 4 ? (3, 3) : (5, 5), Hints);
            m_game.SolveLevel();
            PressUntil(Key.Return, () => PlayedGame.Find<SolitaireEventPanel>() is not null);
            m_game.Wait(3);
            // Halfway to the picture, so that the levels and gifts counted so far must come back
            // from the folder.
            if (level == 3) Restart();
        }
        // Six levels make the first picture. The next check shows that they did not count as
        // levels of the campaign, whose number is still one above those solved.
        Assert.Equal(["Cards_1"], Pictures);
        Assert.Equal(Solved + 1, Get<EndlessStorageModel>().CurrentLevelNumber);

        // From 7 March this leads beyond the end of the event. Its hints go with it, while the
        // picture stays, as the last line of the test shows.
        m_clock.Advance(TimeSpan.FromDays(8));
        m_game.WaitFor<SolitaireFinishEventPanel>();
        m_game.Wait(1);
        m_game.WaitForMenu();
        Assert.Equal((false, (0, 0)), (IsRunning, Hints));

        m_clock.UtcNow = new(2026, 5, 7, 12, 0, 0, TimeSpan.Zero);
        Restart();
        StartLevel();
        // A new book in May starts at its first level, but the player is no longer treated as one
        // who sees the event for the first time.
        Assert.Equal(("Cards_2026_05", 1, false), (Storage.Books.Current.EventId, Storage.Books.Current.CurrentLevelNumber, Storage.Data.IsFirstEvent));
        Assert.Equal(["Cards_1"], Pictures);
    }

    [Fact]
    public void Every_level_of_the_book_is_won_with_the_keys_alone_and_without_drawing()
    {
        m_lessons = [SolitaireConstants.LessonId];
        Start();
        m_game.UsesKeys = true;
        OpenBook();
        for (var level = 0; level < 30; level++)
        {
            // Enter turns to the next chapter, opens the gift, and reads on.
            PressUntil(Key.Return, () => m_game.ScreenName == "level" && PlayedGame.Find<BaseSolitaireGiftPanel>() is null || m_game.IsInLesson);
            if (level == 0) m_game.FollowLessons();
            AssertCardForEachCell();
            // Lays at most as many cards as there were hidden letters, so a level that cannot be
            // finished ends in the message below instead of an endless loop.
            for (var card = 0; card < Hidden() && !m_game.Field.IsFieldCompleted(); card++) m_game.LayCard();
            Assert.True(m_game.Field.IsFieldCompleted(), $"{m_game.BoardText} is left with {Cards}.");
            // No card may be left over. The streak rises with the first card after each full five:
            // 5 letters give (5 - 1) / 5 = 0, 6 give 1 and 11 give 2. A single draw would have
            // broken it.
            Assert.Equal((Deck.StackController.GetCardsCount(), (Hidden() - 1) / 5), (0, Streak));
            PressUntil(Key.Return, () => PlayedGame.Find<SolitaireEventPanel>() is not null);
        }
        m_game.Wait(4);

        // Thirty levels at six to a picture.
        Assert.Equal(5, Pictures.Count);
        Assert.True(Get<EventsStorageModel>().IsEventCompleted("Cards_2026_03"));

        int Hidden() => m_game.Field.LevelData!.GetEncryptedSymbolsCount();
    }

    /// <summary>
    /// Fast typing overtakes the cards that are still moving; slow typing lets each one arrive.
    /// </summary>
    [Theory, InlineData(15), InlineData(1)]
    public void Who_knows_a_saying_types_it_as_it_is_written_and_its_cards_follow(int lettersPerSecond)
    {
        Start();
        OpenBook();
        for (var level = 0; level < 30; level++)
        {
            PressUntil(Key.Return, () => m_game.ScreenName == "level" && PlayedGame.Find<BaseSolitaireGiftPanel>() is null);
            var text = m_game.Field.LevelData!.GetCurrentLevelVariant()!.CurrentTextOriginal;
            m_game.Host.Type(text, lettersPerSecond);
            // The text stands on both sides only so that a failure names the saying. What is
            // checked is that no mistake was counted and the board is full.
            Assert.Equal((text, 0, true), (text, PlayedGame.Find<FieldCounterController>()!.UsedCount, m_game.Field.IsFieldCompleted()));
            PressUntil(Key.Return, () => PlayedGame.Find<SolitaireEventPanel>() is not null);
        }
    }

    [Fact]
    public void The_sayings_of_the_campaign_that_have_cards_are_typed_as_they_are_written_too()
    {
        // Leaves the features of the event out, so that the decks met here are those of the
        // campaign.
        m_features = ["word_curtain_remote_data"];
        Start();
        // Numbered before they are filtered, so the number is the place in the whole campaign
        // counted from 0, which is also how many levels must be solved to stand there.
        var sayings = Sayings.In("campaign").Index().Where(static line => line.Item.Contains("<cards>", StringComparison.Ordinal)).ToList();
        Assert.NotEmpty(sayings);
        foreach (var (solved, saying) in sayings)
        {
            StandAfter(solved);
            m_game.WaitForMenu();
            // Curtains are explained first.
            PressUntil(Key.Return, () => m_game.ScreenName == "level");
            Assert.NotNull(PlayedGame.Deck);
            // Skips the speaker, the colon and the space: in "Anon: To be" the colon is at 4, so
            // the text begins at 6. The tags go afterwards, as nobody types them.
            var text = LevelVariant.RemoveTags(saying[(saying.IndexOf(':', StringComparison.Ordinal) + 2)..]);
            // Alternates between fast and slow from level to level, so one pass tries both.
            m_game.Host.Type(text, lettersPerSecond: solved % 2 == 0 ? 15 : 1);
            m_game.WaitForScreen("won");
            Assert.Equal((text, 0), (text, PlayedGame.Find<FieldCounterController>()!.UsedCount));
        }
    }

    [Fact]
    public void A_draw_covers_the_hand_and_breaks_the_streak_and_both_come_back_by_undo_also_after_a_restart()
    {
        StartWithHints();
        // Uses up the first hand of five. The sixth card, from the next hand, is the one that
        // begins the streak.
        for (var card = 0; card < 5; card++) m_game.LayCard();
        m_game.LayCard();
        var before = Cards;
        Assert.Equal(1, Streak);

        m_game.Tap(UndoButton);
        // With no draw to take back, undo changes nothing and is not paid for.
        Assert.Equal((before, (2, 2)), (Cards, Hints));
        m_game.Draw();
        var drawn = Cards;
        m_game.Draw();
        // Four cards were left after the sixth, and two draws add five each: 4 + 5 + 5 = 14.
        Assert.Equal((14, 0), (Deck.HandController.Model.GetCardsCount(), Streak));

        var left = Cards;
        Restart();
        StartLevel();
        Assert.Equal(left, Cards);
        m_game.Tap(UndoButton);
        m_game.WaitForHand();
        // The first undo only returns to the state after the first draw, which had already broken
        // the streak.
        Assert.Equal((drawn, 0), (Cards, Streak));
        m_game.Press(Key.Z, KeyModifiers.Ctrl);
        m_game.WaitForHand();
        // The second undo, by key this time, takes back the draw that broke it, so the streak is 1
        // again. Two undos have used up both hints.
        Assert.Equal((before, 1, (2, 0)), (Cards, Streak, Hints));
    }

    [Fact]
    public void An_empty_deck_deals_all_cards_again_in_their_order()
    {
        StartWithHints();
        var first = Cards;
        // The count is read once, and each draw takes up to five, so the deck is just empty when
        // the loop ends: 12 cards need three draws. The draw after it is the one that deals anew.
        for (var cards = Deck.StackController.GetCardsCount(); cards > 0; cards -= 5) m_game.Draw();

        m_game.Draw();

        Assert.Equal(first, Cards);
        m_game.SolveLevel();
    }

    [Fact]
    public void A_wrong_card_stays_and_costs_a_mistake_and_a_lost_level_begins_with_its_whole_deck()
    {
        StartWithHints();
        var first = Cards;
        m_game.LayCard();
        var before = Cards;
        m_game.LayWrongCard();
        // The wrong card goes back to its place, so the cards read as before.
        Assert.Equal((before, 1), (Cards, PlayedGame.Find<FieldCounterController>()!.UsedCount));

        m_game.LoseLevel();
        m_game.StartAgain();

        // The new attempt has the first deal again, without the card that was laid, and is counted
        // as the second.
        Assert.Equal((first, 2), (Cards, Storage.Books.Current.AttemptsCount));
    }

    [Fact]
    public void A_wrong_letter_that_was_typed_is_no_cards_fault()
    {
        StartWithHints();
        m_game.LayCard();
        m_game.Draw();
        m_game.Press(Key.Q);
        m_game.WaitUntil(() => PlayedGame.Find<FieldCounterController>()!.UsedCount == 1, "for the mistake");
        m_game.Wait(0.1);
        // Read soon after the mistake, while a card blamed for it would still show another outline
        // than the usual one.
        Assert.All(Deck.HandController.Model.TopCards, card => Assert.Equal(Kit.PaperEdge, card.View.m_outlineSource.Color));
    }

    [Fact]
    public void The_next_stage_has_its_own_deck_however_fast_the_last_letters_came()
    {
        Start();
        OpenBook();
        // Gives the level a second stage in memory. This has to come before StartLevel, which
        // builds the board and the deck from this data.
        Get<SolitaireRemoteEventLevelsLoader>().GetLevelData()!.GetCurrentLevelVariant()!.SublevelList = [new() { SublevelText = new()
        {
            LevelTextOriginal = ["The dog ran", "A big cat"], LevelTextEncrypted = ["<cards set=thedogran></cards>### ### ###", "<cards set=abigcat></cards># ### ###"],
        } }];
        StartLevel();
        m_game.WaitForHand();
        // No waiting between the keys, so cards of the first stage may still be on their way when
        // its last letter is in.
        foreach (var letter in "THEDOGRAN") m_game.Press(Enum.Parse<Key>($"{letter}"));
        m_game.WaitUntil(() => m_game.BoardText == "_______", "for the next stage");
        m_game.WaitForHand();
        // Five cards in the hand and two behind the stroke on the deck: exactly the seven letters
        // of the new stage, none from the old one.
        Assert.Equal("a b i g c/at", Cards);
    }

    [Fact]
    public void Each_hint_sends_one_card_to_its_cell_and_costs_nothing_when_it_is_left()
    {
        StartWithHints();
        var before = Cards;
        // The two ways to give a hint up: Escape, or the button once more.
        foreach (var leave in (Action[])[() => m_game.Press(Key.Escape), () => m_game.Tap(CardHintButton)])
        {
            m_game.Tap(CardHintButton);
            // Many click twice.
            m_game.Click(PlayedGame.MiddleOf(CardHintButton));
            m_game.Wait(0.5);
            // While the hint waits for a card to be chosen, the hand cannot be played from in the
            // usual way.
            Assert.False(Deck.HandController.IsInteractable);
            leave();
            m_game.Wait(0.5);
            Assert.True(Deck.HandController.IsInteractable);
        }
        m_game.WaitForHand();
        // Both hints were left without a choice, so no card and no hint is missing.
        Assert.Equal((before, (2, 2)), (Cards, Hints));

        m_game.Press(Key.H, KeyModifiers.Ctrl);
        m_game.Wait(0.5);
        // Chooses the second card of the hand, which flies to a cell of its letter.
        m_game.Press(Key.Digit2);
        m_game.WaitForHand();
        // One of the five cards is gone, one letter is open, and only the hint for picking has
        // gone down, from 2 to 1.
        Assert.Equal((4, 1, (1, 2)), (Deck.HandController.Model.GetCardsCount(), m_game.Field.GetOpenCharactersCount(), Hints));
        AssertCardForEachCell();

        var usual = Get<HintStorageModel>().Data.HintCount;
        m_game.Press(Key.F2);
        m_game.Wait(1);
        // The last open cell, so that the usual hint is tried far from where the player stands. It
        // is brought into focus before it is tapped.
        var last = m_game.Field.GetCellControllers().FindLast(cell => cell.IsSelectable())!;
        m_game.Field.FocusOnCell(last);
        m_game.Tap(last.Node);
        m_game.WaitUntil(() => m_game.Field.GetOpenCharactersCount() == 2, "for the hint");
        // The hand still has four cards although another letter is open, and the usual hints pay
        // for it. The check below makes sure that its card has left the deck all the same.
        Assert.Equal((4, usual - 1), (Deck.HandController.Model.GetCardsCount(), Get<HintStorageModel>().Data.HintCount));
        AssertCardForEachCell();
    }

    [Fact]
    public void A_hint_that_is_asked_for_during_a_deal_comes_when_the_cards_lie()
    {
        StartWithHints();
        PressDuringDeal(Key.H);
        m_game.WaitUntil(() => !Deck.HandController.IsInteractable, "for the hint");
        // The hand is closed because of the hint and not because of the deal, which must be over
        // by now.
        Assert.False(Deck.IsBusy);
        m_game.Wait(0.5);
        m_game.Press(Key.Escape);
        m_game.WaitForHand();

        var before = Cards;
        PressDuringDeal(Key.Z);
        m_game.Wait(3);
        // The undo waited for the deal and then took that deal back. It was asked for twice but
        // carried out and paid once.
        Assert.Equal((before, (2, 1)), (Cards, Hints));

        void PressDuringDeal(Key key)
        {
            m_game.Press(Key.Digit0);
            m_game.WaitUntil(() => Deck.IsBusy, "for a deal");
            // Many do it twice.
            for (var press = 0; press < 2; press++) m_game.Press(key, KeyModifiers.Ctrl);
            // Proves that both presses fell into the deal; otherwise the test would pass without
            // trying what it is about.
            Assert.True(Deck.IsBusy);
        }
    }

    [Fact]
    public void A_hint_whose_card_is_on_its_way_when_the_game_is_closed_costs_nothing()
    {
        StartWithHints();
        m_game.Press(Key.H, KeyModifiers.Ctrl);
        m_game.Wait(0.5);
        m_game.Press(Key.Keypad2);
        // Long enough for the card to leave the hand, too short for it to arrive.
        m_game.Wait(0.1);
        Restart();
        Assert.Equal((2, 2), Hints);
    }

    [Fact]
    public void The_rules_of_the_table_come_before_the_very_first_level_and_only_there()
    {
        Start();
        OpenBook();
        m_game.Tap(Book.m_levelModeWidget.m_startButtonWidget.Node);
        m_game.WaitFor<SolitaireInfoPanel>();
        // Whoever is quicker than they are loses nothing.
        var cell = m_game.Field.PrimarySelectedCell!;
        // Typed while the rules still cover the board. The cell is remembered, since the selection
        // moves on after a right letter.
        m_game.PressRightLetter();
        PressUntil(Key.Return, () => m_game.ScreenName == "level");
        m_game.Wait(0.5);
        Assert.True(cell.IsCompleted());
        m_game.Press(Key.Escape);
        m_game.WaitFor<SolitaireEventPanel>();
        m_game.Tap(Book.m_levelModeWidget.m_startButtonWidget.Node);
        // No key is pressed here, so rules that came a second time would keep this wait from
        // ending.
        m_game.WaitForScreen("level");
    }

    [Fact]
    public void Who_types_during_a_deal_and_leaves_at_once_finds_no_card_too_many()
    {
        StartWithHints();
        // Takes a letter that is needed in several open cells, so that more than one card may bear
        // it and a wrong count would show in the check at the end.
        var wanted = m_game.Field.GetCellControllers().FindAll(cell => cell.IsSelectable()).GroupBy(cell => cell.Data.SymbolData.ResultValue).First(cells => cells.Count() > 1);
        wanted.First().OnCellClick();
        m_game.Press(Key.Digit0);
        // The hand counts ten as soon as the second five are assigned, while they may still be
        // moving. The letter and Escape follow at once to hit that moment.
        m_game.WaitUntil(() => Deck.HandController.Model.GetCardsCount() == 10, "for a deal");
        m_game.Press(Enum.Parse<Key>(wanted.Key, ignoreCase: true));
        m_game.Press(Key.Escape);
        m_game.WaitFor<SolitaireEventPanel>();
        StartLevel();
        Assert.Equal(1, m_game.Field.GetOpenCharactersCount());
        AssertCardForEachCell();
    }

    [Fact]
    public void The_first_invitation_names_the_gift()
    {
        Start();
        m_game.WaitFor<SolitaireStartNotificationPanel>();
        m_game.Wait(1);
        var note = PlayedGame.Find<SolitaireStartNotificationPanelAnimation>()!;
        Assert.Equal((true, "A gift in level 2"), (note.m_giftMovementRoot.ActiveSelf, PlayedGame.Read(note.m_giftLevelSource)));
    }

    [Fact]
    public void A_card_that_is_taken_while_it_is_dealt_or_put_back_holds_nothing_up()
    {
        StartWithHints();
        Deck.FillHandByCardsFromDeck(SolitaireFillHandReason.DeckClick);
        // Takes a card away by direct call right after the deal has begun. WaitForHand must then
        // not wait for a card that no longer arrives.
        Deck.HandController.TryRemoveSelectedCardFromHand(Deck.HandController.Model.TopCards.First().Symbol);
        m_game.WaitForHand();

        Deck.UndoDeckDeal();
        // The same on the way back: the card is removed from the deck while the undo is still
        // putting cards there.
        Deck.StackController.RemoveCardFromStack(Deck.StackController.Model.CardsStack.Last().Symbol);
        m_game.WaitForHand();
        Assert.False(Deck.IsBusy);
        m_game.Draw();
        // Neither removal may leave a card that counts as on top but cannot be seen.
        Assert.All(Deck.HandController.Model.TopCards, card => Assert.True(card.View.Node.ActiveInHierarchy));
    }

    [Fact]
    public void A_saved_deck_that_does_not_fit_its_board_is_mended()
    {
        StartWithHints();
        m_game.LayCard();
        m_game.Press(Key.Escape);
        m_game.WaitFor<SolitaireEventPanel>();
        var level = Get<SolitaireRemoteEventLevelsLoader>().GetLevelData()!;
        var saved = Get<SaveLevelsController>().GetSaveLevelData(level.GetLevelId())!.SolitaireDeckStorage;
        // Changed between leaving and coming back, as the level reads its saved deck when it
        // starts. Three cards are missing and a "z" is added, so there are both too few and a
        // wrong one.
        saved.CardsStack!.RemoveRange(0, 3);
        saved.CardsInHand![0].Add(new() { Symbol = "z" });

        StartLevel();

        AssertCardForEachCell();
    }

    [Fact]
    public void Who_closes_the_game_after_the_last_card_has_won_the_level()
    {
        StartWithHints();
        var won = Get<SolitaireEventController>().GetCurrentCompletedLevelsCount();
        // Fills the board without going on to the screen of the win, so the game is closed before
        // the win has been shown.
        m_game.SolveBoard();
        Restart();
        Assert.Equal(won + 1, Get<SolitaireEventController>().GetCurrentCompletedLevelsCount());
        StartLevel();
        // The next level must be playable as well, not just counted.
        m_game.SolveLevel();
    }

    [Fact]
    public void A_level_is_played_to_its_end_when_the_event_ends_meanwhile()
    {
        StartWithHints();
        // Time is up in the middle of the level. The end of the event is only told after the win
        // has been left.
        m_clock.Advance(TimeSpan.FromDays(8));
        m_game.SolveLevel();
        m_game.Press(Key.Return);
        m_game.WaitFor<SolitaireFinishEventPanel>();
        PressUntil(Key.Escape, () => m_game.ScreenName == "menu");

        Assert.False(IsRunning);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_remote_settings_end_the_event_quietly_with_or_without_its_pictures(bool clearsPictures)
    {
        Start();
        OpenBook();
        // Stored by hand so that the case without clearing has a picture to lose.
        Get<CollectionController>().SaveCollectionPicture(new() { PictureId = "Cards_1" });
        // Takes effect when the player is back on the menu. The two cases differ only in whether
        // pictures are cleared.
        Get<SolitaireConfig>().RemoteData.ForcedFinishEventsList = [new() { EventName = "Cards", QuietFinish = true, ClearCache = true, ClearPictures = clearsPictures }];

        PressUntil(Key.Escape, () => m_game.ScreenName == "menu");
        m_game.Wait(3);

        Assert.Equal(("menu", false, !clearsPictures), (m_game.ScreenName, IsRunning, Get<CollectionController>().HasPicture("Cards_1")));
        // Asks for the image itself and not just the entry in the collection: the cache is cleared
        // in both cases, but a picture that is kept needs its image.
        Assert.Equal(!clearsPictures, Get<IEventPictureLoaderCore>().IsPictureLoaded("Cards", "cards-1"));
    }

    [Fact]
    public void A_picture_that_was_won_outlasts_the_end_that_the_remote_settings_bring_and_the_next_run_has_its_gifts_again()
    {
        StartWithHints();
        // Set by hand, to see that the next event puts it back to false and does not withhold its
        // gift.
        Storage.Data.IsLevelStartRewardClaimed = true;
        Storage.Save();
        // Six points are what the first picture costs; they are given without playing the levels.
        Get<IEventModule>().GetEventByName("Cards")!.AddCounterCurrency(6);
        Get<SolitaireConfig>().RemoteData.ForcedFinishEventsList = [new() { EventName = "Cards", QuietFinish = true }];
        Get<EventFinishProcessor>().TryFinishEvent();
        Assert.Equal((false, true), (IsRunning, Get<CollectionController>().HasPicture("Cards_1")));

        m_clock.UtcNow = new(2026, 5, 7, 12, 0, 0, TimeSpan.Zero);
        Restart();
        OpenBook();
        Assert.Equal((false, (0, 0)), (Storage.Data.IsLevelStartRewardClaimed, Hints));
    }

    [Fact]
    public void The_gift_for_the_first_levels_comes_after_a_win_and_only_once()
    {
        StartWithHints();
        var custom = Get<SolitaireSettingsProvider>().GetSolitaireCustomData();
        // Moves the gift forward to the first win, so that one solved board is enough.
        custom.LevelNumberForGiftAtTutorialComplete = 1;
        custom.CompleteTutorialReward = [new() { RewardType = RewardType.SolitaireHint, RewardId = "1", Value = 4 }];
        m_game.SolveBoard();
        m_game.WaitFor<SolitaireTutorialCompleteRewardPanel>();
        m_game.Press(Key.Return);

        PressUntil(Key.Return, () => PlayedGame.Find<SolitaireEventPanel>() is not null);
        m_game.Wait(2);

        Assert.Null(PlayedGame.Find<BaseSolitaireGiftPanel>());
        // The gift adds its four to the undo hints, 2 + 4 = 6, and leaves those for picking a card
        // alone.
        Assert.Equal((2, 6), Hints);
    }

    [Fact]
    public void A_gift_that_nobody_has_opened_goes_with_its_book_when_the_time_is_up()
    {
        StartWithHints();
        // No win is needed for the gift now, so leaving the level is enough to bring it up.
        Get<SolitaireSettingsProvider>().GetSolitaireCustomData().LevelNumberForGiftAtTutorialComplete = 0;
        m_game.Press(Key.Escape);
        m_game.WaitFor<SolitaireTutorialCompleteRewardPanel>();
        m_clock.Advance(TimeSpan.FromDays(8));
        m_game.WaitFor<SolitaireFinishEventPanel>();
        m_game.Wait(1);
        // The unopened gift must not stay above the notice that the event is over.
        Assert.Null(PlayedGame.Find<BaseSolitaireGiftPanel>());
    }

    [Fact]
    public void A_letter_typed_while_the_gift_comes_counts_after_it_and_no_key_of_that_moment_opens_it()
    {
        StartWithHints();
        m_game.Press(Key.Escape);
        m_game.WaitFor<SolitaireEventPanel>();
        // Moves the gift at the start to the first level, which is the one to be opened again
        // here.
        Get<SolitaireSettingsProvider>().GetSolitaireCustomData().LevelNumberForGiftAtStart = 1;
        m_game.Tap(Book.m_levelModeWidget.m_startButtonWidget.Node);
        m_game.WaitFor<SolitaireStartLevelRewardPanel>();
        var cell = m_game.Field.PrimarySelectedCell!;
        m_game.PressRightLetter();
        m_game.Press(Key.Return);
        m_game.Wait(1);
        // Enter came while the gift was still appearing and must not have opened it, so nothing
        // has been added yet.
        Assert.Equal((2, 2), Hints);

        PressUntil(Key.Return, () => PlayedGame.Find<SolitaireStartLevelRewardPanel>() is null);
        m_game.Wait(0.5);
        // The letter typed behind the gift is on the board, and opening the gift added three of
        // each hint.
        Assert.Equal((true, (5, 5)), (cell.IsCompleted(), Hints));
    }

    [Fact]
    public void A_book_can_be_left_to_play_itself()
    {
        StartWithHints();
        // A container below the game's own, so that the extra binding is seen by the test run and
        // not by the game.
        var levels = new Container(m_game.Container);
        levels.Bind<AutoTestFactory>();
        var run = new LevelModeTestBehaviourFactory(levels).CreateTestBehaviour(ELevelMode.SolitaireEvent)!;

        run.StartTest();
        // Standing at level 3 means that two were won. The limit is long because the levels are
        // played at the pace of the automatic player.
        m_game.WaitUntil(() => Storage.Books.Current.CurrentLevelNumber == 3, "for two wins", seconds: 150);
        run.DeInitialize();

        // Two of each at the start, and three more from the gift that comes with the second level.
        Assert.Equal((5, 5), Hints);
    }

    [Fact]
    public void Nobody_is_invited_before_the_level_that_the_settings_name()
    {
        // One level short of the invitation, with the event's features switched on all the same.
        Start(Solved - 1);
        m_game.Wait(5);

        Assert.Equal(("menu", false), (m_game.ScreenName, IsRunning));
    }

    [Fact]
    public void A_level_of_the_campaign_with_a_deck_is_announced_taught_and_counted_and_has_hints_of_its_own()
    {
        (m_features, m_lessons) = ([], [SolitaireConstants.LessonId]);
        Start(FirstWithCards - 1);
        m_game.WaitForMenu();
        m_game.WaitFor<SolitaireEndlessStartLevelModeView>();
        // The announcement of the deck takes the place of other popups while it is on the menu.
        Assert.False(Get<IPopupAllowance>().HasRoom);
        // Gives the event seven undo hints, so that the count of 0 below shows that the campaign
        // keeps its own.
        Storage.SaveHintsModel(new(SolitaireHintType.DeckUndo, 7));

        m_game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        m_game.FollowLessons();
        Assert.Equal((1, 0), (m_game.Field.GetOpenCharactersCount(), PlayedGame.Find<SolitaireEndlessDeckUndoHintController>()!.Model.HintsCount));
        // After the lesson a pointing hand is to come by itself if the player does nothing, which
        // is why this waits longer.
        m_game.WaitUntil(() => Deck.StackTutorialPresenter.m_handWidget.Target is not null, "for the hand to point at the deck", seconds: 9);
        m_game.SolveLevel();
        m_game.GoOn();
        m_game.StartLevel();

        // The level counts for the campaign, and the one after it has no deck; the controller must
        // be gone and not merely hidden.
        Assert.Equal((FirstWithCards + 1, null), (Get<EndlessStorageModel>().CurrentLevelNumber, PlayedGame.Find<SolitaireDeckController>()));
    }

    [Fact]
    public void Tokens_lie_on_the_boards_of_the_campaign_that_have_a_deck_too()
    {
        m_features = PlayedGame.AllFeatures;
        Start(FirstWithCards - 1);
        // Start sets the clock to March, so the date can only be moved after it, and a restart
        // lets the game meet the new one.
        m_clock.UtcNow = new(2026, 4, 2, 12, 0, 0, TimeSpan.Zero);
        Restart();
        m_game.WaitForMenu();
        m_game.StartLevel();
        Assert.NotNull(PlayedGame.Deck);
        Assert.Contains(m_game.Field.GetCellControllers(), cell => cell.EventCurrency is not null);
    }

    /// <summary>The level after the lost one is played in the other way.</summary>
    [Theory]
    [InlineData(FirstWithCards - 1)]
    [InlineData(FirstWithCards)]
    public void A_lost_level_that_is_put_off_makes_room_for_the_next_on_a_screen_of_its_own(int lost)
    {
        m_features = [];
        // One less, since the level played is the one after those solved. With 61 the lost level
        // has no cards and the next has them; with 62 it is the other way round.
        Start(lost - 1);
        m_game.WaitForMenu();
        // Switched on for this game only, from a level below both that are tried. It has to be set
        // before the level is lost.
        var rules = Get<ChangeLevelOnDefeatRemoteConfig>().ChangeLevelOnDefeatData;
        (rules.IsEnabled, rules.LevelToAvailable) = (true, 50);
        m_game.StartLevel();
        var isWithCards = PlayedGame.Deck is not null;
        m_game.LoseLevel();
        // Starting again leads to the next level and not to the lost one, so the screen has to
        // change its kind.
        m_game.StartAgain();
        Assert.Equal(!isWithCards, PlayedGame.Deck is not null);
        m_game.SolveLevel();
        m_game.GoOn();
        var campaign = Get<EndlessStorageModel>().Data;
        // Losing 61 and winning 62 gives 61, 62 and 60: one level is won, the pointer is past
        // both, and the lost one waits in the list under its index.
        Assert.Equal((lost, lost + 1, lost - 1), (campaign.CurrentLevelIndex.Value, campaign.CurrentLevelPointer.Value, Assert.Single(campaign.FailedLevelIndexesList)));
    }

    /// <summary>
    /// Asks the current game at each call. Objects taken before a restart belong to the old game
    /// and should not be kept across it.
    /// </summary>
    T Get<T>() where T : class => m_game.Container.Resolve<T>();

    /// <summary>
    /// Compares the letters of the open cells with those of all cards in hand and deck, both
    /// sorted, so order does not matter. A card too many, one missing or one of another letter all
    /// fail; spaces and strokes between the cards are ignored.
    /// </summary>
    void AssertCardForEachCell() => Assert.Equal(
        string.Concat(m_game.Field.GetCellControllers().Where(cell => !cell.IsCompleted()).Select(cell => cell.Data.SymbolData.ResultValue[0]).Order()),
        string.Concat(Cards.Where(char.IsLetter).Order()));

    /// <summary>
    /// The first game runs without the features of the test, so that nothing of an event begins
    /// before the player's progress is set. StandAfter then restarts with them, so the folder has
    /// seen two games when a test begins.
    /// </summary>
    void Start(int solved = Solved)
    {
        m_clock.UtcNow = new(2026, 3, 7, 12, 0, 0, TimeSpan.Zero);
        (m_game = new(m_folder.Path, clock: m_clock, lessons: m_lessons)).WaitForMenu();
        m_game.BecomeSeasoned();
        StandAfter(solved);
    }

    void StandAfter(int solved)
    {
        var campaign = Get<EndlessStorageModel>();
        // Index and pointer are moved together, because they part only when a lost level has been
        // put off. They are saved before the restart, since the next game reads them from the
        // folder.
        campaign.Data.CurrentLevelIndex.Value = campaign.Data.CurrentLevelPointer.Value = solved;
        campaign.Save();
        Restart();
    }

    /// <summary>In the first level of the book, with two of each of its hints.</summary>
    void StartWithHints()
    {
        Start();
        // Stored before the level is opened, so that its hint buttons start with them.
        foreach (var type in Enum.GetValues<SolitaireHintType>()) Storage.SaveHintsModel(new(type, 2));
        StartLevel();
    }

    void Restart()
    {
        m_game.Quit();
        // Checked at each restart, because Dispose only sees the errors of the game that is
        // current at the end.
        Assert.Empty(m_game.Errors);
        m_game.Dispose();
        m_game = new(m_folder.Path, clock: m_clock, features: m_features, lessons: m_lessons);
        // Waits for the menu's panel only. Other panels may already lie above it, and some tests
        // want to meet them.
        m_game.WaitFor<EndlessMenuPanel>();
    }

    /// <summary>Unless it comes by itself; and reads what is said over it.</summary>
    void OpenBook()
    {
        // Gives the book up to twenty tries of three seconds. Whatever else is open is closed with
        // Escape, and on the menu the event's button is pressed if it is there.
        for (var attempt = 0; attempt < 20 && Book is null; attempt++)
        {
            m_game.Wait(3);
            if (Book is not null) break;
            if (m_game.ScreenName != "menu") m_game.Press(Key.Escape);
            else PlayedGame.Find<SolitaireEventEnterButtonWidget>()?.m_targetButton.Click();
        }
        m_game.Wait(1);
        // Reads the introduction away if there is one; otherwise no key is pressed at all.
        PressUntil(Key.Return, () => PlayedGame.Find<SolitaireEventTutorialPanel>() is null);
    }

    void StartLevel()
    {
        OpenBook();
        m_game.Tap(Book.m_levelModeWidget.m_startButtonWidget.Node);
        m_game.WaitFor<SolitaireGameplayPanel>();
        m_game.Wait(2);
        // Enter reads away the rules or a gift above the level. With all features this is left out
        // and the level has to come by itself. The arrays are compared by reference, so equal
        // contents alone would not count.
        if (m_features != PlayedGame.AllFeatures) PressUntil(Key.Return, () => m_game.ScreenName == "level");
        m_game.WaitForScreen("level");
    }

    /// <summary>
    /// Presses only while the condition is unmet, and looks again after each of up to sixty frames
    /// before the next press, so that it stops as soon as the goal is reached. After thirty presses
    /// it fails with the name of the key. The condition runs very often and should only look, not
    /// act.
    /// </summary>
    void PressUntil(Key key, Func<bool> condition)
    {
        for (var presses = 0; !condition(); presses++)
        {
            Assert.True(presses < 30, $"{key} leads nowhere.");
            m_game.Press(key);
            for (var frame = 0; frame < 60 && !condition(); frame++) m_game.Host.Step();
        }
    }
}
