/*
 * Checks the rules of events against a started game: when runs are offered, begin and end, which
 * rewards and settings they get, and how their buttons, texts and colours appear. The constructor
 * brings the game to its menu; tests then resolve services from its container through Get, change
 * configs or stored data, and call the processors directly or drive the game until a condition
 * holds. Dates are mostly set relative to Now, which reads the clock of the game's host. Dispose
 * closes the game and fails the test if errors were recorded. The button controllers and templates
 * at the end supply just enough view for the button tests.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.AdaptiveChest;
using Zarnock.Game.Events.PictureClues;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Events.Solitaire;
using Zarnock.Game.Events.Thematic;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui;
using Zarnock.LocalServices;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Events;

public sealed class EventRulesTests : IDisposable
{
    readonly StartedGame m_game = new();

    /// <summary>
    /// xUnit makes a new instance for every test case, so changes to the configs and storage of one
    /// game do not reach the next case through the container.
    /// </summary>
    public EventRulesTests() => m_game.UntilMenu();

    DateTime Now => m_game.Host.Time.UtcNow;

    public void Dispose()
    {
        // The game is closed before its errors are read, so an error recorded during shutdown also
        // fails the test.
        m_game.Dispose();
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void A_run_can_be_joined_from_its_start_to_the_end_of_its_set_or_else_to_its_end()
    {
        var open = EventScheduleData.Between(new(2026, 3, 2), new(2026, 3, 6), "Chest", "open");
        var closing = EventScheduleData.Between(new(2026, 3, 2), new(2026, 3, 6), "Chest", "closing");
        // The day comes first in this text: it means 4 March, which is why only 2 and 3 March are
        // left below.
        closing.EndOfSetTime = "04/03/2026 00:00:00";
        // The end is exclusive: the run ends as 6 March begins, so the 5th is the last day that
        // holds.
        Assert.Equal([2, 3, 4, 5], Days(open.IsOnScheduleAt));
        Assert.Equal([2, 3], Days(closing.IsOnScheduleAt));
        // The margin of one day opens the run earlier, from 1 March, but does not carry it past
        // the end of its set: the 4th stays out.
        Assert.Equal([1, 2, 3], Days(time => closing.IsNearAt(time, days: 1)));

        static IEnumerable<int> Days(Func<DateTime, bool> holds) => Enumerable.Range(1, 7).Where(day => holds(new(2026, 3, day)));
    }

    [Fact]
    public void The_name_of_each_event_fits_on_its_button_in_every_language()
    {
        var (settings, canvas, lines, tooLong) = (Get<EventSettingsConfig>(), new Node("Canvas") { new Canvas() }, new List<Rect>(), new List<string>());
        // The texts are read from the source tree, found relative to this source file, so a newly
        // added style folder is measured without a change here.
        var styles = Directory.GetFiles(SourceFile.Beside("../../../content/events/styles"), "texts.csv", SearchOption.AllDirectories);
        Scene.Active.Add(canvas);
        foreach (var language in Terms.Languages)
        {
            Terms.CurrentLanguage = language;
            foreach (var eventName in settings.GetAllEventNames()) Measure(settings.GetLocalizationKey(eventName, "enter_button_title_key"));
            foreach (var style in styles)
            {
                // A style's texts are in force only while its own file is measured. Taking them
                // back under the same owner name keeps one style's terms from answering for the
                // next.
                Terms.Import(File.ReadAllText(style), owner: "style");
                // The first column holds the key of the term, and only keys ending in ".short" are
                // measured.
                foreach (var (_, values) in CsvFile.Read(File.ReadAllText(style)).Where(row => row.Values[0].EndsWith(".short", StringComparison.Ordinal))) Measure(values[0]);
                Terms.TakeBack("style");
            }
        }
        // Names that don't fit are gathered with their language and checked once at the end, so
        // one failure shows the whole list.
        Assert.Empty(tooLong);

        void Measure(string term)
        {
            canvas.Add(EventEnterButtonTemplates.Plate(term, out var name, out _));
            // The game takes a step between adding the plate and reading its bounds, so the
            // measuring sees the plate as part of the running scene.
            m_game.Host.Step();
            name.GetRangeBounds(0, name.RawText.Length, lines);
            // The width runs from the leftmost to the rightmost edge over all lines, so a name
            // broken into several lines is judged by its full spread and not by its first line.
            if (lines.Max(line => line.XMax) - lines.Min(line => line.XMin) > name.Rect.Rect.Width) tooLong.Add($"{Terms.CurrentLanguage}: {name.RawText}");
        }
    }

    [Fact]
    public void A_picture_of_the_collection_covers_what_stands_in_its_place()
    {
        var picture = new CollectionPictureWidget("", "");
        // Hidden graphics are searched too, so a placeholder that is inactive at the moment still
        // may not come after the picture.
        var drawnLast = CollectionTiles.Picture(picture).FindAllBelow<Graphic>(inactive: true).Last();
        Assert.Same(picture.m_pictureImage, drawnLast);
    }

    [Fact]
    public void A_chapter_without_marks_has_the_usual_ones()
    {
        // The chapters cover an empty list, a missing one, a null one and one with a mark of its
        // own. The first three must come out alike.
        var book = JsonConvert.DeserializeObject<ThematicsEventLevelInfoData>("""
            { "chapter_list": [{ "chapter": [] }, {}, { "chapter": null }, { "chapter": [{ "position": 1, "value": 4 }] }] }
            """)!;
        // The level count of a chapter matches the value of its last mark: 40 with the usual
        // marks, 4 where the chapter brings its own.
        Assert.Equal([40, 40, 40, 4], book.ChapterList.Select(chapter => chapter.GetAllLevelCount()));
        Assert.Equal([(0.2f, 10), (0.3f, 15), (0.5f, 25), (0.8f, 30), (0.975f, 40)], book.ChapterList[0].Marks.Select(mark => (mark.Position, mark.Value)));
        // Of 50 levels the first chapter takes 40, which makes one full chapter and leaves 10 for
        // the chapter at index 1.
        Assert.Equal((1, 10), (book.GetFullChaptersCount(50), book.GetScoreForChapter(1, 50)));
    }

    [Fact]
    public void Of_two_runs_with_one_name_the_second_waits_until_the_first_is_over()
    {
        var (schedule, events, starts) = (Get<EventScheduleRemoteConfig>(), Get<EventsModuleDataProvider>(), Get<EventStartProcessor>());
        schedule.LevelToAvailable = 0;
        // Both runs have the same name and the same hours and differ only in their id, so the
        // second is held back by the first and not by its dates.
        schedule.EventScheduleDataListChest.AddRange(((string[])["first", "second"]).Select(id => EventScheduleData.Between(Now.AddDays(-1), Now.AddDays(1), "Chest", id)));
        Assert.Equal("first waits", Runs());
        Get<IEventModule>().StartEvent("first");
        Assert.Equal("first runs", Runs());
        Get<IEventModule>().FinishEvent("first", sendCompletedEvent: false);
        Assert.Equal("second waits", Runs());

        string Runs()
        {
            // Every look at the runs first gives the processor a chance to start something. The
            // exact text then also proves that the other run is neither waiting nor running.
            starts.TryStartEvents();
            var waiting = events.GetEventsListToStart().Select(run => $"{run.EventId} waits");
            return string.Join(", ", waiting.Concat(events.GetCurrentEvents().Select(run => $"{run.EventId} runs")));
        }
    }

    [Fact]
    public void An_invitation_to_what_is_won_and_over_is_not_in_the_way_of_the_next()
    {
        var (schedule, events) = (Get<EventScheduleRemoteConfig>(), Get<EventsModuleDataProvider>());
        schedule.LevelToAvailable = 0;
        schedule.EventScheduleDataListChest.AddRange(((string[])["first", "second"]).Select(id => EventScheduleData.Between(Now.AddDays(-1), Now.AddDays(1), "Chest", id)));
        Get<EventStartProcessor>().StartUnannounced();
        var first = events.GetEventById("first")!;
        // Full currency makes the run a won one, though its hours still have a day to go.
        first.CurrentCurrency = first.MaxCurrency;
        Get<EventFinishProcessor>().TryFinishEvent();
        Get<EventPanelShowProcessor>().RemoveFromStack("Chest", EEventResourcesType.EventPanel);
        Get<IEventModule>().FinishEvent("first", sendCompletedEvent: true);
        // The update is not awaited here; the game is driven below until the second run has
        // started, which fails if something left over from the first still blocks the stack.
        Get<PopupStackController>().UpdatePopupStackState().Forget();
        m_game.Until(() => events.IsEventStartedById("second"));
    }

    [Fact]
    public void A_further_run_of_the_chest_that_comes_again_is_offered_anew_when_its_hours_went_by_without_the_player()
    {
        var (schedule, events, starts, chest) =
            (Get<EventScheduleRemoteConfig>(), Get<EventsModuleDataProvider>(), Get<EventStartProcessor>(), Get<AdaptiveChestEventController>());
        (schedule.LevelToAvailable, Get<AdaptiveChestRemoteConfig>().AdaptiveChestEnabled) = (0, true);
        var entry = EventScheduleData.Between(Now.AddDays(-1), Now.AddDays(9), "AdaptiveChest", "tide");
        // The entry is open for nine more days, while one run of it lasts 24 hours and may be
        // restarted twice.
        entry.CustomData = """{ "restart_count": 2, "duration_hours": 24 }""";
        schedule.EventScheduleDataListAdaptiveChest.Add(entry);
        schedule.ValidateConfig();
        starts.StartUnannounced();
        Get<IEventModule>().FinishEvent("tide", sendCompletedEvent: true);
        // Each round lets two days pass over an offer of one day. Three rounds take six of the
        // nine days left, so the schedule entry itself stays open, and they are more than the two
        // restarts allowed: an offer nobody took must not use one up.
        for (var day = 0; day < 3; day++)
        {
            chest.EverySecondTick();
            starts.TryStartEvents();
            // The id stays "tide-1" in every round while the end moves along with the clock, so
            // this is a fresh offer and not the stale one. Single also fails if a second offer is
            // waiting.
            Assert.Equal(("tide-1", Now.AddDays(1)), events.GetEventsListToStart().Select(run => (run.EventId, run.EndDateTime)).Single());
            ((ManualClock)m_game.Host.Time.Clock).Advance(TimeSpan.FromDays(2));
            starts.TryStartEvents();
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_run_that_is_over_makes_way_for_the_next_without_a_word_and_else_stays_for_its_goodbye(bool hasNext)
    {
        var schedule = Get<EventScheduleRemoteConfig>();
        schedule.EventScheduleDataListChest.Add(EventScheduleData.Between(Now.AddDays(-90), Now.AddDays(-80), "Chest", "spring"));
        if (hasNext) schedule.EventScheduleDataListChest.Add(EventScheduleData.Between(Now.AddDays(-1), Now.AddDays(1), "Chest", "autumn"));
        schedule.ValidateConfig();
        // The stored run ended 80 days ago with 5 of 90, so it is over without having been won.
        Get<EventsStorageModel>().Data.Events.Add(new()
        {
            EventName = "Chest", EventId = "spring", StartDateTime = Now.AddDays(-90), EndDateTime = Now.AddDays(-80), CurrentCurrency = 5, MaxCurrency = 90,
        });
        Get<EventFinishProcessor>().TryFinishEvent();
        // With "autumn" on schedule the old run is finished at once. Without a successor it must
        // still be unfinished after the same call.
        Assert.Equal(hasNext, Get<EventsModuleDataProvider>().IsEventFinished("spring"));
    }

    [Fact]
    public void Currency_that_is_a_reward_reaches_the_run_of_today_beside_one_that_is_over()
    {
        var stored = Get<EventsStorageModel>().Data.Events;
        // The two runs share a name and differ only in their id and place in the list; the reward
        // has to reach the later one.
        stored.AddRange(((string[])["over", "today"]).Select(static id => new EventStorageData { EventName = "Chest", EventId = id }));
        Assert.True(m_game.Container.Create<RewardEventCurrencyApplyBehaviour>().Grant(new RewardData { RewardType = RewardType.EventCurrency, RewardId = "Chest", Value = 3 }));
        Assert.Equal(3, stored[1].CounterCurrency);
    }

    [Theory, InlineData(10, 0, true), InlineData(9, 0, false), InlineData(10, -1, false)]
    public void A_task_asks_for_tokens_only_while_that_many_are_left_and_the_event_lasts_the_day_out(int left, int minutesAfterMidnight, bool isGiven)
    {
        // 3 counted and 4 current make 7, so a maximum of 7 + left leaves exactly that many to
        // collect. The task wants 10: 10 left is enough, 9 is not. An end at midnight still covers
        // the day, while one minute earlier refuses the task even with 10 left.
        Get<EventsStorageModel>().Data.Events.Add(new()
        {
            EventName = "Constellations", EventId = "stars", CounterCurrency = 3, CurrentCurrency = 4, MaxCurrency = 7 + left,
            StartDateTime = Now, EndDateTime = Now.Date.AddDays(1).AddMinutes(minutesAfterMidnight),
        });
        var task = Get<DailyTaskBehaviorFactory>().CreateBehaviour(new() { DailyTaskType = EDailyTaskType.CollectEventCurrency, Task = """{"count":10}""" })!;
        Assert.Equal(isGiven, task.CanRunTask());
    }

    [Fact]
    public void Rewards_take_turns_and_those_that_were_won_wait_until_all_are()
    {
        var rewards = Get<RewardEventController>();
        foreach (var won in (string[])["boat", "cat", "key", "umbrella"]) rewards.ApplyReward("Constellations", won);
        // The calls run in order and each moves the turn. Kettle and fish are still to be won, and
        // an unknown priority is passed over. Cat comes although it was won, because it is asked
        // for by name, and then the turn goes back to kettle.
        Assert.Equal(["kettle", "fish", "cat", "kettle"], [Next(), Next("unknown"), Next("cat"), Next()]);

        rewards.TryApplyRewardConfig(RewardType.Picture, "stars_kettle");
        rewards.ApplyReward("Constellations", "fish");
        // Now that fish and the picture have been applied too, rewards won earlier come round
        // again: boat was won at the very start.
        Assert.Equal(["kettle", "boat"], [Next(), Next()]);
        Assert.False(rewards.TryGetRewardForEvent("Unknown", "", out _));

        // A failed lookup shows as an empty string, so it can't pass for a reward in the lists
        // above.
        string Next(string priority = "") => rewards.TryGetRewardForEvent("Constellations", priority, out var id) ? id : "";
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_missed_run_takes_the_bundle_of_its_book_away_but_no_picture_that_was_won_before(bool isWon)
    {
        // The run ended a day ago and has no stored event, so the player never took part in it.
        Get<EventScheduleRemoteConfig>().EventScheduleDataListThematics.Add(EventScheduleData.Between(Now.AddDays(-9), Now.AddDays(-1), "Garden", "missed"));
        Get<CollectionPictureConfig>().AddPictureConfig(new() { Id = "Garden_1", EventName = "Garden" });
        if (isWon) Get<CollectionController>().SaveCollectionPicture(new() { PictureId = "Garden_1" });
        var pictures = Get<ThematicsEventBundleLoaderProvider>().GetLocalPathToCollection("Garden");
        // An empty directory stands at the path of the collection, since the checker is judged
        // only by whether that path still exists.
        Directory.CreateDirectory(pictures);
        Get<ThematicsEventExpiredEventsChecker>().CheckExpiredEventsDirectories();
        Assert.Equal(isWon, Directory.Exists(pictures));
    }

    [Fact]
    public void The_texts_of_books_that_are_gone_stay_whole_and_in_their_languages()
    {
        var stored = new BundleLoaderStorage();
        // The quoted field holds a line break, so splitting the text by lines would tear the row
        // apart. The row "gone" lacks the ending ".include_in_local" and must not be kept.
        stored.KeepLocalization("Key,English,Spanish\nold.include_in_local,\"two\nlines\",dos\nnew.include_in_local,first,primero\ngone,a,b\n");
        // Here Italian stands before Spanish, so values have to be matched by the name of the
        // language and not by column.
        stored.KeepLocalization("Key,English,Italian,Spanish\nnew.include_in_local,last,ultimo,último\n");
        // A language met later is added as the last column. The old row gets an empty field for
        // it, while the new row takes its latest values.
        string[][] expected = [["Key", "English", "Spanish", "Italian"], ["old.include_in_local", "two\nlines", "dos", ""], ["new.include_in_local", "last", "último", "ultimo"]];
        Assert.Equal(expected, CsvFile.Read(stored.Localization!).Select(row => row.Values));
    }

    [Fact]
    public void A_damaged_picture_goes_so_that_a_sound_one_can_come()
    {
        var path = Get<PictureCluesLevelLoaderPathCreator>().GetPicturePath("kettle", isLocal: true);
        SafeFile.Write(path, "no picture"u8);
        // Bytes that are no image must give null and not an exception, and the file must be gone
        // afterwards, or the next load would find the same damaged file in place.
        Assert.Null(m_game.Get(() => Get<PictureCluesImageLoader>().LoadSprite("kettle")));
        Assert.False(File.Exists(path));
    }

    [Fact]
    public void A_running_event_keeps_its_settings_until_it_has_a_new_version()
    {
        var entry = EventScheduleData.Between(Now, Now.AddDays(1), "Garden", "garden");
        Get<EventScheduleRemoteConfig>().EventScheduleDataListThematics.Add(entry);
        Get<EventScheduleRemoteConfig>().ValidateConfig();
        var remote = new ThematicsEventRemoteData { EventsName = "Garden", ConfigName = "old" };
        Get<ThematicsEventRemoteConfig>().m_thematicEventData.Add(remote);
        var fixation = m_game.Container.Create<ThematicsEventSettingsFixationController>();

        fixation.TryRecordEventSettings("garden");
        // The live object is changed after the recording, so getting "old" back proves that the
        // record is a copy and not a reference to it.
        remote.ConfigName = "new";
        Assert.Equal("old", fixation.GetRecordedSettings("garden")!.RemoteData!.ConfigName);
        // A new version on the schedule entry outdates the record, and the live settings are taken
        // again.
        entry.EventVersion = "1";
        Assert.Equal("new", fixation.GetRecordedSettings("garden")!.RemoteData!.ConfigName);

        // The version matches, so the record is tried, but its JSON breaks off. The answer is then
        // null, not an exception and not the live settings.
        Get<EventSettingsFixationStorageModel>().Data.RecordedEventSettings["garden"] = new() { Version = "1", Settings = "{" };
        Assert.Null(fixation.GetRecordedSettings("garden"));
    }

    [Fact]
    public void An_event_keeps_its_settings_also_when_it_takes_none_from_the_first_days_of_a_new_player()
    {
        // The additional settings are an empty object and contribute nothing. The record must
        // still hold the section of the event's own settings.
        BeginFirstStream(new() { EventName = "DuelTowers", EventId = "first", DurationHours = 5, AdditionalSettings = "{}" });
        Get<IEventSettingFixation>().GetEventSettingsFixationController(EEventCategory.DuelTowers)!.TryRecordEventSettings("first");
        Assert.Contains("duels_remote_data", Get<EventSettingsFixationStorageModel>().Data.RecordedEventSettings["first"].Settings);
    }

    [Theory, InlineData("one", "two"), InlineData("two", "one")]
    public void The_first_book_of_a_new_player_has_other_sayings_than_the_next_of_its_name(string next, string expected)
    {
        Get<ThematicsEventRemoteConfig>().m_thematicEventData.AddRange([new() { EventsName = "Garden", Version = "one" }, new() { EventsName = "Garden", Version = "two" }]);
        BeginFirstStream(new() { EventName = "Garden", EventId = "first", DurationHours = 5 });
        var (schedule, missed) = (Get<EventScheduleRemoteConfig>(), EventScheduleData.Between(Now, Now.AddDays(2), "Garden", "missed"));
        // The entry "first" names no version itself. The scheduled run of today carries the
        // expected one, the coming run the other. The two cases swap them, so the order of the
        // remote list can't decide the result.
        var later = EventScheduleData.Between(Now.AddDays(9), Now.AddDays(19), "Garden", "later");
        (missed.EventVersion, later.EventVersion) = (expected, next);
        schedule.EventScheduleDataListThematics.AddRange([missed, later]);
        schedule.ValidateConfig();
        var fixation = m_game.Container.Create<ThematicsEventSettingsFixationController>();
        Assert.Equal((expected, next), (fixation.GetRecordedSettings("first")!.RemoteData!.Version, fixation.GetRecordedSettings("later")!.RemoteData!.Version));

        fixation.TryRecordEventSettings("first");
        // With the live list emptied, the version can only come from what was recorded.
        Get<ThematicsEventRemoteConfig>().m_thematicEventData.Clear();
        Assert.Equal(expected, fixation.GetRecordedSettings("first")!.RemoteData!.Version);
    }

    [Fact]
    public void The_words_and_colours_of_a_style_are_met_only_in_the_run_that_wears_it()
    {
        // One token is kept through the whole test, so it shows both that a style's colour is put
        // on and that it is taken off again.
        var token = m_game.Container.Instantiate(Template.Of<CellEventCurrencyTemplate>());
        var (schedule, skins, june) = (Get<EventScheduleRemoteConfig>(), Get<IEventsReskinModule>(), EventScheduleData.Between(Now.AddDays(-1), Now.AddDays(9), "Chest", "june"));
        june.StyleId = "Midsummer";
        schedule.EventScheduleDataListChest.Add(june);
        schedule.ValidateConfig();
        Get<EventsReskinConfig>().RemoteData.RemotePathData = [new() { EventName = "Chest", Path = $"{LocalServer.Address}Zarnock/Styles/Chest/" }];
        var loading = skins.LoadSkins(consistently: true);
        // The load was only started above; the game has to be driven until it completes, because
        // the skins are used from here on.
        m_game.Until(() => loading.IsCompleted);

        Assert.Equal("The Sea Chest", GetTitleIn("first", styleId: ""));
        Assert.Equal("The Midsummer Chest", GetTitleIn("june", june.StyleId));
        // The run in June has been finished inside GetTitleIn, so its words must be gone already,
        // without another skin being loaded.
        Assert.Equal("The Sea Chest", Terms.Translate("chest.title"));
        Assert.Equal(Color.Hex("E9F0D6"), token.m_backgroundImage.Color);
        // Called for its effect on the token, not for the title: a run without a style has to
        // bring back the token's own colour.
        GetTitleIn("last", styleId: "");
        Assert.Equal(token.m_backColor, token.m_backgroundImage.Color);

        string GetTitleIn(string eventId, string styleId)
        {
            Get<EventsModuleDataProvider>().GetCurrentEvents().Add(new() { EventName = "Chest", EventId = eventId, StyleId = styleId });
            skins.LoadSkinForEvent("Chest", styleId);
            var title = Terms.Translate("chest.title");
            token.Init(new() { EventName = "Chest" });
            // The run is finished before the title is returned, so that two runs named Chest never
            // stand side by side in the next call.
            Get<IEventModule>().FinishEvent(eventId, sendCompletedEvent: false);
            return title;
        }
    }

    [Fact]
    public void The_offer_button_of_a_new_player_is_locked_unlocks_at_its_level_and_goes_with_its_event()
    {
        // The event unlocks at level 2, and that number must appear in the message of the locked
        // button.
        BeginFirstStream(new() { EventName = "Chest", EventId = "first", LevelToUnlock = 2, DurationHours = 5 });
        var button = m_game.Container.Instantiate(Template.Of<ChestButtonTemplate>());
        var view = button.m_view;
        button.Initialize();
        button.Show();
        Assert.True(view.IsLocked && view.Node.ActiveSelf);
        view.ToggleLockedMessage();
        Assert.Contains("2", view.m_lockedEventMenuOfferWidget.m_lockedBubbleWidget.m_messageText.RawText.ToString());

        button.Hide();
        // The index counts from zero, so 1 is the second level, the one that unlocks. The button
        // is hidden before and shown after the change, so it judges its state anew.
        Get<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 1;
        button.Show();
        m_game.Until(() => Get<EventsModuleDataProvider>().IsEventStartedById("first"));
        m_game.Host.Step();
        Assert.True(!view.IsLocked && view.Node.ActiveSelf && Get<IEventFirstStreamModule>().IsEventUnlocked("first"));

        // Moving the end to the present is enough: the button has to go by itself as the game runs
        // on, without a call to Hide.
        Get<EventsModuleDataProvider>().GetEventById("first")!.EndDateTime = Now;
        m_game.Until(() => !view.Node.ActiveSelf);
    }

    [Fact]
    public void The_offer_button_of_an_unlocked_event_waits_with_its_invitation_and_calls_it()
    {
        BeginFirstStream(new() { EventName = "Chest", EventId = "first", LevelToUnlock = 1, DurationHours = 5 });
        Get<IEventFirstStreamModule>().UnlockEvent("first");
        // The invitation is stored as already waiting, so the button has to find it there, and the
        // click below must turn that very offer into a started run.
        Get<EventsStorageModel>().Data.EventsToStart.Add(new() { EventName = "Chest", EventId = "first", StartDateTime = Now, EndDateTime = Now.AddHours(5) });
        var button = m_game.Container.Instantiate(Template.Of<ChestButtonTemplate>());
        button.Initialize();
        button.Show();
        Assert.True(button.m_view is { IsLocked: false, Node.ActiveSelf: true });
        button.m_view.m_targetButton.Click();
        m_game.Until(() => Get<EventsModuleDataProvider>().IsEventStartedById("first"));
    }

    [Fact]
    public void An_event_of_a_new_player_that_needs_no_unlocking_begins_with_their_next_level()
    {
        BeginFirstStream(new() { EventName = "Chest", EventId = "first", CanShowMenuWidget = false, DurationHours = 5 });
        var starts = Get<EventStartProcessor>();
        starts.TryStartEvents();
        // The reward is noted while the run waits. A second look at the schedule must not choose
        // another, and the run that starts has to carry the same one.
        var reward = Get<EventsModuleDataProvider>().GetEventsListToStart().Single().RewardConfigId;
        starts.TryStartEvents();
        starts.StartUnannounced();
        Assert.Equal(reward, Get<EventsModuleDataProvider>().GetEventById("first")?.RewardConfigId);
    }

    // There may be time left for another, which still can't begin.
    [Theory, InlineData(true, 60, true), InlineData(false, 60, false), InlineData(true, 0, false)]
    public void The_button_to_begin_again_stands_only_while_that_is_possible(bool isPossible, int seconds, bool isSeen)
    {
        var button = m_game.Container.Instantiate(Template.Of<RestartButtonTemplate>());
        (button.IsPossible, button.Left) = (isPossible, TimeSpan.FromSeconds(seconds));
        button.Initialize();
        button.Show();
        // No step lies between Show and this check, so the button must be right from the moment it
        // is shown.
        Assert.Equal(isSeen, button.m_view.Node.ActiveSelf);
    }

    [Fact]
    public void A_book_of_cards_keeps_its_levels_under_their_own_name()
    {
        var json = JsonConvert.SerializeObject(new SolitairesEventSettingsFixationStorageData { RemoteData = new() { ConfigName = "cards" } }, SaveJson.Indented);
        Assert.Equal("cards", (string?)JObject.Parse(json)["solitaire_remote_data"]?["config_name"]);
        // The variable has the base type on purpose: the settings must be found through it too,
        // although the JSON keeps them under the name of the derived type.
        ThematicsEventSettingsFixationStorageData read = JsonConvert.DeserializeObject<SolitairesEventSettingsFixationStorageData>(json, SaveJson.Indented)!;
        Assert.Equal("cards", read.RemoteData!.ConfigName);
    }

    [Fact]
    public void The_dot_of_a_completed_page_is_a_tick()
    {
        Scene.Active.Add(new Node("Canvas") { new Canvas(), EventKit.Pages(new(100, 100), out var pages) });
        pages.AddPage(new("Kept"), isCompleted: true);
        pages.AddPage(new("Missed"));
        // The pairs give the plain background and the tick: a completed page shows only the tick,
        // the other only the background.
        Assert.Equal([(false, true), (true, false)], pages.Node.FindAllBelow<PageItemWidget>().Select(dot => (dot.m_targetBackground!.Enabled, dot.m_completedIcon!.Enabled)));
    }

    [Fact]
    public void The_piece_of_a_puzzle_has_the_colours_of_its_event_and_a_missing_one_is_seen()
    {
        var piece = new SpecialResultProgressCurrencyTargetTemplate().Create().m_specialEventPuzzleWidget;
        // Only the colour of the upper part is given. The lower part has none and must fall back
        // to a glaring magenta instead of passing unnoticed.
        piece.Initialize(new() { m_eventVisualColorItems = [new("puzzle_up_color", Kit.Teal)] });
        Assert.Equal((Kit.Teal, Color.Hex("FF00FF")), (piece.m_puzzleUpImage.Color, piece.m_puzzleDownImage.Color));
    }

    T Get<T>() where T : class => m_game.Container.Resolve<T>();

    /// <summary>
    /// Writes a first stream straight into storage as if its schedule had been received and the
    /// stream had begun now, with the entry alone in the first inner list. Tests call it before the
    /// button or processor that is to read it.
    /// </summary>
    void BeginFirstStream(EventFirstStreamScheduleData entry)
    {
        var stream = Get<EventFirstStreamStorageModel>().Data;
        stream.CachedRemoteData = new() { IsEnabled = true, Duration = 3, EventScheduleDataList = [new() { EventScheduleDataList = [entry] }] };
        (stream.IsEnabled, stream.StartFirstStreamTimeStamp) = (true, TimeExtensions.GetTimestampFromDate(Now));
        Get<EventScheduleRemoteConfig>().LevelToAvailable = 0;
    }

    sealed class RestartButton : UnlockEventButtonController<UnlockEventMenuOfferWidget>
    {
        public bool IsPossible { get; set; }
        public TimeSpan Left { get; set; }

        /// <summary>
        /// The value stays false throughout, so a change in the button's visibility can't come from
        /// here.
        /// </summary>
        protected override ReadOnlyReactiveProperty<bool> EventActivity { get; } = new ReactiveProperty<bool>();

        protected override bool CanRestartEvent() => IsPossible;
        protected override TimeSpan GetDurationToRestart() => Left;
        protected override void ShowUnlockPopup() { }
    }

    sealed class RestartButtonTemplate : Template<RestartButton>
    {
        protected override Node Build(RestartButton button)
        {
            // The components are assigned to the view's fields and also placed in the node below;
            // with the fields alone they would not be part of the tree.
            var view = button.m_view = new() { m_targetButton = new() };
            return new("Restart", rect: UiRect.Box(176, 176))
            {
                button,
                new Node("View", rect: UiRect.Fill()) { view, view.m_targetButton, Kit.Text("", 30, out view.m_timerText) },
            };
        }
    }

    sealed class ChestButton : OpenEventMenuOfferButtonController<OpenEventMenuOfferView>
    {
        protected override EEventCategory EventCategory => EventsModuleDataProvider.GetEventCategory("Chest");
        protected override ReadOnlyReactiveProperty<bool> EventActivity { get; } = new ReactiveProperty<bool>();

        /// <summary>
        /// Gives null as long as no run named Chest has been stored, which is the state in which
        /// the locked button is first shown.
        /// </summary>
        protected override EventStorageData? GetEventStorage() => EventsModuleDataProvider.GetEventByName("Chest");
        /// <summary>
        /// A fixed hour that ignores the stored end, so this value can't be what hides the button
        /// when its event ends.
        /// </summary>
        protected override TimeSpan GetDurationToEnd() => TimeSpan.FromHours(1);
        protected override void ShowEventPopup() { }
    }

    sealed class ChestButtonTemplate : Template<ChestButton>
    {
        protected override Node Build(ChestButton button)
        {
            var locked = new LockedEventMenuOfferWidget { m_canvasGroup = new() };
            // The animation is written directly into the widget's field, while the returned node
            // goes into the cover below.
            var padlock = EventLock.Create(UiRect.Box(84, 84), Color.White, out locked.m_eventUnlockAnimation);
            var bubble = BaseBoosterBubbleWidget.Create<InactiveBubbleWidget>(out var message);
            locked.m_lockedBubbleWidget = message;
            var view = button.m_view = new() { m_lockedEventMenuOfferWidget = locked, m_targetButton = new(), m_unlockedRoot = new("Unlocked") };
            // What belongs to the locked state sits under one node beside the unlocked root, so
            // the two can be shown apart from each other.
            var cover = new Node("Locked", rect: UiRect.Fill()) { locked, locked.m_canvasGroup, padlock, bubble };
            return new("Chest", rect: UiRect.Box(176, 176))
            {
                button,
                new Node("View", rect: UiRect.Fill()) { view, view.m_targetButton, view.m_unlockedRoot, cover },
            };
        }
    }
}
