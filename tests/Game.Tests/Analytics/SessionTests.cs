/*
 * Checks when a visit and a play session count as over, by the time that the player spends away
 * from the window. Play moves the clock in seconds with the game in front, and StayAway lets it
 * run on while focus is lost and the game is paused. The tests then read the events sent or the
 * session lengths in AnalyticsData.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Tests.App;

namespace Zarnock.Game.Tests.Analytics;

public sealed class SessionTests : IDisposable
{
    readonly HeardServices m_services = new();
    readonly StartedGame m_game;

    public SessionTests()
    {
        m_game = new StartedGame(bindings: m_services.Bind);
        m_game.UntilMenu();
    }

    AnalyticsData Data => m_game.Container.Resolve<AnalyticsModel>().Data;

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(300, "session_start")]
    [InlineData(302, "session_start session_end session_start")]
    public void A_visit_ends_with_more_than_five_minutes_away(int seconds, string events)
    {
        Play(600);
        StayAway(seconds);
        Assert.Equal(events.Split(), m_services.Names(AnalyticsType.RudderStack, "session_"));
        // The loading screen is told for the start alone; coming back adds nothing, even when a
        // new session begins.
        Assert.Equal(["start", "completed"],
            m_services.Events.Where(heard => heard is { Name: "load_screen_ui", Service: AnalyticsType.Firebase }).Select(heard => heard.Parameters["action"]));
    }

    [Theory]
    [InlineData(true, 59, false)]
    [InlineData(true, 61, true)]
    [InlineData(false, 61, false)]
    public void A_session_with_a_level_is_counted_after_an_hour_away_without_that_hour(bool playsLevel, int minutes, bool isCounted)
    {
        if (playsLevel) m_game.Container.Signals.Fire(new LevelStartedSignal());
        Play(20);
        // Twenty seconds are too few for an active day, but the 120 reached below are enough,
        // provided that a level was started.
        Assert.Empty(Data.ActiveDays);
        Play(100);
        Assert.Equal(playsLevel ? 1 : 0, Data.ActiveDays.Count);

        StayAway(minutes * 60);
        Assert.Equal(isCounted ? 1 : 0, Data.GameSessions.Count);
        // The length is the 20 + 100 seconds played, with a little for the start, and without the
        // time away.
        Assert.All(Data.GameSessions.Values, seconds => Assert.InRange(seconds, 120, 124));
    }

    void Play(int seconds)
    {
        for (var second = 0; second < seconds; second++) m_game.Host.Step(1);
    }

    /// <summary>A desktop's window goes on running behind the others.</summary>
    void StayAway(int seconds)
    {
        // Focus goes before the pause and comes back after it. The ten steps between them keep the
        // loop running, so the game sees time pass while it is paused.
        m_game.Host.FocusChanged.Run(false);
        m_game.Host.PauseChanged.Run(true);
        for (var step = 0; step < 10; step++) m_game.Host.Step(seconds / 10.0);
        m_game.Host.PauseChanged.Run(false);
        m_game.Host.FocusChanged.Run(true);
    }
}
