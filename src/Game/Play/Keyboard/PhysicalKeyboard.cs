using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Play.Keyboard;

sealed class PhysicalKeyboard(BaseKeyboardController keyboard) : BasePhysicalKeyboard
{
    protected override bool IsArriving => keyboard.IsArriving;

    protected override StepButtonController? FindArrow(bool isBack) =>
        isBack ? keyboard.GetCurrentKeyboard()?.m_previousCellButtonController : keyboard.GetCurrentKeyboard()?.m_nextCellButtonController;

    /// <summary>The space bar, which no level needs for its letters, takes a hint.</summary>
    protected override Button? FindButton(InputEvent input) => !IsPlain(input) ? null
        : input.Key == Key.Space ? Scene.FindFirst<BaseHintBehaviour>()?.m_openButton.m_targetButton
        : LettersOf(input).Select(keyboard.GetKeyboardButton).FirstOrDefault(key => key is not null)?.Button;
}
