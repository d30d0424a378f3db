namespace Halvane;

/// <summary>What an input method is composing. It lasts for the call that brings it: copy what you keep.</summary>
public readonly ref struct CompositionData(ReadOnlySpan<char> text, ReadOnlySpan<CompositionClause> clauses, int cursorPosition)
{
    public readonly ReadOnlySpan<char> text = text;
    public readonly ReadOnlySpan<CompositionClause> clauses = clauses;

    /// <summary>In UTF-16 units of the text; -1 for none.</summary>
    public readonly int cursorPosition = cursorPosition;
}
