namespace Halvane;

/// <summary>How an editor shows markup.</summary>
public enum MarkupVisibility
{
    /// <summary>Only what it does.</summary>
    Hidden,

    /// <summary>
    /// The markup that the caret or the selection touches is seen, and can be edited. Its letters count for the direction of a line: where lines begin with
    /// tags and run from right to left, give the whole text a <see cref="DirectionModifier"/>, or the line turns as the caret comes.
    /// </summary>
    RevealActiveRange,

    /// <summary>All of it.</summary>
    Raw,
}

/// <summary>What becomes of markup in plain text that is pasted.</summary>
public enum PlainTextPastePolicy
{
    /// <summary>
    /// It takes effect where markup is shown <see cref="MarkupVisibility.Raw"/>, and stays text elsewhere. Only a list that is pasted into an empty item brings no second
    /// marker for that.
    /// </summary>
    Auto,

    /// <summary>It stays text.</summary>
    Literal,
    Parse,
}

/// <summary>What becomes of markup that is typed.</summary>
public enum TypingMarkupPolicy
{
    /// <summary>It takes effect, unless there is a backslash before it. Any other backslash is one. What is typed in code is text once its last backtick is there.</summary>
    Parse,

    /// <summary>It stays text.</summary>
    Literal,
}
