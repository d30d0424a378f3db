/*
 * Moves the clock away and back again and checks that the player loses nothing by it. Begin
 * prepares a game with progress worth losing, Meet shifts the date and plays a little, and Look
 * and GetCalendarRuns take the readings that are compared. A clock that was behind must leave the
 * whole reading unchanged, one that was ahead the bought days and the events of both dates.
 */
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.Streak;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Services;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The device shows another date for a while, as after a flat battery, and the player opens the game meanwhile.</summary>
public sealed class WrongClockTests() : DatedGameTests(PlayedGame.AllFeatures)
{
    /// <summary>
    /// Negative days put the clock back first. With isOpen the game stays open through both jumps;
    /// otherwise it is restarted after each and meets the date at its start.
    /// </summary>
    [Theory, InlineData(-1, false), InlineData(-365, false), InlineData(-365, true), InlineData(-3650, false)]
    public void A_clock_that_was_behind_for_a_while_takes_nothing(int days, bool isOpen)
    {
        Begin();
        // Look gathers the events, stones, crossing, league, task day and bought days in one
        // tuple, so a single comparison covers them all. Bought days are rounded to a tenth, which
        // hides the seconds that pass during play.
        var before = Look();
        Meet(days, isOpen);
        Meet(-days, isOpen);
        Assert.Equal(before, Look());
    }

    [Theory, InlineData(40), InlineData(365)]
    public void A_clock_that_was_ahead_for_a_while_leaves_bought_days_and_the_events_of_today_and_of_that_day(int days)
    {
        Begin();
        // The calendar runs are kept apart from Look, since here they may grow: Except demands
        // that the old ones are still there and allows new ones beside them.
        var (before, running) = (Look().BoughtDays, GetCalendarRuns());
        Meet(days, isOpen: false);
        var there = GetCalendarRuns();
        Meet(-days, isOpen: false);
        Assert.Equal(before, Look().BoughtDays);
        Assert.Empty(running.Except(GetCalendarRuns()));
        // Goes to the later date a second time, because coming back must not have used up the
        // events that were met there.
        Meet(days, isOpen: false);
        Assert.Empty(there.Except(GetCalendarRuns()));
    }

    /// <summary>A day with an album, two books and a crossing, of which three stones are behind the player.</summary>
    void Begin()
    {
        Start(month: 9, day: 11, solved: 60);
        Played.BecomeSeasoned();
        Restart();
        CloseAll();
        Played.StartLevel();
        Played.SolveLevel();
        Played.GoOn();
        var (league, notices) = (Get<WeeklyTournamentModel>(), Get<NoAdsStorageModel>());
        // Written into the models and saved at once, so that the values outlast the restarts in
        // Meet.
        league.Data.CurrentLeagueIndex = 3;
        league.Save();
        // Seven days in seconds, 604800, which Look turns back into 7.0.
        notices.Data.NoAdsEndTimestamp = TimeExtensions.GetNowTimestamp() + 7 * 24 * 3600;
        notices.Save();
        CloseAll();
    }

    /// <summary>
    /// The clock is moved before the restart, so that the new start already sees the other date.
    /// The level is opened and left with Escape, not solved, so that no win adds to the stones that
    /// Look compares.
    /// </summary>
    void Meet(int daysLater, bool isOpen)
    {
        Clock.UtcNow += TimeSpan.FromDays(daysLater);
        if (!isOpen) Restart();
        CloseAll();
        Played.StartLevel();
        Played.Press(Engine.Input.Key.Escape);
        CloseAll();
    }

    /// <summary>Also those that wait for their invitation. The first days of a new player come once.</summary>
    List<string> GetCalendarRuns() =>
        [.. Get<EventsModuleDataProvider>().GetAllInOrder().Select(static run => run.EventId).Where(static id => !id.StartsWith("first", StringComparison.Ordinal))];

    (string Events, int Stones, bool IsCrossingOn, int League, DateTime TaskDay, double BoughtDays) Look() => (
        string.Join(' ', Running.Where(static run => !run.IsEventExpired()).Select(static run => run.EventId).Order()),
        Get<StreakTournamentDataModel>().Data.WinStreakCount, Get<StreakTournamentProvider>().GetDurationToEnd() > TimeSpan.Zero,
        Get<WeeklyTournamentModel>().Data.CurrentLeagueIndex, Get<DailyTaskStorageModel>().Data.LastShowTime.Date,
        Math.Round((Get<NoAdsStorageModel>().Data.NoAdsEndTimestamp - TimeExtensions.GetNowTimestamp()) / 86400d, 1));
}
