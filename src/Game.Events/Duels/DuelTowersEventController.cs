using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Duels;

/// <summary>Keeps the score of a duel, and books one that was won.</summary>
public sealed class DuelTowersEventController(
    SignalBus signals, DuelTowersLifetimeController lifetime, DuelTowersDataProvider dataProvider, DuelTowersStorageModel storage,
    SaveLevelsController saveLevels, DuelTowersBotController bot, EventsStorageModel events, AnalyticsProvider analytics)
    : IInitializable, ILateDisposable
{
    const string PointsItem = "duel_points";

    readonly ReactiveProperty<int> m_playerPoints = new(), m_botPoints = new();
    readonly Subject<Unit> m_duelLost = new();
    readonly SerialDisposable m_botSubscription = new();
    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>Points are counted.</summary>
    bool m_isStarted;

    public ReadOnlyReactiveProperty<int> PlayerPointsCount => m_playerPoints;
    public ReadOnlyReactiveProperty<int> BotPointsCount => m_botPoints;
    public int MaxScore { get; private set; }

    /// <summary>The opponent has solved it all. The level goes on, but nobody scores any more.</summary>
    public Observable<Unit> OnDuelLost => m_duelLost;

    /// <summary>Since then. Who leaves now has nothing more to lose.</summary>
    public bool IsOvertaken { get; private set; }

    /// <summary>The player is ahead.</summary>
    public bool IsPlayerWin => m_playerPoints.Value > m_botPoints.Value;

    /// <summary>In the end, a draw is given to the player.</summary>
    public bool IsWonOrDrawn => m_playerPoints.Value >= m_botPoints.Value;

    public void Initialize()
    {
        signals.Listen<LetterDecryptSignal>(m_subscriptions, OnLetterDecrypted);
        signals.Listen<LevelMistakeMadeSignal>(m_subscriptions, _ => OnMistakeMade());
    }

    public void LateDispose()
    {
        m_subscriptions.Dispose();
        m_botSubscription.Dispose();
    }

    public void StartLevel(BaseLevelData level)
    {
        if (!lifetime.IsEventActiveReactive.CurrentValue) return;
        MaxScore = dataProvider.GetMaxScoreForLevel(level);
        ResetLevelBot();
        (m_isStarted, IsOvertaken) = (true, false);
    }

    public void StartLevelBot(BaseLevelData level)
    {
        if (!lifetime.IsEventActiveReactive.CurrentValue) return;
        bot.SetPlayerProgress(GetCurrentPlayerProgress(level.GetLevelId()));
        bot.Initialize(level);
        m_botSubscription.Disposable = bot.PointsCountReactive.Subscribe(OnBotScoreUpdated);
        m_isStarted = true;
    }

    public void ResetLevelBot()
    {
        (m_isStarted, m_botSubscription.Disposable) = (false, null);
        bot.DeInitialize();
        m_playerPoints.Value = m_botPoints.Value = 0;
    }

    public void SetPauseStatus(bool pause) => bot.SetPauseStatus(pause);

    public void ProcessRevive()
    {
        if (m_isStarted) m_playerPoints.Value += dataProvider.GetRemoteData().ReviveAdditionalScore;
    }

    public void AddBotPoints(int score) => bot.DebugAddPoints(score);

    /// <summary>The next floor is reached when the player has seen this one won, on the event's panel. The points stay for the result.</summary>
    public void CompleteLevel()
    {
        storage.ProgressData.AttemptsCount = storage.ProgressData.RevivesCount = 0;
        storage.Data.AllCompletedLevelsCount++;
        storage.Data.CompletedLevelsCountInBundle++;
        storage.Save();
        events.Data.AddCounterCurrency(DuelTowersConstants.EventName, 1);
        events.Save();
    }

    /// <summary>In percent of the whole board: the letters that are given count, too.</summary>
    public int GetCurrentPlayerProgress(string levelId) => (int)MathF.Ceiling((saveLevels.GetSaveLevelData(levelId)?.GetLevelProgress() ?? 0) * 100);

    /// <summary>The game tells of a finished word only after the level has ended with it. So a word is counted with its last letter.</summary>
    void OnLetterDecrypted(LetterDecryptSignal signal)
    {
        if (!m_isStarted) return;
        var (rules, cell) = (dataProvider.GetRemoteData(), signal.CellController);
        bot.SetPlayerProgress(GetCurrentPlayerProgress(signal.LevelId));
        AddPlayerPoints(signal.IsHint ? rules.ScorePerHint : rules.ScorePerLetter);
        if (cell.Word.Cells.TrueForAll(other => other == cell || other.IsCompleted())) AddPlayerPoints(rules.ScorePerWord * cell.Word.GetWordString().Length);
    }

    void OnMistakeMade()
    {
        if (m_isStarted) m_playerPoints.Value = Math.Max(m_playerPoints.Value + dataProvider.GetRemoteData().ScorePerWrongLetter, 0);
    }

    void AddPlayerPoints(int points)
    {
        m_playerPoints.Value += points;
        analytics.SendGetItemEvent(PointsItem, PointsItem, "level", points, DuelTowersConstants.Placement, "");
        TryFinishDuel();
    }

    void OnBotScoreUpdated(int points)
    {
        m_botPoints.Value = points;
        TryFinishDuel();
    }

    void TryFinishDuel()
    {
        if (!m_isStarted || m_botPoints.Value < MaxScore || m_playerPoints.Value >= MaxScore) return;
        bot.SetPauseStatus(true);
        (m_isStarted, IsOvertaken) = (false, true);
        m_duelLost.OnNext(default);
    }
}
