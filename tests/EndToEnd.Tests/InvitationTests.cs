/*
 * Starts the game at a chosen date with a chosen number of solved levels and checks how events
 * reach the player: by an invitation panel, a button in the menu or a notification. A test that
 * needs other features sets them before Start. From there the inherited helpers drive the
 * interface, Clock moves the game's time, and Running gives the events under way. Where a panel
 * must be absent, the test waits first, so that one on its way has had time to come.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Chest;
using Zarnock.Game.Events.Streak;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>How players come to events: by an invitation, and in their first days by locked buttons.</summary>
public sealed class InvitationTests() : DatedGameTests(
    "event_level_to_available", "event_schedule_data_list_chest", "events_reskin_remote_data")
{
    [Fact]
    public void A_cross_means_no_the_button_stays_and_the_rules_wait_for_a_question()
    {
        Start(month: 2, day: 3, solved: 20);
        PressWhenReachable(Key.Escape, Played.WaitFor<ChestInvitationPanel>().m_closeButton);
        Played.WaitForMenu();
        // The panels that must not follow get two seconds to appear; without them the next check
        // could pass too early.
        Played.Wait(2);
        Assert.False(IsThere<ChestEventPanel>() || IsThere<BaseEventTutorialPanel>());

        var button = Played.WaitFor<BaseEventEnterButtonWidget>();
        Assert.False(button.m_notifyRoot.ActiveSelf);
        Played.Tap(button.Node);
        var chest = Played.WaitFor<ChestEventPanel>();
        Played.Wait(1);
        Assert.False(IsThere<BaseEventTutorialPanel>());
        Played.Tap(chest.m_infoButton.Node);
        Played.WaitFor<BaseEventTutorialPanel>();
    }

    [Fact]
    public void Who_accepts_the_chest_goes_on_to_its_first_tokens()
    {
        Start(month: 2, day: 3, solved: 20);
        PressWhenReachable(Key.Return, Played.WaitFor<ChestInvitationPanel>().m_goButton);
        Played.WaitForScreen("level");
        Assert.False(IsThere<ChestEventPanel>());
        Played.WaitUntil(IsThere<CellEventCurrencyWidget>, "for shells on the board");
    }

    /// <summary>
    /// Both cases end the event under an open invitation: one that lies on the menu, and one that
    /// lies on the event's panel.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void An_invitation_goes_when_its_event_is_over(bool isOverItsPanel)
    {
        Start(month: 2, day: 3, solved: 20);
        Played.WaitFor<ChestInvitationPanel>();
        if (isOverItsPanel)
        {
            CloseAll();
            var run = Running.Single();
            // CloseAll has answered the first invitation. Setting IsFirstStart back to true makes
            // the event count as not yet begun, so that its panel brings the invitation once more.
            run.IsFirstStart = true;
            Get<EventPanelShowProcessor>().ShowEventPanel(run.EventName, run.EventId);
            Played.WaitFor<ChestEventPanel>();
            Played.WaitFor<ChestInvitationPanel>();
        }
        Played.Wait(1);
        // The clock lands exactly on the end, read as UTC by the zero offset, so the end itself
        // must already count as over.
        Clock.UtcNow = new(Running.Single().EndDateTime, TimeSpan.Zero);
        Played.Wait(3);
        Assert.False(IsThere<ChestInvitationPanel>());
        CloseAll();
    }

    /// <summary>At each start, these first read what they bring.</summary>
    [Theory]
    [InlineData(3, 21, "event_schedule_data_duel_towers", "duel_towers_remote_data", "duel_towers_bot_settings", "duel_towers_content_loader_data", "addressables_catalog_data")]
    [InlineData(4, 7, "event_schedule_data_quote_choice", "quote_choice_remote_data", "quote_choice_loader_data", "addressables_catalog_data")]
    [InlineData(3, 7, "event_schedule_data_list_solitaire", "solitaire_remote_data")]
    [InlineData(1, 20, "event_schedule_data_list_thematics", "thematic_event_data_list", "thematics_event_bundle_loader_data")]
    [InlineData(4, 16, "event_schedule_data_list_thematic_for_currency", "thematic_for_currency_event_data_list", "thematic_for_currency_event_bundle_loader_data")]
    public void Who_ends_the_game_on_one_is_invited_at_the_next_start(int month, int day, params string[] features)
    {
        // This replaces the features given to the constructor, so the chest's schedule is gone and
        // the invitation seen is that of the event under test.
        Features = [.. features, "event_level_to_available"];
        Start(month, day, solved: 39);
        Played.WaitFor<EventStartNotificationPanel>();
        // The game is killed while the invitation is still open and unanswered, so it has to come
        // again.
        Restart(isKilled: true);
        Played.WaitFor<EventStartNotificationPanel>();
    }

    [Fact]
    public void One_that_comes_when_a_level_is_on_its_way_does_not_lie_on_the_board()
    {
        Start(month: 2, day: 3, solved: 20);
        CloseAll();
        Played.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        Played.WaitFor<GameplayLoadingPanel>();
        // The popup is forced in between the loading panel and the level. Waiting for it first
        // proves that it was open, so its absence on the board means that it was closed.
        Get<PopupStackManager>().ForceShowPopup(new() { PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<StatisticsPanel>() });
        Played.WaitFor<StatisticsPanel>();
        Played.WaitForScreen("level");
        Assert.False(IsThere<StatisticsPanel>());
    }

    [Fact]
    public void What_comes_by_itself_waits_until_the_settings_are_closed()
    {
        Start(month: 2, day: 3, solved: 20);
        CloseAll();
        Played.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);
        Played.WaitFor<SettingsPanel>();
        Played.Wait(1);
        // IgnoreCooldown and NeedsNoRoom take away other grounds for holding the popup back, which
        // leaves the open settings as the thing it waits for.
        Get<PopupStackManager>().AddPopupToStack(
            new() { PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<StatisticsPanel>(), IgnoreCooldown = true, NeedsNoRoom = true });
        Get<SignalBus>().Fire(new EventScheduleUpdatedSignal());
        Played.Wait(2);
        Assert.False(IsThere<StatisticsPanel>());
        Played.Press(Key.Escape);
        Played.WaitFor<StatisticsPanel>();
    }

    [Fact]
    public void The_chest_of_June_wears_its_style()
    {
        Start(month: 6, day: 3, solved: 20);
        Played.WaitUntil(() => PlayedGame.Read(Terms.Translate("chest.title")) == "The Midsummer Chest", "for its words");
        CloseAll();
        Restart();
        CloseAll();
        Assert.Equal(Color.Hex("5B7F3A"), Played.WaitFor<BaseEventEnterButtonWidget>().Node.GetComponent<Shape>()!.Color);
    }

    [Fact]
    public void The_chest_of_June_is_announced_in_its_own_words()
    {
        Start(month: 5, day: 31, solved: 20);
        CloseAll();
        Get<CustomNotificationManager>().SetupNotifications();
        var window = Played.Host.Platform.Window;
        // Time goes on by an hour a step, and the short wait lets the game act on it. From 31 May,
        // 72 steps reach 3 June; if no title has named the chest by then, the last check fails.
        for (var hour = 0; hour < 72 && !window.Title.Contains("Chest", StringComparison.Ordinal); hour++)
        {
            Clock.Advance(TimeSpan.FromHours(1));
            Played.Wait(0.1);
        }
        Assert.StartsWith("The Midsummer Chest · It has stood among the flowers", window.Title);
    }

    /// <summary>
    /// The locked button shows between two thresholds: with 9 solved levels there is none, with 11
    /// there is a locked one, and with 14 or 17 the event runs and the lock is gone.
    /// </summary>
    [Theory, InlineData(9, false, false), InlineData(11, true, false), InlineData(14, true, true), InlineData(17, true, true)]
    public void New_players_see_their_first_event_locked_before_it_begins(int solved, bool hasButton, bool isRunning)
    {
        Features = [.. Features, "first_stream_remote_data"];
        Start(month: 2, day: 3, solved);
        Played.Wait(8);
        CloseAll();
        var button = PlayedGame.Find<BaseEventEnterButtonWidget>();
        Assert.Equal((hasButton, isRunning), (button is not null, Running.Exists(run => run.EventId == "first_chest")));
        if (hasButton) Assert.Equal(isRunning, !button!.m_lockedWidget.IsLocked);
    }

    [Fact]
    public void The_collection_of_a_new_player_opens_at_the_level_that_its_lock_names()
    {
        Features = [.. Features, "first_stream_remote_data"];
        Start(month: 2, day: 3, solved: 5);
        CloseAll();
        var button = PlayedGame.Find<FooterCollectionButtonWidget>()!;
        Played.Tap(button.Node);
        Played.Wait(1);
        // With 5 levels solved the player stands at level 6, one short of 7. SetSolved(6) below
        // brings them to level 7, and the same tap then opens the collection.
        Assert.Equal("Opens at level 7", PlayedGame.Read(button.m_lockedBubbleWidget.m_messageText));

        SetSolved(6);
        Restart();
        CloseAll();
        Played.Tap(PlayedGame.Find<FooterCollectionButtonWidget>()!.Node);
        Played.WaitFor<CollectionPanel>();
    }

    [Fact]
    public void The_first_crossing_of_a_new_player_lasts_a_whole_day_and_promises_no_other()
    {
        Features = [.. Features, "first_stream_remote_data", "streak_tournament_remote_data"];
        Start(month: 2, day: 3, solved: 34);
        CloseAll();
        Played.StartLevel();
        Assert.Contains("first_streak", Running.Select(static run => run.EventId));
        // A whole day less what the play so far has taken, hence a range and not exactly 24.
        Assert.InRange(Get<StreakTournamentProvider>().GetDurationToEnd().TotalHours, 23, 24);
        Get<StreakTournamentController>().MarkAsFinished(isWin: true);
        Assert.False(Get<StreakTournamentProvider>().CanRestartStreakTournament());
    }

    [Fact]
    public void An_unlocked_event_keeps_its_button_while_its_invitation_waits()
    {
        Features = [.. Features, "first_stream_remote_data"];
        Start(month: 2, day: 3, solved: 13);
        CloseAll();
        // The run starts with 13 solved, so the two menus come at 14 and 15, where the event is
        // unlocked. Spending the allowance before GoOn holds the invitation back both times, and
        // IsFirstStart stays true as long as it has not been answered.
        for (var menu = 0; menu < 2; menu++)
        {
            Played.StartLevel();
            Played.SolveLevel();
            // Something else has come between these levels.
            Get<IPopupAllowance>().Spend();
            Played.GoOn();
            Played.Wait(3);
            Assert.False(PlayedGame.Find<BaseEventEnterButtonWidget>()!.m_lockedWidget.IsLocked);
            Assert.All(Running, static run => Assert.True(run.IsFirstStart));
        }
    }

    [Fact]
    public void Enter_leads_nobody_past_an_event_that_their_level_unlocks()
    {
        Features = [.. Features, "first_stream_remote_data"];
        Start(month: 2, day: 3, solved: 13);
        CloseAll();
        Played.StartLevel();
        Played.SolveLevel();
        // This is the fourteenth solved level, the one that unlocks the event, so Return on the
        // next button leads to the menu and its invitation instead of another level.
        PressWhenReachable(Key.Return, PlayedGame.Find<EndlessWinPanel>()!.m_aDefaultNextButton);
        var invitation = Played.WaitFor<ChestInvitationPanel>();
        Assert.Equal(EGameState.MenuPanel, GameStateProvider.CurrentState);
        // Nor does it answer what the player can't have seen yet.
        Played.Press(Key.Return);
        Played.Wait(0.3);
        Played.Press(Key.Return);
        Played.Wait(2);
        // The invitation's button is still there to press, so neither of the two quick presses has
        // accepted it.
        Assert.True(invitation.m_goButton.IsWithinReach());
    }

    [Fact]
    public void A_new_player_s_chest_says_goodbye_also_while_the_calendar_has_one()
    {
        Features = [.. Features, "first_stream_remote_data"];
        Start(month: 2, day: 3, solved: 17);
        Played.WaitUntil(() => Running.Exists(run => run.EventId == "first_chest"), "for the new player's chest");
        CloseAll();
        Running.Single().CounterCurrency = 7;
        // The count must be saved, because the restart reads it back: 7 is what the farewell
        // names.
        Get<EventsStorageModel>().Save();
        // Five days carry the clock to 8 February, past the end of the first chest and into the
        // time of the calendar's own.
        Clock.Advance(TimeSpan.FromDays(5));
        Restart();
        Assert.StartsWith("You gathered 7 of 25.", PlayedGame.Read(Played.WaitFor<ChestEventFinishPanel>().m_reachedText!));
    }

    [Fact]
    public void A_chest_into_which_nothing_was_put_makes_room_for_the_next_without_a_word()
    {
        Features = [.. Features, "first_stream_remote_data"];
        Start(month: 2, day: 3, solved: 17);
        Played.WaitUntil(() => Running.Exists(run => run.EventId == "first_chest"), "for the new player's chest");

        Played.BecomeSeasoned();
        Clock.Advance(TimeSpan.FromDays(5));
        Restart();
        // CounterCurrency was left alone, so there is nothing to sum up and no farewell stands in
        // the way of the invitation to February's chest.
        Played.WaitFor<ChestInvitationPanel>();
        Assert.Equal("Chest_2026_02", Running.Single().EventId);
    }
}
