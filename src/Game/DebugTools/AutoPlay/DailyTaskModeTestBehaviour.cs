using Zarnock.Game.App;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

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

public sealed class StartDailyTaskModeAutoTest(LevelModeProvider levelModeProvider, IStateComplete stateComplete, DailyTaskRemoteEventLevelsLoader levelsLoader)
    : BaseStartModeAutoTest<DailyTaskGamePanel>
{
    DailyTaskAutoTestLevelsProvider m_levels = null!;

    public StartDailyTaskModeAutoTest Playing(DailyTaskAutoTestLevelsProvider levels)
    {
        m_levels = levels;
        return this;
    }

    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        if (!m_levels.LevelIds.TryDequeue(out var id)) return Report(false, "Levels list for test is empty.");
        await WaitMenuPanelOpen(token);
        SendLog($"Try load daily task level with id {id}.");
        var isLoaded = await levelsLoader.TryLoadSpecificBundle(id, m_levels.UseLocalLevels, token: token);
        SendLog($"Daily task bundle loaded with result {isLoaded}");
        if (!isLoaded) return false;
        levelModeProvider.SetCurrentLevelMode(ELevelMode.DailyTask);
        PoolablePanelsPresenter.HidePanel<EndlessMenuPanel>();
        stateComplete.OnStateComplete();
        return true;
    }
}
