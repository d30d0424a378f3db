using Zarnock.Game.App;
using Zarnock.Game.Features.DailyTasks;

namespace Zarnock.Game.DebugTools;

/// <param name="UseLocalLevels">Those that came with the program; without dates, all of them are played.</param>
/// <param name="StartDate">The first day, as in "2025_03_12".</param>
/// <param name="EndDate">The last one.</param>
public sealed record DailyTaskModeTestData(bool UseLocalLevels, string StartDate, string EndDate) : BaseLevelModeTestData;

/// <summary>Plays a list of secret levels, whether or not their tasks are done.</summary>
public sealed class DailyTaskModeTestBehaviour(DailyTaskLocalLevelsLoader localLevelsLoader) : BaseLevelModeTestBehaviour
{
    const string DateFormat = "yyyy_MM_dd";

    DailyTaskAutoTestLevelsProvider m_levels = new([], UseLocalLevels: false);

    public override void Initialize(BaseLevelModeTestData data)
    {
        base.Initialize(data);
        if (data is DailyTaskModeTestData daily) m_levels = new(new(GetLevelIds(daily)), daily.UseLocalLevels);
    }

    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartDailyTaskModeAutoTest>().Playing(m_levels);

    IEnumerable<string> GetLevelIds(DailyTaskModeTestData data)
    {
        if (data.StartDate == "" || data.EndDate == "") return data.UseLocalLevels ? localLevelsLoader.GetCachedLevelsList().Select(static level => level.Id) : [];
        var (start, end) = (TimeExtensions.ParseDateTime(data.StartDate, DateFormat), TimeExtensions.ParseDateTime(data.EndDate, DateFormat));
        // A date that can't be read was logged, and is not the first day of the year 1.
        if (start == default || end < start) return [];
        return Enumerable.Range(0, (end - start).Days + 1).Select(day => FormattableString.Invariant($"dt_{start.AddDays(day):yyyy_MM_dd}"));
    }
}

/// <summary>The secret levels that a run has still to play.</summary>
public sealed record DailyTaskAutoTestLevelsProvider(Queue<string> LevelIds, bool UseLocalLevels);
