using System.Numerics;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>What the player enters letters with, as the rest of the game sees it: keys, or a hand of cards.</summary>
public interface IKeyboardController
{
    event Action<string> EventClickedKeyboardSymbol;
    event Action EventPreviousCellButtonClicked;
    event Action EventNextCellButtonClicked;

    /// <summary>How far the keyboard reaches into the screen: the board ends above it.</summary>
    Vector2 KeyboardOffsetMin { get; }
    Vector2 KeyboardOffsetMax { get; }

    /// <summary>Slides all of it in and out.</summary>
    UiRect MoveRoot { get; }
    CanvasGroup CanvasGroup { get; }

    /// <summary>Called for each level and stage, once its board stands.</summary>
    void Init(BaseLevelData levelData, SaveLevelData saveLevelData);
    void Deinit();

    void ShowWidget();
    void HideWidget();

    /// <summary>Shows on the keys how far their letters are solved. Forced, nothing of what they showed before counts.</summary>
    void UpdateKeyboardButtons(bool forceUpdate);
    void SetInteractableKeysSymbol(bool isActive);

    /// <summary>A letter is solved wherever it stands.</summary>
    void PlayLetterCompleted(string value, Action? endCallback = null);
    void PlayCompleteLevelAnimation();

    void InvokeEventClickedKeyboard(string symbol);
    void InvokeEventPreviousCellButtonClicked();
    void InvokeEventNextCellButtonClicked();
}
