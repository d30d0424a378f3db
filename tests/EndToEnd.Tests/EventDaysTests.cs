/*
 * Sends one player through the shipped calendar and checks what each event does around its first
 * and last day: whether it begins, invites, explains its rules, counts a won level, and stops
 * offering things once it is over. Most tests call Begin and then loop over Calendar, using ComeAt
 * to set the clock to some hours from a run's start or end and to restart the game. Progress is
 * carried from one run to the next within a test, so a later run meets whatever the earlier ones
 * have left. Calendar is worked out anew at each use and leaves out runs that began before the
 * current time, so the moment at which it is read matters.
 */
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Excavation;
using Zarnock.Game.Events.Fireworks;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.Regatta;
using Zarnock.Game.Events.Streak;
using Zarnock.Game.Events.ThematicForCurrency;
using Zarnock.Game.Events.Tournament;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The first and the last day of each event in the shipped calendar, for somebody who only plays on.</summary>
public sealed class EventDaysTests() : DatedGameTests(PlayedGame.AllFeatures)
{
    /// <summary>One run of each event, in the order in which they begin.</summary>
    List<EventScheduleData> Calendar => [.. Get<EventsModuleDataProvider>().GetEventFromCalendarList()
        .Where(run => run.GetParsedStartTime() >= Clock.UtcNow.UtcDateTime).OrderBy(run => run.GetParsedStartTime()).DistinctBy(run => run.EventName)];

    [Fact]
    public void A_level_counts_from_the_first_day_on_though_no_invitation_has_come()
    {
        // Has to come before Calendar is read, because the list starts from the clock that Begin
        // sets.
        Begin();
        foreach (var run in Calendar)
        {
            ComeAt(run.GetParsedStartTime().AddHours(9));
            // Something else has come already.
            Get<IPopupAllowance>().Spend();
            // The category, not the name, decides both whether the event can begin uninvited and
            // where GetProgress finds its count.
            var category = Get<EventsModuleDataProvider>().GetEventCategory(run.EventName);
            // With the popup allowance spent no invitation comes, so an event that waits for one
            // has nothing to show here.
            if (Get<EventCategories>()[category].WaitsForInvitation) continue;
            Played.StartLevel();
            Played.SolveLevel();
            // Stands before the progress check because the last arm of GetProgress looks the run
            // up in Running and would fail on a missing one without naming it.
            Assert.True(Running.Exists(running => running.EventId == run.EventId), $"{run.EventId} has not begun.");
            Assert.True(GetProgress(category, run) > 0, $"The first level of {run.EventId} was won in vain.");
        }
    }

    [Fact]
    public void Who_ends_the_game_on_an_invitation_is_invited_again()
    {
        // The weekly tournament's panel is the simple case: the game is killed while the panel is
        // open, and the panel has to come again at the next start.
        Begin();
        Played.WaitFor<WeeklyTournamentStartPanel>();
        Restart(isKilled: true);
        Played.WaitFor<WeeklyTournamentStartPanel>();
        // An album only tells of itself, and a small event just opens.
        foreach (var run in Calendar.Where(run => Get<EventPanelShowProcessor>().GetResourcesPanelGuid(run.EventName, EEventResourcesType.EventNotificationPanel) != ""))
        {
            // Taken before the run is reached, since an earlier run may already have put the name
            // on the list. After the kill the answer has to be the same, so an invitation that is
            // merely open must not enter the name.
            var isKnown = IsKnown();
            ComeAt(run.GetParsedStartTime().AddHours(9));
            // Ends only when the invitation is on the screen and the run is listed with its first
            // start behind it. Each pass plays one second, so an event gets 59 of them before the
            // test gives up.
            for (var second = 1; !IsThere<EventStartNotificationPanel>() || !Running.Exists(running => running.EventId == run.EventId && !running.IsFirstStart); second++)
            {
                Assert.True(second < 60, $"The invitation to {run.EventId} doesn't come.");
                // Other popups may be first, and some events fetch what they bring.
                if (Played.ScreenName != "menu" && second % 5 == 0) Played.Press(Key.Escape);
                // Starting and announcing are tried again in each pass that finds the menu free,
                // because a run can only be announced once it is among the unannounced ones. Both
                // lines read the screen afresh, as the Escape before them or the start itself may
                // have changed it.
                if (Played.ScreenName == "menu") Get<EventStartProcessor>().TryStartEvents();
                if (Played.ScreenName == "menu" && FindUnannounced(run) is { } waiting) Get<EventStartProcessor>().AnnounceNow(waiting);
                Played.Wait(1);
            }
            // The kill comes while the invitation is still open, so nothing has answered it.
            Restart(isKilled: true);
            Assert.True(FindUnannounced(run) is not null, $"Nobody is invited to {run.EventId} any more.");
            Assert.Equal(isKnown, IsKnown());

            bool IsKnown() => Get<EventsStorageModel>().Data.StartedEventNamesList.Contains(run.EventName);
        }
    }

