using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Tells when the loading panel covers the screen, and when it may go again.</summary>
public sealed class UILoadingAwaiter
{
    readonly Hook m_visualShow = new(), m_visualHide = new();
    readonly List<Action> m_callbacks = [];
    LoadingPanel? m_loadingPanel;
    IDisposable? m_disposable;

    public UILoadingAwaiter(SignalBus signals)
    {
        signals.Subscribe<ShowPanelSignal>(OnPanelShow);
        signals.Subscribe<HidePanelSignal>(OnPanelHide);
    }

    public event Action LoadingVisualShow { add => m_visualShow.Add(value); remove => m_visualShow.Remove(value); }
    public event Action LoadingVisualHide { add => m_visualHide.Add(value); remove => m_visualHide.Remove(value); }

    /// <summary>Calls back as soon as the loading panel may hide: at once, if there is none.</summary>
    public void Wait(Action callback)
    {
        if (m_loadingPanel is null || m_loadingPanel.CanHide.CurrentValue)
        {
            callback();
            return;
        }
        m_callbacks.Add(callback);
        m_disposable ??= m_loadingPanel.CanHide.Where(static canHide => canHide).Subscribe(_ => Release());
    }

    void OnPanelShow(ShowPanelSignal signal)
    {
        if (signal.Panel is not LoadingPanel panel) return;
        Leave();
        m_loadingPanel = panel;
        panel.TriggerVisual += OnVisual;
    }

    void OnPanelHide(HidePanelSignal signal)
    {
        if (signal.Panel != m_loadingPanel) return;
        Leave();
        // Hidden sooner than it should: nobody has to wait any longer.
        Release();
    }

    void Leave()
    {
        if (m_loadingPanel is not null) m_loadingPanel.TriggerVisual -= OnVisual;
        m_loadingPanel = null;
    }

    void OnVisual(bool isVisible) => (isVisible ? m_visualShow : m_visualHide).Run();

    void Release()
    {
        m_disposable?.Dispose();
        m_disposable = null;
        var waiting = new Hook();
        foreach (var callback in m_callbacks) waiting.Add(callback);
        m_callbacks.Clear();
        waiting.Run();
    }
}
