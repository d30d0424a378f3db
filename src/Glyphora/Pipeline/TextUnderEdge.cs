namespace Halvane;

/// <summary>Where the box of a text ends below its last line.</summary>
public enum TextUnderEdge : byte
{
    Descent, Baseline, HalfLeading, Text,
}
