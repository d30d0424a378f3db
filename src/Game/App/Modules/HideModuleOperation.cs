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
    readonly TaskCompletionSource<bool> m_done = new();
    SequenceCommand m_sequence = new();

    public HideModuleOperation(Module module, ShowModuleOperation.Factory shows, UILoadingAwaiter loadingAwaiter)
    {
        (m_module, m_shows) = (module, shows);
        loadingAwaiter.LoadingVisualShow += Hide;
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
        m_sequence = new SequenceCommand();
        m_sequence.Add(m_shows.Create(moduleName, args));
        m_sequence.Add(HideStep);
        return true;
    }

    /// <summary>Shows a panel in its place. The panel begins to come at once.</summary>
    public void AndShowPanel<T>(UIPanelData? data = null, Container? container = null, Action? showAction = null, bool showInstant = false) where T : AbstractUiPanel
    {
        m_sequence = new SequenceCommand();
        var command = UiManager.ShowPanel<T>(data, container, showAction, showInstant);
        if (command is ShowPanelCommand { PanelLoaded: false } show)
        {
            show.PanelLoadedEvent += () =>
            {
                Hide();
                m_done.TrySetResult(true);
            };
            return;
        }
        m_sequence.Add(command);
        m_sequence.Add(HideStep);
    }

    protected override async Task<bool> ExecuteCommand(CancellationToken token)
    {
        m_done.TrySetResult(await m_sequence.Execute(token));
        return await m_done.Task;
    }

    void Hide()
    {
        // Only once: the module may be shown again while this operation is still known to somebody.
        LoadingAwaiter.LoadingVisualShow -= Hide;
        if (!EngineObject.Exists(m_module) || !m_module.IsShowed.Value) return;
        m_module.Hide();
        Loader.TryUnloadModule(m_module);
    }

    public sealed class Factory : Factory<Module, HideModuleOperation>;
}
