using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Ui.Panels;

/// <summary>
/// Lets a player without a mouse answer panels: Enter or Space presses the main button of the topmost one that has one within reach, and the
/// arrows and Tab begin there. What costs something it never presses unasked: then it takes the way out of a popup or, where there is none that is
/// free, only chooses, as it does on a whole screen; not even that for who presses on and on, and would pay with the next. Escape, where it leads
/// nowhere, puts the keys away.
/// </summary>
public sealed class KeyboardChoiceHandler(UIManager uiManager) : ITickable
{
    /// <summary>From press to press. Nobody who is so quick has seen what the last one chose.</summary>
    const double Haste = 0.5;

    readonly List<AbstractUiPanel> m_panels = [];

    /// <summary>What the keys stood on when something came up in front of it, the last at the end. Afterwards the arrows go on from there.</summary>
    readonly List<Button> m_covered = [];
    double m_lastPress = double.NegativeInfinity;

    /// <summary>A question has come up in front of it. Afterwards the player writes on.</summary>
    TextField? m_interrupted;

    /// <summary>What the keys stood on at the end of the last frame: an Enter of this frame has pressed it.</summary>
    Node? m_chosen;

    public void Tick()
    {
        if (EventSystem.Current is not { } events) return;
        Answer(events);
        m_chosen = events.SelectedNode;
    }

    void Answer(EventSystem events)
    {
        var (input, now) = (InputState.Current, GameHost.Current.Time.UnscaledNow);
        var isHasty = input.PressWentDown && now - m_lastPress < Haste;
        if (input.PressWentDown) m_lastPress = now;
        if (input.PointerWentUp) m_covered.Clear();
        // Enter must not press again what was last pressed with the mouse or a finger, nor what a popup has covered since.
        if (events.SelectedNode?.GetComponent<Button>() is { } chosen
            && (input.PointerWentUp || input.CancelWentDown && FindWayBack(uiManager.m_layersRoot) is null || !chosen.IsWithinReachOfKeys()))
        {
            // An Enter that has just made its button go was for that, and not for what lies behind.
            events.Select(null);
            Cover(chosen);
            return;
        }
        if (events.SelectedNode?.GetComponent<TextField>() is { } field && IsBehindQuestion(field))
        {
            // The keys of this frame were still the field's.
            m_interrupted = field;
            events.Select(null);
            return;
        }
        if (m_interrupted is not null && events.SelectedNode is null && (m_interrupted.IsDestroyed || m_interrupted.IsWithinReach()))
        {
            if (!m_interrupted.IsDestroyed) m_interrupted.Select();
            m_interrupted = null;
        }
        if (events.SelectedNode is not null || !input.PressWentDown && input.Navigation == Vector2.Zero && input.TabDirection == MoveDirection.None) return;
        // A button that can be pressed only once has let go of the keys by now.
        if (input.PressWentDown && m_chosen?.GetComponent<Button>() is not null) return;
        if (FindDefaultButton() is not { } button) return;
        if (input.PressWentDown && (button.IsFree() ? button : FindWayOut(button.Node.FindAbove<AbstractUiPanel>())) is { } free && free.IsFree()) free.Click();
        else if (!isHasty) events.Select((input.PressWentDown ? button : TakeCovered(PanelOrderOf(button)) ?? button).Node);
    }

    /// <summary>By itself: in each frame, what is compared here would take memory.</summary>
    void Cover(Button chosen)
    {
        m_covered.RemoveAll(button => button == chosen || !button.IsActiveAndEnabled);
        if (!chosen.IsWithinReachOfKeys()) m_covered.Add(chosen);
    }

    Button? TakeCovered(int order)
    {
        var covered = m_covered.FindLast(button => button.IsActiveAndEnabled && PanelOrderOf(button) >= order && button.IsWithinReach());
        if (covered is not null) m_covered.Clear();
        return covered;
    }

    static int PanelOrderOf(Button button) => button.Node.FindAbove<AbstractUiPanel>()?.GetPanelOrder() ?? int.MinValue;

    static Button? FindWayBack(Node? screen) => screen?.FindAllBelow<BackKey>().ConvertAll(static key => key.Button).Find(static button => button.IsWithinReach());

    static Button? FindWayOut(AbstractUiPanel? panel) => panel?.GetPanelOrder() >= Kit.PopupOrder ? FindWayBack(panel.Node) : null;

    bool IsBehindQuestion(TextField field) => !field.IsWithinReach() && field.Node.FindAbove<AbstractUiPanel>() is { } panel
        && FindDefaultButton()?.Node.FindAbove<AbstractUiPanel>() is { } front && PlaceOf(front).CompareTo(PlaceOf(panel)) > 0;

    /// <summary>On one layer, the last panel lies above.</summary>
    static (int, int) PlaceOf(AbstractUiPanel panel) => (panel.GetPanelOrder(), panel.Node.SiblingIndex);

    Button? FindDefaultButton()
    {
        m_panels.Clear();
        uiManager.m_layersRoot.FindAllBelow(m_panels);
        Button? found = null;
        var order = int.MinValue;
        foreach (var panel in m_panels)
        {
            // On one layer, the last panel lies above.
            if (panel.m_defaultButton is not { IsActiveAndEnabled: true, IsInteractable: true } button || panel.GetPanelOrder() < order) continue;
            if (!button.IsWithinReach()) continue;
            (found, order) = (button, panel.GetPanelOrder());
        }
        return found;
    }
}
