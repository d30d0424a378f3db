/*
 * Starts a daily task level from a queue of ids. Playing must be called first, because CanStart
 * and StartLevel both read the queue it sets. A start takes one id, loads its bundle, and after a
 * successful load sets the mode, hides the menu and completes the state.
 */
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

    protected override bool CanStart() => m_levels.LevelIds.Count > 0 || Report(false, "Levels list for test is empty.");

    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        await WaitMenuPanelOpen(token);
        // The id leaves the queue before its bundle loads, and a failed load does not put it back.
        var id = m_levels.LevelIds.Dequeue();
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
