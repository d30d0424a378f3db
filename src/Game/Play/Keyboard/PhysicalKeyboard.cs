using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>
/// Presses the keys on the screen by those of the computer: letters, the arrows, Tab, and Backspace, which steps back as the left arrow does.
/// It reaches no further than a pointer: what is disabled, covered or off the screen can't be pressed.
/// </summary>
abstract class BasePhysicalKeyboard : Component
{
    Key m_heldKey;
    StepButtonController? m_heldArrow;

    protected override void OnUpdate()
    {
        var input = InputState.Current;
        if (m_heldArrow is not null && !input.IsDown(m_heldKey)) ReleaseArrow();
        // By number: pressing a key may do anything.
        for (var i = 0; i < input.Events.Count; i++)
            if (input.Events[i] is { Kind: InputEventKind.KeyDown, IsRepeat: false } key) Press(key);
    }

    protected override void OnDisabled() => ReleaseArrow();

    protected abstract StepButtonController? FindArrow(bool isBack);

    /// <summary>What another key presses.</summary>
    protected abstract Button? FindButton(InputEvent input);

    /// <summary>No modifier but Shift is held.</summary>
    protected static bool IsPlain(InputEvent input) => (input.Modifiers & ~KeyModifiers.Shift) == 0;

    /// <summary>What stands on a key, and then what stands in its place on an English keyboard.</summary>
    protected static IEnumerable<string> LettersOf(InputEvent input)
    {
        if (input.Label != "") yield return input.Label;
        if (input.Key is >= Key.A and <= Key.Z) yield return input.Key.ToString();
    }

    void Press(InputEvent input)
    {
        var isBack = input.Key is Key.LeftArrow or Key.Backspace || input.Key == Key.Tab && input.Modifiers == KeyModifiers.Shift;
        if (isBack || input.Key is Key.RightArrow or Key.Tab)
        {
            if (!IsPlain(input) || FindArrow(isBack) is not { } arrow || !arrow.IsWithinReach()) return;
            ReleaseArrow();
            (m_heldKey, m_heldArrow) = (input.Key, arrow);
            arrow.Press();
        }
        else if (FindButton(input) is { } button && button.IsWithinReach()) button.Click();
        else return;
        // Enter must not press what was last pressed with the mouse.
        EventSystem.Current?.Select(null);
    }

    void ReleaseArrow()
    {
        m_heldArrow?.Release();
        m_heldArrow = null;
    }
}

sealed class PhysicalKeyboard(BaseKeyboardController keyboard) : BasePhysicalKeyboard
{
    protected override StepButtonController? FindArrow(bool isBack) =>
        isBack ? keyboard.GetCurrentKeyboard()?.m_previousCellButtonController : keyboard.GetCurrentKeyboard()?.m_nextCellButtonController;

    protected override Button? FindButton(InputEvent input) =>
        IsPlain(input) ? LettersOf(input).Select(keyboard.GetKeyboardButton).FirstOrDefault(key => key is not null)?.Button : null;
}
