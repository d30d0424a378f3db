/*
 * Closes the whole keyboard but for one key, and finishes when a key press is reported. A subclass
 * names the letter, either a fixed one or the answer of the selected cell. Begin sets the
 * restrictions and registers their undoing with OnLeave, while OnKey only ends the step.
 */
using Zarnock.Game.Board;
using Zarnock.Game.Flow.Palettes;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Waits until a key is pressed, and leaves the player no other.</summary>
public abstract class GuidedKeyTutorialStage : GuidedTutorialStage
{
    internal float m_showFingerDelay = 0.3f;
    internal bool m_hideSelector;

    /// <summary>
    /// Read as the stage begins, and not again: a selection that changes later does not change the
    /// key.
    /// </summary>
    protected abstract string? Letter { get; }

    /// <summary>The answer of a cell, if the player would type it there: a lesson never forces a mistake.</summary>
    protected string? AnswerIfSelected(CellController? cell) => AnswerOf(cell) == AnswerOf(FieldController?.PrimarySelectedCell) ? AnswerOf(cell) : null;

    protected sealed override void Begin()
    {
        // There is nothing to wait for without a keyboard, without a key for the letter, or when
        // that key is already Solved. The step then completes, and no key has been closed.
        if (KeyboardController is not { } keyboard || FindKey(Letter) is not { KeyboardSymbolStatus: not EKeyStatus.Solved } key)
        {
            Complete();
            return;
        }
        keyboard.ShowWidget();
        // The order matters: all are closed first, and then the one is opened. The other way round
        // the wanted key would be closed too.
        SetKeysInteractable(false);
        key.SetInteractable(true);
        keyboard.EventClickedKeyboardSymbol += OnKey;
        // Tied to leaving the stage and not to the key press, so the keys also open again when the
        // stage is left in another way.
        OnLeave(() =>
        {
            keyboard.EventClickedKeyboardSymbol -= OnKey;
            SetKeysInteractable(true);
        });
        // The popup comes together with the hand, after the delay.
        if (m_showFinger) After(m_showFingerDelay, Point);

        void Point()
        {
            m_tutorialHandWidget.PointAt(key.Node, shift: TutorialHandController.BelowLetter);
            ShowPopup();
        }

        void SetKeysInteractable(bool isInteractable)
        {
            keyboard.SetInteractableKeysSymbol(isInteractable);
            keyboard.SetArrowButtonsInteractable(isInteractable);
        }
    }

    /// <summary>
    /// The symbol is not compared with the letter, because only the one key was left open. The
    /// selector goes before Finish, so the next step begins without it.
    /// </summary>
    void OnKey(string symbol)
    {
        if (m_hideSelector) FieldController?.HideSelector();
        Finish();
    }
}

public sealed class SelectKeyButtonState : GuidedKeyTutorialStage
{
    internal string m_targetKey = "";

    protected override string Letter => m_targetKey;
}

/// <summary>Has the player fill the selected cell.</summary>
public sealed class SelectButtonKeyState : GuidedKeyTutorialStage
{
    protected override string? Letter => AnswerOf(FieldController?.PrimarySelectedCell);
}
