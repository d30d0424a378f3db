using Zarnock.Game.Board;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireCellsPool : CellsPool;

public sealed class SolitaireWordsPool : WordsPool;

/// <summary>Rows, locks and bombs are those of all boards.</summary>
public sealed class SolitaireGameplayFactory(SolitaireWordsPool words, SolitaireCellsPool cells, RowsPool rows, BlockersPool blockers, BombsPool bombs)
    : DefaultGameplayFactory(words, cells, rows, blockers, bombs);
