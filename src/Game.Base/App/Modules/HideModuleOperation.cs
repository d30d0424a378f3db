using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.App;

/// <summary>
/// Hides a module: alone, or once another module or panel is there to take its place. The player never sees an empty screen between them: it
/// goes when the loading panel covers everything.
/// </summary>
public sealed class HideModuleOperation : ModuleOperation
{
    readonly Module m_module;
    readonly ShowModuleOperation.Factory m_shows;
    SequenceCommand m_sequence = new();
    bool m_isHidden;
    BaseModule.AbstractArgs? m_args;

    public HideModuleOperation(Module module, ShowModuleOperation.Factory shows, UILoadingAwaiter loadingAwaiter)
    {
        (m_module, m_shows) = (module, shows);
        loadingAwaiter.LoadingVisualShow += Cover;
        m_sequence.Add(HideStep);
    }

    AbstractCommand HideStep => new ActionCommand(onDone =>
    {
        Hide();
        onDone(true);
    });

    /// <summary>Shows another module in its place. False, and only hidden, when that one may not be shown.</summary>
    public bool AndShowModule(string moduleName, BaseModule.AbstractArgs? args = null)
    {
        if (!CanShow(moduleName, args)) return false;
        var show = m_shows.Create(moduleName, args);
        m_sequence = new SequenceCommand();
        // One that comes in its own place has to go first.
        foreach (var step in moduleName == m_module.TypeName ? (AbstractCommand[])[HideStep, show] : [show, HideStep]) m_sequence.Add(step);
        return true;
    }

    /// <summary>Shows a panel in its place. The panel begins to come at once.</summary>
    public void AndShowPanel<T>(UIPanelData? data = null, Container? container = null, Action? showAction = null, bool showInstant = false) where T : AbstractUiPanel
    {
        m_sequence = new SequenceCommand();
        var command = UiManager.ShowPanel<T>(data, container, showAction, showInstant);
        if (command is ShowPanelCommand { PanelLoaded: false } show)
        {
            show.PanelLoadedEvent += Hide;
            show.Completed += (_, _) =>
            {
                if (!show.PanelLoaded) Uncover();
            };
            return;
        }
        // It runs already: to execute it would show the panel twice.
        m_sequence.Add(new TaskCommand(command.Ended.WaitAsync));
        m_sequence.Add(HideStep);
    }

    protected override async Task<bool> ExecuteCommand(CancellationToken token)
    {
        var result = await m_sequence.Execute(token);
        if (!result) Uncover();
        return result;
    }

    void Hide()
    {
        Cover();
        if (m_isHidden && EngineObject.Exists(m_module) && !m_module.IsShowed.Value) Loader.TryUnloadModule(m_module);
    }

    /// <summary>Only once: the module may be shown again while this operation is still known to somebody.</summary>
    void Cover()
    {
        LoadingAwaiter.LoadingVisualShow -= Cover;
        if (m_isHidden || !EngineObject.Exists(m_module) || !m_module.IsShowed.Value) return;
        (m_isHidden, m_args) = (true, m_module.BaseArgs);
        m_module.Hide();
    }

    /// <summary>Nothing came in its place: the player stays where he was.</summary>
    void Uncover()
    {
        LoadingAwaiter.LoadingVisualShow -= Cover;
        if (!m_isHidden || !EngineObject.Exists(m_module) || m_module.IsShowed.Value) return;
        m_module.LoadAssets(m_args, (isLoaded, module) =>
        {
            if (isLoaded) module.Show();
        });
    }

    public sealed class Factory : Factory<Module, HideModuleOperation>;
}
