namespace Halvane;

/// <summary>
/// What a key can do in a text. Each move has its twin that selects, in the same order. Where a line is wrapped, its end is behind the space there: what is typed at it
/// begins the next line.
/// </summary>
public enum EditAction
{
    /// <summary>The key is still free for somebody else.</summary>
    None,

    /// <summary>The key is taken, and nothing more is to be done.</summary>
    Ignore,

    MoveLeft, MoveRight, MoveUp, MoveDown, MovePageUp, MovePageDown,
    MoveWordLeft, MoveWordRight, MoveLineStart, MoveLineEnd, MoveDocStart, MoveDocEnd,

    SelectLeft, SelectRight, SelectUp, SelectDown, SelectPageUp, SelectPageDown,
    SelectWordLeft, SelectWordRight, SelectLineStart, SelectLineEnd, SelectDocStart, SelectDocEnd,
    SelectAll,

    InsertNewline, InsertTab,
    DeletePrev, DeleteNext, DeleteWordPrev, DeleteWordNext, DeleteLineStart, DeleteLineEnd, TransposeChars,
    Copy, Cut, Paste, PasteAsPlain,
    Undo, Redo,
    Submit, Cancel, OpenContextMenu,

    FirstMove = MoveLeft, LastMove = MoveDocEnd, FirstSelect = SelectLeft, LastSelect = SelectAll,
}
