using R3;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

/// <summary>The board of the running level: the selected cell, and every letter that reaches it.</summary>
[Unfinished("everything but its names")]
public abstract class BaseFieldController : UiComponent
{
    public CellController? PrimarySelectedCell { get; protected set; }
    public ReactiveCommand<CellController> EventCellSelected { get; } = new();

    public BaseLevelData? LevelData { get; private set; }
    public string LevelId => LevelData?.GetLevelId() ?? "";
    public UiRect ScrollRoot => Rect;
    public UiRect ViewPortRoot => Rect;
    public UiRect VisibleBounds => Rect;
    public virtual UiRect FieldBounds => Rect;
    public virtual UiRect ContentRoot => Rect;
    public ScrollRect ScrollRect => null!;
    public CanvasGroup CanvasGroup => null!;

    public virtual List<CellController> GetCellControllers() => [];
    public virtual List<WordController> GetWordsControllers() => [];

    public void SelectCell(CellController? cell, bool withFireEvent, bool focusOnCell) { }
    public virtual void SelectCellByIndex(int index) { }
    public void SelectNextEmptyCell() { }
    public void SelectNextEmptyCell(int startIndex) { }
    public void SelectNextEmptyCellSinceIndex(int index, bool inclusive) { }
    public void HideSelector() { }
    public void DeselectCells() { }

    public virtual void TryToSetValueToSelectedCell(string value, bool useMove, bool isHint, bool byFirework, bool selectNextCell) { }
    public virtual void EncryptCharacters() { }

    /// <summary>Scrolls until the cell's word is seen.</summary>
    public virtual void FocusOnCell(CellController cell, Action? endCallback = null, bool force = false) => endCallback?.Invoke();
    public void SetScrollLock(bool isLocked) { }
    public void SetCheckCharactersRepeated(bool isChecked) { }
    public virtual void SetFade(bool isShow, bool immediate, bool isStageCompleted) { }

    public bool IsFieldCompleted() => false;

    /// <summary>How many hidden letters are found.</summary>
    public int GetOpenCharactersCount() => 0;
    public bool CheckLetterOnFieldCompleted(string value) => false;
    public float GetCellScrollPosition(CellController cell) => 1;

    /// <summary>Makes room above the board for something of this height, in place of what the same owner had.</summary>
    public void SetTopPadding(object owner, float height) { }
    public void UpdateRootOffsets() { }
    public void UpdateKeyboardButtons() { }
    public void DebugCompleteLevel(bool skipStages) { }
}