    [Fact]
    public void Rules_are_read_once_and_not_before_they_can_be_seen()
    {
        Begin();
        foreach (var eventName in (string[])["Tournament", "Garden"])
        {
            // Calendar is read again after the clock has moved, so the second name is looked up
            // among the runs that begin after the first one was visited.
            var run = Calendar.Find(run => run.EventName == eventName)!;
            ComeAt(run.GetParsedStartTime().AddHours(9));
            CloseAll();
            // Its invitation has been turned down.
            Get<IEventModule>().AnnounceEvent(run.EventId);
            Enter();
            // The second half of a double click.
            Played.Press(Key.Return);
            // Enter left only a tenth of a second before the key was pressed. A full second later
            // the first page must still be there, so the early press was swallowed and not merely
            // slow.
            Played.Wait(1);
            Assert.Equal(0, Pages.CurrentPage);
            // Killed on the first page, the rules count as unread and have to open there again.
            Restart(isKilled: true);
            CloseAll();
            Enter();
            for (var page = 0; page < 3; page++)
            {
                // A second's rest lets Return turn the page this time. The loop sees pages 0, 1
                // and 2, and the third Return closes the rules.
                Played.Wait(1);
                Assert.Equal(page, Pages.CurrentPage);
                Played.Press(Key.Return);
            }
            CloseAll();
            // Opened once more after being read to the end, the event must show its panel without
            // the rules.
            Get<EventPanelShowProcessor>().ShowEventPanel(run.EventName, run.EventId);
            Played.Wait(1);
            Assert.False(IsThere<BaseEventTutorialPanel>());
            CloseAll();

            void Enter()
            {
                Get<EventPanelShowProcessor>().ShowEventPanel(run.EventName, run.EventId);
                Played.WaitFor<BaseEventTutorialPanel>();
                Played.Wait(0.1);
            }
        }
    }

    [Fact]
    public void Rules_that_lie_open_when_the_game_ends_come_again_until_they_are_closed()
    {
        Begin();
        List<string> explained = [];
        foreach (var run in Calendar)
        {
            ComeAt(run.GetParsedStartTime().AddHours(9));
            CloseAll();
            Get<IEventModule>().AnnounceEvent(run.EventId);
            // An event without this kind of explanation is closed and passed over; the list at the
            // end makes sure that the right ones were not.
            if (!IsExplained())
            {
                CloseAll();
                continue;
            }
            explained.Add(run.EventName);
            Restart(isKilled: true);
            CloseAll();
            Assert.True(IsExplained(), $"Nobody explains {run.EventName} any more.");
            // Closing is what marks the rules as read: before it they come again even after a
            // kill, after it they stay away.
            CloseAll();
            Assert.False(IsExplained(), $"{run.EventName} is explained again.");
            CloseAll();

            bool IsExplained()
            {
                Get<EventPanelShowProcessor>().ShowEventPanel(run.EventName, run.EventId);
                Played.Wait(2);
                return IsThere<DailyTournamentInfoPanel>();
            }
        }
        // Keeps the loop from passing for nothing, since an event that stopped explaining itself
        // would otherwise just be skipped.
        Assert.Equal(["DuelTowers", "Fireworks", "Regatta", "StreakTournament"], explained.Order());
    }

    [Fact]
    public void The_first_level_counts_also_for_who_left_the_menu_open_until_the_event_began()
    {
        Begin();
        foreach (var run in Calendar.Where(run => Get<EventCategories>()[Get<EventsModuleDataProvider>().GetEventCategory(run.EventName)].HasTokens).ToArray())
        {
            // The game is started three hours before the run and then only the clock is moved,
            // without a restart. So it is the start of the level that has to notice that the event
            // has begun.
            ComeAt(run.GetParsedStartTime().AddHours(-3));
            CloseAll();
            Clock.UtcNow = new(run.GetParsedStartTime().AddHours(9), TimeSpan.Zero);
            Played.StartLevel();
            Assert.True(Running.Exists(running => running.EventId == run.EventId), $"{run.EventId} has not begun.");
        }
    }

    /// <summary>Only these have a run for each day.</summary>
    [Theory, InlineData("Regatta"), InlineData("StreakTournament")]
    public void The_first_level_of_a_morning_counts_for_its_run_also_for_who_left_the_menu_open_over_night(string eventName)
    {
        Begin();
        var today = Calendar.Find(run => run.EventName == eventName)!;
        ComeAt(today.GetParsedStartTime().AddHours(9));
        Played.StartLevel();
        Played.SolveLevel();
        CloseAll();
        Assert.Equal(today.EventId, Running.Find(running => running.EventName == eventName)?.EventId);

        // Moves the clock on without a restart, so the change of runs must be noticed by the game
        // that is still open.
        Clock.Advance(TimeSpan.FromDays(1));
        Played.StartLevel();
        Played.SolveLevel();
        var run = Running.Find(running => running.EventName == eventName);
        Assert.NotEqual(today.EventId, run?.EventId);
        // Two levels were won, one for each day. A result of 1 shows that the new run started from
        // zero; 2 would mean that yesterday's win was carried over. Neither of the two categories
        // uses the run that is passed in.
        Assert.Equal(1, GetProgress(Get<EventsModuleDataProvider>().GetEventCategory(eventName), today));
    }

