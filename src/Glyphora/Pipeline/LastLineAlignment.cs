namespace Halvane;

/// <summary>How a justified paragraph ends.</summary>
public enum LastLineAlignment : byte
{
    Auto, Start, End, Center, Justify,
}
