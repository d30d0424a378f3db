using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Flow;

/// <summary>A heart and a number, with the wait for the next life on a tab below.</summary>
static class EnergyCounterTemplate
{
    public const float Width = 176;

    public static Node Build(UiRect rect, out EnergyCounterWidget widget)
    {
        var plus = Kit.Box(UiRect.Box(48, 48, Width / 2), Kit.Teal, Corners.Round, Kit.Icon("plus", UiRect.Box(28, 28), Color.White));
        var heart = Kit.Icon("heart", UiRect.Box(56, 56, -30), Kit.Coral);
        var button = new Button { Transition = ControlTransition.None };
        var bounce = new TweenBounceComponent
        {
            m_scaleRoot = heart,
            m_bounceInParameters = new TweenScaleParameters { Scale = new Vector3(1.35f) }.Lasting(0.14f, TweenEase.OutQuad),
            m_bounceOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.22f, TweenEase.OutBack),
        };
        widget = new EnergyCounterWidget
        {
            m_targetButton = button, m_defaultWidth = rect.SizeDelta.X, m_plusButtonRoot = plus, m_flyTarget = heart, m_updateCounterBounce = bounce,
        };
        var timer = new Node("Timer", rect: UiRect.Box(Width, 50, 0, -8, Anchor.Bottom, Anchor.Top))
        {
            new Shape { Color = Kit.CardColor, Corners = Corners.Round, EdgeColor = Kit.Ink.WithAlpha(0.1f), EdgeHeight = 4, RaycastTarget = false },
            Kit.Text("", 35, out widget.m_energyTimeText, FontWeight.Bold, rect: UiRect.Fill(left: 12, right: 12)).OneLine(),
        };
        widget.m_timerRoot = timer;
        var number = Kit.Text("", 42, out widget.m_energyCountText, FontWeight.Bold, rect: UiRect.Box(64, 80, 28));
        var endless = new Node("Endless", active: false, rect: UiRect.Box(60, 64, 32))
        {
            Kit.Box(UiRect.Fill(), Kit.CardColor),
            Kit.Text("∞", 52, FontWeight.Bold, Kit.CoralInk),
        };
        var timed = new EnergyViewTimedState { m_timedActivity = new SceneObjectActivity { m_targetSource = endless } };
        widget.m_viewStates = new() { m_states = [new EnergyViewCountableState(), timed] };
        var pill = Kit.Pill(rect, timer, heart, number, endless, plus);
        pill.Name = "Lives";
        foreach (var component in (IEnumerable<Component>)[timed.m_timedActivity, .. widget.m_viewStates.m_states, widget.m_viewStates, button, bounce, widget])
            pill.Add(component);
        return pill.Lit(Corners.Round);
    }
}
