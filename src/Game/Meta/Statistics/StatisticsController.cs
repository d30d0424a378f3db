/*
 * Turns the results of play into the saved totals. The listener interfaces bring the events; for a
 * completed level the words and letters come from StatisticsDataCollector, which hands its counts
 * over and forgets them. The endless, bundle and chapter calls raise only their own counter. Each
 * public call ends in a save.
 */
namespace Zarnock.Game.Meta;

/// <summary>Counts what the player achieves.</summary>
public sealed class StatisticsController(StatisticsStorageModel storageModel, StatisticsDataCollector dataCollector, LevelModeProvider levelModeProvider)
    : IStatisticsLevelCompletedListener, IStatisticsMonthlyBundleCompletedListener, IStatisticsEndlessCompletedListener,
        IStatisticsThematicsEventCompletedListener, IStatisticsLevelFailedListener
{
    Statistics Statistics => storageModel.Data.Statistics;

    public void LevelCompleted(StatisticsLevelCompletedData data)
    {
        Statistics.LevelsCompleted++;
        if (data.SaveTimer) CountTime(data.Time);

        // A level that was begun before anybody counted was solved as a whole.
        var found = dataCollector.TakeLevel(data.LevelData.GetLevelId());
        // The record goes before the level's own totals: if it says 12 words, 12 are added,
        // whatever the level holds.
        Statistics.WordsCompleted += found?.OpenWordsCount ?? data.LevelData.GetWordsCount();
        Statistics.CharactersCompleted += found?.OpenCharactersCount ?? data.LevelData.GetEncryptedSymbolsCount();

        var isFirstAttempt = data.AttemptsCount == 1;
        if (isFirstAttempt) Statistics.LevelsCompletedOnFirstAttempt++;
        // This win counts itself, so a later attempt gives 1 and not 0: after a streak of 4, a win
        // at the first attempt makes 5, one at the third makes 1.
        Statistics.WinStreak = isFirstAttempt ? Statistics.WinStreak + 1 : 1;
        Statistics.MaxWinStreak = Math.Max(Statistics.MaxWinStreak, Statistics.WinStreak);
        if (levelModeProvider.GetCurrentLevelMode() == ELevelMode.MonthlyEvent) Statistics.MonthlyEventLevelsCompleted++;
        storageModel.Save();
    }

    public void LevelFailed()
    {
        Statistics.WinStreak = 0;
        storageModel.Save();
    }

    public void EndlessLevelCompleted()
    {
        Statistics.EndlessLevelsCompleted++;
        storageModel.Save();
    }

    public void MonthlyBundleCompleted()
    {
        Statistics.MonthlyEventBundlesCompleted++;
        storageModel.Save();
    }

    public void ThematicsLevelCompleted(StatisticsLevelCompletedData data)
    {
        // LevelCompleted does the rest, and the save. Reporting the same level there as well would
        // count it twice.
        Statistics.ThematicsEventLevelsCompleted++;
        LevelCompleted(data);
    }

    public void ThematicsChapterCompleted()
    {
        Statistics.ThematicsEventChaptersCompleted++;
        storageModel.Save();
    }

    void CountTime(float time)
    {
        // Nobody is told that a first level was the fastest.
        Statistics.IsTimeRecord = time >= 0 && Math.Max(time, 1) < Statistics.BestLevelTime;
        // The flag is set before this exit, so a negative time still clears an earlier record flag
        // but enters no figure.
        if (time < 0) return;
        if (time == 0) time = 1;
        // With no best time yet, 50 seconds are stored without being called a record; 40 seconds
        // after that set the flag and replace them.
        if (Statistics.IsTimeRecord || Statistics.BestLevelTime <= 0) Statistics.BestLevelTime = time;
        Statistics.LevelsCompletedWithTimer++;
        Statistics.TotalTime += time;
        Statistics.AverageTime = Statistics.TotalTime / Statistics.LevelsCompletedWithTimer;
    }
}
