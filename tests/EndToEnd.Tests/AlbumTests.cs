using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Albums;
using Zarnock.Game.Events.Chest;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The album, as it is shipped.</summary>
public sealed class AlbumTests() : DatedGameTests(
    "event_level_to_available", "event_schedule_data_list_album", "album_remote_data", "addressables_catalog_data")
{
    const int Unlocked = 44;

    AlbumDataModel Owned => Get<AlbumDataModel>();
    AlbumSettings Album => Get<AlbumRemoteDataProvider>().GetCurrentAlbumSettings()!;
    bool IsActive => Get<IAlbumEventLifeTimeProvider>().IsEventActiveReactiveProperty.CurrentValue;

    [Fact]
    public void Every_tenth_level_brings_a_pack_whose_cards_are_kept_even_if_the_game_ends_while_they_lie_on_the_table()
    {
        StartSeason(solved: 49);
        Assert.True(PlayedGame.Find<AlbumEventEndlessLevelsRewardWidget>()!.m_packIcon.Enabled);
        Played.Press(Key.Return);
        PressWhenReachable(Key.Return, Played.WaitFor<AlbumLevelPackPreviewPanel>().m_closeButton);
        Played.WaitForScreen("level");
        Played.SolveBoard();
        var pack = Played.WaitFor<AlbumPackApplyRewardPanel>();
        Played.WaitUntil(() => pack.m_collectButton.IsWithinReach(), "for the cards");
        Assert.Equal(3, pack.Cards.Count);
        Assert.All(pack.Cards, card => Assert.NotNull(card.m_iconSource.Sprite));
        var brought = (pack.Cards.Count(card => !card.IsDuplicate), pack.Cards.Where(card => card.IsDuplicate).Sum(card => card.StarsCount));

        Restart();
        WaitForAlbum();
        Assert.Equal(brought, (Owned.GetCollectedCardsCount(), Owned.WildCardScore));
        Assert.False(PlayedGame.Find<AlbumEventEndlessLevelsRewardWidget>()!.m_packIcon.Enabled);
    }

    [Fact]
    public void A_pack_that_was_won_just_before_the_game_ended_opens_with_the_album_once()
    {
        StartSeason(solved: 49);
        Played.Press(Key.Return);
        PressWhenReachable(Key.Return, Played.WaitFor<AlbumLevelPackPreviewPanel>().m_closeButton);
        Played.WaitForScreen("level");
        Played.SolveBoard();
        Played.WaitUntil(() => Owned.GetCollectedCardsCount() > 0, "for the cards");
        Restart(isKilled: true);
        var brought = Owned.GetCollectedCardsCount();
        Enter();
        var pack = Played.WaitFor<AlbumPackApplyRewardPanel>();
        Assert.Equal((3, brought), (pack.Cards.Count, pack.Cards.Count(static card => !card.IsDuplicate)));
        PressWhenReachable(Key.Return, pack.m_collectButton);
        Played.WaitUntil(() => pack.IsDestroyed, "for the album");

        Restart();
        Enter();
        Played.Wait(2);
        Assert.False(IsThere<AlbumPackApplyRewardPanel>());
    }

    [Fact]
    public void A_lost_level_shows_its_pack_below_the_tokens_that_go_with_it()
    {
        Features = [.. Features, "event_schedule_data_list_chest"];
        Start(month: 2, day: 3, solved: 49);
        CloseAll();
        Restart();
        CloseAll();
        for (var press = 0; press < 40 && Played.ScreenName != "level"; press++)
        {
            Played.Press(Key.Return);
            Played.Wait(1);
        }
        while (!Running.Exists(static run => run.ClaimCurrencyDictionary.Count > 0)) Played.TapRightLetter();
        Played.LoseLevel();
        var lost = Scene.FindAll<FailCurrencyItemWidget>().ConvertAll(static item => item.Node.LocalPosition);
        Assert.Equal((2, 0f, 0f, 140f), (lost.Count, lost[0].X, lost[1].X, Math.Abs(lost[0].Y - lost[1].Y)));
    }

    [Fact]
    public void Whoever_hurries_on_opens_the_pack_before_the_next_level()
    {
        StartSeason(solved: 49);
        Played.Press(Key.Return);
        PressWhenReachable(Key.Return, Played.WaitFor<AlbumLevelPackPreviewPanel>().m_closeButton);
        Played.WaitForScreen("level");
        Played.SolveBoard();
        Played.WaitFor<EndlessWinPanel>();
        Played.TapNext();
        var pack = Played.WaitFor<AlbumPackApplyRewardPanel>();
        Played.WaitUntil(() => pack.m_collectButton.IsWithinReach(), "for the cards");
        Assert.True(IsThere<EndlessWinPanel>());
        Played.Press(Key.Return);
        Played.WaitUntil(() => !IsThere<EndlessWinPanel>(), "for the way on");
    }

    [Fact]
    public void A_wild_card_fills_the_last_page_each_reward_comes_once_and_the_album_is_over()
    {
        StartSeason();
        Collect(Album.CategoriesSettings.SelectMany(page => page.Cards).Where(card => card.Id != "dome"));
        Owned.SetWildCardScore(34);
        var (hints, album) = (Hints, Enter());
        for (var page = 0; page < 5; page++) OpenChest<AlbumEventCategoryRewardPanel>();
        Assert.Equal(hints + 3 + 4 + 5 + 6 + 7, Hints);

        Restart();
        album = Enter();
        Played.Tap(album.m_categories.SpawnedItems[5].m_button.Node);
        Played.Wait(1);
        Played.Press(Key.Return);
        Played.Tap(album.m_categories.m_wildCardProgressWidget.m_collectButtonWidget.Node);
        PressWhenReachable(Key.Escape, Played.WaitFor<AlbumSpecialLayerPanel>().m_cancelButton);
        Played.Tap(album.m_categories.m_wildCardProgressWidget.m_collectButtonWidget.Node);
        Played.Wait(1);
        Played.Tap(album.m_categories.SpawnedItems[5].m_button.Node);
        Played.Wait(1);
        var missing = album.m_cards.SpawnedItems.Single(card => !card.IsCollected);
        // By keys: the Enter that chooses the card is not for the way out below it, too.
        missing.m_button.Select();
        Played.Wait(0.5);
        Assert.Equal(Kit.Gold, missing.m_button.Node.FindName("Light")!.GetComponent<Shape>()!.BorderColor);
        Played.Press(Key.Return);
        Assert.Equal((54, 4), (Owned.GetCollectedCardsCount(), Owned.WildCardScore));
        Played.WaitUntil(() => missing.IsCollected, "for the card to turn over", seconds: 1);
        OpenChest<AlbumEventCategoryRewardPanel>();
        OpenChest<AlbumEventRewardPanel>();
        Played.WaitForMenu();
        Assert.Equal((hints + 25 + 8 + 25, false), (Hints, IsActive));

        Restart();
        Played.Wait(3);
        Assert.Equal((hints + 58, 0), (Hints, Running.Count));
    }

    [Fact]
    public void It_begins_at_its_level_a_full_page_is_kept_and_the_next_season_begins_with_empty_ones()
    {
        Start(month: 2, day: 20, Unlocked - 1);
        Played.Wait(3);
        Assert.Empty(Running);
        SetSolved(Unlocked);
        Restart();
        WaitForAlbum();
        // The game has ended before its chest came.
        Collect(Album.CategoriesSettings[1].Cards);
        var hints = Hints;

        Clock.Advance(TimeSpan.FromDays(45));
        Restart();
        Assert.StartsWith("The album has closed. You found 9 of its 54 cards", PlayedGame.Read(Played.WaitFor<AlbumFinishPanel>().m_messageText));
        CloseAll();
        Assert.Equal(hints + 4, Hints);
        var kept = Assert.Single(Get<CollectionController>().GetAllUnlockedCollectionPicturesByEventType("Album"));
        Get<IEventPictureLoaderCore>().TryLoadPicture("Album", kept.PictureId).Forget();
        Played.WaitUntil(() => Get<IEventPictureLoaderCore>().IsPictureLoaded("Album", kept.PictureId), "for the page");
        WaitForAlbum();
        Assert.Equal(("Album_2026_04", 0), (Owned.ActiveEventId, Owned.GetCollectedCardsCount()));
        Assert.All(Enter().m_categories.SpawnedItems, cover => Assert.NotNull(cover.m_iconSource.Sprite));
        Assert.Equal(("The Garden", 2026), (Get<CollectionController>().GetPictureItemConfig(kept.PictureId)!.IllustrationTitle, kept.EventYear));
    }

    [Fact]
    public void A_full_page_is_paid_for_even_if_the_album_never_heard_of_its_end()
    {
        StartSeason();
        Collect(Album.CategoriesSettings[1].Cards);
        var (hints, events) = (Hints, Get<EventsStorageModel>());
        var run = Running.Single();
        events.Data.CompleteEvent(run);
        events.Data.RemoveEvent(run);
        events.Save();
        Restart();
        PressWhenReachable(Key.Return, Played.WaitFor<RewardPanel>().m_rewardGiftWidget.m_openButton);
        CloseAll();
        Assert.Equal((hints + 4, ""), (Hints, Owned.ActiveEventId));
    }

    [Fact]
    public void A_full_page_is_kept_and_paid_for_when_the_calendar_has_long_forgotten_its_album()
    {
        StartSeason();
        Collect(Album.CategoriesSettings[1].Cards);
        var hints = Hints;
        Clock.Advance(TimeSpan.FromDays(270));
        Restart();
        CloseAll();
        Assert.Equal(hints + 4, Hints);
        Assert.Single(Get<CollectionController>().GetAllUnlockedCollectionPicturesByEventType("Album"));
    }

    [Fact]
    public void Packs_hold_what_they_promise_and_keep_the_last_card_of_a_page_back_until_its_time()
    {
        StartSeason();
        var drops = Get<AlbumPackDropProvider>();
        foreach (var settings in Album.PacksSettings)
        {
            var pack = drops.GetPackDropCards(settings.PackRarity);
            Assert.Equal(settings.GaranteedCards.Count + settings.DropData.DropCount, pack.Count);
            Assert.Equal(settings.GaranteedCards, pack.Take(settings.GaranteedCards.Count).Select(card => card.CardInfo.StarsCount));
        }
        Assert.Equal([false, true], drops.GetPackDropCards(["owl", "unicorn", "owl"]).Select(card => card.IsDuplicate));

        Collect(Album.CategoriesSettings.SelectMany(page => page.Cards).Where(card => card.Id != "dome"));
        Assert.Empty(NewCards());
        Clock.Advance(TimeSpan.FromDays(35));
        Assert.Equal(["dome"], NewCards());

        string[] NewCards() =>
            [.. Enumerable.Range(0, 20).SelectMany(_ => drops.GetPackDropCards(5)).Where(card => !card.IsDuplicate).Select(card => card.CardInfo.Id).Distinct()];
    }

    [Fact]
    public void Several_packs_among_rewards_are_opened_one_after_the_other()
    {
        StartSeason();
        List<RewardData> rewards = [Pack("""["loaf", "pie"]"""), new() { RewardType = RewardType.Hint, Value = 1 }, Pack("""["pie", "owl"]""")];
        Get<RewardGiver>().Give(rewards);
        CloseAll();
        Assert.Equal((3, 3), (Owned.GetCollectedCardsCount(), Owned.WildCardScore));
        Assert.False(IsThere<AlbumPackApplyRewardPanel>());

        static RewardData Pack(string cards) => new() { RewardType = RewardType.AlbumPack, Value = 1, RewardId = cards };
    }

    [Fact]
    public void A_letter_that_is_pressed_over_the_cards_of_a_bought_pack_is_not_written_on_the_board()
    {
        StartSeason();
        Played.StartLevel();
        Get<RewardGiver>().Give([new() { RewardType = RewardType.AlbumPack, Value = 1, RewardId = """["loaf", "pie"]""" }]);
        var pack = Played.WaitFor<AlbumPackApplyRewardPanel>();
        var board = Played.BoardText;
        Played.WaitUntil(() => pack.m_collectButton.IsWithinReach(), "for the cards");
        Played.PressRightLetter();
        PressWhenReachable(Key.Return, pack.m_collectButton);
        Played.WaitForScreen("level");
        Played.Wait(0.5);
        Assert.Equal(board, Played.BoardText);
    }

    [Fact]
    public void A_page_that_pays_with_a_pack_fills_the_next_page()
    {
        StartSeason();
        var (first, second) = (Album.CategoriesSettings[0], Album.CategoriesSettings[1]);
        var (last, next) = (first.Cards[^1], second.Cards[^1]);
        first.Rewards.Clear();
        first.Rewards.Add(Pack(next.Id));
        Collect(first.Cards.Concat(second.Cards).Where(card => card != last && card != next));
        var hints = Hints;
        Get<RewardModuleController>().ShowRewards([Pack(last.Id)]);
        PressWhenReachable(Key.Return, Played.WaitFor<RewardPanel>().m_rewardGiftWidget.m_openButton);
        CloseAll();
        Assert.True(Owned.IsCategoryRewardCollected(first.Id) && Owned.IsCategoryRewardCollected(second.Id));
        Assert.Equal(hints + second.Rewards.Sum(reward => reward.Value), Hints);

        static RewardData Pack(string card) => new() { RewardType = RewardType.AlbumPack, Value = 1, RewardId = $"""["{card}"]""" };
    }

    [Fact]
    public void The_chest_holds_a_pack_and_the_calendar_knows_its_days()
    {
        Features = [.. Features, "event_schedule_data_list_chest", "monthly_event_meta_data", "monthly_levels_loader_url"];
        Start(month: 2, day: 3, Unlocked);
        CloseAll();
        Restart();
        CloseAll();
        var days = Get<IAlbumMonthlyRewardProvider>();
        Assert.Equal((1, null), (days.GetAlbumRewardForMonthly(new(2026, 2, 10))?.Value, days.GetAlbumRewardForMonthly(new(2026, 2, 11))));
        var today = Clock.UtcNow;
        foreach (var (day, hasPack) in ((int, bool)[])[(3, false), (10, true), (11, false)])
        {
            Clock.UtcNow = new(2026, 2, day, 12, 0, 0, TimeSpan.Zero);
            Assert.Equal(hasPack, days.HasAnyMonthlyRewards);
        }
        Clock.UtcNow = today;

        var chest = Running.Single(run => run.EventName == "Chest");
        chest.CurrentCurrency = chest.MaxCurrency;
        Get<EventsStorageModel>().Save();
        Get<PopupStackManager>().CancelStackCooldown();
        Restart();
        PressWhenReachable(Key.Return, Played.WaitFor<ChestEventPanel>().m_playButton);
        Assert.Equal(5, Played.WaitFor<AlbumPackApplyRewardPanel>().Cards.Count);
        CloseAll();
        Assert.InRange(Owned.GetCollectedCardsCount(), 1, 5);

        // The menu stays open until that day has come.
        var envelope = PlayedGame.Find<AlbumMonthlyMenuRewardWidget>()!.m_packIcon;
        Assert.False(envelope.Enabled);
        Clock.UtcNow = new(2026, 2, 10, 0, 0, 0, TimeSpan.Zero);
        Played.Wait(1.5);
        Assert.True(envelope.Enabled);
    }

    [Fact]
    public void The_rules_of_a_chest_with_a_pack_go_when_its_time_is_up()
    {
        Features = [.. Features, "event_schedule_data_list_chest"];
        Start(month: 2, day: 3, Unlocked);
        WaitForAlbum();
        var chest = Running.Single(run => run.EventName == "Chest");
        Get<EventPanelShowProcessor>().ShowEventPanel(chest.EventName, chest.EventId);
        Played.Tap(Played.WaitFor<ChestEventPanel>().m_infoButton.Node);
        Played.WaitFor<ChestAlbumEventTutorialPanel>();
        Clock.UtcNow = new(chest.EndDateTime, TimeSpan.Zero);
        PressWhenReachable(Key.Return, Played.WaitFor<ChestEventFinishPanel>().m_okButton);
        Played.Wait(1);
        Assert.Equal("menu", Played.ScreenName);
    }

    [Fact]
    public void A_full_chapter_of_a_book_brings_its_pack_before_the_book_moves()
    {
        Features = [.. Features, "event_schedule_data_list_thematics", "thematic_event_data_list", "thematics_event_bundle_loader_data"];
        Start(month: 1, day: 20, Unlocked);
        for (var visit = 1; !Running.Exists(run => run.EventName == "Garden"); visit++)
        {
            Assert.True(visit < 5, "The book does not open.");
            CloseAll();
            Get<PopupStackManager>().CancelStackCooldown();
            Restart();
        }
        CloseAll();
        WaitForAlbum();
        var book = Running.Single(run => run.EventName == "Garden");
        book.CounterCurrency = 4;
        Get<EventsStorageModel>().Save();
        Get<EventPanelShowProcessor>().ShowEventPanel(book.EventName, book.EventId);
        Played.WaitUntil(() => book.CounterCurrency == 0, "for the levels to be counted");

        Restart();
        WaitForAlbum();
        Assert.InRange(Owned.GetCollectedCardsCount(), 1, 5);
    }

    [Fact]
    public void Its_last_days_are_told_whatever_else_has_come_since_the_last_level()
    {
        StartSeason();
        Running.Single().IsFirstStart = false;
        Get<EventsStorageModel>().Save();
        Clock.UtcNow = new(2026, 3, 29, 12, 0, 0, TimeSpan.Zero);
        Restart();
        Get<IPopupAllowance>().Spend();
        Played.WaitUntil(() => IsActive, "for the pictures of the album");
        Get<IPopupStackObservable>().NotifyObservers().Forget();
        // Won while the news waits for its turn.
        Collect(Album.CategoriesSettings[0].Cards.Take(2));
        Get<PopupStackController>().UpdatePopupStackState().Forget();
        Assert.Contains("You have 2 of", PlayedGame.Read(Played.WaitFor<AlbumNewsPanel>().m_messageText));

        // Who has ended the game before it was read.
        Restart(isKilled: true);
        PressWhenReachable(Key.Escape, Played.WaitFor<AlbumNewsPanel>().m_closeButton);
        Assert.True(Owned.Data.IsEndAnnounced);
    }

    void StartSeason(int solved = Unlocked)
    {
        Start(month: 1, day: 2, solved);
        WaitForAlbum();
    }

    void Collect(IEnumerable<AlbumCardInfo> cards)
    {
        foreach (var card in cards) Owned.AddCardToAlbumStorage(Album.CategoriesSettings.Single(page => page.Cards.Contains(card)).Id, card.Id);
        Owned.Save();
    }

    void WaitForAlbum()
    {
        Played.WaitUntil(() => IsActive, "for the pictures of the album");
        CloseAll();
    }

    AlbumEventPanel Enter()
    {
        WaitForAlbum();
        var isFirstTime = !Owned.IsInfoPopupShown;
        Played.Tap(Played.WaitFor<AlbumMenuButtonWidget>().Node);
        var album = Played.WaitFor<AlbumEventPanel>();
        for (var page = 0; isFirstTime && page < 3; page++) PressWhenReachable(Key.Return, Played.WaitFor<AlbumEventInfoPanel>().m_nextButtonWidget);
        Played.Wait(1);
        return album;
    }

    void OpenChest<T>() where T : AlbumRewardPanel
    {
        var panel = Played.WaitFor<T>();
        PressWhenReachable(Key.Return, panel.m_openButton);
        Played.WaitUntil(() => panel.IsDestroyed, "for the rewards");
    }
}
