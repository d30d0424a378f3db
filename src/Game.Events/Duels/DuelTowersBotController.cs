using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Duels;

/// <summary>The opponent. It never sees the board: at its pace it counts letters and words as solved, and gets their points.</summary>
public sealed class DuelTowersBotController(
    DuelTowersDataProvider dataProvider, DuelTowersEventBundleProvider bundles, DuelTowersStorageModel storage, GameTime time) : ITickable
{
    readonly ReactiveProperty<int> m_points = new();
    readonly Subject<bool> m_moveStarted = new();

    /// <summary>Null between duels.</summary>
    DuelTowersBotSettings? m_settings;

    /// <summary>The lengths of the words that have a letter to find.</summary>
    List<int> m_levelWordsData = [];

    /// <summary>The letters that are solved one by one: the last of each word comes with its word.</summary>
    int m_charactersCount;

    int m_playerProgress, m_pauseCount;
    float m_nextUpdateTime, m_currentUpdateTime;
    bool m_isBotMoveSuccessful, m_isWordOpenSuccessful;

    public int PointsCount => m_points.Value;
    public int CharactersSolved { get; private set; }
    public int WordsSolved { get; private set; }
    public ReadOnlyReactiveProperty<int> PointsCountReactive => m_points;

    /// <summary>Tells after each move whether the next one will score.</summary>
    public Observable<bool> OnMoveStartedCommand => m_moveStarted;

    bool IsWordDue => m_isWordOpenSuccessful && WordsSolved < m_levelWordsData.Count;
    bool IsNextMoveSuccessful => m_isBotMoveSuccessful && (CharactersSolved < m_charactersCount || IsWordDue);

    /// <summary>Begins a duel, as hard as the present floor says. Without any settings the opponent stays away.</summary>
    public void Initialize(BaseLevelData level)
    {
        var difficulty = bundles.GetCurrentEventBundle()?.GetBotDifficulty(storage.ProgressData.CurrentLevelIndex) ?? 0;
        if (dataProvider.GetBotSettings(difficulty) is { } settings) Initialize(level, settings);
        else ProjectDebug.SendCrashlytics($"{DuelTowersConstants.LogFormat}. No bot settings");
    }

    public void DeInitialize() => (m_settings, CharactersSolved, WordsSolved, m_pauseCount, m_points.Value) = (null, 0, 0, 0, 0);

    /// <summary>It waits until each pause has ended, also one that began while the level was still being presented.</summary>
    public void SetPauseStatus(bool pause) => m_pauseCount = Math.Max(m_pauseCount + (pause ? 1 : -1), 0);

    /// <param name="progress">In percent.</param>
    public void SetPlayerProgress(int progress) => m_playerProgress = progress;

    public void DebugAddPoints(int score) => m_points.Value += score;

    public void Tick()
    {
        if (m_settings is not { } settings || m_pauseCount > 0) return;
        if (m_currentUpdateTime < m_nextUpdateTime)
        {
            m_currentUpdateTime += time.Delta;
            return;
        }
        if (m_isBotMoveSuccessful) ProcessBotMove(settings);
        PlanNextMove(settings);
        m_moveStarted.OnNext(IsNextMoveSuccessful);
    }

    internal void Initialize(BaseLevelData level, DuelTowersBotSettings settings)
    {
        var variant = level.GetCurrentLevelVariant()!;
        m_levelWordsData = variant.GetCurrentWordsWithEncryptedCharacters();
        m_charactersCount = variant.GetCurrentEncryptedSymbolsCount() - m_levelWordsData.Count;
        (m_settings, CharactersSolved, WordsSolved, m_points.Value) = (settings, 0, 0, 0);
        PlanNextMove(settings);
    }

    void PlanNextMove(DuelTowersBotSettings settings)
    {
        var random = RandomSource.Shared;
        (m_isBotMoveSuccessful, m_isWordOpenSuccessful) = (random.Value() < settings.Accuracy, random.Value() < settings.WordCompletionChance);
        var interval = settings.ActionInterval + random.Range(-settings.ActionRandomDelta, settings.ActionRandomDelta);
        var scaling = settings.SpeedScalingSettings.Find(range => range.InRange(m_playerProgress))?.SpeedScaling ?? 1;
        (m_nextUpdateTime, m_currentUpdateTime) = (interval * scaling * storage.BotDebugSpeedMultiplier, 0);
    }

    void ProcessBotMove(DuelTowersBotSettings settings)
    {
        var rules = dataProvider.GetRemoteData();
        var letters = Math.Max(Math.Min(m_charactersCount - CharactersSolved, settings.CharactersPerAction), 0);
        var points = letters * rules.ScorePerLetter;
        CharactersSolved += letters;
        if (IsWordDue) points += rules.ScorePerLetter + m_levelWordsData[WordsSolved++] * rules.ScorePerWord;
        m_points.Value += points;
    }
}
