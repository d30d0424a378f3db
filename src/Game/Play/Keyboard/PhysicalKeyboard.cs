/*
 * Finds the on-screen button that matches a hardware key. It asks the controller for the current
 * keyboard at each call, so no reference goes stale when the keyboard changes.
 */
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Play.Keyboard;

sealed class PhysicalKeyboard(BaseKeyboardController keyboard) : BasePhysicalKeyboard
{
    protected override bool IsArriving => keyboard.IsArriving;

    protected override StepButtonController? FindArrow(bool isBack) =>
        isBack ? keyboard.GetCurrentKeyboard()?.m_previousCellButtonController : keyboard.GetCurrentKeyboard()?.m_nextCellButtonController;

    /// <summary>
    /// Letters are tried in the order LettersOf gives them, and the first that has a key wins.
    /// </summary>
    protected override Button? FindButton(InputEvent input) =>
        IsPlain(input) ? LettersOf(input).Select(keyboard.GetKeyboardButton).FirstOrDefault(key => key is not null)?.Button : null;
}
