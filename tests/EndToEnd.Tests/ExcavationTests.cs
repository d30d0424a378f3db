/*
 * Plays the words excavation event through its panels, from the announcement to the chest, and
 * checks what the model keeps over restarts, lost time and changes of language. Most tests open
 * with Begin, which accepts the February run and follows its lesson up to the first paid hit.
 * Enter then leads from the menu to the grid, and Hit, DigWord and DigStage tap blocks there.
 * Stage, Model and Field are looked up at each use, so they follow the game through restarts and
 * from one stage to the next. Taps need an initialized grid, and digging needs enough currency for
 * its hits.
 */
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Excavation;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class ExcavationTests() : PlayedEventTests(solved: 40, "event_level_to_available", "event_schedule_data_words_excavation",
    "words_excavation_remote_data", "words_excavation_settings_remote_data")
{
    /// <summary>
    /// A run starts with twelve pickaxes, of which the lesson spends one. The fourteen words are
    /// those of all stages of a set together.
    /// </summary>
    const int StartCount = 12, Words = 14;
    /// <summary>
    /// The run of February 2026. IsFinished asks about this one even after a test has moved on to
    /// April.
    /// </summary>
    const string RunId = "WordsExcavation_2026_02";

    static WordsExcavationEventPanel Panel => PlayedGame.Find<WordsExcavationEventPanel>()!;
    /// <summary>
    /// The panel has more than one grid, so this takes the first that is initialized. It is null
    /// until there is one, which Enter waits for.
    /// </summary>
    static WordsExcavationFieldController? Field => Scene.FindAll<WordsExcavationFieldController>().Find(grid => grid.IsInitialized);
    protected override string[] Lessons => [WordsExcavationInstaller.LessonId];
    WordsExcavationDataModel Model => Get<WordsExcavationDataModel>();
    WordsExcavationFieldData Stage => Get<WordsExcavationSettingsRemoteDataProvider>().GetCurrentStageFieldData()!;
    WordsExcavationProvider Progress => Get<WordsExcavationProvider>();
    bool IsFinished => Get<EventsModuleDataProvider>().IsEventFinished(RunId);

    [Fact]
    public void All_stages_are_dug_through_over_a_restart_and_the_chest_is_given_once()
    {
        Begin();
        var hints = Hints;
        DigStage();
        // The index counts from zero, so 1 is the second stage, and the two open words are those
        // of the first.
        Assert.Equal((1, 2), (Model.CurrentStageIndex, Progress.GetOpenedWordsCount()));
        Game.Wait(1);
        Look("dig-solved");

        // Enough for all the stages that follow, since DigWord keeps hitting until a block is
        // open.
        Model.SetCurrencyCount(200);
        Game.WaitUntil(() => Panel.SecondFieldController.IsInitialized, "for the second grid");
        DigWord(Stage.WordsCoordinates[0]);
        Game.Wait(2);
        // Read after the word is dug, so that the restart has to bring back both what is left and
        // the third word.
        var left = Model.CurrencyCount;
        Restart();
        Enter();
        Assert.Equal((left, 3), (Model.CurrencyCount, Progress.GetOpenedWordsCount()));
        // One word of this stage is open, and one line is in the scene for it after the restart.
        Assert.Single(Scene.FindAll<UILine>());

        for (var stage = 1; stage < 4; stage++)
        {
            DigStage();
            Game.Wait(3);
            // Finishing the stage with index 2 brings no gift, so waiting for the panel here would
            // fail. Those with index 1 and 3 do.
            if (stage == 2) continue;
            Game.WaitFor<WordsExcavationGiftPanel>();
            Look("dig-gift");
            Game.Press(Key.Return);
            Game.WaitUntil(() => PlayedGame.Find<WordsExcavationGiftPanel>() is null, "for the gift to land");
        }
        Assert.Equal(hints + 2, Hints);
        // Opens blocks 0, 3, 6 and so on up to 24, whether or not a word lies there, so the stage
        // is finished from a grid that is dug up unevenly.
        foreach (var cell in Stage.Cells.Where((_, i) => i % 3 == 0).Take(9)) Hit(cell.Coordinate);
        DigWord(Stage.WordsCoordinates[1]);
        Game.Wait(2);
        Look("dig-last");
        DigStage();
        Game.WaitFor<WordsExcavationWinPanel>();
        Game.Wait(1);
        Look("dig-won");
        Game.Press(Key.Return);
        Game.Press(Key.Escape);
        Game.WaitForMenu();
        Restart();
        // The gifts on the way gave two hints and the chest six, which makes eight. The restart
        // shows that the end of the run and its emptied model were saved.
        Assert.Equal((true, 0, 0, hints + 8), (IsFinished, Model.CurrencyCount, Model.CurrentStageIndex, Hints));
    }

    [Fact]
    public void The_keys_choose_a_block_before_they_hit_it_and_dig_on_from_there()
    {
        Begin();
        CloseAll();
        Enter();
        Game.Wait(1);
        var (hits, chosen) = (Model.HitsCount, new List<Node?>());
        // The second number is the total paid so far, not the price of the key: the first Return
        // chooses, the second hits, and the arrow moves on without hitting.
        foreach (var (key, paid) in ((Key, int)[])[(Key.Return, 0), (Key.Return, 1), (Key.RightArrow, 1)])
        {
            Game.Press(key);
            Game.Wait(2);
            Assert.Equal(hits + paid, Model.HitsCount);
            chosen.Add(EventSystem.Current!.SelectedNode);
        }
        Assert.All(chosen, static node => Assert.NotNull(node?.GetComponent<WordsExcavationFieldCellView>()));
        // A hit leaves the choice where it was, and the arrow takes it to another block.
        Assert.Same(chosen[0], chosen[1]);
        Assert.NotSame(chosen[0], chosen[2]);
    }

    [Fact]
    public void Each_stage_is_reported_as_a_chapter_of_its_run()
    {
        // Begin won't do here: the log must be open before the run is accepted, or the start of
        // the first chapter would be missing from it.
        Start(month: 2, day: 21);
        var writer = Get<IAnalyticsLogWriter>();
        writer.StartWrite();
        var file = writer.CurrentLogFilePath;
        Accept();
        DigStage();
        writer.StopWrite();
        var reports = File.ReadLines(file).Where(static line => line.Contains("_chapter\"")).ToArray();
        // One of each, for both services.
        Assert.Equal(["start 1", "start 1", "complete 1", "complete 1", "start 2", "start 2"], reports.Select(static report =>
            $"{report.Split("game_")[1].Split('_')[0]} {report.Split("\"chapter_number\",\"Value\":\"")[1][0]}"));
        Assert.All(reports, static report => Assert.Contains($$"""{"Name":"event_id","Value":"{{RunId}}",""", report));
    }

    [Fact]
    public void Without_pickaxes_nothing_breaks_and_a_won_level_or_the_offer_brings_more()
    {
        Begin();
        Model.SetCurrencyCount(0);
        var hits = Model.HitsCount;
        // Looks for a block that is still closed, as an open one would cost nothing even with
        // pickaxes in hand.
        Hit(Stage.Cells.First(cell => Model.GetCellStrength(cell.Coordinate) > 0).Coordinate);
        Game.Wait(0.5);
        Look("dig-empty");
        Assert.Equal((hits, true), (Model.HitsCount, Field!.m_infoPopupWidget.IsShowing.CurrentValue));

        Game.Tap(PlayedGame.Find<WordsExcavationOfferButonPresenter>()!.m_view.Node);
        BuyOffer();
        Assert.Equal(40, Model.CurrencyCount);
        CloseAll();
        Look("dig-menu");
        Game.StartLevel();
        Game.SolveLevel();
        Game.Wait(1);
        Look("dig-level");
        Game.GoOn();
        Restart();
        Game.Wait(2);
        // The offer brought 40 and the won level four more. Once bought, the offer is gone.
        Assert.Equal((44, false), (Model.CurrencyCount, Get<WordsExcavationOfferController>().IsOnOffer));
    }

    [Fact]
    public void What_is_paid_for_after_the_end_comes_with_the_next_dig()
    {
        Begin();
        Game.Tap(PlayedGame.Find<WordsExcavationOfferButonPresenter>()!.m_view.Node);
        // Twenty days from 21 February lead to 13 March, when the run is over and the pickaxes
        // have no dig to go to.
        BuyOffer(days: 20);
        Assert.StartsWith("The time is up. Your parcel", PlayedGame.Read(Game.WaitFor<NotificationPopupPanel>().m_message), StringComparison.Ordinal);
        // The last dig is still there, and takes nothing any more.
        Restart();
        // The purchase has to outlive the restart as unclaimed, since the next run is what hands
        // it out.
        Assert.NotEmpty(Get<PurchasesDataModel>().Data.UnclaimedProducts);
        CloseAll();
        Assert.True(IsFinished);

        Clock.UtcNow = new(2026, 4, 24, 12, 0, 0, TimeSpan.Zero);
        Restart();
        Game.WaitFor<WordsExcavationEventStartPanel>();
        Game.Wait(3);
        Game.Press(Key.Return);
        Game.WaitFor<WordsExcavationEventPanel>();
        // The gift lies in the menu behind it.
        CloseAll();
        // The new run gives its full twelve, because no lesson takes a hit this time, and the
        // parcel adds 40, which makes 52.
        Assert.Equal((StartCount + 40, 0), (Model.CurrencyCount, Get<PurchasesDataModel>().Data.UnclaimedProducts.Count));
    }

    [Fact]
    public void What_a_hit_uncovers_is_the_player_s_before_it_is_seen()
    {
        Begin();
        var (bonus, before) = (Stage.Cells.Single(cell => cell.Value == "2").Coordinate, Model.CurrencyCount);
        Hit(bonus);
        // Restarts right after the tap, before the bonus can have reached the counter.
        Restart();
        Enter();
        // The block is open already, so this tap neither costs a pickaxe nor gives the bonus
        // again: 11 - 1 + 2 = 12.
        Hit(bonus);
        Assert.Equal(before - 1 + 2, Model.CurrencyCount);

        var hints = Hints;
        GoToStage(4);
        DigStage();
        Restart();
        // The gift of the fourth stage is credited although its panel was not waited for.
        Assert.Equal((4, hints + 2), (Model.CurrentStageIndex, Hints));

        // The chest waits in the menu, and a video puts more into it.
        Enter();
        DigStage();
        Restart();
        Game.Tap(Game.WaitFor<WordsExcavationWinPanel>().m_extraRewardButton.Node);
        Game.WaitUntil(() => IsFinished, "for the video", seconds: 60);
        Game.WaitForMenu();
        // Two hints from the gift, six from the chest and two more for the video.
        Assert.Equal(hints + 2 + 6 + 2, Hints);
    }

    [Fact]
    public void The_player_digs_on_while_what_was_found_flies_to_its_counter()
    {
        Begin();
        Hit(Stage.Cells.Single(cell => cell.Value == "2").Coordinate);
        Game.Wait(0.6);
        var (hits, next) = (Model.HitsCount, Stage.Cells.First(cell => Model.GetCellStrength(cell.Coordinate) > 0).Coordinate);
        Hit(next);
        Assert.Equal(hits + 1, Model.HitsCount);
        // The second hit is counted while the first bonus is still on its way, so the grid does
        // not wait for the flight.
        Assert.False(Field!.BonusesShown.IsCompleted);
        Game.Wait(4);
        Assert.True(Field.BonusesShown.IsCompletedSuccessfully);
        Assert.Equal(Model.CurrencyCount, Shown());

        // Two at once: neither is counted before it has come.
        GoToStage(2);
        foreach (var bonus in Stage.Cells.Where(cell => cell.Value == "2"))
            while (Model.GetCellStrength(bonus.Coordinate) > 0) Hit(bonus.Coordinate);
        var counted = new List<int> { Shown() };
        // The condition also records, at each check, every new number on the counter, so steps
        // that are passed quickly are kept as well.
        Game.WaitUntil(() =>
        {
            if (counted[^1] != Shown()) counted.Add(Shown());
            return Field!.BonusesShown.IsCompleted;
        }, "for both");
        // Two bonuses of two must arrive in four steps of one. If the model has 100, the counter
        // has to end with 97, 98, 99, 100.
        Assert.Equal(Enumerable.Range(Model.CurrencyCount - 3, 4), counted.TakeLast(4));

        // Who leaves before it has come finds it counted.
        GoToStage(3);
        var last = Stage.Cells.First(cell => cell.Value == "2").Coordinate;
        while (Model.GetCellStrength(last) > 0) Hit(last);
        Assert.Equal(2, Model.UnseenCount);
        Game.Wait(0.5);
        Game.Press(Key.Escape);
        Game.WaitForMenu();
        // Leaving the panel settles the two that were still unseen, so nothing is left to fly at
        // the next visit.
        Assert.Equal(Model.CurrencyCount, Model.SeenCount);

        static int Shown() => int.Parse($"{PlayedGame.Find<WordsExcavationCounterPresenter>()!.m_counterSource.RawText}");
    }

    [Fact]
    public void A_chest_for_which_nobody_waits_any_more_stays_shut_until_it_is_met_again()
    {
        Begin();
        GoToStage(5);
        DigStage();
        var (hints, chest) = (Hints, Game.WaitFor<WordsExcavationWinPanel>());
        // Cancels the flow that waits for the popup before its button is clicked. The click closes
        // the chest, but without the flow neither the hints nor the end of the run are booked.
        Get<WordsExcavationUiFlowController>().CancelShowingEventPanel();
        chest.m_okButton.m_targetButton!.Click();
        Game.WaitUntil(() => chest.IsDestroyed, "for the popup to close");
        Assert.Equal((hints, false), (Hints, IsFinished));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Time_that_runs_out_ends_the_digging_with_its_lesson_or_its_rules(bool isInLesson)
    {
        Start(month: 2, day: 21);
        Game.Tap(Game.WaitFor<WordsExcavationEventStartPanel>().m_goButton.Node);
        // ReadRules closes the rules and so gets into the lesson. Otherwise the rules stay open,
        // and the time runs out over them.
        if (isInLesson) ReadRules();
        else Game.WaitFor<WordsExcavationInfoPanel>();
        Assert.Equal(isInLesson, Game.IsInLesson);
        // Leads to 28 February. The run ends as that day begins, eight hours after the last
        // reminder at 16:00 on the 27th.
        Clock.Advance(TimeSpan.FromDays(7));
        var panel = Game.WaitFor<WordsExcavationLosePanel>();
        Game.Wait(1);
        Look("dig-lost");
        Assert.Equal($"0 of {Words} words found", PlayedGame.Read(panel.m_progressSource));
        Assert.True(panel.m_okButton.IsWithinReach());
        CloseAll();
        Assert.Equal((true, 0), (IsFinished, Model.CurrencyCount));
    }

    [Fact]
    public void Escape_ends_the_lesson_and_only_then_the_digging()
    {
        Start(month: 2, day: 21);
        Game.Tap(Game.WaitFor<WordsExcavationEventStartPanel>().m_goButton.Node);
        ReadRules();
        // The first Escape is used up by the lesson and leaves the panel open. The second one
        // closes it.
        Game.Press(Key.Escape);
        Game.Wait(1);
        Assert.False(Game.IsInLesson);
        Assert.True(Panel.m_closePanelButton.IsWithinReach());
        Game.Press(Key.Escape);
        Game.WaitForMenu();
    }

    [Fact]
    public void Each_set_has_all_its_words_in_every_language_and_a_new_language_buries_the_stage_again()
    {
        Begin();
        var (settings, localization) = (Get<WordsExcavationSettingsRemoteDataProvider>(), Get<LocalizationStorageModel>());
        var spoken = localization.Data.SavedLanguage;
        foreach (var run in Get<WordsExcavationRemoteDataProvider>().EventsSettings.DistinctBy(run => run.SettingsId))
        {
            foreach (var language in Enum.GetValues<SystemLanguage>().Where(language => language != SystemLanguage.Unknown))
            {
                // Set before the stages are read, as their words depend on the saved language. It
                // is changed in memory and not saved.
                localization.Data.SavedLanguage = $"{language}";
                var words = settings.GetStagesData(run)!.StagesData.SelectMany(stage => stage.WordsCoordinates.Select(stage.GetWordText)).ToList();
                // A word that occurs in two stages of a set would make the number of distinct ones
                // fall below fourteen.
                Assert.Equal(Words, words.Distinct().Count());
                Assert.All(words, word => Assert.Matches(@"^\p{Lu}{3,6}$", word));
            }
        }
        // Has to be back before the digging goes on, or the stage would be read in the last
        // language of the loop.
        localization.Data.SavedLanguage = spoken;

        // What it has cost comes back, less what was found in it.
        Hit(Stage.Cells.Single(cell => cell.Value == "2").Coordinate);
        Hit(Stage.Cells.First(cell => Model.GetCellStrength(cell.Coordinate) > 0).Coordinate);
        CloseAll();
        // The lesson's hit and these two make three. Of twelve pickaxes three were paid and two
        // found, which leaves eleven.
        Assert.Equal((3, StartCount - 1), (Model.HitsCount, Model.CurrencyCount));
        foreach (var cell in Stage.Cells) Model.SetCellStrength(cell.Coordinate, 0);
        Get<ChangeLanguageConfirmController>().ConfirmLanguage("French");
        // The three paid come back and the two found are taken away: 11 + 3 - 2 = 12.
        Assert.Equal((0, StartCount), (Model.HitsCount, Model.CurrencyCount));
        Assert.Contains(">0<", $"{PlayedGame.Find<WordsExcavationEventEnterButton>()!.m_progressWidget!.m_progressText.RawText}");

        // So does one that comes, or goes, with an update.
        Model.IncreaseHitsCount(cost: 0);
        Restart();
        Assert.Equal(1, Model.HitsCount);
        Get<LocalizationStorageModel>().Data.SavedLanguage = "Latin";
        Get<LocalizationStorageModel>().Save();
        Restart();
        Assert.Equal(0, Model.HitsCount);
    }

    [Fact]
    public void Reminders_come_after_the_start_and_before_the_end_of_a_run()
    {
        Start(month: 2, day: 19);
        var start = Game.Container.Create<WordsExcavationHoursAfterStartFireTime>(3);
        Assert.Equal(Game.Container.Create<EventStartedFireTime>("WordsExcavation").GetFireTime().AddHours(3), start.GetFireTime());
        // Two days before the player meets the run there is nothing to remind of. After the start
        // panel has been shown, the same condition holds.
        Assert.False(LastReminder().IsSent);

        Clock.Advance(TimeSpan.FromDays(2));
        Restart();
        Game.WaitFor<WordsExcavationEventStartPanel>();
        Game.Wait(1);
        Assert.Equal((new DateTime(2026, 2, 27, 16, 0, 0), true), LastReminder());

        (DateTime At, bool IsSent) LastReminder()
        {
            // Built anew for each call, so the second answer owes nothing to the first. The offset
            // of -8 counts back from the end of the run.
            var time = Game.Container.Create<WordsExcavationHoursBeforeEndFireTime>(-8);
            return (time.GetFireTime(), new WordsExcavationHoursBeforeFinishCondition(time).IsCanSendNotification(null!));
        }
    }

    [Theory, InlineData("not packed", "Error while decompress"), InlineData("", "empty after decompress"), InlineData("null", "Error while parsing")]
    public void Stages_that_cannot_be_read_are_reported_and_count_as_none(string json, string report)
    {
        Start(month: 2, day: 19);
        var run = Get<WordsExcavationRemoteDataProvider>().GetEventData(RunId)!;
        foreach (var data in Get<WordsExcavationSettingsRemoteDataProvider>().GetSettings(run.SettingsId)!.Settings)
            data.CompressedSettings = json == "not packed" ? json : json.CompressToBase64();
        var reports = new Reports();
        // Set after the start and before the words are counted, because the count is what reads
        // the stages and reports them.
        ProjectDebug.CrashReporter = reports;
        Assert.Equal(-1, Progress.GetTotalWordsCount(RunId));
        Assert.Contains(reports, message => message.Contains(report, StringComparison.Ordinal));
    }

    /// <summary>From the announcement to the first hit, which the lesson shows.</summary>
    void Begin()
    {
        Start(month: 2, day: 21);
        Accept();
    }

    /// <summary>
    /// Expects the start panel to come up by itself. On return the lesson is over, the grid is
    /// open, the keys are in use and eleven pickaxes are left.
    /// </summary>
    void Accept()
    {
        Game.WaitFor<WordsExcavationEventStartPanel>();
        Game.Wait(3);
        Look("dig-start");
        Game.Press(Key.Return);
        ReadRules();
        Look("dig-lesson");
        Game.UsesKeys = true;
        Game.FollowLessons();
        Game.Wait(1);
        Assert.Equal(StartCount - 1, Model.CurrencyCount);
    }

    void ReadRules()
    {
        Game.WaitFor<WordsExcavationInfoPanel>();
        Game.Wait(2);
        Look("dig-rules");
        Game.Press(Key.Return);
        Game.Wait(1);
    }

    /// <summary>
    /// Needs the menu, where the button is, and returns once a grid can be tapped.
    /// </summary>
    void Enter()
    {
        Game.Wait(2);
        Game.Tap(Game.WaitFor<WordsExcavationEventEnterButton>().Node);
        Game.WaitUntil(() => Field is not null, "for the grid");
    }

    /// <summary>
    /// The number counts from one, so 4 sets the index 3. The panel is closed first and entered
    /// again, so that its grid is built for the new stage, with 100 pickaxes to dig it.
    /// </summary>
    void GoToStage(int number)
    {
        CloseAll();
        var page = Game.Container.Create<WordsExcavationDebug>();
        (page.StageNumber, page.CurrencyCount) = (number, 100);
        Enter();
    }

    void Hit(Coordinate place) => Game.Tap(Field!.GetCell(place)!.Node);

    void DigWord(WordData word)
    {
        // The last block of a stage moves the model on to the next, where the same place holds
        // another block. Comparing the index keeps the loop from digging there.
        var stage = Model.CurrentStageIndex;
        foreach (var place in word.CharactersCoordinates)
            while (Model.CurrentStageIndex == stage && Model.GetCellStrength(place) > 0) Hit(place);
    }

    /// <summary>
    /// The list is taken once, from the stage that is current at the call, so finishing it does not
    /// lead on into the words of the next.
    /// </summary>
    void DigStage() => Stage.WordsCoordinates.ForEach(DigWord);

    sealed class Reports : List<string>, ICrashReporter
    {
        public void Report(string message) => Add(message);
    }
}
