/*
 * Checks the rules of the quote choice event in a started game: which theme, mood and length are
 * drawn, how ink refills, where level files lie and which run's data counts. The constructor sets
 * the three themes that the draws rely on. Tests change storage or remote settings through the
 * container, call the service in question, and mostly read the outcome back through Drawn and
 * Storage. Draw repeats a turn and collects what it shows; Win marks one saying as completed.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.Events;
using Zarnock.Game.Events.QuoteChoice;
using Zarnock.Game.Save;
using Zarnock.Game.Tests.App;
using static Zarnock.Game.Events.QuoteChoice.EQuoteChoiceLength;
using static Zarnock.Game.Events.QuoteChoice.EQuoteChoiceMood;

namespace Zarnock.Game.Tests.Events;

public sealed class QuoteChoiceRulesTests : IDisposable
{
    readonly StartedGame m_game = new(features: ["quote_choice_remote_data"]);

    public QuoteChoiceRulesTests()
    {
        m_game.UntilMenu();
        // Deep is found only in a, Fog only in b and Bomb only in c, while a and b share Light and
        // Classic; the expected values below depend on this.
        Get<QuoteChoiceEventBundleProvider>().SetCurrentBundles([Theme("a", Light, Classic, Deep), Theme("b", Light, Classic, Fog), Theme("c", Bomb)]);
    }

    QuoteChoiceStorageModel Storage => Get<QuoteChoiceStorageModel>();
    QuoteChoiceCurrentLevelData Drawn => Storage.CurrentLevelData;
    QuoteChoiceRemoteData Rules => Get<QuoteChoiceRemoteConfig>().QuoteChoiceRemoteData;
    IQuoteChoiceLevelGenerator Generator => Get<IQuoteChoiceLevelGenerator>();
    QuoteChoiceInkRefillProcessor Ink => Get<QuoteChoiceInkRefillProcessor>();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void No_theme_comes_twice_before_all_have_come_and_none_that_was_won_in_the_tier()
    {
        // Sorting leaves the order within a round open; what counts is that three draws in a row
        // hold three different themes, five times over.
        for (var round = 0; round < 5; round++) Assert.Equal(["a", "b", "c"], Draw(3, Generator.Generate, () => Drawn.BundleId).Order());

        // One saying out of nine is enough to take theme a out of the tier. With c gone as well, b
        // is the last and may repeat.
        Win("a", Light, Short);
        Win("c", Bomb, Short);
        Assert.All(Draw(4, Generator.Generate, () => (Drawn.BundleId, Drawn.IsLastBundle)), drawn => Assert.Equal(("b", true), drawn));

        Storage.CompleteTier();
        Assert.Contains("a", Draw(6, Generator.Generate, () => Drawn.BundleId));
    }

    [Fact]
    public void What_was_won_in_a_theme_stays_out_until_the_theme_has_nothing_else()
    {
        Win("a", Classic, Short);
        // Light and Deep remain and a mood does not follow itself, so four turns alternate and
        // give two of each.
        Assert.Equal([Light, Light, Deep, Deep], Draw(4, Generator.RegenerateMood, () => Drawn.Mood).Order());
        Win("a", Light, Long);
        // Short was won with Classic and Long with Light, yet both are out for the whole theme.
        // Medium is the one left, so it may repeat.
        Assert.All(Draw(3, Generator.RegenerateLength, () => Drawn.Length), length => Assert.Equal(Medium, length));
        Win("a", Deep, Medium);
        // By now the three moods have been won, so they all come back, and nine turns are expected
        // to show each of them.
        Assert.Equal([Light, Classic, Deep], Draw(9, Generator.RegenerateMood, () => Drawn.Mood).Distinct().Order());
    }

    [Fact]
    public void A_reel_that_turns_again_never_shows_the_same()
    {
        Generator.Generate();
        Generator.DebugGenerateLevel("a", Medium, Light);
        foreach (var (reel, turn, read) in ((string, Action, Func<object>)[])
            [("mood", Generator.RegenerateMood, () => Drawn.Mood), ("length", Generator.RegenerateLength, () => Drawn.Length),
                ("theme", Generator.RegenerateTheme, () => Drawn.BundleId)])
        {
            // The value before the first turn is put in front, so that 20 turns give 20 pairs of
            // neighbours.
            var shown = (List<object>)[read(), .. Draw(20, turn, read)];
            Assert.All(shown.Zip(shown.Skip(1)), pair => Assert.False(Equals(pair.First, pair.Second), $"The {reel} stays {pair.First}."));
        }
    }

    [Fact]
    public void A_new_theme_keeps_the_mood_and_the_length_where_it_has_them()
    {
        Win("c", Bomb, Short);
        Win("a", Deep, Short);
        Generator.DebugGenerateLevel("a", Long, Classic);
        Generator.RegenerateTheme();
        Assert.Equal(("b", Long, Classic), (Drawn.BundleId, Drawn.Length, Drawn.Mood));

        // Theme b has no Deep, so the length stays and the mood must change; which one comes is
        // left open.
        Generator.DebugGenerateLevel("a", Long, Deep);
        Generator.RegenerateTheme();
        Assert.Equal(("b", Long, false), (Drawn.BundleId, Drawn.Length, Drawn.Mood == Deep));
    }

    [Fact]
    public void A_run_may_fix_its_first_saying_and_weigh_the_moods_of_a_theme()
    {
        Rules.MoodWeightData = new() { DefaultWeights = new() { Weights = [new() { Mood = Deep, Weight = 7 }] } };
        Storage.SetCustomDataJson("""
            { "first_quote_data": { "first_theme_id": "b", "first_mood": "Fog", "first_length": 2, "first_quote_reroll_enabled": false },
              "custom_mood_weights": [{ "bundle_id": "a", "weights": [] }, { "bundle_id": "A", "weights": [{ "mood": 0, "weight": 0 }] }] }
            """);
        var provider = Get<QuoteChoiceDataProvider>();
        // Light in a takes 0 from the entry A, so ids match regardless of case and the empty entry
        // a does not hide it. Deep falls back to the default 7, and 25 is expected where neither
        // list names the mood.
        Assert.Equal([0, 25, 7, 25], [provider.GetWeight("a", Light), provider.GetWeight("a", Classic), provider.GetWeight("a", Deep), provider.GetWeight("b", Light)]);

        // The provider hands out the object that it goes on using, so a mood set here takes effect
        // in the checks below.
        provider.GetFirstQuoteData()!.Mood = Bomb;
        Assert.False(provider.IsFirstQuoteAvailable, "The theme has no such saying.");
        provider.GetFirstQuoteData()!.Mood = Fog;
        Generator.Generate();
        Assert.Equal(("b", Long, Fog, false), (Drawn.BundleId, Drawn.Length, Drawn.Mood, provider.CanReroll));
        Storage.CompleteCurrentLevel();
        Generator.Generate();
        Assert.Equal((false, true), (Drawn.BundleId == "b", provider.CanReroll));
    }

    [Theory]
    [InlineData(0, 10, 2, 2.5, 4, 0.5)]
    [InlineData(2, 3, 3, 1.5, 3, 0)]
    [InlineData(0, 10, 2, 0.25, 0, 0.75)]
    [InlineData(0, 3, 1, 4000, 3, 0)]
    public void Ink_comes_back_while_the_player_does_something_else_and_the_rest_of_a_period_counts(int ink, int max, int amount, double periods, int after, double left)
    {
        // The 60 amounts to one hour, as the clock advances by hours. In the first row 2.5 periods
        // give 2 * 2 = 4 ink and leave half an hour to wait; in the second 2 + 3 is cut to the
        // maximum of 3.
        Rules.ChargesData = new() { QuoteChargeMax = max, QuoteChargeRestoreAmount = amount, QuoteChargeRestoreTime = 60 };
        Ink.SetInk(ink);
        m_game.Host.SetFocused(false);
        ((ManualClock)m_game.Host.Time.Clock).Advance(TimeSpan.FromHours(periods));
        // A single tick must make up for the whole absence.
        Ink.EverySecondTick();
        Assert.Equal(after, Storage.Data.CurrentInkCount);
        Assert.Equal(left, Ink.RefillTimerValue.CurrentValue.TotalHours, precision: 2);
        // The start is Never exactly when the ink is full, so a full store has no period running.
        Assert.Equal(after == max, Storage.Data.InkRefillStartTimestamp == QuoteChoiceStorage.Never);
    }

    [Fact]
    public void Spending_lets_a_period_run_on_but_a_new_run_forgets_it()
    {
        Ink.SetInk(2);
        long start = Storage.Data.InkRefillStartTimestamp;
        ((ManualClock)m_game.Host.Time.Clock).Advance(TimeSpan.FromHours(1));
        Ink.SpendInk(1);
        // The hour that has passed is not lost: spending keeps the old start.
        Assert.Equal((1, start), (Storage.Data.CurrentInkCount, (long)Storage.Data.InkRefillStartTimestamp));

        Get<QuoteChoiceEventController>().StartEvent();
        Ink.SpendInk(1);
        // StartEvent drops the old period, and the next spending begins one at the present time,
        // 3600 seconds after the first.
        Assert.Equal((2, start + 3600), (Storage.Data.CurrentInkCount, (long)Storage.Data.InkRefillStartTimestamp));
    }

    [Fact]
    public void The_calendar_leads_to_no_folder_but_the_event_s_own()
    {
        var paths = Get<QuoteChoiceLevelLoaderPathCreator>();
        Storage.SetCustomDataJson("""{ "version": "3", "config_name": "pick" }""");
        Assert.Equal(Path.Combine(Folders.Persistent, "remoteLevels", "QuoteChoice", "3", "pick", "English", "x.txt"), paths.GetLocalPath("x"));

        // The same path creator now answers for the new data, so it holds on to no earlier folder.
        // Two dots as names would lead up and out of the event's folder, and asking for it throws.
        Storage.SetCustomDataJson("""{ "version": "..", "config_name": ".." }""");
        Assert.ThrowsAny<Exception>(paths.GetLocalFolderPath);
    }

    [Fact]
    public void A_run_that_was_offered_and_never_begun_has_no_say_in_the_next()
    {
        Get<EventScheduleRemoteConfig>().EventScheduleDataListQuoteChoice.Add(new() { EventId = "spring", CustomData = """{ "version": "1" }""" });
        Storage.Data.CurrentEventId = "spring";
        Assert.Equal("1", Get<QuoteChoiceDataProvider>().GetCustomData().Version);

        // The id of spring is still set at this point; preparing summer must put its own data in
        // place of what the schedule says for spring.
        Storage.Prepare(new() { EventId = "summer", CustomData = """{ "version": "2" }""" });
        Assert.Equal("2", Get<QuoteChoiceDataProvider>().GetCustomData().Version);
    }

    [Fact]
    public void A_run_that_is_on_keeps_its_say_while_the_next_is_near()
    {
        Rules.LevelToAvailable = 0;
        var (now, runs) = (m_game.Host.Time.UtcNow, Get<EventScheduleRemoteConfig>().EventScheduleDataListQuoteChoice);
        // The two runs overlap: spring has 24 hours left when summer has been on for one.
        foreach (var (id, start) in ((string, int)[])[("spring", -24), ("summer", -1)])
            runs.Add(EventScheduleData.Between(now.AddHours(start), now.AddHours(start + 48), QuoteChoiceConstants.EventName, id));
        Get<EventsStorageModel>().Data.EventsToStart.Add(new() { EventId = "spring", EventName = QuoteChoiceConstants.EventName, EndDateTime = now.AddHours(24) });
        Storage.Data.CurrentEventId = "spring";

        m_game.Container.Signals.Fire(new EventFinishedSignal(QuoteChoiceConstants.EventName, "winter"));
        Assert.Equal("spring", Storage.Data.CurrentEventId);
        Get<EventStartProcessor>().GetBehaviour(QuoteChoiceConstants.EventName).TryStartEvent(runs[^1]);
        Assert.Equal("spring", Storage.Data.CurrentEventId);
    }

    [Fact]
    public void The_last_saying_that_was_paid_with_ink_is_still_to_be_played()
    {
        Generator.Generate();
        Ink.SetInk(0);
        // No ink is left, but the drawn saying is not completed yet. Once it is, nothing remains
        // to be played.
        Assert.True(Get<QuoteChoiceDataProvider>().HasQuotes);
        Storage.CompleteCurrentLevel();
        Assert.False(Get<QuoteChoiceDataProvider>().HasQuotes);
    }

    [Fact]
    public void The_first_slot_of_the_record_is_empty()
    {
        var bytes = new System.Buffers.ArrayBufferWriter<byte>();
        BinaryRecords.Write(bytes, new QuoteChoiceStorage { CurrentTier = 2 });
        // Fixes the first two bytes, so that a change at the start of the layout shows up here
        // even if writing and reading still agree.
        Assert.Equal([19, 0], bytes.WrittenSpan[..2].ToArray());
        Assert.Equal(2, BinaryRecords.Read<QuoteChoiceStorage>(bytes.WrittenSpan.ToArray()).CurrentTier);
    }

    static QuoteChoiceEventBundle Theme(string id, params EQuoteChoiceMood[] moods) => new()
    {
        BundleId = id,
        Levels = [.. from mood in moods from length in new[] { Short, Medium, Long } select new QuoteChoiceLevelData { Mood = mood, Length = length }],
    };

    /// <summary>
    /// The list is built at once, so the turns happen here and in order; a lazy sequence would turn
    /// the reels whenever it is read.
    /// </summary>
    static List<T> Draw<T>(int count, Action draw, Func<T> read) => [.. Enumerable.Range(0, count).Select(_ =>
    {
        draw();
        return read();
    })];

    /// <summary>
    /// Takes the mood before the length, while the generator takes the length first. Later turns of
    /// mood or length go on in the theme that was won.
    /// </summary>
    void Win(string theme, EQuoteChoiceMood mood, EQuoteChoiceLength length)
    {
        Generator.DebugGenerateLevel(theme, length, mood);
        Storage.CompleteCurrentLevel();
    }

    T Get<T>() where T : class => m_game.Container.Resolve<T>();
}
