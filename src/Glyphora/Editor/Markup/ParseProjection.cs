namespace Halvane;

/// <summary>How markup is shown: taken out of the text as usual, or left in it for editing.</summary>
public readonly struct ParseProjection()
{
    /// <summary>Markup stays in the text.</summary>
    public bool PlainText { get; init; }

    /// <summary>Of markup that stays, only what is unfinished or near the caret does.</summary>
    public bool StripCompleted { get; init; }

    /// <summary>The part of the source text around the caret; negative for none.</summary>
    public int RevealStart { get; init; } = -1;
    public int RevealEnd { get; init; } = -1;

    /// <summary>For a part of a text: whether markup that goes on at its end is closed further down, and no text. It gets the place where its opening ends.</summary>
    internal Predicate<int>? IsClosedBehind { get; init; }

    /// <summary>How markup that stays is styled.</summary>
    public IReadOnlyList<ChromeRule?>? Chrome { get; init; }
}
