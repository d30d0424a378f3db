using Halvane;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

public enum UiMessageBoardButtonType
{
    /// <summary>The button says what its template says.</summary>
    None = 0,
    Ok = 1,
    No = 2,
    Confirm = 3,
    Exit = 4,
}

/// <summary>What a button of a message says, and does as the message goes.</summary>
public sealed record UiMessageBoardButton(UiMessageBoardButtonType Type = UiMessageBoardButtonType.None, Action? Action = null);

/// <summary>A popup that says something. Its buttons act, and it hides itself.</summary>
public abstract class UIMessageBoard<T> : UiPanelAnimated<T> where T : UIPanelData
{
    /// <summary>Writes on a button what it is for, if that is told; else its own words.</summary>
    protected static void SetName(Glyphora label, UiMessageBoardButton? button)
    {
        if (button is { Type: not UiMessageBoardButtonType.None })
        {
            label.SetText(Terms.Translate(button.Type.ToString()));
            return;
        }
        // Set again, they take the place of what the last question had written there.
        var ownWords = label.Text;
        label.Text = ownWords;
    }

    protected void Press(UiMessageBoardButton? button)
    {
        // A second click while the popup goes is none.
        if (State is PanelState.Hiding or PanelState.Hide) return;
        // First: the action may lead to a further question.
        InvokeHidePanel();
        button?.Action?.Invoke();
    }
}
