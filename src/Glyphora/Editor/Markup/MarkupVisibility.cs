namespace Halvane;

/// <summary>How an editor shows markup.</summary>
public enum MarkupVisibility
{
    /// <summary>Only what it does.</summary>
    Hidden,

    /// <summary>The markup that the caret or the selection touches is seen, and can be edited.</summary>
    RevealActiveRange,

    /// <summary>All of it.</summary>
    Raw,
}

/// <summary>What becomes of markup in plain text that is pasted.</summary>
public enum PlainTextPastePolicy
{
    /// <summary>It takes effect where markup is shown <see cref="MarkupVisibility.Raw"/>, and stays text elsewhere.</summary>
    Auto,
    Literal,
    Parse,
}

/// <summary>What becomes of markup that is typed.</summary>
public enum TypingMarkupPolicy { Parse, Literal }
