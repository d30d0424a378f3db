namespace Halvane;

enum ScrollGoalKind : byte
{
    /// <summary>A code point that has to be in view.</summary>
    Codepoint,

    /// <summary>A code point whose line has to be at the top of the view.</summary>
    Line,

    /// <summary>A paragraph that has to begin there.</summary>
    Paragraph,

    /// <summary>A height of the text that has to be there.</summary>
    Top,
}

/// <summary>What a text is scrolled to, whether it is laid out yet or not.</summary>
readonly record struct ScrollGoal(ScrollGoalKind Kind, double Value)
{
    public bool IsAtTop => Kind is not ScrollGoalKind.Codepoint;
}
