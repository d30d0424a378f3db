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

    /// <summary>F2, which is in no saying, takes a hint.</summary>
    protected override Button? FindButton(InputEvent input) => !IsPlain(input) ? null
        : input.Key == Key.F2 ? Scene.FindFirst<BaseHintBehaviour>()?.m_openButton.m_targetButton
        : LettersOf(input).Select(keyboard.GetKeyboardButton).FirstOrDefault(key => key is not null)?.Button;
}
