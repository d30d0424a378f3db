namespace Zarnock.Game.Board;

/// <summary>Which parts of a cell take a new value.</summary>
public enum ChangeType
{
    View = 0,
    Data = 1,
    All = 2,
    /// <summary>The view shows what the data holds.</summary>
    SetToViewFromData = 3,
}

public enum CellSelectionStatus
{
    Unselected = 0,
    /// <summary>The selected cell was chosen again.</summary>
    SecondarySelected = 1,
    PrimarySelected = 2,
}

public enum SymbolType
{
    Default = 0,
    LongWord = 1,
}

public enum ECellLockerType
{
    Lock = 0,
}
