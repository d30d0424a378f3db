namespace Halvane;

public enum CompositionClauseStyle { Unconverted, TargetConverted, Converted, TargetNotConverted, Error }

/// <summary>A part of what an input method is composing, in UTF-16 units of that text.</summary>
public struct CompositionClause(int startOffset, int endOffset, CompositionClauseStyle style)
{
    public int startOffset = startOffset;
    public int endOffset = endOffset;
    public CompositionClauseStyle style = style;

    /// <summary>Grows a back end's buffer of clauses, keeping what it holds.</summary>
    public static void EnsureCapacity(ref CompositionClause[] buffer, int count)
    {
        if (buffer.Length >= count) return;
        var length = buffer.Length == 0 ? 16 : buffer.Length;
        while (length < count) length *= 2;
        Array.Resize(ref buffer, length);
    }

    /// <summary>One clause over the whole text, for a platform that tells of none.</summary>
    /// <returns>The number of clauses.</returns>
    public static int FillFallback(ref CompositionClause[] buffer, int textLength)
    {
        EnsureCapacity(ref buffer, 1);
        buffer[0] = new(0, textLength, CompositionClauseStyle.Unconverted);
        return 1;
    }
}
