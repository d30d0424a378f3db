using Zarnock.Game.Levels;

namespace Zarnock.Game.Meta;

/// <param name="Time">Seconds of play.</param>
/// <param name="AttemptsCount">The one that succeeded is among them.</param>
/// <param name="SaveTimer">The time counts.</param>
public sealed record StatisticsLevelCompletedData(float Time, BaseLevelData LevelData, int AttemptsCount, bool SaveTimer);

// Who shows the end of a level tells it.

public interface IStatisticsLevelCompletedListener
{
    void LevelCompleted(StatisticsLevelCompletedData data);
}

public interface IStatisticsLevelFailedListener
{
    void LevelFailed();
}

public interface IStatisticsEndlessCompletedListener
{
    void EndlessLevelCompleted();
}

public interface IStatisticsMonthlyBundleCompletedListener
{
    void MonthlyBundleCompleted();
}

public interface IStatisticsThematicsEventCompletedListener
{
    void ThematicsLevelCompleted(StatisticsLevelCompletedData data);
    void ThematicsChapterCompleted();
}
