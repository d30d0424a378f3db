namespace Halvane;

/// <summary>The figures that a highlight consists of.</summary>
public enum GeometryMapping : byte
{
    /// <summary>One for each glyph.</summary>
    Glyph,

    /// <summary>One for each line, round at all corners.</summary>
    Line,

    /// <summary>One for each line, round only where the range begins and ends.</summary>
    Range,

    /// <summary>One that follows the steps from line to line.</summary>
    Block,
}
