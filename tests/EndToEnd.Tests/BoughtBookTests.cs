/*
 * Plays the event called Fair, a book of levels that are bought with sweets collected in the
 * campaign, from its invitation to its last panel and into its next run. Begin starts the event
 * and has Enter open the book; Play enters the next level from there, and Win solves it and comes
 * back. The inherited helpers start and restart the game, move the clock and close panels. Sweets,
 * prices, pictures and the running event are looked up at each use, so they also hold good after a
 * Restart.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events;
using Zarnock.Game.Events.ThematicForCurrency;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class BoughtBookTests() : PlayedEventTests(solved: 14, "event_level_to_available", "event_schedule_data_list_thematic_for_currency",
    "thematic_for_currency_event_data_list", "thematic_for_currency_event_bundle_loader_data")
{
    /// <summary>
    /// The sweets given at the first entry, and the price of the first level.
    /// </summary>
    const int Welcome = 10, FirstPrice = 3;

    /// <summary>
    /// Passed on by Lessons. It has to be filled before Begin, since the game is started there.
    /// </summary>
    string[] m_lessons = [];

    /// <summary>
    /// Null while the book is not on screen, in spite of the exclamation mark, and some callers
    /// test for that.
    /// </summary>
    static ThematicForCurrencyEventPanel Book => PlayedGame.Find<ThematicForCurrencyEventPanel>()!;
    ThematicForCurrencyEventStorageModel Storage => Get<ThematicForCurrencyEventStorageModel>();
    int Sweets => Storage.Data.CurrencyCount;
    /// <summary>
    /// Null when no run of the event is going on, which is how the tests see that it has ended.
    /// </summary>
    EventStorageData? Running => Get<EventsModuleDataProvider>().GetEventByName("Fair");
    protected override string[] Lessons => m_lessons;
    List<string> Pictures => Get<CollectionController>().GetUnlockedCollectionPicturesIdsByEventType("Fair");

    [Fact]
    public void Sweets_from_the_campaign_buy_a_chapter_whose_picture_outlives_the_fair()
    {
        Begin();
        Look("book");
        // The 10 sweets of the welcome pay for exactly three levels.
        for (var level = 0; level < 3; level++) Win();
        Assert.Equal(0, Sweets);
        // With no sweets left the tap must open the note on the locked level and begin nothing.
        Game.Tap(Book.m_levelModeWidget.m_startButtonWidget.Node);
        Game.Wait(1);
        Look("too-few");
        Assert.True(PlayedGame.Find<ThematicForCurrencyEventModeWidget>()!.m_levelLockedInfoPopup.IsShowing.CurrentValue);

        CloseAll();
        Look("menu");
        Game.StartLevel();
        Look("tokens");
        Game.SolveLevel();
        Look("won");
        Game.GoOn();
        // The amount is compared after a restart, so the 5 sweets of the campaign level have to
        // come from the save.
        Restart();
        Assert.Equal(5, Sweets);
        Enter();
        Win();
        // From 5 sweets to 1: the fourth level cost 4. The second number counts the levels won in
        // this run.
        Assert.Equal((1, 4), (Sweets, Running!.CurrentCurrency));

        // Sixteen days take the clock from 16 April past the end of the fair.
        Clock.Advance(TimeSpan.FromDays(16));
        Game.WaitFor<ThematicForCurrencyEventFinishPanel>();
        Game.Wait(2);
        Look("finish");
        CloseAll();
        Restart();
        Assert.Equal((null, 0), (Running, Sweets));
        Assert.Equal(["Fair_1"], Pictures);
        // The downloaded files of the event go with it, so the picture loaded next must be had
        // without that folder.
        Assert.False(Directory.Exists(Get<ThematicForCurrencyEventBundleLoaderProvider>().GetLocalPathToEvent("Fair")));
        var picture = Get<IEventPictureLoaderCore>().TryLoadPicture("Fair", "fair-1", TestContext.Current.CancellationToken);
        Game.WaitUntil(() => picture.IsCompleted, "for the picture");
        Assert.True(Get<IEventPictureLoaderCore>().IsPictureLoaded("Fair", "fair-1"));

        // Neither the present nor what was bought carries over to the next run.
        Clock.UtcNow = new(2026, 8, 16, 12, 0, 0, TimeSpan.Zero);
        Restart();
        Enter();
        // The new run has an id with its own year and month and starts with no sweets, so not even
        // its first level can be bought.
        Assert.Equal(("Fair_2026_08", 0), (Running!.EventId, Sweets));
        Assert.False(Get<IThematicForCurrencyLevelPurchasing>().IsLevelAvailableToPurchase());
    }

    [Fact]
    public void Who_meets_sweets_before_any_other_tokens_is_told_what_they_are()
    {
        m_lessons = [LevelLessons.Tokens];
        Begin();
        CloseAll();
        var said = "";
        // Listening starts before the tap, so that the first sentence is caught; the lessons are
        // added up in one string in the order they are said.
        Game.Answering += text => said += text;
        Game.Tap(Game.WaitFor<EndlessModeStartButtonWidget>().Node);
        Game.FollowLessons();
        Assert.StartsWith("Sweets lie on some cells.", said, StringComparison.Ordinal);
    }

    [Fact]
    public void The_price_leaves_the_number_of_the_level_alone_where_its_word_is_long()
    {
        Device.Current.Language = SystemLanguage.Russian;
        // The language belongs to the device, which outlives the test. Without the finally a
        // failed assertion would leave later tests in Russian.
        try
        {
            // Narrow and set before Begin, because the picture has its size from the start of the
            // game.
            m_pictureSize = new(540, 1166);
            Begin();
            Assert.Empty(Eye.Look());
        }
        finally
        {
            Device.Current.Language = SystemLanguage.English;
        }
    }

    [Fact]
    public void A_level_that_is_taken_up_again_after_the_fair_has_no_sweets_left()
    {
        Begin();
        CloseAll();
        Game.StartLevel();
        var tokens = Get<EventCurrencyController>();
        Assert.True(tokens.HasCurrency);
        Clock.Advance(TimeSpan.FromDays(20));
        // Asks for the sweets again as on taking up a level. With the fair over, the call has to
        // clear what was on the board rather than keep it.
        tokens.TryCreateCurrency(LevelDataProvider.CurrentData!, Game.Field);
        Assert.False(tokens.HasCurrency);
    }

    [Fact]
    public void Who_has_turned_the_fair_down_can_still_come_on_its_last_day()
    {
        Start(month: 4, day: 16);
        Game.WaitFor<EventInvitationPanel>();
        CloseAll();
        // From 16 to 30 April. Enter is the check itself: it fails if the book cannot be reached.
        Clock.Advance(TimeSpan.FromDays(14));
        Restart();
        Enter();
    }

    [Fact]
    public void All_levels_are_on_the_server_and_the_last_ends_the_earning()
    {
        Begin();
        // A container on top of the game's, so that the factory for the automatic run is bound
        // here and not in the game.
        var levels = new Container(Game.Container);
        levels.Bind<AutoTestFactory>();
        // Puts both the count of won levels and the place in the book at 18, which leaves only the
        // end of the book to play.
        Running!.CurrentCurrency = Storage.Data.Current.CurrentLevelIndex.Value = 18;
        Get<ThematicForCurrencyRemoteEventLevelsLoader>().TryLoadBundle("auto", TestContext.Current.CancellationToken);
        Game.Wait(1);
        var run = new LevelModeTestBehaviourFactory(levels).CreateTestBehaviour(ELevelMode.ThematicForCurrencyEvent)!;
        run.StartTest();
        Game.WaitUntil(() => Pictures.Count == 5, "for the last picture", seconds: 200);
        run.DeInitialize();
        // The automatic run goes by without paying, so the sweets of the welcome are untouched.
        Assert.Equal(Welcome, Sweets);

        CloseAll();
        Game.StartLevel();
        Assert.Empty(Scene.FindAll<CellEventCurrencyWidget>());
    }

    /// <summary>
    /// Free: 0 sweets are enough. At a price of 3, having 3 begins the level again and leaves 0,
    /// while 2 are too few, lead back to the book and stay.
    /// </summary>
    [Theory, InlineData(true, 0, "level", 0), InlineData(false, FirstPrice, "level", 0), InlineData(false, FirstPrice - 1, "book", FirstPrice - 1)]
    public void A_lost_level_is_begun_again_for_nothing_or_for_its_price(bool isFree, int before, string screen, int after)
    {
        Begin();
        Get<ThematicForCurrencySettingsProvider>().GetThematicForCurrencyCustomData().FreeRestartLevelEnabled = isFree;
        Play();
        // Set only now, since Play has just paid for the level out of the welcome.
        Storage.SetCurrencyCount(before);
        Game.LoseLevel();
        Game.Tap(PlayedGame.Find<OutOfMistakesPopupPanel>()!.m_noThanksButton.Node);
        Game.Wait(4);
        Assert.Equal((screen, after), (Book is null ? Game.ScreenName : "book", Sweets));
    }

    [Fact]
    public void A_begun_level_goes_on_unpaid_and_may_outlast_the_fair()
    {
        Begin();
        Play();
        Look("level");
        Game.TapRightLetter();
        var board = Game.BoardText;
        // Wipes the note of the purchase, so that only the begun board can tell that the level is
        // paid for. A second payment would leave 4 sweets instead of 7.
        Storage.SetLastPurchasedLevelNumber(0);
        Restart();
        Enter();
        Play();
        Assert.Equal((board, Welcome - FirstPrice), (Game.BoardText, Sweets));

        // The fair ends while the level is open. It can still be solved, and the last panel comes
        // after the result.
        Clock.Advance(TimeSpan.FromDays(16));
        Game.SolveLevel();
        Game.Press(Key.Return);
        Game.WaitFor<ThematicForCurrencyEventFinishPanel>();
        CloseAll();
        Assert.Null(Running);
    }

    [Fact]
    public void Sweets_of_a_lost_level_are_at_stake_and_then_gone()
    {
        Begin();
        Win();
        CloseAll();
        Game.StartLevel();
        while (Storage.Data.ClaimedCurrencyAtLevels is not { Count: > 0 }) Game.TapRightLetter();
        Game.LoseLevel();
        Look("lost");
        var stake = PlayedGame.Find<FailCurrencyItemWidget>()!;
        // One sweet was picked up before the defeat, so one is at stake.
        Assert.Equal("-1 if you give up", $"{stake.m_currencyCountText.RawText} {PlayedGame.Read(stake.m_noteText)}");
        Game.StartAgain();
        // Starting again drops that sweet. The 7 left from 10 after the first price are not
        // touched.
        Assert.Equal((0, Welcome - FirstPrice), (Storage.Data.ClaimedCurrencyAtLevels.Count, Sweets));
    }

    [Fact]
    public void The_gift_comes_once_in_its_time_or_for_a_video_and_the_offer_is_sold_once()
    {
        Begin();
        var (gift, timer) = (PlayedGame.Find<ThematicForCurrencyFreeRewardButton>()!, Get<ThematicForCurrencyFreeRewardController>());
        Game.Tap(gift.Node);
        // The second tap comes while the gift is on its way and must not count: 10 and 5 make 15,
        // not 20.
        Game.Tap(gift.Node);
        Game.WaitUntil(() => gift.Interactable, "for the gift to land");
        Assert.Equal((Welcome + 5, false), (Sweets, timer.TimerExpiredReactive.CurrentValue));
        Game.Tap(gift.Node);
        Game.WaitUntil(() => gift.Interactable && Sweets == Welcome + 10, "for the gift of the video", seconds: 60);
        Look("waiting");

        var hints = Hints;
        Game.Tap(PlayedGame.Find<ThematicForCurrencyOfferButtonPresenter>()!.m_view.Node);
        Game.Wait(1);
        Look("offer");
        BuyOffer();
        Clock.Advance(TimeSpan.FromHours(8));
        Restart();
        Game.Wait(2);
        // The two gifts brought 10 of the 70 sweets and the offer the other 60, together with 25
        // hints. Eight hours later the gift is ready again, but the offer stays sold.
        Assert.Equal((Welcome + 70, hints + 25), (Sweets, Hints));
        Assert.False(Get<ThematicForCurrencyOfferController>().IsOnOffer);
        Assert.True(Get<ThematicForCurrencyFreeRewardController>().TimerExpiredReactive.CurrentValue);
    }

    [Fact]
    public void What_was_paid_for_as_the_game_ended_is_a_gift_at_the_next_start()
    {
        Begin();
        // Leaves the save as it is when the game ends between payment and delivery. The next start
        // has to turn the product into a gift and empty the list.
        Get<PurchasesDataModel>().Data.UnclaimedProducts.Add("zarnock.sweets");
        Get<PurchasesDataModel>().Save();
        Restart();
        Game.WaitFor<RewardPanel>();
        Assert.Equal([RewardType.ThematicCurrency, RewardType.Hint], Get<RewardModuleStorageModel>().Data.RewardDataList.Select(reward => reward.RewardType));
        Assert.Empty(Get<PurchasesDataModel>().Data.UnclaimedProducts);
        Assert.False(Get<ThematicForCurrencyOfferController>().IsOnOffer);
    }

    [Fact]
    public void The_offer_comes_by_itself_so_many_times_and_then_keeps_quiet_for_a_while()
    {
        Begin();
        var offer = Get<ThematicForCurrencyOfferController>();
        (offer.OfferTerms.OfferReshowsCount, offer.OfferTerms.OfferReshowCooldownMinutes) = (2, 60);
        // The elements are evaluated from left to right, so these are three tries in order. Two
        // shows are allowed, the third is held back, and after the 60 minutes the offer may come
        // again.
        Assert.Equal([true, true, false], [Comes(), Comes(), Comes()]);
        Clock.Advance(TimeSpan.FromHours(1));
        Assert.True(Comes());

        bool Comes()
        {
            offer.TryAutoShowOffer();
            Game.Wait(1);
            if (PlayedGame.Find<ThematicForCurrencyOfferPopup>() is null) return false;
            // Closes the popup, or the next try would find this one and take it for a new showing.
            Game.Press(Key.Escape);
            Game.Wait(1);
            return true;
        }
    }

    /// <summary>
    /// With 4 levels won the first picture is earned, which makes 2 with the one saved by hand.
    /// Clearing leaves 0, whether quiet or not.
    /// </summary>
    [Theory, InlineData(true, 4, false, 2), InlineData(true, 4, true, 0), InlineData(false, 0, true, 0)]
    public void A_book_can_be_taken_away_without_a_word_with_or_without_its_pictures(bool isQuiet, int levels, bool clearPictures, int left)
    {
        Begin();
        // The first chapter was won without another look at the book, and a later one in an earlier run.
        Running!.CounterCurrency = levels;
        Get<CollectionController>().SaveCollectionPicture(new() { PictureId = "Fair_2" });
        Get<ThematicForCurrencyEventRemoteConfig>().ForcedFinishEventsList.Add(
            new() { EventName = "Fair", QuietFinish = isQuiet, ClearCache = true, ClearPictures = clearPictures });
        Get<EventFinishProcessor>().TryFinishEvent();
        Assert.Equal((null, 0, left), (Running, Sweets, Pictures.Count));
    }

    [Theory, InlineData(false, "book.kept"), InlineData(true, "book.none_kept")]
    public void The_last_panel_of_a_book_that_is_taken_away_says_what_becomes_of_its_pictures(bool clearPictures, string said)
    {
        Begin();
        Running!.CounterCurrency = 4;
        Get<ThematicForCurrencyEventRemoteConfig>().ForcedFinishEventsList.Add(new() { EventName = "Fair", ClearCache = true, ClearPictures = clearPictures });
        Clock.Advance(TimeSpan.FromDays(16));
        var panel = Game.WaitFor<ThematicForCurrencyEventFinishPanel>();
        // One picture of five, as 4 won levels complete one chapter. The text is given the same
        // numbers when the pictures are cleared.
        Assert.Equal(Terms.Translate(said, 1, 5), panel.m_completedText.CleanText.ToString());
        Assert.Equal(clearPictures ? 0 : 1, Pictures.Count);
    }

    [Fact]
    public void An_invitation_that_nobody_saw_goes_with_its_fair()
    {
        Start(month: 4, day: 16);
        Game.WaitFor<EventInvitationPanel>();
        CloseAll();
        // Makes the event look unseen, so that TryStartEvents has an invitation to line up again.
        Running!.IsFirstStart = true;
        Get<EventStartProcessor>().TryStartEvents();
        Clock.Advance(TimeSpan.FromDays(16));
        Get<EventFinishProcessor>().TryFinishEvent();
        // Without the cooldown only an empty stack can make ShowPopups complete at once, which
        // shows that the invitation went with the event.
        Get<PopupStackManager>().CancelStackCooldown();
        Assert.True(Get<PopupStackManager>().ShowPopups().IsCompleted);
    }

    [Fact]
    public void Nobody_is_invited_to_a_book_that_was_taken_away_in_the_meantime()
    {
        Start(month: 4, day: 14);
        CloseAll();
        Clock.Advance(TimeSpan.FromDays(2));
        Get<EventStartProcessor>().TryStartEvents();
        // Makes sure that the fair was waiting to be started; otherwise the null at the end would
        // prove nothing.
        Assert.NotNull(Get<EventsModuleDataProvider>().GetEventToStartByName("Fair"));
        Get<ThematicForCurrencyEventRemoteConfig>().ForcedFinishEventsList.Add(new() { EventName = "Fair" });
        Get<EventStartProcessor>().TryStartEvents();
        Assert.Null(Get<EventsModuleDataProvider>().GetEventToStartByName("Fair"));
    }

    [Fact]
    public void What_a_won_level_brings_is_reported_even_if_it_is_nothing()
    {
        Begin();
        var writer = Get<IAnalyticsLogWriter>();
        writer.StartWrite();
        // Kept before the writing stops, so that the file can be read afterwards.
        var file = writer.CurrentLogFilePath;
        Win();
        writer.StopWrite();
        var reports = File.ReadLines(file).Where(static line => line.Contains("\"game_get_item\"") && line.Contains("\"candies\"")).ToArray();
        // Assert.All passes on an empty list, so there has to be a report first. Levels of the
        // book bring no sweets, hence the quantity of 0.
        Assert.NotEmpty(reports);
        Assert.All(reports, static report => Assert.Contains("""{"Name":"qty","Value":0,""", report));
    }

    [Fact]
    public void Who_asks_for_a_finished_book_reads_it_again()
    {
        Begin();
        CloseAll();
        // Kept because Running is null once the event is finished, while its id and dates are
        // needed to start the same run again.
        var run = Running!;
        Get<IEventModule>().FinishEvent(run.EventId, sendCompletedEvent: false);
        Assert.Null(Running);
        Get<EventStartProcessor>().ForceStartEvent(
            EventScheduleData.Between(run.StartDateTime, run.EndDateTime, run.EventName, run.EventId), isDebug: true);
        Enter();
        Assert.Equal(run.EventId, Running?.EventId);
        Assert.False(Get<EventsStorageModel>().IsEventCompleted(run.EventId));
    }

    /// <summary>
    /// With prices 5, 10 and 15, two completed levels lead to index 2 and cost 15; three lie beyond
    /// the list and fall back to 5. An empty list or blank settings cost 0.
    /// </summary>
    [Theory]
    [InlineData("""{"TargetCurrencyCount":[5,10,15]}""", 2, 15), InlineData("""{"TargetCurrencyCount":[5,10,15]}""", 3, 5)]
    [InlineData("""{"TargetCurrencyCount":[]}""", 0, 0), InlineData(" ", 0, 0)]
    public void A_level_beyond_the_list_of_prices_costs_as_much_as_the_first(string json, int completed, int price)
    {
        Start(month: 3, day: 1);
        Storage.SetCustomDataJson(json, "");
        Storage.Data.Current.CurrentLevelIndex.Value = completed;
        var settings = Get<ThematicForCurrencySettingsProvider>();
        Assert.Equal((price, 0), (settings.GetCurrentLevelCost(), settings.CurrentLevelCost));
    }

    void Begin()
    {
        Start(month: 4, day: 16);
        Enter();
        Assert.Equal(Welcome, Sweets);
    }

    /// <summary>Opens the book unless it comes by itself, and says yes to all that lies over it.</summary>
    void Enter()
    {
        var button = Game.WaitFor<ThematicForCurrencyEventEnterButtonWidget>();
        Game.Wait(3);
        // The book or an invitation may have come by itself during the wait, and then the button
        // is left alone.
        if (Book is null && PlayedGame.Find<EventInvitationPanel>() is null) Game.Tap(button.Node);
        for (var page = 0; page < 10; page++)
        {
            Game.Wait(2);
            // An open book is not enough: its page has to be within reach, so panels lying over it
            // are first answered with Return. After ten rounds Enter gives up and fails.
            if (Book?.m_thematicsEventBook.OpenPage!.IsWithinReach() == true) return;
            Look($"enter-{page}");
            Game.Press(Key.Return);
            // The welcome pack can still be open after Return, and gets more time before the next
            // look.
            if (PlayedGame.Find<WelcomePackPanel>() is { State: PanelState.Show }) Game.Wait(4);
        }
        Assert.Fail("The book is out of reach.");
    }

    void Play()
    {
        // The same button buys a level or goes on with a begun one. The book must be open and
        // within reach.
        Game.Tap(Book.m_levelModeWidget.m_startButtonWidget.Node);
        Game.WaitForScreen("level");
    }

    void Win()
    {
        Play();
        Game.SolveLevel();
        Game.Press(Key.Return);
        Game.WaitFor<ThematicForCurrencyEventPanel>();
        // Lets the book finish what it shows after a win, so that the next Play can tap its
        // button.
        Game.Wait(4);
    }
}
