using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>
/// Plays by the keys of the computer: a letter, or the number of its slot, lays a card, 0 draws, and the arrows lead from cell to cell as in any
/// level. Control and Z takes a deal back; Control and H asks where a card belongs. It reaches no further than a pointer, but who knows the
/// saying types it without waiting for its cards.
/// </summary>
sealed class SolitaireTableKeys(SolitaireDeckController deck, BaseSolitaireHintsInitializer hints) : BasePhysicalKeyboard
{
    static SystemLanguage Language => LevelDataProvider.CurrentData?.GetCurrentLevelVariant()?.KeyboardLanguage ?? SystemLanguage.English;

    protected override StepButtonController? FindArrow(bool isBack) => !deck.IsInitialized ? null : isBack ? deck.m_previewButton : deck.m_nextButton;

    protected override Button? FindButton(InputEvent input)
    {
        if (!deck.IsInitialized) return null;
        var widget = (input.Modifiers & ~KeyModifiers.Shift, input.Key) switch
        {
            (KeyModifiers.Ctrl or KeyModifiers.Cmd, Key.Z) => hints.m_deckUndoHintView.m_useHintButton,
            (KeyModifiers.Ctrl or KeyModifiers.Cmd, Key.H) => hints.m_solveLetterFromHandHintView.m_useHintButton,
            (not 0, _) => null,
            (_, Key.Digit0 or Key.Keypad0) => deck.m_stackView.m_buttonWidget,
            (_, >= Key.Digit1 and <= Key.Digit9) => Slot(input.Key - Key.Digit1),
            (_, >= Key.Keypad1 and <= Key.Keypad9) => Slot(input.Key - Key.Keypad1),
            _ => Slot(deck.HandController.Model.FindSlot(LetterOf(input))),
        };
        return widget?.m_targetButton;
    }

    protected override bool TryWrite(InputEvent input)
    {
        if (!deck.IsInitialized || !IsPlain(input) || LetterOf(input) is not { Length: > 0 } letter || !deck.m_nextButton.IsWithinReach()) return false;
        // As on a keyboard, where the key of a solved letter is dead.
        if (Field?.CheckLetterOnFieldCompleted(letter) != false) return false;
        // No card was laid that could be to blame.
        deck.HandController.ForgetChosenSlot();
        deck.InvokeEventClickedKeyboard(letter);
        return true;
    }

    /// <summary>Only a key whose own letter the level's language lacks stands for the English one: another card would be a mistake.</summary>
    static string LetterOf(InputEvent input) =>
        (LettersOf(input).FirstOrDefault(letter => AlphabetProvider.ContainsInLanguage(char.ToLowerInvariant(letter[0]), Language)) ?? "").ToLowerInvariant();

    UIButtonWidget? Slot(int index) => deck.m_handView.Slots.ElementAtOrDefault(index)?.m_buttonWidget;
}
