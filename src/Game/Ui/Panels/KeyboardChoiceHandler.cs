using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

/// <summary>
/// Lets a player without a mouse answer panels: Enter presses the main button of the topmost one that has one within reach, and the arrows
/// begin there.
/// </summary>
public sealed class KeyboardChoiceHandler(UIManager uiManager) : ITickable
{
    readonly List<AbstractUiPanel> m_panels = [];
    readonly List<RaycastResult> m_hits = [];

    public void Tick()
    {
        if (EventSystem.Current is not { } events) return;
        var input = InputState.Current;
        // Enter must not press again what was last pressed with the mouse.
        if (input.WentUp(PointerButton.Primary) && events.SelectedNode?.GetComponent<Button>() is not null) events.Select(null);
        if (events.SelectedNode is not null || !input.SubmitWentDown && input.Navigation == Vector2.Zero) return;
        if (FindDefaultButton(events) is not { } button) return;
        if (input.SubmitWentDown) button.Click();
        else events.Select(button.Node);
    }

    Button? FindDefaultButton(EventSystem events)
    {
        m_panels.Clear();
        uiManager.m_layersRoot.FindAllBelow(m_panels);
        Button? found = null;
        var order = int.MinValue;
        foreach (var panel in m_panels)
        {
            // Of those on one layer, the last lies above.
            if (panel.m_defaultButton is not { IsActiveAndEnabled: true, IsInteractable: true } button || panel.GetPanelOrder() < order) continue;
            if (!IsWithinReach(button, events)) continue;
            (found, order) = (button, panel.GetPanelOrder());
        }
        return found;
    }

    bool IsWithinReach(Button button, EventSystem events)
    {
        var middle = button.Node.TransformPoint(new Vector3(button.Rect.Rect.Center, 0));
        events.RaycastAll(new PointerEventData(events) { Position = UiScreen.ToScreen(middle) }, m_hits);
        return m_hits.Count > 0 && m_hits[0].Node == button.Node;
    }
}