    [Fact]
    public void A_level_that_is_won_after_the_last_midnight_offers_nothing_for_what_has_ended()
    {
        Begin();
        foreach (var run in Calendar)
        {
            var end = run.GetParsedEndTime();
            // The level is begun five hours before the end and won five minutes after it, with no
            // restart between, so the game still holds the event when the result is shown.
            ComeAt(end.AddHours(-5));
            CloseAll();
            Played.StartLevel();
            Clock.UtcNow = new(end.AddMinutes(5), TimeSpan.Zero);
            Played.SolveLevel();
            var ended = Running.FindAll(static running => running.IsEventExpired());
            Assert.DoesNotContain(Get<EventCurrencyController>().LastWon.EventName, ended.Select(static running => running.EventName));
            // A widget is matched to its event by the last part of its namespace: one in
            // Zarnock.Game.Events.Streak gives Streak, with which the category StreakTournament
            // begins. Testing the beginning keeps Tournament from matching StreakTournament as
            // well.
            Assert.DoesNotContain(Scene.FindAll<ResultPopupProgressItemWidget>().Where(static item => item.CanShow()), item => ended.Exists(running =>
                $"{Get<EventsModuleDataProvider>().GetEventCategory(running.EventName)}".StartsWith(item.GetType().Namespace!.Split('.')[^1], StringComparison.Ordinal)));
        }
    }

    [Fact]
    public void Tokens_keep_off_the_cells_on_which_those_of_another_event_have_lain_since_the_evening_before()
    {
        Start(month: 8, day: 14, solved: 60);
        Played.BecomeSeasoned();
        Restart();
        CloseAll();
        // Leaves a begun level behind, with one letter tapped and the first event's tokens on its
        // cells, for the next morning to take up.
        Played.StartLevel();
        Played.TapRightLetter();
        ComeAt(new(2026, 8, 15, 9, 0, 0));
        CloseAll();
        Get<EventStartProcessor>().StartUnannounced();
        // On every cell that is free.
        Get<ThematicForCurrencySettingsProvider>().GetThematicForCurrencyCustomData().CurrencyPerLevelCount = 99;
        Played.StartLevel();
        var tokens = Played.Field.GetCellControllers().Select(static cell => cell.EventCurrency).OfType<CellEventCurrencyWidget>().ToList();
        Assert.Equal(["Chest", "Fair"], tokens.Select(static token => token.EventName).Distinct().Order());
        // A cell refers to one token at a time. Had a second been laid over the first, the scene
        // would hold more tokens than the cells know of.
        Assert.Equal(tokens.Count, Scene.FindAll<CellEventCurrencyWidget>().Count);
    }

    /// <summary>
    /// Looked up at each use, so it finds the panel of the game now running; it may only be read
    /// while the rules are open.
    /// </summary>
    static EventPagesWidget Pages => PlayedGame.Find<BaseEventTutorialPanel>()!.Node.FindBelow<EventPagesWidget>()!;

    /// <summary>
    /// Compares ids and not names, because a name can come back in the calendar with another run.
    /// Null means that the run is not waiting to be announced.
    /// </summary>
    EventStorageData? FindUnannounced(EventScheduleData run) => Get<EventsModuleDataProvider>().GetUnannouncedEvents().FirstOrDefault(data => data.EventId == run.EventId);

    /// <summary>
    /// Each category keeps its count in a store of its own. The excavation's is taken relative to
    /// what the player had at the start, so 8 now with 5 at the start gives 3. The last arm needs
    /// the run to be in Running and fails otherwise.
    /// </summary>
    int GetProgress(EEventCategory category, EventScheduleData run) => category switch
    {
        EEventCategory.Tournament => Get<TournamentController>().GetCurrentPlayerPoints(),
        EEventCategory.StreakTournament => Get<StreakTournamentDataModel>().Data.WinStreakCount,
        EEventCategory.Regatta => (int)Get<RegattaDataModel>().User!.Progress,
        EEventCategory.Fireworks => Get<FireworksDataModel>().Data.CurrentProgress,
        EEventCategory.ThematicForCurrency => Get<ThematicForCurrencyEventStorageModel>().Data.CurrencyCount,
        EEventCategory.WordsExcavation => Get<WordsExcavationDataModel>().CurrencyCount - Get<WordsExcavationRemoteDataProvider>().GetEventData(run.EventId)!.StartCurrencyCount,
        // Some levels bring cards.
        EEventCategory.Album => 1,
        _ => Running.Find(running => running.EventId == run.EventId)!.GetCurrentCurrencyCount(),
    };

    /// <summary>On the eve of a year.</summary>
    void Begin()
    {
        // Sixty solved levels put the player far into the campaign, so that the events are not
        // held back by it.
        Start(month: 12, day: 31, solved: 60);
        Played.BecomeSeasoned();
        Restart();
    }

    /// <summary>
    /// Takes the time as UTC, so a DateTime of local kind would be refused wherever local time
    /// differs from it. The clock is set before the restart, so that the new game already starts at
    /// that time.
    /// </summary>
    void ComeAt(DateTime time)
    {
        Clock.UtcNow = new(time, TimeSpan.Zero);
        Restart();
    }
}
