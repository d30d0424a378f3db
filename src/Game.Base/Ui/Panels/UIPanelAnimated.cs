namespace Zarnock.Game.Ui.Panels;

/// <summary>A panel that comes and goes as a whole. Without an animation it does so at once.</summary>
public class UIPanelAnimated : AbstractUiPanel
{
    internal UIAnimation? m_panelAnimation;

    public override void ShowPanel(bool showInstant)
    {
        BeginShow();
        if (m_panelAnimation is null) State = PanelState.Show;
        else m_panelAnimation.Show(Node, showInstant, () => Reach(PanelState.Show, from: PanelState.Showing));
        SignalBus.Fire(new ShowPanelSignal(this));
    }

    public override void HidePanel(bool hideInstant)
    {
        State = PanelState.Hiding;
        if (m_panelAnimation is null) State = PanelState.Hide;
        else m_panelAnimation.Hide(Node, hideInstant, () => Reach(PanelState.Hide, from: PanelState.Hiding));
        EndShowStage();
    }

    /// <summary>The end of a movement counts only if nothing else has begun meanwhile.</summary>
    void Reach(PanelState state, PanelState from)
    {
        if (State == from) State = state;
    }
}

/// <summary>The same with data of a known class.</summary>
public class UiPanelAnimated<T> : UIPanelAnimated where T : UIPanelData
{
    protected T? Data => (T?)BaseData;
}
