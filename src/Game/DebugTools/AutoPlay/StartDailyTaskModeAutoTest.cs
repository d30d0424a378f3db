using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.DebugTools;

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
