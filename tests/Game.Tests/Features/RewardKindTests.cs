/*
 * Checks, in a started game at its menu, what rewards, purses, old boosters and the locked bubble
 * do. Give applies one reward at once through the factory, and the test then reads the models or
 * controllers that it should have changed. Other tests prepare the stored state themselves and
 * call the service in question. Steps within a test build on each other, since the game is started
 * anew for each test but not for each step.
 */
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Excavation;
using Zarnock.Game.Events.ThematicForCurrency;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Tests.Features;

public sealed class RewardKindTests : IDisposable
{
    readonly StartedGame m_game = new();

    public RewardKindTests() => m_game.UntilMenu();

    public void Dispose() => m_game.Dispose();

    T Get<T>() where T : notnull => m_game.Container.Resolve<T>();

    void Give(RewardType type, string id = "", int value = 0) => Get<RewardApplyBehaviourFactory>().InstantApplyReward(new() { RewardType = type, RewardId = id, Value = value });

    [Fact]
    public void Progress_moves_the_campaign_but_never_before_its_first_level()
    {
        (string Payload, int Level)[] steps =
        [
            ("""{"endless_set_level": 11}""", 11), ("""{"endless_add_levels": 2}""", 13), ("""{"endless_add_levels": 9, "endless_set_level": 15}""", 15),
            ("not JSON", 15), ("", 15), ("""{"events_progress": [{"event_type": "-1", "event_add_currency": 3}, {}]}""", 15), ("""{"endless_add_levels": -40}""", 1),
        ];
        // The level carries over from step to step: 11, then 11 + 2 = 13. Where set and add come
        // together, set wins and gives 15; unreadable text changes nothing, and 15 - 40 is held at
        // 1. The stored pointer counts from 0, hence level - 1.
        foreach (var (payload, level) in steps)
        {
            Give(RewardType.LevelProgress, payload);
            Assert.Equal((level, level - 1), (Get<EndlessStorageModel>().CurrentLevelNumber, Get<EndlessStorageModel>().Data.CurrentLevelPointer.Value));
        }
        m_game.Until(() => Get<EndlessLevelsCountProvider>().GetMaxLevelsCount() > 0);
        // Added to level 1 this would overflow an int. The highest level is expected instead,
        // which is why the count of levels is awaited first.
        Give(RewardType.LevelProgress, """{"endless_add_levels": 2147483647}""");
        Assert.Equal(Get<EndlessLevelsCountProvider>().GetMaxLevelsCount(), Get<EndlessStorageModel>().CurrentLevelNumber);
        Give(RewardType.LevelProgress, """{"monthly_levels": "a,b"}""");
        // The ids are separated by commas; asking for b shows that more than the first is read.
        Assert.True(Get<SaveLevelsController>().IsLevelCompleted("b"));
        // Not even the unreadable payloads may leave an error behind.
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void A_picture_that_the_game_does_not_know_brings_its_own_description()
    {
        // Names no colours, so the defaults Ink and CardColor are expected below.
        Give(RewardType.Picture, """{"event_name": "Kites", "picture_data": {"id": "kite", "event_name": "Kites", "illustration_title": "A kite"}}""");
        Give(RewardType.Picture, """
            {
              "event_name": "Kites", "picture_data": {"id": "red", "illustration_title_color": "FF0000FF", "illustration_background_color": "00FF0080"},
              "visual_data": {"BackgroundColor": "0000FFFF", "ConditionDataList": [{"EventName": "Kites", "IgnoreYear": true}]}
            }
            """);
        Give(RewardType.Picture, """{"picture_id": "of no event"}""");

        // The third reward has an id but neither an event nor a description, and must add nothing
        // to the collection.
        Assert.Equal(["kite", "red"], Get<CollectionStorageModel>().Data.PictureCollection.Keys);
        var (kite, red) = (Get<CollectionController>().GetPictureItemConfig("kite")!, Get<CollectionController>().GetPictureItemConfig("red")!);
        Assert.Equal(("A kite", Kit.Ink, Kit.CardColor), (kite.IllustrationTitle, kite.TitleColor, kite.BackgroundColor));
        // Colours are written as red, green, blue and alpha: FF0000FF is the opaque red that F00
        // gives, and the 80 of the background must be kept as partial alpha.
        Assert.Equal((Color.Hex("F00"), Color.Hex("00FF0080")), (red.TitleColor, red.BackgroundColor));
        // The reward's condition ignores the year, so its colour is found for whichever one is
        // asked.
        Assert.Equal(Color.Hex("00F"), Get<CollectionPictureVisualConfig>().GetPictureData("Kites", 2026).BackgroundColor);
    }

    [Fact]
    public void What_belongs_to_something_that_does_not_run_is_passed_over()
    {
        RewardData[] rewards =
        [
            new() { RewardType = RewardType.EventCurrency, RewardId = "Birds" }, new() { RewardType = RewardType.TournamentCurrency, RewardId = "WeeklyTournament" },
            new() { RewardType = RewardType.SkipIt }, new() { RewardType = RewardType.AlbumPack }, new() { RewardType = RewardType.Hint },
        ];
        // The search must pass over the first four and reach the hint; the very object from the
        // array is expected, not an equal one.
        Assert.Same(rewards[^1], Get<RewardsProvider>().GetFirstAvailableReward(rewards));
    }

    [Fact]
    public void What_was_saved_up_pays_a_price_to_the_last_piece_but_never_more()
    {
        var (tickets, sweets, pickaxes) = (Get<ISkipItsCounter>(), Get<IThematicCurrencyCounter>(), Get<WordsExcavationDataModel>());
        (Action<int> Save, Func<int, bool> Pay, Func<int> Count)[] purses =
        [
            (tickets.AddSkipItsCount, price => tickets.TrySpendSkipItsCount(price, ignoreFreeSkipIt: true), () => tickets.SkipItsCountReactive.CurrentValue),
            (sweets.AddCurrency, sweets.TrySpendCurrency, () => sweets.CurrencyCountReactive.CurrentValue),
            (pickaxes.SetCurrencyCount, pickaxes.TrySpendCurrency, () => pickaxes.CurrencyCount),
        ];
        foreach (var (save, pay, count) in purses)
        {
            save(7);
            // pay runs before count, so a pair holds the answer and what is left afterwards: 8 is
            // refused and 7 stay, 3 leaves 4, 5 is refused, 4 leaves 0, and then even 1 is
            // refused.
            Assert.Equal([(false, 7), (true, 4), (false, 4), (true, 0), (false, 0)], new[] { 8, 3, 5, 4, 1 }.Select(price => (pay(price), count())));
        }
    }

    /// <summary>
    /// The two amounts are summed before the limit at zero applies: 3 - 1 = 2 hints, while -2 + 1 =
    /// -1 gives none. The process runs twice, and the second time must add nothing more.
    /// </summary>
    [Theory]
    [InlineData(3, -1, 2)]
    [InlineData(-2, 1, 0)]
    public void Boosters_of_older_versions_become_hints_once(int letters, int words, int hints)
    {
        (Get<SelectCharacterStorageModel>().Data.BoosterAmount, Get<SelectWordStorageModel>().Data.BoosterAmount) = (letters, words);
        var before = Get<HintStorageModel>().Data.HintCount;

        Get<BoosterMigrationProcess>().PostLoadInit();
        Get<BoosterMigrationProcess>().PostLoadInit();

        Assert.Equal(before + hints, Get<HintStorageModel>().Data.HintCount);
    }

    [Fact]
    public void A_bubble_goes_by_itself_and_can_be_shown_again()
    {
        PlaceInMenu(BaseBoosterBubbleWidget.Create<LockedBubbleWidget>(out var bubble));
        for (var time = 0; time < 2; time++)
        {
            bubble.ShowWidget();
            // Waits until the bubble has opened, so that its state is checked before it begins to
            // hide. Nothing in the test hides it; the second round shows that hiding leaves it fit
            // for use.
            m_game.Until(() => bubble.m_animRoot.LocalScale.X > 0.99f);
            Assert.True(bubble is { IsShowing: true, HideInProcess: false });
            m_game.Until(() => !bubble.IsShowing);
        }

        static void PlaceInMenu(Node node) => Scene.FindFirst<EndlessMenuPanel>()!.Node.Add(node);
    }

    [Fact]
    public void More_tokens_are_offered_only_while_their_event_can_use_them()
    {
        var (booster, now) = (Get<GameBoosterDataProvider>().GetLevelBoosterConfig("extra_tokens")!, GameHost.Current.Time.UtcNow);
        var run = new EventStorageData { EventName = "Constellations", EventId = "stars", MaxCurrency = 10, StartDateTime = now, EndDateTime = now.AddDays(1) };
        Get<EventsStorageModel>().Data.Events.Add(run);
        Assert.True(booster.CanActivateOnLevel(new LevelData(), ELevelMode.Endless));
        // The stored run is this same object, so a change to it reaches the booster's check. At 10
        // of 10 the event has no use for more.
        run.CounterCurrency = 10;
        Assert.False(booster.CanActivateOnLevel(new LevelData(), ELevelMode.Endless));
        (run.CounterCurrency, run.EndDateTime) = (0, now);
        // The counter is back at 0, so the end decides: a run that ends at this very moment no
        // longer counts.
        Assert.False(booster.CanActivateOnLevel(new LevelData(), ELevelMode.Endless));
    }
}
