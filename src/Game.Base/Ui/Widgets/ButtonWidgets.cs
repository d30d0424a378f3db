using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

public static class ButtonWidgets
{
    /// <summary>Makes a widget of a button of the kit: <c>Kit.MainButton("Next", out _).With(out panel.m_nextButton)</c>.</summary>
    public static Node With<T>(this Node button, out T widget) where T : UIButtonWidget, new()
    {
        widget = new T
        {
            m_targetButton = button.GetComponent<Button>() ?? throw new ArgumentException($"{button.Name} is no button.", nameof(button)),
            m_buttonText = button.FindBelow<Glyphora>(inactive: true),
        };
        button.Add(widget);
        return button;
    }
}
