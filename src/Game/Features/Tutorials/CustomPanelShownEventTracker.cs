/*
 * Reports a tutorial as tracked when the UI manager shows a panel whose PanelId equals the given
 * id.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The panel of an id has arrived.</summary>
public class CustomPanelShownEventTracker(string panelGuid) : TutorialEventTracker
{
    [Inject] readonly UIManager m_uiManager = null!;

    public override void Initialize()
    {
        // Unsubscribing first keeps a second Initialize from adding OnPanelShow twice.
        DeInitialize();
        m_uiManager.EventPanelShow += OnPanelShow;
    }

    public override void DeInitialize() => m_uiManager.EventPanelShow -= OnPanelShow;

    void OnPanelShow(AbstractUiPanel panel)
    {
        if (panel.PanelId == panelGuid) OnTutorialTracked();
    }
}
