using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events;
using Zarnock.Game.Events.AdaptiveChest;
using Zarnock.Game.Events.Chest;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The chest that comes again, as it is shipped.</summary>
public sealed class AdaptiveChestTests() : DatedGameTests(
    "event_level_to_available", "event_schedule_data_list_adaptive_chest", "adaptive_chest_enabled", "event_adaptive_reward_data")
{
    const string First = "AdaptiveChest_2026_04";

    AdaptiveChestStorage Stored => Get<AdaptiveChestStorageModel>().Data;

    [Fact]
    public void Hints_that_were_used_come_back_in_the_chest_and_three_runs_follow_each_other()
    {
        Begin();
        Played.StartLevel();
        Played.TapHint();
        Played.Wait(1);
        if (Stored.UsedHintsCount == 0) Played.Tap(Played.Field.GetCellControllers().First(cell => cell.Data.Value == "").Node);
        Played.WaitUntil(() => Stored.UsedHintsCount == 1, "for the hint to be counted");
        Stored.WatchRwReviveCount = 5;
        Get<AdaptiveChestStorageModel>().Save();
        Assert.Equal(5, FillAndOpen());

        foreach (var next in (int[])[1, 2])
        {
            Restart();
            CloseAll();
            Assert.Empty(Running);
            Assert.True(IsThere<AdaptiveChestEventRestartWidget>());
            Clock.Advance(TimeSpan.FromHours(12));
            Restart();
            Played.WaitFor<AdaptiveChestEventPanel>();
            Played.Wait(2);
            Assert.False(IsThere<EventStartNotificationPanel>(), "The invitation lies over the panel.");
            CloseAll();
            Assert.Equal($"{First}-{next}", Running.Single().EventId);
            Assert.Equal(3, FillAndOpen());
        }
        Clock.Advance(TimeSpan.FromHours(13));
        Restart();
        CloseAll();
        Assert.Equal((0, false), (Running.Count, IsThere<AdaptiveChestEventEnterButtonWidget>()));
    }

    [Fact]
    public void A_run_ends_after_its_hours_and_videos_shorten_the_wait_for_the_next()
    {
        Begin();
        Clock.Advance(TimeSpan.FromHours(97));
        var wait = Played.WaitFor<AdaptiveChestEventRestartWidget>();
        Assert.Empty(Running);
        Clock.Advance(TimeSpan.FromHours(5));
        Played.Tap(wait.Node);
        Played.WaitUntil(() => Get<AdaptiveChestEventProvider>().GetDurationToRestart() <= TimeSpan.FromHours(3), "for the video", seconds: 60);
        Played.Wait(3);
        Clock.Advance(TimeSpan.FromMinutes(30));
        Played.Tap(wait.Node);
        Played.WaitUntil(() => IsThere<AdaptiveChestEventPanel>(), "for the next run", seconds: 60);
        CloseAll();
        Assert.Equal($"{First}-1", Running.Single().EventId);
        Assert.Single(Scene.FindAll<AdaptiveChestEventEnterButtonWidget>());
    }

    [Fact]
    public void A_run_that_ends_before_the_player_s_eyes_says_how_far_they_came_and_the_wait_for_the_next_begins()
    {
        Begin();
        Running.Single().CounterCurrency = 7;
        Played.Tap(PlayedGame.Find<AdaptiveChestEventEnterButtonWidget>()!.Node);
        Played.WaitFor<AdaptiveChestEventPanel>();
        Played.Wait(5);
        Clock.Advance(TimeSpan.FromHours(97));
        var farewell = Played.WaitFor<ChestEventFinishPanel>();
        Played.Wait(1);
        Assert.StartsWith("You gathered 7 of 25.", PlayedGame.Read(farewell.m_reachedText!));
        CloseAll();
        Assert.True(IsThere<AdaptiveChestEventRestartWidget>());
    }

    [Fact]
    public void The_last_run_of_a_season_says_goodbye()
    {
        Begin();
        Running.Single().CounterCurrency = 7;
        Get<EventsStorageModel>().Save();
        Clock.Advance(TimeSpan.FromDays(20));
        Restart();
        Played.WaitFor<EventFarewellPanel>();
        CloseAll();
        Assert.Equal((0, false), (Running.Count, IsThere<AdaptiveChestEventEnterButtonWidget>()));
    }

    [Fact]
    public void A_chain_that_was_left_waiting_does_not_stand_in_the_way_of_the_next_season()
    {
        Begin();
        FillAndOpen();
        Clock.Advance(TimeSpan.FromDays(183));
        Restart();
        CloseAll();
        Assert.Equal(("AdaptiveChest_2026_10", 1), (Running.Single().EventId, Stored.ActivityData.ActivityCount));
        Assert.InRange(Running[0].EndDateTime - Clock.UtcNow.UtcDateTime, TimeSpan.FromHours(95), TimeSpan.FromHours(96));
    }

    [Fact]
    public void A_clock_that_was_far_ahead_for_a_while_does_not_end_the_wait_for_the_next_run()
    {
        Begin();
        FillAndOpen();
        Clock.Advance(TimeSpan.FromDays(100));
        Restart();
        CloseAll();
        Assert.Equal((0, false), (Running.Count, IsThere<AdaptiveChestEventEnterButtonWidget>()));

        Clock.UtcNow -= TimeSpan.FromDays(100);
        Restart();
        CloseAll();
        Assert.True(IsThere<AdaptiveChestEventRestartWidget>());
        Clock.Advance(TimeSpan.FromHours(12));
        Played.WaitUntil(() => Running.Count == 1, "for the next run");
        CloseAll();
        Assert.Equal($"{First}-1", Running.Single().EventId);
    }

    void Begin()
    {
        Start(month: 4, day: 2, solved: 34);
        CloseAll();
        if (Running.Count == 0) Restart();
        CloseAll();
        Assert.Equal(First, Running.Single().EventId);
    }

    /// <summary>Tells how many hints were in it.</summary>
    int FillAndOpen()
    {
        Running.Single().CurrentCurrency = Running[0].MaxCurrency;
        Get<EventsStorageModel>().Save();
        Get<PopupStackManager>().CancelStackCooldown();
        Restart();
        var before = Hints;
        PressWhenReachable(Key.Return, Played.WaitFor<AdaptiveChestEventPanel>().m_playButton);
        CloseAll();
        return Hints - before;
    }
}
