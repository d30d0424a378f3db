using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The rivals of the tournament have played on.</summary>
public sealed record LeaderboardUpdatedSignal;

/// <summary>The tournament of a few days: each won level brings points, and the first places a chest.</summary>
public sealed class TournamentController(
    TournamentStorageModel storage, IEventModule eventModule, SignalBus signals, TournamentAnalyticsProvider analytics,
    TournamentBotsFactory botsFactory, TournamentProvider provider, EventsStorageModel events)
    : IInitializable, IDisposable, IPreLoadInit, ITutorial, IContestPoints
{
    public const string EventName = EventsConstants.EventsNames.Tournament;

    readonly CompositeDisposable m_subscriptions = [];

    public int Order => 0;

    /// <summary>Null until the game is entered.</summary>
    public ITournamentBotsController? BotsController { get; private set; }

    /// <summary>The place that the player was told of last.</summary>
    public int LastPlayerPlace
    {
        get => Stored.LastPlayerPlace;
        set
        {
            Stored.LastPlayerPlace = value;
            storage.Save();
        }
    }

    string IContestPoints.RewardId => EventName;
    bool IContestPoints.IsRunning => IsTournamentActive();
    int IContestPoints.Points => GetCurrentPlayerPoints();

    TournamentStorage Stored => storage.Data;

    /// <summary>The time may be up long before the player is told.</summary>
    EventStorageData? Running => eventModule.GetEventByName(EventName) is { } running && !running.IsEventExpired() ? running : null;

    public void Initialize()
    {
        signals.Listen<EventStartedSignal>(m_subscriptions, OnEventStarted);
        signals.Listen<LeaderboardUpdatedSignal>(m_subscriptions, _ => OnLeaderboardUpdated());
        signals.Listen<LevelCompletedSignal>(m_subscriptions, _ => AddPlayerPoints(GetPlayerWinPoints()));
    }

    public void Dispose() => m_subscriptions.Dispose();

    public void PostLoadInit()
    {
        BotsController = botsFactory.Create(Stored.TournamentEventId);
        BotsController.PostLoadInit();
    }

    /// <summary>Fields the rivals for an event that runs by now. They play from then on, whether or not the player looks at them.</summary>
    public void StartEvent(string eventId)
    {
        Reset(eventId);
        BotsController!.Initialize();
    }

    public void FinishTournament() => Reset("");

    public bool IsTournamentEnabled() => provider.IsTournamentEnabled;
    public bool IsTournamentActive() => Running is not null;
    public int GetPlayerWinPoints() => provider.GetPointCountByWin();
    public int GetCurrentPlayerPoints() => Stored.PlayerPoints;
    public int GetPlayerPlace() => GetStandings().FindIndex(entry => entry.IsPlayer) + 1;

    /// <summary>Everybody, the best first. The player wins a tie, except at nothing.</summary>
    public List<LeaderboardEntry> GetStandings()
    {
        var worth = GetPlayerWinPoints();
        var all = Stored.TournamentBotList.ConvertAll(bot => new LeaderboardEntry(bot.BotName, bot.CurrentPoints * worth));
        all.Insert(Stored.PlayerPoints == 0 ? all.Count : 0, new(Stored.PlayerUsername, Stored.PlayerPoints, IsPlayer: true));
        return [.. all.OrderByDescending(entry => entry.Points)];
    }

    /// <summary>Counts only while the tournament runs.</summary>
    public void AddPlayerPoints(int points)
    {
        if (Running is not { } running) return;
        Stored.PlayerPoints += points;
        running.AllCollectedCurrency += points;
        events.Save();
        BotsController?.ForceUpdateBots();
        OnLeaderboardUpdated();
    }

    void IContestPoints.Add(int points) => AddPlayerPoints(points);

    public void CompleteTutorial()
    {
        Stored.IsTutorialCompleted = true;
        storage.Save();
    }

    void OnEventStarted(EventStartedSignal signal)
    {
        if (signal.EventName != EventName) return;
        StartEvent(signal.EventId);
        analytics.SendTournamentEvent(Running, TournamentReports.Start);
    }

    void Reset(string eventId)
    {
        Stored.Clear();
        (Stored.TournamentEventId, Stored.TournamentBotsSystemInfo) = (eventId, null);
        storage.Save();
        PostLoadInit();
    }

    void OnLeaderboardUpdated()
    {
        var previous = Stored.LastPlayerPlaceAnalytics;
        Stored.LastPlayerPlaceAnalytics = GetPlayerPlace();
        storage.Save();
        analytics.SendTournamentLeaderboardEvent(Running, previous, Stored.LastPlayerPlaceAnalytics, Stored.PlayerPoints);
    }
}
