using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui;

/// <summary>Of several buttons that take turns in one place, Enter presses the one that is there.</summary>
sealed class DefaultButton : Component
{
    AbstractUiPanel? m_panel;
    Button? m_button;

    protected override void OnEnabled() => (m_panel, m_button) = (Node.FindAbove<AbstractUiPanel>(), Node.GetComponent<Button>());

    protected override void OnUpdate()
    {
        if (m_panel is { m_defaultButton: not { IsActiveAndEnabled: true } }) m_panel.m_defaultButton = m_button;
    }
}

public static partial class Kit
{
    /// <summary>Enter presses this button whenever the one that it pressed before is gone.</summary>
    public static Node AsDefault(this Node button)
    {
        button.Add(new DefaultButton());
        return button;
    }
}
