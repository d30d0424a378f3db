using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Rivals with dice: each has an aim for the day, and comes nearer to it in every hour in which the player would be awake.</summary>
public sealed class TournamentBotsController(SignalBus signals, GameTime time) : AbstractTournamentBotsController
{
    /// <summary>The hour of the last look, so that none is needed in the other frames.</summary>
    DateTime m_checkedHour;

    public override void PostLoadInit() => CompensateOfflineTime();

    public void Tick()
    {
        if (Stored.TournamentBotList.Count == 0 || m_checkedHour == WholeHour(time.UtcNow)) return;
        m_checkedHour = WholeHour(time.UtcNow);

        // Hours that were missed are made up for quietly.
        var isOnTime = m_checkedHour == Stored.LastUpdateDate.AddHours(1);
        if (CompensateOfflineTime() && isOnTime) signals.TryFire(new LeaderboardUpdatedSignal());
    }

    protected override IEnumerable<TournamentBot> CreateBots()
    {
        var settings = TournamentProvider.GetTournamentBotRemoteData();
        return
            from kind in settings.BotsCountData
            let pace = settings.TournamentBotDifficultyDataList.Find(data => data.BotDifficulty == kind.BotDifficulty) ?? new()
            from _ in Enumerable.Range(0, Math.Max(kind.Count, 0))
            select new TournamentBot
            {
                TournamentBotDifficulty = kind.BotDifficulty,
                LevelsPassedStart = pace.LevelsPassedStart,
                LevelsPassedEnd = pace.LevelsPassedEnd,
            };
    }

    /// <summary>Plays each hour that has begun since the last time, up to the end of the event. False when they were all in the night.</summary>
    bool CompensateOfflineTime()
    {
        if (Stored.TournamentBotList.Count == 0 || Running is not { } running) return false;
        var end = WholeHour(time.UtcNow < running.EndDateTime ? time.UtcNow : running.EndDateTime);
        if (end <= Stored.LastUpdateDate) return false;

        var awake = TimeExtensions.EachHour(Stored.LastUpdateDate.AddHours(1), end).Select(time.ToPlayersClock)
            .Where(hour => hour.Hour is >= RivalsClock.FirstHour and <= RivalsClock.LastHour).ToList();
        foreach (var hour in awake)
            foreach (var bot in Stored.TournamentBotList)
                bot.UpdateBotScore(TimeExtensions.GetDifferenceInDays(time.ToPlayersClock(Stored.StartDate), hour), hour.Hour);

        Stored.LastUpdateDate = end;
        Storage.Save();
        return awake.Count > 0;
    }
}
