using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>A breath of colour over a button while the pointer is on it, and a line around it while the keys are; on dark ground both are light.</summary>
sealed class ButtonLight(Button button, Shape light, bool isOnDark = false) : UiComponent
{
    protected override void OnEnabled()
    {
        button.StateChanged += Show;
        Show(button.CurrentState);
    }

    protected override void OnDisabled() => button.StateChanged -= Show;

    void Show(ControlState state)
    {
        light.Enabled = state is not (ControlState.Normal or ControlState.Disabled);
        light.Color = (isOnDark ? Kit.CardColor : Kit.Teal).WithAlpha(state == ControlState.Pressed ? 0.16f : 0.08f);
        light.BorderWidth = state == ControlState.Selected ? Kit.FocusWidth : 0;
        if (state == ControlState.Selected) light.BorderColor = isOnDark ? Kit.Gold : Kit.FocusColor(button.Node, Kit.CardColor);
    }
}
