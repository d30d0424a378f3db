using Zarnock.Game.Board;

namespace Zarnock.Game.Play;

// What one letter brings about, in the order in which it is told.

/// <summary>A right letter is about to be written.</summary>
/// <param name="Timer">Seconds of play.</param>
/// <param name="IsUniqueLetter">No other cell of this letter is solved yet.</param>
public sealed record LetterDecryptSignal(string LevelId, string Letter, int Timer, bool IsUniqueLetter, LetterSource Source, CellController CellController)
{
    public bool IsHint => Source.IsHint();
    public bool ByFirework => Source == LetterSource.Firework;
}

/// <summary>A letter is solved wherever it stands.</summary>
/// <param name="CompletedCharactersCount">In how many cells.</param>
public sealed record LetterRepeatCompletedSignal(int CompletedCharactersCount);

/// <summary>A letter was wrong. It is not counted yet.</summary>
/// <param name="CurrentMistakesCount">With this one.</param>
public sealed record LevelMistakeMadeSignal(
    string LevelId, int CellIndex, int OpenCharactersCount, string Word, int CurrentMistakesCount, int MaxMistakesCount);

/// <summary>The letter is written and judged; what lies on the board reacts now.</summary>
public sealed record BeforeLevelEndMoveSignal(EndMoveData EndMoveData);

public sealed record LevelEndMoveSignal(string LevelId, bool IsMistake, bool IsHint);

/// <summary>The move is counted, and the level won, lost or gone on.</summary>
public sealed record LevelEndMoveCompletedSignal(string LevelId);

public sealed record AfterLevelEndMoveSignal(EndMoveData EndMoveData);

public sealed record WordOpenSignal(string Word, string LevelId, WordController WordController);

/// <summary>Another cell is selected, or none.</summary>
public sealed record ActiveCellChangedSignal;
