using Zarnock.Game.Board;

namespace Zarnock.Game.Play;

/// <summary>One move: what a letter did to the board.</summary>
public sealed class EndMoveData
{
    /// <summary>The player typed the letter; those of hints and boosters cost nothing.</summary>
    public bool UseMove { get; set; }
    public bool IsMistake { get; set; }
    public bool SelectNextCell { get; set; }

    /// <summary>The letter came from a hint, a booster or a firework.</summary>
    public bool IsHintUsed { get; set; }

    /// <summary>The right letter is written in place of the wrong one that was typed.</summary>
    public bool IsAutoCorrection { get; set; }
    public string UncorrectedLetter { get; set; } = "";

    /// <summary>The cells that got a letter.</summary>
    public List<CellController> CellsInvolvedInThisMove { get; set; } = [];

    /// <summary>A cell that lost its lock to a letter behind it.</summary>
    public CellController? OpenedCell { get; set; }
}
