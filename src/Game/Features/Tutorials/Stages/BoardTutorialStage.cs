/*
 * Gives stages access to the board and keyboard. Handle stores the container and manager, looks up
 * both controllers in the scene and only then calls Begin, where a subclass does its work. The
 * helpers read those controllers, so they find nothing before Handle has run.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Keyboard;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A step on the level that is on the screen. Without one it finds no cells and no keys.</summary>
public abstract class BoardTutorialStage : TutorialStage
{
    protected Container Container { get; private set; } = null!;
    protected TutorialManager TutorialManager { get; private set; } = null!;
    /// <summary>
    /// Looked up again by each Handle, and null when the scene has none. A stage that has found a
    /// cell or word may use it with "!", since Cells and Words are empty without it.
    /// </summary>
    protected BaseFieldController? FieldController { get; private set; }
    protected BaseKeyboardController? KeyboardController { get; private set; }

    protected List<CellController> Cells => FieldController?.GetCellControllers() ?? [];
    protected List<WordController> Words => FieldController?.GetWordsControllers() ?? [];

    /// <summary>The first one that can take a letter and is not selected already.</summary>
    protected CellController? FreeCell => Cells.Find(cell => !cell.IsCompleted() && !cell.HasLockerOnCell() && cell != FieldController!.PrimarySelectedCell);

    public sealed override void Handle(Container container, TutorialManager tutorialManager)
    {
        (Container, TutorialManager) = (container, tutorialManager);
        (FieldController, KeyboardController) = (Scene.FindFirst<BaseFieldController>(), Scene.FindFirst<BaseKeyboardController>());
        // Must stay last: Begin may complete the stage at once, and it reads the fields set above.
        Begin();
    }

    protected abstract void Begin();

    /// <summary>
    /// Matches the index stored in the cell's data, not its position in the list.
    /// </summary>
    protected CellController? FindCell(int index) => Cells.Find(cell => cell.Data.Index == index);

    /// <summary>
    /// Accepts null, so the result of AnswerOf can be passed on unchecked.
    /// </summary>
    protected KeyboardButtonController? FindKey(string? letter) => letter is null ? null : KeyboardController?.GetKeyboardButton(letter);

    protected void SetCellsInteractable(bool isInteractable)
    {
        foreach (var cell in Cells) cell.SetInteractable(isInteractable);
    }

    protected static string? AnswerOf(CellController? cell) => cell?.Data.SymbolData.ResultValue;
}
