/*
 * Runs the screens that follow a level in their configured order, then returns to the menu or
 * completes the state. Show fills the queue, and ShowNextScreen takes items from it until one
 * leads to a screen. When that screen hides, OnHideModule, OnPanelHide or OnStartHidePanel asks
 * for the next. A restart or a return to the menu ends the run early through Hide.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

public interface IResultScreenController
{
    /// <param name="container">Fills the panels that are shown.</param>
    void Show(Container container, SessionArgs session);
}

/// <summary>
/// Kept for its name: a level shows its result by itself, as the <c>EndlessEndGameController</c> does.
/// Shows the screens that follow a level one after another, and lets the game go on when the player has seen them.
/// </summary>
public class ResultScreenController(GameCoreConfig gameCoreConfig, ILevelExit levelExit, ILevelResult levelResult, IStateComplete stateComplete,
    ModulesController modulesController, SignalBus signalBus, UIManager uiManager, HideLoadingOperation.Factory hideLoadingOperationFactory) : IResultScreenController
{
    readonly Queue<ResultScreenItem> m_screenQueue = [];
    /// <summary>
    /// Assigning a new subscription disposes the one before, so at most one signal listener is
    /// alive at a time.
    /// </summary>
    readonly SerialDisposable m_untilHidden = new();
    ResultScreenItem? m_currentResultScreenItem;
    Container m_container = null!;
    SessionArgs m_args = null!;

    public virtual void Show(Container container, SessionArgs session)
    {
        // Clears what an earlier Show left behind, so that Hide is not attached twice.
        Unsubscribe();
        (m_container, m_args) = (container, session);
        levelResult.OnLevelRestartEvent += Hide;
        levelExit.OnReturnToMenuEvent += Hide;
        m_screenQueue.Clear();
        foreach (var item in gameCoreConfig.ResultScreenItems.Where(item => item.ResultType != ResultScreenType.Undefined)) m_screenQueue.Enqueue(item);
        ShowNextScreen(null);
    }

    protected virtual void ShowLosePanel(HideModuleOperation? hideOperation)
    {
        // The lose panel is a detour: its EventReturnToMenu leads to the result panel, not
        // straight to the menu. The restart panel works the same way.
        if (gameCoreConfig.ShowLosePanelOnLose) ShowPanel<LosePanel>(new LosePanelData { EventReturnToMenu = () => ShowResultPanel(null) }, hideOperation);
        else ShowResultPanel(hideOperation);
    }

    protected virtual void ShowRestartPanel(HideModuleOperation? hideOperation) =>
        ShowPanel<RestartPanel>(new RestartPanelData { EventReturnToMenu = () => ShowResultPanel(null) }, hideOperation);

    protected virtual void ShowResultPanel(HideModuleOperation? hideOperation)
    {
        // Only the result panel is listened for, because the lose and restart panels come back
        // through their own callbacks.
        m_untilHidden.Disposable = signalBus.Listen<StartHidePanelSignal>(OnStartHidePanel);
        ShowPanel<ResultPanel>(new ResultPanelData(m_args), hideOperation);
    }

    /// <summary>Gives the operation that shows a module, if one comes next.</summary>
    ModuleOperation? ShowNextScreen(HideModuleOperation? hideOperation)
    {
        while (m_screenQueue.TryDequeue(out var item))
        {
            if (!item.Follows(m_args.IsWin))
            {
                Log.Info($"Not show [{item}]");
                hideOperation = null;
                continue;
            }
            Log.Info($"ShowNextScreen [{item}]");
            // Set before anything is shown, since the hide handlers compare against it.
            m_currentResultScreenItem = item;
            // An item whose guard fails matches no case, and the loop moves on: a module that
            // cannot be shown or a panel item without an id is passed over.
            switch (item.ResultType)
            {
                case ResultScreenType.Module when TryShowModule(item.ModuleName, hideOperation) is { } operation:
                    m_untilHidden.Disposable = signalBus.Listen<HideModuleSignal>(OnHideModule);
                    return operation;
                case ResultScreenType.UiPanel when item.PanelId is { } panelId:
                    uiManager.EventPanelHide += OnPanelHide;
                    uiManager.ShowPanel(panelId, container: m_container);
                    return null;
                case ResultScreenType.Result:
                    // A win goes straight to the result. A loss with RestartsCount 0 gets the lose
                    // panel, and one with 1 or more the restart panel.
                    if (m_args.IsWin) ShowResultPanel(hideOperation);
                    else if (m_args.RestartsCount < 1) ShowLosePanel(hideOperation);
                    else ShowRestartPanel(hideOperation);
                    return null;
            }
        }
        // Nothing is left to show. Hide comes first and detaches its own handlers, so the return
        // to the menu below does not run it again.
        Hide();
        if (gameCoreConfig.ShowMenuAfterLevel) levelExit.OnReturnToMenu();
        else stateComplete.OnStateComplete();
        return null;
    }

    /// <summary>
    /// If a module is just closing, the next is chained to that operation and the same operation is
    /// returned; otherwise the controller starts one. Null means that the module will not appear.
    /// </summary>
    ModuleOperation? TryShowModule(string moduleName, HideModuleOperation? hideOperation) => hideOperation is null
        ? modulesController.TryShowModule(moduleName)
        : hideOperation.AndShowModule(moduleName) ? hideOperation : null;

    void ShowPanel<T>(UIPanelData data, HideModuleOperation? hideOperation) where T : AbstractUiPanel
    {
        if (hideOperation is null) uiManager.ShowPanel<T>(data, m_container, HideLoading);
        else hideOperation.AndShowPanel<T>(data, m_container, HideLoading);
    }

    void HideLoading() => hideLoadingOperationFactory.Create().Execute().Forget();

    void OnHideModule(HideModuleSignal signal)
    {
        // The signal may concern another module; only the one on show moves the queue on.
        if (signal.ModuleName != m_currentResultScreenItem?.ModuleName) return;
        // Released before ShowNextScreen, which may store a new listener here; in the other order
        // that one would be disposed.
        m_untilHidden.Disposable = null;
        ShowNextScreen(signal.Operation);
    }

    void OnPanelHide(AbstractUiPanel panel)
    {
        if (panel.PanelId != m_currentResultScreenItem?.PanelId) return;
        // Detached first for the same reason: the next item may be a panel that attaches this
        // handler again.
        uiManager.EventPanelHide -= OnPanelHide;
        ShowNextScreen(null);
    }

    /// <summary>The result stays where it is until a module that comes next is there.</summary>
    void OnStartHidePanel(StartHidePanelSignal signal)
    {
        if (signal.Panel is not ResultPanel) return;
        m_untilHidden.Disposable = null;
        // Null means that no module follows, and the result panel goes on hiding as usual.
        // Otherwise the hiding is cancelled and asked for again once the module's operation has
        // completed. By then the listener for StartHidePanelSignal has been replaced, so the
        // second request is not cancelled too.
        if (ShowNextScreen(null) is not { } operation) return;
        signal.Command.Cancel();
        operation.Completed += (_, _) => uiManager.HidePanel<ResultPanel>();
    }

    void Hide()
    {
        // Has to come before the panels are hidden, or their hiding would be taken for the player
        // moving on and bring up the next screen.
        Unsubscribe();
        m_screenQueue.Clear();
        m_currentResultScreenItem = null;
        uiManager.HidePanel<LosePanel>();
        uiManager.HidePanel<RestartPanel>();
        uiManager.HidePanel<ResultPanel>();
    }

    /// <summary>
    /// Removing a handler that is not attached does nothing, so this can run at any point, even
    /// before the first Show.
    /// </summary>
    void Unsubscribe()
    {
        levelResult.OnLevelRestartEvent -= Hide;
        levelExit.OnReturnToMenuEvent -= Hide;
        uiManager.EventPanelHide -= OnPanelHide;
        m_untilHidden.Disposable = null;
    }
}
