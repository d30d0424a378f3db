/*
 * Lets a developer change the player's score and league, raise a rival's score, end the week, and
 * see what the rivals' formula yields. Changes go either through the module, which ranks and saves
 * by itself, or straight into the stored data, after which the member must save. The arrows, the
 * name and the score button share one selected index into the stored rivals. The graph and the log
 * only read the tournament's data.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using CategoryAttribute = System.ComponentModel.CategoryAttribute;
using DisplayNameAttribute = System.ComponentModel.DisplayNameAttribute;

namespace Zarnock.Game.Events.Leagues;

public sealed class WeeklyTournamentDebugInitializer(Container container) : BaseModuleDebugController<WeeklyTournamentDebug>(container);

/// <summary>Moves the player and the rivals, and ends the week.</summary>
public sealed class WeeklyTournamentDebug : BaseModuleDebug
{
    public const string CategoryName = "WeeklyTournament";

    [Inject] readonly WeeklyTournamentModel m_model = null!;
    [Inject] readonly WeeklyTournamentModule m_module = null!;
    [Inject] readonly WeeklyTournamentProvider m_provider = null!;
    [Inject] readonly PopupStackController m_popupStack = null!;
    [Inject] readonly BotsProvider m_bots = null!;
    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly SignalBus m_signals = null!;
    [Inject] readonly GameTime m_time = null!;

    /// <summary>
    /// Below 0 while no rival is selected; SelectedBot is then null and BotName empty.
    /// </summary>
    int m_botIndex = -1;

    [Category(CategoryName), Sort(-10)]
    public int UserScore
    {
        get => m_module.Score;
        set
        {
            // Sends the difference through the module, which also ranks, saves and reports to the
            // achievements. Setting 100 over a score of 120 adds -20.
            m_module.AddUserScore(value - m_module.Score);
            OnPropertyChanged();
        }
    }

    [Category(CategoryName), Sort(-1)] public string BotName => SelectedBot?.Name ?? "";
    [Category(CategoryName), Sort(1)] public int AddBotScore { get; set; } = 1;

    /// <summary>From 1.</summary>
    [Category(CategoryName), Sort(3)]
    public int LeagueIndex
    {
        get => Stored.CurrentLeagueIndex + 1;
        set
        {
            // Has to be read before the next line overwrites it, as reports give it as the
            // previous league.
            Stored.PreviewLeagueIndex = Stored.CurrentLeagueIndex;
            // Turns the number from 1 into an index and keeps it in range: with 5 leagues, 9
            // becomes 4 and 0 becomes 0.
            Stored.CurrentLeagueIndex = Math.Max(Math.Min(value, m_provider.GetLeaguesData().Length) - 1, 0);
            m_model.ReachLeague(Stored.CurrentLeagueIndex);
            // Reports the highest league ever reached, counted from 1, which stays the same when
            // the player is moved down.
            m_signals.TryFire(new AchievementProgressNeedUpdateSignal(AchievementType.WeeklyTournamentLeagueUp, Stored.ReachedLeaguesIndexes.Max() + 1));
            m_model.Save();
            OnPropertyChanged();
        }
    }

    /// <summary>The category of rivals that the graph shows.</summary>
    [Category(CategoryName), Sort(5)] public int LeagueGraphIndex { get; set; }

    WeeklyTournamentStorageData Stored => m_model.Data;
    WTParticipantStorageData? SelectedBot => Stored.BotsProgressData.ElementAtOrDefault(m_botIndex);
    /// <summary>
    /// An average level. Stored scores differ from multiples of it, as the bots controller varies
    /// the length from 80 to 120 percent.
    /// </summary>
    int LevelWorth => m_provider.GetUserAverageCompletedCharacters() * m_provider.GetScorePerLetter();

    /// <summary>
    /// With nobody selected it steps from 0 to -1, which Select turns into the last rival, just as
    /// it does from the first.
    /// </summary>
    [Category(CategoryName), Sort(-2), DisplayName("<")]
    public void PreviewName() => Select(Math.Max(m_botIndex, 0) - 1);

    [Category(CategoryName), Sort(0), DisplayName(">")]
    public void NextName() => Select(m_botIndex + 1);

    [Category(CategoryName), Sort(2)]
    public void AddSelectedBotScore()
    {
        if (SelectedBot is not { } bot) return;
        bot.Score += AddBotScore;
        // Ranks everybody anew but does not save, hence the call below it.
        m_module.UpdateRating(needTryShowLeaderboard: true);
        m_model.Save();
    }

    /// <summary>
    /// Moves the last active day back by seven days, writing it directly because UpdateActiveData
    /// never lowers it. The debug flag sits in the model beside the stored data. The popup stack is
    /// then refreshed without waiting for it.
    /// </summary>
    [Category(CategoryName), Sort(4)]
    public void FinishCurrentWeek()
    {
        (Stored.LastActiveDateTimestamp, m_model.IsDebugWeekFinish) = (TimeExtensions.GetTimestampFromDate(m_time.LocalNow.AddDays(-7)), true);
        m_model.Save();
        m_popupStack.UpdatePopupStackState().Forget();
    }

    [Category(CategoryName), Sort(6)]
    public void ShowBotsGraph()
    {
        if (!m_provider.IsTournamentActive) return;
        var category = m_bots.GetBotsData(WeeklyTournamentProvider.TournamentName)?.BotsCategoriesData?.ElementAtOrDefault(LeagueGraphIndex);
        // Takes the levels expected for the whole week. The curves apply the chosen category's
        // paces to the present rivals, by index, and show the formula rather than stored scores.
        var (levels, worth, random) = (Stored.CompletedLevelsForSegmentation, LevelWorth, RandomSource.Shared);
        var curves = Stored.BotsProgressData.Select((bot, index) => new GraphCurveData(
            bot.Name, time => m_bots.GetBotCompletedLevels(levels, time, m_bots.GetBotData(category, index)) * worth,
            random.GetRandomColor())).ToList();

        // Time runs from 0 to 1. The height fits the best rival at the end as well as the player's
        // own expected score.
        m_uiManager.ShowPanel<GraphUIPanel>(new GraphPanelData
        {
            XAxisName = "Event duration percent",
            YAxisName = "Bot score",
            MaxX = 1,
            MaxY = curves.Select(curve => curve.Function(1)).Append(levels * worth).Max(),
            Curves = curves,
        });
    }

    /// <summary>
    /// Gives 2, 4, 6 and so on in stored order. Places stay as they are until the next rating.
    /// </summary>
    [Category(CategoryName), Sort(7)]
    public void SetProgressiveScore()
    {
        foreach (var (index, bot) in Stored.BotsProgressData.Index()) bot.Score = 2 * (index + 1);
        m_model.Save();
    }

    [Category(CategoryName), Sort(7)]
    public void LogBotsParameters()
    {
        if (!m_provider.IsTournamentActive) return;
        var (expected, progress) = (Stored.CompletedLevelsForSegmentation, m_bots.GetTimeProgress(m_provider.CurrentWeekStart, m_provider.CurrentWeekStart.AddDays(7)));
        Log.Info($"Информация о текущем прогрессе ботов: исторические данные игрока - {expected}, процент прохождения ивента - {progress * 100}, "
            + $"среднее количество букв за уровень - {m_provider.GetUserAverageCompletedCharacters()}");
        // Pairs rivals with paces by index, the order in which CreateBots made one for each pace.
        // Zip stops at the shorter list, so without settings no rival is logged.
        foreach (var (bot, pace) in Stored.BotsProgressData.Zip(Stored.BotsSettings?.BotsSettings ?? []))
        {
            var levels = m_bots.GetBotCompletedLevels(expected, progress, pace);
            Log.Info($"Бот '{bot.Name}': коэффициент сложности - {pace.BoostCoefficient}, коэффициент кривой - {pace.CurveCoefficient}, "
                + $"количество пройденных уровней по формуле - {levels}, количество очков {levels * LevelWorth}");
        }
    }

    void Select(int index)
    {
        // Adding the count wraps -1 round to the end: with 4 rivals, -1 gives 3 and 4 gives 0.
        // Callers pass nothing below -1. Without rivals the index stays, which also avoids
        // dividing by zero.
        if (Stored.BotsProgressData.Count is > 0 and var count) m_botIndex = (index + count) % count;
        OnPropertyChanged(nameof(BotName));
    }
}
