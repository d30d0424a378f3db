using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>
/// Presses the keys on the screen by those of the computer: letters, the arrows, Tab, and Backspace, which steps back as the left arrow does.
/// It reaches no further than a pointer: what is disabled, covered or off the screen can't be pressed.
/// </summary>
sealed class PhysicalKeyboard(BaseKeyboardController keyboard) : Component
{
    Key m_heldKey;
    StepButtonController? m_heldArrow;

    protected override void OnUpdate()
    {
        var input = InputState.Current;
        if (m_heldArrow is not null && !input.IsDown(m_heldKey)) ReleaseArrow();
        // By number: pressing a key may do anything.
        for (var i = 0; i < input.Events.Count; i++)
            if (input.Events[i] is { Kind: InputEventKind.KeyDown, IsRepeat: false } key && (key.Modifiers & ~KeyModifiers.Shift) == 0) Press(key);
    }

    protected override void OnDisabled() => ReleaseArrow();

    void Press(InputEvent input)
    {
        if (keyboard.GetCurrentKeyboard() is not { } keys) return;
        var isBack = input.Key is Key.LeftArrow or Key.Backspace || input.Key == Key.Tab && input.Modifiers == KeyModifiers.Shift;
        if (isBack || input.Key is Key.RightArrow or Key.Tab)
        {
            StepButtonController arrow = isBack ? keys.m_previousCellButtonController : keys.m_nextCellButtonController;
            if (!arrow.IsWithinReach()) return;
            ReleaseArrow();
            (m_heldKey, m_heldArrow) = (input.Key, arrow);
            arrow.Press();
        }
        else if (FindLetter(input) is { } letter && letter.IsWithinReach()) letter.Button.Click();
        else return;
        // Enter must not press what was last pressed with the mouse.
        EventSystem.Current?.Select(null);
    }

    KeyboardButtonController? FindLetter(InputEvent input) =>
        (input.Label == "" ? null : keyboard.GetKeyboardButton(input.Label))
        ?? (input.Key is >= Key.A and <= Key.Z ? keyboard.GetKeyboardButton(input.Key.ToString()) : null);

    void ReleaseArrow()
    {
        m_heldArrow?.Release();
        m_heldArrow = null;
    }
}
