using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.DebugTools;

/// <summary>Gets from the menus into a level, by the same code that the player's tap would run.</summary>
public abstract class BaseStartModeAutoTest<TGamePanel> : BaseAutoTest where TGamePanel : BaseGamePanel
{
    const float LoadTimeoutSeconds = 5;

    [Inject] protected PoolablePanelsPresenter PoolablePanelsPresenter { get; private set; } = null!;

    /// <summary>What the reports call the level's screen.</summary>
    protected virtual string PanelName => "Game panel";

    public override async Task<bool> RunTest(CancellationToken token)
    {
        await LeaveResult(token);
        if (!CanStart()) return false;
        if (UIManager.IsShow<TGamePanel>()) return Report(true, $"{PanelName} already open. Skip step.");
        if (!await StartLevel(token)) return false;
        return await WaitPastPopups(UIManager.IsShow<TGamePanel>, token, LoadTimeoutSeconds)
            ? Report(true, $"{PanelName} loaded.")
            : Report(false, $"{PanelName} not loaded. Exit by timeout.");
    }

    /// <returns>False, after telling why, when the mode has nothing to play: then a level that is open isn't played either.</returns>
    protected virtual bool CanStart() => true;

    /// <returns>False, after telling why, when the level can't be started.</returns>
    protected abstract Task<bool> StartLevel(CancellationToken token);

    protected async Task<EndlessMenuPanel> WaitMenuPanelOpen(CancellationToken token)
    {
        await WaitPastPopups(PoolablePanelsPresenter.IsPanelShown<EndlessMenuPanel>, token, closesScreens: true);
        await Wait.Seconds(0.1, token);
        return PoolablePanelsPresenter.TryGetPanel<EndlessMenuPanel>()!;
    }

    /// <summary>The game may ask something on the way from a result. Until that is answered the solved board is still there, and would be played again.</summary>
    async Task LeaveResult(CancellationToken token)
    {
        if (!IsAtResult()) return;
        UIManager.TryGetPanel<BaseWinPanel>()?.EmulationNextClick();
        await WaitPastPopups(static () => !IsAtResult(), token);
        await Wait.Seconds(3, token);

        static bool IsAtResult() => GameStateProvider.CurrentState == EGameState.WinPanel;
    }
}
