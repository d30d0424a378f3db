namespace Halvane;

/// <summary>How high the pieces of a range are.</summary>
public enum RangeHeight : byte
{
    /// <summary>From ascender to descender.</summary>
    LineBox,

    /// <summary>Only what is drawn.</summary>
    Content,

    /// <summary>The whole line, so that those of consecutive lines meet.</summary>
    LineAdvance,
}
