namespace Halvane;

/// <summary>Where the box of a text begins above its first line.</summary>
public enum TextOverEdge : byte
{
    Ascent, CapHeight, HalfLeading, Text, XHeight,
}
