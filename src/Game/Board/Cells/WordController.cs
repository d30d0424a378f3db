using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>A word of the board with its cells.</summary>
[Unfinished("everything but its names")]
public class WordController : UiComponent
{
    public List<CellController> Cells { get; private set; } = [];
    public CanvasGroup CanvasGroup { get; private set; } = null!;
    public UiRect RectTransform => Rect;

    /// <summary>The row that holds the word.</summary>
    public UiRect? ParentTransform { get; private set; }

    /// <summary>It is shown as one text instead of cells.</summary>
    public bool IsLongWordByFieldSize { get; private set; }

    public bool IsCompleted() => Cells.TrueForAll(cell => cell.IsCompleted());
    public int CountWithoutPunctuation() => Cells.Count(cell => !cell.Data.IsPunctuation);
    public bool HasLocker() => false;
    public bool HasBomb() => false;
    public bool CanGenerateEventCurrency() => true;

    /// <summary>In lower case.</summary>
    public string GetWordString() => "";

    /// <summary>The answers of all cells.</summary>
    public string GetDecryptedWordString() => string.Concat(Cells.Select(cell => cell.Data.SymbolData.ResultValue));
}
